/*
 * These tests run the selectors against a plain object shaped like the store state, so neither a
 * store nor Angular is set up. Two fixed events serve every case, and each case states only the
 * list of event and performance keys that it needs. The expected values are mostly ids in order,
 * which shows both what was selected and how it was sorted. Keys that lead to no event or no date
 * are mixed in on purpose, to pin down what is dropped and what falls back to another date.
 */
import { Map, OrderedSet } from 'immutable';
import { describe, expect, it } from 'vitest';
import type { EventItem } from '@app/core/records';
import { emptyPagedList } from '@app/core/records';
import { FavouritesSelectors } from '../favourites/favourites.selectors';
import { initialQueryItemsState } from '../query-items/query-items.reducer';
import { initialEventItemsState } from './event-items.reducer';
import { EventItemsSelectors } from './event-items.selectors';
import { PerformanceSelectors } from './performance.selectors';

const CALENDAR = 7;

/**
 * The ids are chosen to trip up any conversion to numbers: '0301' must not match '301'. JavaScript
 * lists the key '302' before '0301', as only the former counts as an array index, so the dates end
 * up earliest first, as the reducer would keep them.
 */
const opera = event(1, { '0301': '2030-05-03T19:00:00+02:00', '302': '2030-05-01T19:00:00+02:00' });
/**
 * Both ids are too large for a number to hold exactly: each would round to 90071992547409936, and
 * the two dates would become one.
 */
const ballet = event(2, {
  '90071992547409931': '2030-05-02T18:00:00Z',
  '90071992547409932': '2030-05-04T18:00:00Z',
});

function event(id: number, performances: Record<string, string>): EventItem {
  const relevantPerformances = Object.entries(performances).map(([id, date]) => ({ id, date }));
  return { id, relevantPerformances } as EventItem;
}

/**
 * The total of 99 is deliberately far from the number of keys, so that a test can tell the count
 * of the back end from the count of what is loaded.
 */
function stateListing(...keys: string[]) {
  return {
    eventItems: { ...initialEventItemsState, events: Map([opera, ballet].map((item) => [item.id, item])) },
    queryItems: {
      ...initialQueryItemsState,
      events: Map([[CALENDAR, { ...emptyPagedList, list: OrderedSet(keys), totalCount: 99 }]]),
    },
  };
}

describe('the events of a content tile', () => {
  it('are one entry for each event, in the order of the list and at the date that it names', () => {
    // Event 8 is not in the store, so its key yields no entry. The ballet comes first because the
    // list says so, although the opera has the earliest date of all.
    const state = stateListing('2_90071992547409931', '8_1', '1_0301');

    const events = EventItemsSelectors.selectEventsForQueryItem(CALENDAR, false)(state);

    expect(events.map(({ selectedPerformance }) => selectedPerformance?.id).toArray()).toEqual([
      [2, '90071992547409931'],
      [1, '0301'],
    ]);
    expect(EventItemsSelectors.selectQueryItemEventsTotalCount(CALENDAR, false)(state)).toBe(99);
  });

  it('stand at their next date once the one that the list names is gone', () => {
    // Performance 1 is not among the dates of event 2, so the selector falls back to the first
    // date that is known.
    const events = EventItemsSelectors.selectEventsForQueryItem(CALENDAR, false)(stateListing('2_1'));

    expect(events.get(2)?.selectedPerformance?.id).toBe('90071992547409931');
  });

  it('are one entry for each known performance, earliest first', () => {
    // Neither '1_301' nor '8_1' may yield an entry: the first names an unknown date of a known
    // event, the second an unknown event. The other four are listed out of order to show the
    // sorting.
    const state = stateListing(
      '1_0301',
      '2_90071992547409931',
      '2_90071992547409932',
      '1_302',
      '1_301',
      '8_1',
    );

    const events = EventItemsSelectors.selectEventsForQueryItem(CALENDAR, true)(state);

    expect(events.map((item) => item.selectedPerformance?.id).toArray()).toEqual([
      ['302', '302'],
      ['90071992547409931', '90071992547409931'],
      ['0301', '0301'],
      ['90071992547409932', '90071992547409932'],
    ]);
  });

  // The opera starts at 17:00 UTC on 1 May and on 3 May. The first row hits both moments exactly
  // and keeps them, the second misses each by one second. With only one end given nothing is
  // filtered, and a day without a time counts from its first to its last second.
  it.each([
    { dateFrom: '2030-05-01T17:00:00Z', dateUntil: '2030-05-03T17:00:00Z', found: ['302', '0301'] },
    { dateFrom: '2030-05-01T17:00:01Z', dateUntil: '2030-05-03T16:59:59Z', found: [] },
    { dateFrom: '2030-05-02T00:00:00Z', dateUntil: undefined, found: ['302', '0301'] },
    { dateFrom: undefined, dateUntil: '2030-05-02T00:00:00Z', found: ['302', '0301'] },
    { dateFrom: '2030-05-03', dateUntil: '2030-05-03', found: ['0301'] },
  ])('lie between $dateFrom and $dateUntil, when both are given', ({ dateFrom, dateUntil, found }) => {
    const state = stateListing('1_0301', '1_302');

    const events = EventItemsSelectors.selectEventsForQueryItem(CALENDAR, true, dateFrom, dateUntil)(state);

    expect([...events.keys()]).toEqual(found);
  });

  it("stand on a host's page and on the wish list at the dates that those name", () => {
    const list = (...keys: string[]) => ({ ...emptyPagedList, list: OrderedSet(keys) });
    // The tile names date 302 of the opera while the host names 0301, so the result shows which of
    // the two lists was read.
    const state = {
      ...stateListing('1_302'),
      hostItems: { events: Map([[5, Map([[CALENDAR, list('1_0301')]])]]) },
      favourites: list('1_302', '2_90071992547409932'),
    };
    const dates = (events: Iterable<EventItem>) =>
      [...events].map(({ selectedPerformance }) => selectedPerformance?.id);

    expect(dates(EventItemsSelectors.selectEventsForHost(5, CALENDAR)(state).values())).toEqual(['0301']);
    expect(dates(FavouritesSelectors.selectFavourites(state))).toEqual(['302', '90071992547409932']);
  });

  it('stay the same object until the events or the list change', () => {
    const state = stateListing('1_0301');
    // The selector is asked for anew each time, so this also checks that equal arguments lead back
    // to the same memoized selector. A change elsewhere in the state must not produce a new map.
    const select = () => EventItemsSelectors.selectEventsForQueryItem(CALENDAR, true);

    expect(select()({ ...state, cart: {} })).toBe(select()(state));
  });
});

describe('a performance', () => {
  it.each([
    { performanceId: '0301', eventId: 1 },
    { performanceId: '301', eventId: undefined },
    { performanceId: '90071992547409932', eventId: 2 },
  ])('$performanceId leads to event $eventId', ({ performanceId, eventId }) => {
    const state = stateListing();

    expect(EventItemsSelectors.selectEventFromPerformanceId(performanceId)(state)?.id).toBe(eventId);
    // For the unknown performance it asks about event 1, which is in the store, so the answer has
    // to come from the missing date and not from a missing event.
    expect(PerformanceSelectors.isLoaded(eventId ?? 1, performanceId)(state)).toBe(eventId !== undefined);
  });
});
