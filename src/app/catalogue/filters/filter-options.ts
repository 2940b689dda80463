import type { CalendarFilterCategory, EventFilter } from '@app/core/records';
import type { FilterCategoryEntities, FilterCategoryEntity, FilterValue } from './filter-categories';
import { categoriesOf } from './filter-categories';
import type { SetFiltersEvent } from './set-filters-event';

/** Events of one name count as one value: their ids, joined by commas. */
export type FilterId = number | string;

/** A check box. */
export interface FilterOption {
  readonly id: FilterId;
  readonly value: string;
  readonly isChecked: boolean;
}

export interface FilterSection {
  readonly category: CalendarFilterCategory;
  readonly entity: FilterCategoryEntity;
  /** No fetch has brought any values yet. */
  readonly lacksValues: boolean;
  readonly filters: readonly FilterOption[];
}

/** The boxes that were tapped and not yet confirmed. */
export type FilterChanges = Partial<Record<CalendarFilterCategory, ReadonlyMap<FilterId, boolean>>>;

/** The sections of all categories or of one, ticked as the event filter has it. */
export function initializeFilterEntitiesByCategory(
  entities: FilterCategoryEntities,
  eventFilter: EventFilter,
  filterCategory?: CalendarFilterCategory,
): FilterSection[] {
  return categoriesOf(entities)
    .filter(({ category }) => !filterCategory || category === filterCategory)
    .map(({ category, entity }) => ({
      category,
      entity,
      lacksValues: !entity.loaded && !entity.list.length,
      filters: entity.list
        .map((record) => ({
          id: getFilterId(record, entity),
          value: getFilterValue(record, entity),
          isChecked: isChecked(record, entity, eventFilter),
        }))
        .sort((one, other) => one.value.localeCompare(other.value)),
    }));
}

/** Changes go by id, so that values which are fetched meanwhile don't undo them. */
export function applyChanges(sections: readonly FilterSection[], changes: FilterChanges): FilterSection[] {
  return sections.map((section) => {
    const changed = changes[section.category];
    const filters = section.filters.map((option) => {
      const isChecked = changed?.get(option.id) ?? option.isChecked;
      return isChecked === option.isChecked ? option : { ...option, isChecked };
    });
    return { ...section, filters };
  });
}

function isChecked(record: FilterValue, entity: FilterCategoryEntity, eventFilter: EventFilter): boolean {
  const chosen = getChosen(entity, eventFilter);
  return chosen.length ? chosen.includes(getFilterId(record, entity)) : !entity.inverted;
}

function getFilterValue(record: FilterValue, { filterName }: FilterCategoryEntity): string {
  const value = filterName.split('.').reduce(readField, record);
  return typeof value === 'string' ? value.trim() : '';
}

export function validateFiltersAndShowResetButtonIfNeeded(
  sections: readonly FilterSection[],
  eventFilter: EventFilter,
): boolean {
  return sections.some(({ entity }) => restrictsEvents(entity, eventFilter));
}

/** Whether the choice leaves events out. One of all values does so only in an inverted category. */
export function restrictsEvents(entity: FilterCategoryEntity, eventFilter: EventFilter): boolean {
  const { length } = getChosen(entity, eventFilter);
  return length > 0 && (entity.inverted || length !== entity.list.length);
}

/** The ticked values under the names of the event filter. What could not be loaded keeps its earlier choice. */
export function mapFilterCategoryToFilterIdName(
  sections: readonly FilterSection[],
): SetFiltersEvent['filter'] {
  return Object.fromEntries(
    sections
      .filter(({ lacksValues }) => !lacksValues)
      .map((section) => [
        section.entity.backendFilterAttribute,
        hasEverything(section)
          ? []
          : section.filters.filter(({ isChecked }) => isChecked).map(({ id }) => id),
      ]),
  );
}

export function allFilteredValuesAreAllValuesAvailable(sections: readonly FilterSection[]): boolean {
  return sections.every((section) => !section.lacksValues && hasEverything(section));
}

/** Ticking everything is the same as choosing nothing: some events are at a host that isn't on the list. */
function hasEverything({ entity, filters }: FilterSection): boolean {
  return !entity.inverted && filters.every(({ isChecked }) => isChecked);
}

function getChosen(entity: FilterCategoryEntity, eventFilter: EventFilter): readonly FilterId[] {
  return eventFilter[entity.backendFilterAttribute] ?? [];
}

function getFilterId(record: FilterValue, entity: FilterCategoryEntity): FilterId {
  const id = readField(record, entity.propertyFromFilterEntity);
  return Array.isArray(id) ? id.join(',') : (id as FilterId);
}

function readField(record: unknown, name: string): unknown {
  return (record as Record<string, unknown> | null | undefined)?.[name];
}
