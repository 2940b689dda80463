/*
 * Tests the way from event filter to check boxes and back. The first table turns a filter into
 * sections and compares ticks, order and the need for a reset button. The second starts from an
 * empty filter, applies taps and maps the result back to a filter. The last test covers a category
 * without values. All of them use the real category settings, so a change to those shows here.
 */
import { describe, expect, it } from 'vitest';
import type { EventFilter } from '@app/core/records';
import { CalendarFilterCategory } from '@app/core/records';
import type { FilterCategoryEntity, FilterValue } from './filter-categories';
import { FILTER_CATEGORIES } from './filter-categories';
import type { FilterChanges } from './filter-options';
import {
  allFilteredValuesAreAllValuesAvailable,
  applyChanges,
  initializeFilterEntitiesByCategory,
  mapFilterCategoryToFilterIdName,
  validateFiltersAndShowResetButtonIfNeeded,
} from './filter-options';

const { Host, Promotion, EventName, Tag } = CalendarFilterCategory;

/**
 * The values are awkward on purpose of the checks: names are out of order, one has spaces around
 * it, and a plain comparison by character code would put Ödön last. Event 12 occurs under two
 * names, which stay apart because their ids are 12,13 and 12.
 */
const VALUES: Record<CalendarFilterCategory, FilterValue[]> = {
  [Host]: [
    { id: 2, hostBasicInfo: { name: ' Volksoper ' } },
    { id: 1, hostBasicInfo: { name: 'Ödön-Theater' } },
    { id: 3, hostBasicInfo: { name: 'Philharmonie' } },
  ],
  [Promotion]: [{ tagLabel: 'U27' }, { tagLabel: '1+1' }],
  [EventName]: [
    { eventIds: [12, 13], localizedEventName: 'Tosca' },
    { eventIds: [12], localizedEventName: 'Aida' },
  ],
  [Tag]: [
    { id: 2, label: 'Oper' },
    { id: 1, label: 'Ballett' },
  ],
};

const loaded = (category: CalendarFilterCategory): FilterCategoryEntity => ({
  ...FILTER_CATEGORIES[category],
  loaded: true,
  list: VALUES[category],
});
const filterWith = (chosen: Partial<EventFilter>): EventFilter => ({ offset: 0, limit: 1000, ...chosen });

describe('the filter options', () => {
  it.each<[string, CalendarFilterCategory, Partial<EventFilter>, string, boolean]>([
    ['no hosts: all are shown', Host, {}, '+Ödön-Theater +Philharmonie +Volksoper', false],
    ['an empty list of hosts', Host, { hostIds: [] }, '+Ödön-Theater +Philharmonie +Volksoper', false],
    ['a host', Host, { hostIds: [2] }, '-Ödön-Theater -Philharmonie +Volksoper', true],
    ['all hosts', Host, { hostIds: [1, 2, 3] }, '+Ödön-Theater +Philharmonie +Volksoper', false],
    ['no tags: none is special', Tag, {}, '-Ballett -Oper', false],
    ['all tags', Tag, { tagIds: [1, 2] }, '+Ballett +Oper', true],
    ['a promotion', Promotion, { promotionTagLabels: ['U27'] }, '-1+1 +U27', true],
    ['the events of one name', EventName, { eventIds: ['12,13'] }, '-Aida +Tosca', true],
  ])('show %s', (_, category, chosen, boxes, canReset) => {
    const eventFilter = filterWith(chosen);
    const sections = initializeFilterEntitiesByCategory({ [category]: loaded(category) }, eventFilter);

    // Writes a ticked box as + and an empty one as -, followed by its name, so one string covers
    // ticks, trimming and order.
    const shown = sections[0].filters.map(({ value, isChecked }) => (isChecked ? '+' : '-') + value);
    expect(shown.join(' ')).toBe(boxes);
    // Three chosen hosts out of three leave nothing out, so there is nothing to reset. Two tags
    // out of two still restrict the events, because tags are inverted.
    expect(validateFiltersAndShowResetButtonIfNeeded(sections, eventFilter)).toBe(canReset);
  });

  it.each<[string, CalendarFilterCategory[], FilterChanges, object, boolean]>([
    ['nothing changed', [Host, Tag], {}, { hostIds: [], tagIds: [] }, false],
    ['all hosts', [Host], {}, { hostIds: [] }, true],
    ['no host', [Host], { HOST: new Map([1, 2, 3].map((id) => [id, false])) }, { hostIds: [] }, false],
    ['a host less', [Host], { HOST: new Map([[3, false]]) }, { hostIds: [1, 2] }, false],
    ['all tags', [Tag], { TAG: new Map([1, 2].map((id) => [id, true])) }, { tagIds: [1, 2] }, false],
    ['a tag', [Tag], { TAG: new Map([[2, true]]) }, { tagIds: [2] }, false],
    ['an event', [EventName], { EVENT_NAME: new Map([['12', false]]) }, { eventIds: ['12,13'] }, false],
  ])('become a filter: %s', (_, categories, changes, filter, isEverything) => {
    const entities = Object.fromEntries(categories.map((category) => [category, loaded(category)]));
    // From an empty filter hosts and event names start ticked and tags start empty. The changes
    // then go on top: unticking host 3 leaves 1 and 2.
    const sections = applyChanges(initializeFilterEntitiesByCategory(entities, filterWith({})), changes);

    expect(mapFilterCategoryToFilterIdName(sections)).toEqual(filter);
    // All hosts and no host both map to an empty list; this flag alone tells them apart.
    expect(allFilteredValuesAreAllValuesAvailable(sections)).toBe(isEverything);
  });

  it('leave an earlier choice alone whose values could not be loaded', () => {
    const entities = { [Host]: FILTER_CATEGORIES[Host], [EventName]: loaded(EventName) };
    const sections = initializeFilterEntitiesByCategory(entities, filterWith({ hostIds: [2] }));

    // hostIds must be absent and not empty. An empty list of boxes would otherwise pass as all
    // ticked, and the resulting empty hostIds would wipe out the earlier choice of host 2.
    expect(mapFilterCategoryToFilterIdName(sections)).toEqual({ eventIds: [] });
    expect(allFilteredValuesAreAllValuesAvailable(sections)).toBe(false);
  });
});
