/*
 * Runs the real CalendarStore against a back end that the tests play by hand. Each page the store
 * subscribes to is added to `requests`, and the test answers or fails it when it likes, so it
 * controls what is still under way when something else happens. `actions$` carries the app's
 * actions to the store. The clock stands at 10 June 2026, which fixes every window of dates, and
 * the shared variables are set anew before each test.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { provideMockActions } from '@ngrx/effects/testing';
import type { Action } from '@ngrx/store';
import { provideMockStore } from '@ngrx/store/testing';
import { defer, Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { EventFilter, EventItem, PreOrderStatus, QueryOptions, QueryResult } from '@app/core/records';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { FavouritesActions } from '@app/store/favourites/favourites.actions';
import { ContentProvider } from '../content.provider';
import type { SetFiltersEvent } from '../filters/set-filters-event';
import { CalendarStore } from './calendar.store';

interface Request {
  filter: EventFilter;
  /**
   * Answers with one event for each day and ends the request. Without days the page is empty.
   */
  answer: (...days: string[]) => void;
  fail: () => void;
}

describe('CalendarStore', () => {
  const actions$ = new Subject<Action>();
  // In the order in which the store subscribed, so an index tells which step of a load is meant.
  let requests: Request[];
  // Read when a request is answered, not when it is made.
  let isMember: boolean;
  /** Larger than the number of dates in an answer where further pages follow. */
  let totalCount: number;

  function createStore(params: Record<string, string> = {}) {
    const fetch$ = ({ eventFilter }: QueryOptions) =>
      defer(() => {
        const answers = new Subject<QueryResult<EventItem>>();
        requests.push({
          filter: eventFilter!,
          answer: (...days) => {
            const items = days.map((day) => ({ ...eventOn(day), favorised: isMember }));
            answers.next({ items, resultsCount: items.length, totalCount });
            answers.complete();
          },
          fail: () => answers.error(new Error('Offline')),
        });
        return answers;
      });
    TestBed.configureTestingModule({
      providers: [
        CalendarStore,
        { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap(params) } } },
        { provide: ContentProvider, useValue: { fetch$ } },
        provideMockActions(() => actions$),
        provideMockStore(),
      ],
    });
    // Creating the store also runs its onInit hook, which subscribes to the actions, so actions
    // sent earlier would be lost.
    const store = TestBed.inject(CalendarStore);
    return {
      store,
      // Takes the options at the time of the call, so a filter has to be set before it.
      load: () => store.loadEvents({ queryOptions: store.options(), reset: true }),
      days: () => store.eventsByDay().map(({ date }) => date),
    };
  }

  // The ids derive from the day: the same day twice is the same date to the store, and two days
  // are two different events.
  const eventOn = (day: string) =>
    ({
      id: Date.parse(day),
      basicEventInfo: { timeZoneId: 'UTC' },
      selectedPerformance: { id: day, date: `${day}T19:30:00.000Z` },
    }) as EventItem;

  // Cuts both ends of the window down to the day, for example '2026-06-10'.
  const windowOf = ({ filter }: Request) =>
    [filter.dateFrom, filter.dateUntil].map((date) => date?.slice(0, 10));

  beforeEach(() => {
    vi.useFakeTimers({ now: new Date('2026-06-10T12:00:00Z') });
    requests = [];
    isMember = false;
    totalCount = 0;
  });

  afterEach(() => {
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  it('finds the season after a summer break, and asks no more once it is over', () => {
    const { store, load, days } = createStore();
    const outcomes: boolean[] = [];
    const loadMore = () =>
      store.loadMoreEvents({ successCallback: (hasNewDates) => outcomes.push(hasNewDates) });
    load();
    requests[0].answer('2026-06-12', '2026-06-14');
    // The first window runs from today to the end of the next month.
    expect(windowOf(requests[0])).toEqual(['2026-06-10', '2026-07-31']);

    loadMore();
    // The next window starts on the day of the last known date, so that date comes again. It isn't
    // new, so the store goes on to ask for a whole year from 14 June.
    requests[1].answer('2026-06-14');
    expect(store.loading()).toBe(true);
    expect(windowOf(requests[2])).toEqual(['2026-06-14', '2027-06-14']);
    requests[2].answer('2026-06-14', '2026-09-20');
    expect(days()).toEqual(['2026-06-12', '2026-06-14', '2026-09-20']);

    loadMore();
    expect(windowOf(requests[3])).toEqual(['2026-09-20', '2026-10-31']);
    // Neither the window nor the year brings anything but the known 20 September, which makes the
    // list complete.
    requests[3].answer('2026-09-20');
    requests[4].answer('2026-09-20');
    expect(store.isComplete()).toBe(true);

    // A complete list answers false at once, without a sixth request.
    loadMore();
    expect(outcomes).toEqual([true, false, false]);
    expect(requests).toHaveLength(5);

    // Loading with a reset lifts the completeness again.
    load();
    expect(store.isComplete()).toBe(false);
    expect(requests).toHaveLength(6);
  });

  it('follows the hearts of its events', () => {
    const { store, load } = createStore();
    load();
    requests[0].answer('2026-06-12');
    const [eventItem] = store.events();

    // Changes the loaded event in place of fetching it again, matched by its id.
    actions$.next(FavouritesActions.selectFavourite({ eventItem }));
    expect(store.events()[0].favorised).toBe(true);
    actions$.next(FavouritesActions.deselectFavourite({ eventItem }));
    expect(store.events()[0].favorised).toBe(false);
  });

  it('follows the lottery entries of the customer, date by date', () => {
    const { store, load } = createStore();
    load();
    requests[0].answer('2026-06-12', '2026-06-14');
    const entries = () =>
      store.events().map(({ selectedPerformance }) => selectedPerformance.activePreOrder?.status);
    // Sends the first event as if it had been fetched again, with the given entry, and returns the
    // status on each date. Without a status the entry is gone.
    const fetched = (status?: PreOrderStatus) => {
      const [{ selectedPerformance, ...event }] = store.events();
      const activePreOrder = status && { id: 5, status };
      // The other dates of an event come along.
      const eventItem = { ...event, relevantPerformances: [{ ...selectedPerformance, activePreOrder }] };
      actions$.next(EventsActions.fetchSuccess({ eventItem }));
      return entries();
    };
    expect(fetched('NEW')).toEqual(['NEW', undefined]);
    expect(fetched('WAITING_FOR_USER')).toEqual(['WAITING_FOR_USER', undefined]);
    // An entry that is already known must leave the very same array, so that nothing that depends
    // on the signal is computed again.
    const events = store.events();
    fetched('WAITING_FOR_USER');
    expect(store.events()).toBe(events);
    expect(fetched()).toEqual([undefined, undefined]);
  });

  it('shows a new member their own hearts and entries, on all dates that are there', () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { store, load, days } = createStore();
    const hearts = () => store.events().map(({ favorised }) => favorised);
    load();
    requests[0].answer('2026-06-12');
    store.loadMoreEvents();
    // The renewal has to wait for the load under way, so its request is the third and goes out
    // only after the second is answered.
    actions$.next(AuthActions.resetAfterAuth());
    requests[1].answer('2026-06-12', '2026-08-20');
    // The last known date, 20 August, lies beyond the usual end of 31 July, so the window is
    // stretched to the day after it. The old list stays until the answer is there.
    expect(windowOf(requests[2])).toEqual(['2026-06-10', '2026-08-21']);
    expect(hearts()).toEqual([false, false]);

    isMember = true;
    requests[2].answer('2026-06-12', '2026-08-20');
    expect(hearts()).toEqual([true, true]);

    // A failed renewal keeps the dates and leaves hasFailed alone. It must not end the queue
    // either: the load after it still sends the fifth request.
    actions$.next(AuthActions.resetAfterAuth());
    requests[3].fail();
    expect([days(), store.hasFailed()]).toEqual([['2026-06-12', '2026-08-20'], false]);
    load();
    expect(requests).toHaveLength(5);
  });

  it('begins today when it is renewed, and goes on beyond the dates that were known', () => {
    const { store, load, days } = createStore();
    load();
    requests[0].answer('2026-06-12', '2026-06-14');
    store.loadMoreEvents();
    // An empty month and an empty year complete the list.
    requests[1].answer();
    requests[2].answer();
    expect(store.isComplete()).toBe(true);

    vi.setSystemTime('2026-06-13T08:00:00Z');
    actions$.next(NativeShellActions.renewLists());
    // The last date, 14 June, lies within the usual window here, so that window's end is kept.
    expect(windowOf(requests[3])).toEqual(['2026-06-13', '2026-07-31']);
    requests[3].answer('2026-06-14');
    expect([days(), store.isComplete()]).toEqual([['2026-06-14'], false]);

    vi.setSystemTime('2026-07-20T08:00:00Z');
    actions$.next(NativeShellActions.renewLists());
    // Nothing is left up to the known end, so an ordinary load follows: first the month window
    // again, then the year from 20 July.
    requests[4].answer();
    requests[5].answer();
    expect(windowOf(requests[6])).toEqual(['2026-07-20', '2027-07-20']);
    requests[6].answer('2026-09-10');
    expect([days(), store.isComplete()]).toEqual([['2026-09-10'], false]);
  });

  it('has every date of a busy month, page after page, and after a renewal too', () => {
    const { store, load, days } = createStore();
    // With two dates a page and three in all, a second page at offset 2 is needed. The first is
    // shown while that one is still loading.
    store.updateEventFilter({ limit: 2 });
    totalCount = 3;
    load();
    requests[0].answer('2026-06-12', '2026-06-14');
    expect([days(), store.loading()]).toEqual([['2026-06-12', '2026-06-14'], true]);
    requests[1].answer('2026-06-15');
    expect([days(), store.loading()]).toEqual([['2026-06-12', '2026-06-14', '2026-06-15'], false]);

    totalCount = 5;
    actions$.next(NativeShellActions.renewLists());
    // A renewal collects all its pages, here at offsets 0, 2 and 4, before it replaces the list.
    // 12 June is in none of them and so disappears.
    requests[2].answer('2026-06-14', '2026-06-15');
    requests[3].answer('2026-06-16', '2026-06-17');
    requests[4].answer('2026-06-18');
    expect(days()).toEqual(['2026-06-14', '2026-06-15', '2026-06-16', '2026-06-17', '2026-06-18']);
    expect(requests.map(({ filter }) => filter.offset)).toEqual([0, 2, 0, 2, 4]);
  });

  // Three ways to stop: the count of 3 is reached with one date a page, a page is empty, or a page
  // repeats known dates. The count of 12,000 alone would keep the last two going.
  it.each([
    ['are shorter than it has asked for', [['2026-06-12'], ['2026-06-14'], ['2026-06-15']], 3],
    ['end before its count does', [['2026-06-12', '2026-06-14', '2026-06-15'], []], 12_000],
    ['are the same again and again', Array(2).fill(['2026-06-12', '2026-06-14', '2026-06-15']), 12_000],
  ])('has every date of a back end whose pages %s, and comes to an end', (_, pages: string[][], count) => {
    const { store, load, days } = createStore();
    totalCount = count;
    load();
    for (const [index, page] of pages.entries()) requests[index].answer(...page);
    expect(days()).toEqual(['2026-06-12', '2026-06-14', '2026-06-15']);
    expect([store.loading(), requests.length]).toEqual([false, pages.length]);
  });

  it('is renewed when it has nothing yet, and can be tried again when that fails', () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { store, load, days } = createStore();
    // Before the first load there is nothing to renew, so no request is made.
    actions$.next(NativeShellActions.renewLists());
    expect(requests).toHaveLength(0);

    load();
    requests[0].answer();
    requests[1].answer();
    // With an empty list the renewal is an ordinary load, so here a failure does set hasFailed.
    actions$.next(NativeShellActions.renewLists());
    requests[2].fail();
    expect(store.hasFailed()).toBe(true);
    // Sends a request only because the failure took back isComplete, which the two empty answers
    // had set.
    store.loadMoreEvents();
    requests[3].fail();

    actions$.next(NativeShellActions.renewLists());
    requests[4].answer('2026-06-14');
    expect([days(), store.hasFailed()]).toEqual([['2026-06-14'], false]);
  });

  it('takes no heart for a new date', () => {
    const { store, load } = createStore();
    const outcomes: boolean[] = [];
    const successCallback = (hasNewDates: boolean) => outcomes.push(hasNewDates);
    load();
    requests[0].answer('2026-06-12');
    store.loadMoreEvents({ successCallback });
    store.loadMoreEvents({ successCallback });
    // A heart replaces the events array while a load is under way. New dates are told by the last
    // date's id and by the array as it is when the answer arrives, so both calls report false.
    actions$.next(FavouritesActions.selectFavourite({ eventItem: store.events()[0] }));
    requests[1].answer('2026-06-12');
    requests[2].answer('2026-06-12');
    expect(outcomes).toEqual([false, false]);
  });

  it('goes on from the end of the list as it is when a load has its turn', () => {
    const { store, load, days } = createStore();
    const outcomes: boolean[] = [];
    const successCallback = (hasNewDates: boolean) => outcomes.push(hasNewDates);
    load();
    requests[0].answer('2026-06-12');
    store.loadMoreEvents({ successCallback });
    store.loadMoreEvents({ successCallback });
    load();
    // Only one load runs at a time; the other two wait.
    expect(requests).toHaveLength(2);

    // The first of them has brought what the second was after.
    requests[1].answer('2026-07-01');
    expect(outcomes).toEqual([true, true]);
    // The list is emptied when the reset load has its turn, not when load() is called.
    expect(days()).toEqual([]);
    expect(requests).toHaveLength(3);
    requests[2].answer('2026-06-11');
    expect(days()).toEqual(['2026-06-11']);
  });

  it('keeps what it has when a load fails, and goes on with the next', () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { store, load, days } = createStore();
    const errorCallback = vi.fn();
    load();
    requests[0].answer('2026-06-12');
    store.loadMoreEvents({ errorCallback });
    requests[1].fail();
    expect(errorCallback).toHaveBeenCalledOnce();
    // A failure says nothing about the end of the season, so the list isn't complete, and the year
    // isn't asked for.
    expect([store.hasFailed(), store.loading(), store.isComplete()]).toEqual([true, false, false]);
    expect(days()).toEqual(['2026-06-12']);

    store.loadMoreEvents();
    expect(store.hasFailed()).toBe(false);
    // The end of the list hasn't moved, so the second attempt asks for the same window.
    expect(windowOf(requests[2])).toEqual(windowOf(requests[1]));
  });

  // Each case sends hostIds [1] along. It is applied before the reset, so clearing all categories
  // removes it too, while region and context stay.
  it.each<{ name: string; options?: SetFiltersEvent['filterResetOptions']; kept: Partial<EventFilter> }>([
    {
      name: 'a choice keeps the others',
      kept: { regions: [3], tagIds: [8], hostIds: [1], context: 'CALENDAR' },
    },
    {
      name: 'one category',
      options: { reset: true, backendFilterAttribute: 'tagIds' },
      kept: { regions: [3], tagIds: [], hostIds: [1], context: 'CALENDAR' },
    },
    { name: 'all categories', options: { reset: true }, kept: { regions: [3], context: 'CALENDAR' } },
  ])('resets the filter: $name', ({ options, kept }) => {
    const { store } = createStore();
    store.updateEventFilter({ regions: [3], tagIds: [8], dateFrom: '2027-01-01' });
    store.handleUpdateEventFilter({
      reset: true,
      eventFilter: { hostIds: [1] },
      filterResetOptions: options,
    });
    const { regions, tagIds, hostIds, context, dateFrom } = store.eventFilter();
    // Whatever a case doesn't name in `kept` has to be undefined.
    expect({ regions, tagIds, hostIds, context }).toEqual({
      regions: undefined,
      tagIds: undefined,
      hostIds: undefined,
      context: undefined,
      ...kept,
    });
    // The date set in 2027 gives way to today in all three cases.
    expect(dateFrom?.slice(0, 10)).toBe('2026-06-10');
  });

  // The host is added when the options are computed and isn't part of the stored filter, so
  // resetting the filter can't lose it.
  it("shows only the host's events on a host's page", () => {
    expect(createStore({ hostId: '7' }).store.options().eventFilter.hostId).toBe(7);
  });
});
