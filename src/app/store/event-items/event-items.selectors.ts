/*
 * These selectors join the one stored copy of each event with the lists that name events by key,
 * and so produce the events that pages show. The store keeps events without a selected date; the
 * date is put on a copy here, as each list or caller asks for it. Lists from query items, hosts
 * and the other events all pass through the same helpers, which skip events that the store lacks.
 * Selectors with arguments are built through memoizeByArgs, so that repeated calls share a
 * selector and its last result.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { Map } from 'immutable';
import { OrderedMap } from 'immutable';
import type { EventId, EventItem, HostId, PerformanceId, QueryItemId } from '@app/core/records';
import { emptyPagedList, memoizeByArgs, parseEventPerformanceKey } from '@app/core/records';
import { selectEventListOfHost } from '../host-items/host-items.selectors';
import { QueryItemsSelectors } from '../query-items/query-items.selectors';
import type { EventItemsState } from './event-items.reducer';
import { atDate, eventsAtDates } from './events-at-dates';

/**
 * The name has to equal the key under which the reducer is registered, or every selector below
 * finds no state.
 */
const selectEventItemsState = createFeatureSelector<EventItemsState>('eventItems');
const selectEvents = createSelector(selectEventItemsState, ({ events }) => events);
const selectOther = createSelector(selectEventItemsState, ({ otherEvents }) => otherEvents);

const selectEventItem = memoizeByArgs((eventId: EventId) =>
  createSelector(selectEvents, (events) => events.get(eventId)),
);
/**
 * Undefined while the event is not in the store. An unknown date leaves the event without a
 * selected performance; there is no fallback to the next date here, unlike in the lists.
 */
const selectEventAtDate = memoizeByArgs((eventId: EventId, performanceId?: PerformanceId | null) =>
  createSelector(selectEventItem(eventId), (event) => event && atDate(event, performanceId)),
);
/**
 * Searches all events and their dates, as nothing indexes them by performance. Ids are compared as
 * strings, so '301' doesn't find '0301'. The event comes back without a selected date.
 */
const selectEventFromPerformanceId = memoizeByArgs((performanceId: PerformanceId) =>
  createSelector(selectEvents, (events) =>
    events.find((event) => !!event.relevantPerformances?.some(({ id }) => id === performanceId)),
  ),
);

/**
 * All four arguments belong to the identity of the selector: another date range gets a memoized
 * result of its own. Callers that want the matching total must pass the same arguments to
 * selectQueryItemEventsTotalCount.
 */
const selectEventsForQueryItem = memoizeByArgs(
  (queryItemId: QueryItemId, performancesAsEvents: boolean, dateFrom?: string, dateUntil?: string) =>
    createSelector(
      selectEvents,
      QueryItemsSelectors.selectEventsByQueryItem(queryItemId),
      (events, pagedList): OrderedMap<EventId | PerformanceId, EventItem> => {
        // A query item whose list isn't in the store yet counts as an empty one.
        const { list } = pagedList ?? emptyPagedList;
        // The flag decides both key and order: performance ids sorted by start, or event ids in
        // the order of the list. With the keys 1_0301 and 1_302 the first way gives two entries,
        // the second only one, at date 0301.
        const entries: OrderedMap<EventId | PerformanceId, EventItem> = performancesAsEvents
          ? eventPerPerformance(events, list)
          : eventsAtDates(events, list);
        // A range needs both ends; with just one of them everything stays. Filtering keeps the
        // order of the entries.
        return dateFrom && dateUntil ? entries.filter(takesPlaceBetween(dateFrom, dateUntil)) : entries;
      },
    ),
);

/**
 * The promotion selectors come in two kinds: by event id they read the event directly, by
 * performance id they first search for the event that has this date. The total of a query item is
 * the larger of two numbers: 2 loaded entries and a total of 99 give 99, while 2 entries without a
 * total give 2.
 */
export const EventItemsSelectors = {
  selectEvents,
  /** The event with all its known dates, none of which is selected. */
  selectEventItem,
  /** The event with the given date as its selected performance, or with its first one when no date is given. */
  selectEventAtDate,
  selectEventFromPerformanceId,
  selectFetching: createSelector(selectEventItemsState, ({ fetching }) => fetching),

  selectEventPromotionsFromEventId: memoizeByArgs((eventId: EventId) =>
    createSelector(selectEventItem(eventId), (event) => event?.performancePromotion?.promotions),
  ),
  selectEventPromotionsFromPerformanceId: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(
      selectEventFromPerformanceId(performanceId),
      (event) => event?.performancePromotion?.promotions,
    ),
  ),
  selectPerformancePromotionEventFromEventId: memoizeByArgs((eventId: EventId) =>
    createSelector(
      selectEventItem(eventId),
      (event) => event?.performancePromotion?.performancePromotionEvent,
    ),
  ),
  selectPerformancePromotionEventFromPerformanceId: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(
      selectEventFromPerformanceId(performanceId),
      (event) => event?.performancePromotion?.performancePromotionEvent,
    ),
  ),
  selectPerformancePromotionTicketCategoryFromPerformanceId: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(
      selectEventFromPerformanceId(performanceId),
      (event) => event?.performancePromotion?.performancePromotionTicketCategory,
    ),
  ),
  selectPerformancePromotionQuotaFromPerformanceId: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(
      selectEventFromPerformanceId(performanceId),
      (event) => event?.performancePromotion?.performancePromotionQuota,
    ),
  ),

  /** Keyed by event id, or by performance id when every performance is listed as an event of its own. */
  selectEventsForQueryItem,
  /** How many entries all pages have, or those that are loaded where the back end doesn't count. */
  selectQueryItemEventsTotalCount: memoizeByArgs((...args: Parameters<typeof selectEventsForQueryItem>) =>
    createSelector(
      selectEventsForQueryItem(...args),
      QueryItemsSelectors.selectEventsByQueryItem(args[0]),
      ({ size }, pagedList) => Math.max(size, pagedList?.totalCount ?? 0),
    ),
  ),

  selectEventsForHost: memoizeByArgs((hostId: HostId, queryItemId: QueryItemId) =>
    createSelector(selectEvents, selectEventListOfHost(hostId, queryItemId), (events, { list }) =>
      eventsAtDates(events, list),
    ),
  ),
  selectHostEventsTotalCount: memoizeByArgs((hostId: HostId, queryItemId: QueryItemId) =>
    createSelector(selectEventListOfHost(hostId, queryItemId), ({ totalCount }) => totalCount),
  ),

  selectOtherEvents: createSelector(selectEvents, selectOther, (events, { list }) =>
    eventsAtDates(events, list),
  ),
  selectOtherFetching: createSelector(selectOther, ({ fetching }) => fetching),
  selectOtherEventsLoadedItems: createSelector(selectOther, ({ loadedItems }) => loadedItems),
};

/**
 * Builds one entry for each key whose event and date are both known, then sorts by start, so the
 * order of the keys matters only between equal starts. The same event may appear several times,
 * each time as a copy with another selected date.
 */
function eventPerPerformance(events: Map<EventId, EventItem>, keys: Iterable<string>) {
  return OrderedMap<EventId | PerformanceId, EventItem>()
    .withMutations((entries) => {
      for (const key of keys) {
        const { eventId, performanceId } = parseEventPerformanceKey(key);
        const event = events.get(eventId);
        const entry = event && atDate(event, performanceId);
        // An unknown date leaves nothing selected, and such a key is dropped instead of moving to
        // the next date: that one may have an entry of its own.
        if (entry?.selectedPerformance) entries.set(performanceId, entry);
      }
    })
    .sortBy(startOf);
}

/** Both ends are included, and days without a time as a whole. */
function takesPlaceBetween(dateFrom: string, dateUntil: string): (event: EventItem) => boolean {
  // Adding a time makes the day count in the local time zone; Date.parse would read a bare date as
  // UTC. So 2030-05-03 as both ends spans 00:00 to 23:59:59 local time.
  const toMoment = (date: string, time: string) => Date.parse(date.includes('T') ? date : `${date}T${time}`);
  const from = toMoment(dateFrom, '00:00');
  const until = toMoment(dateUntil, '23:59:59');
  return (event) => from <= startOf(event) && startOf(event) <= until;
}

/** What has no readable date comes after everything else. */
function startOf(event: EventItem): number {
  // NaN compares as false with everything and would upset the sorting. Infinity gives such an
  // event a fixed place at the end, and keeps it out of any date range, as it is later than every
  // end.
  const start = Date.parse(event.selectedPerformance?.date ?? '');
  return Number.isNaN(start) ? Infinity : start;
}
