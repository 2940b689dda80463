/*
 * Pins down how the cache of events merges what lists, packages, single events, favourites and
 * liked artists tell about the same event. The tests fold actions through the reducer from its
 * initial state and look at one event by its id. Lists and packages add to the known dates, while
 * the answer for a single event can also take dates away, so the kind of an action matters as much
 * as its place in the sequence.
 */
import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { EventItem, Package, Performance } from '@app/core/records';
import { SeatState } from '@app/core/records';
import { FavouritesActions } from '../favourites/favourites.actions';
import { PackageActions } from '../package/package.actions';
import { PerformanceAlertsActions } from '../performance-alert/performance-alerts.actions';
import { ProfileActions } from '../user/profile.actions';
import { eventItemsReducer, initialEventItemsState } from './event-items.reducer';
import { EventsActions } from './events.actions';

/**
 * Day 3 gives the id 'p3' and the date 2030-05-03. The zero is fixed, so only days of one digit
 * make a valid date. 2030 stands for dates still to come; tests that need one that is over use
 * 2020.
 */
const date = (day: number) => ({ id: `p${day}`, date: `2030-05-0${day}T19:00:00+02:00` }) as Performance;
const onDate = (id: number, day: number) => ({ id, selectedPerformance: date(day) }) as EventItem;

/**
 * One page of a list in which an event appears once for every date, as `selectedPerformance`.
 * `isFirst` asks for the list to be started anew, which must not empty the cache of events.
 */
const page = (items: EventItem[], isFirst: boolean) =>
  EventsActions.fetchByQueryItemIdSuccess({
    queryItemId: 1,
    eventsResult: { items, resultsCount: items.length, totalCount: 9 },
    performancesAsEvents: true,
    resetQueryItemEntitiesList: isFirst,
  });

/**
 * Gives undefined when no action has brought the event into the cache.
 */
const eventAfter = (id: number, ...actions: Action[]) =>
  actions.reduce(eventItemsReducer, initialEventItemsState).events.get(id);

describe('the event cache', () => {
  it('learns the dates of an event in their order, page by page', () => {
    const first = page([onDate(1, 3), onDate(1, 1), onDate(2, 4), onDate(1, 2)], true);
    const next = page([onDate(1, 3), onDate(1, 5)], false);
    const datesAfter = (...actions: Action[]) =>
      eventAfter(1, ...actions)?.relevantPerformances?.map(({ id }) => id);

    // Event 1 came with the days 3, 1 and 2, so the dates are sorted on the way in. Day 4 belongs
    // to event 2 and must not show up.
    expect(datesAfter(first)).toEqual(['p1', 'p2', 'p3']);
    // Day 3 is on both pages but is kept once.
    expect(datesAfter(first, next)).toEqual(['p1', 'p2', 'p3', 'p5']);
    // A restarted list that names only day 4 adds it between the others and removes none.
    expect(datesAfter(first, next, page([onDate(1, 4)], true))).toEqual(['p1', 'p2', 'p3', 'p4', 'p5']);
  });

  it('selects none of its dates, and loses none to an answer that tells of fewer', () => {
    const eventItem: EventItem = { ...onDate(1, 2), relevantPerformances: [date(1), date(2), date(3)] };
    const packages = [{ id: 7, events: [{ ...onDate(1, 3), relevantPerformances: [date(3)] }] }] as Package[];
    const lists = [page([onDate(1, 3)], true), PackageActions.fetchSuccess({ packages })];

    // Both orders have to give the same result. The copy is needed because `reverse` works in
    // place and would change `lists` itself.
    for (const answers of [lists, [...lists].reverse()]) {
      const event = eventAfter(1, EventsActions.fetchSuccess({ eventItem }), ...answers);
      // The answers name a selected date, but the cache is shared by all who show the event, so it
      // keeps the dates and no choice among them.
      expect(event?.selectedPerformance).toBeUndefined();
      expect(event?.relevantPerformances?.map(({ id }) => id)).toEqual(['p1', 'p2', 'p3']);
    }
  });

  // The cache knows p1 and p2 before each answer. A list in the answer, even an empty one,
  // replaces them, and the date that the answer stands for joins it unless it is over: p2 listed
  // and p1 selected leave both. Without a list nothing is taken away.
  it.each<{ when: string; answer: Partial<EventItem>; left: string[] }>([
    { when: 'leaves out a date', answer: { relevantPerformances: [date(2), date(4)] }, left: ['p2', 'p4'] },
    {
      when: 'was asked for one that is over',
      answer: {
        relevantPerformances: [date(2)],
        selectedPerformance: { ...date(1), date: '2020-05-01T19:00:00+02:00' },
      },
      left: ['p2'],
    },
    {
      when: 'was asked for one that is on no list',
      answer: { relevantPerformances: [date(2)], selectedPerformance: date(1) },
      left: ['p1', 'p2'],
    },
    { when: 'names none at all', answer: { relevantPerformances: [] }, left: [] },
    {
      when: 'names only the one that it stands for',
      answer: { relevantPerformances: [], selectedPerformance: date(2) },
      left: ['p2'],
    },
    {
      when: 'names only one that is over',
      answer: { relevantPerformances: [], selectedPerformance: { ...date(2), date: '2020-05-03' } },
      left: [],
    },
    {
      when: 'has no list beside the one that it stands for',
      answer: { selectedPerformance: date(2) },
      left: ['p1', 'p2'],
    },
    { when: 'says nothing of its dates', answer: {}, left: ['p1', 'p2'] },
  ])('has the dates $left left when the answer for one event $when', ({ answer, left }) => {
    const eventItem = { id: 1, ...answer } as EventItem;
    const list = page([onDate(1, 1), onDate(1, 2)], true);
    const event = eventAfter(1, list, EventsActions.fetchSuccess({ eventItem }));
    expect(event?.relevantPerformances?.map(({ id }) => id)).toEqual(left);
  });

  it.each<{ answer: Partial<EventItem>; when: string }>([
    { when: 'on the list', answer: { relevantPerformances: [date(1), date(2)] } },
    { when: 'as the one that it stands for', answer: { selectedPerformance: date(1) } },
  ])(
    'forgets what the answer for one event, unlike a list, no longer tells of a date $when',
    ({ answer }) => {
      // The plain date plus two fields that later answers leave out, to see which kind of answer
      // clears them.
      const known: Performance = {
        ...date(1),
        presalesStart: '2030-04-01T10:00:00+02:00',
        activePreOrder: { id: 5, status: 'NEW' },
      };
      const lists = [
        page([{ ...onDate(1, 1), selectedPerformance: known }], true),
        page([onDate(1, 1)], true),
      ];
      // The second page tells of the date without these fields, and they survive: silence in a
      // list does not mean that they are gone.
      expect(eventAfter(1, ...lists)?.relevantPerformances).toEqual([known]);

      const fetched = EventsActions.fetchSuccess({ eventItem: { id: 1, ...answer } as EventItem });
      // `toEqual` treats a field that is undefined like one that is absent, so either way of
      // clearing passes.
      expect(eventAfter(1, ...lists, fetched)?.relevantPerformances?.[0]).toEqual(date(1));
    },
  );

  it('keeps a date that only packages have until it is over, whatever single sale tells', () => {
    // Day 1 is still to come, while p3 gets a date in 2020 and is over.
    const inPackages = [date(1), { ...date(3), date: '2020-05-03T19:00:00+02:00' }];
    const events = inPackages.map(
      (performance) =>
        ({ id: 1, selectedPerformance: { ...performance, packageOnlySale: true } }) as EventItem,
    );
    // The single event lists only p2. The package date p1 stays beside it all the same, but p3
    // goes.
    const event = eventAfter(
      1,
      PackageActions.fetchEventsSuccess({ packageItemId: 5, events }),
      EventsActions.fetchSuccess({ eventItem: { ...onDate(1, 2), relevantPerformances: [date(2)] } }),
    );
    expect(event?.relevantPerformances?.map(({ id }) => id)).toEqual(['p1', 'p2']);
  });

  it("keeps a date's seats when a package, which has none for members, is sold out", () => {
    const withSeats = (seatState: SeatState): EventItem => {
      const selectedPerformance = { ...date(1), seatState };
      return { ...onDate(1, 1), selectedPerformance };
    };
    // Both answers tell of p1. The later FULL from the package must not replace the LOW that the
    // event itself reported.
    const event = eventAfter(
      1,
      EventsActions.fetchSuccess({ eventItem: withSeats(SeatState.LOW) }),
      PackageActions.fetchEventsSuccess({ packageItemId: 5, events: [withSeats(SeatState.FULL)] }),
    );
    expect(event?.relevantPerformances?.[0].seatState).toBe(SeatState.LOW);
  });

  it('keeps what a later answer leaves out', () => {
    const fetched = (eventItem: Partial<EventItem>) =>
      EventsActions.fetchSuccess({ eventItem: eventItem as EventItem });

    // The new `externalId` wins and the details survive, since the second answer does not mention
    // them. `toMatchObject` lets the event have further fields.
    expect(
      eventAfter(
        1,
        fetched({ id: 1, externalId: 'x', eventDetails: { address: 'Platz 1' } }),
        fetched({ id: 1, externalId: 'y' }),
      ),
    ).toMatchObject({ id: 1, externalId: 'y', eventDetails: { address: 'Platz 1' } });
  });

  it('knows the favourites', () => {
    const eventItem = onDate(1, 1);
    const selected = FavouritesActions.selectFavourite({ eventItem });
    const wishList = PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess({
      performanceAlertResponse: [{ event: eventItem, performanceAlerts: [], favourite: true }],
      reset: true,
    });

    // The whole event is compared, which also shows that its selected date has moved into
    // `relevantPerformances`.
    expect(eventAfter(1, selected)).toEqual({ id: 1, relevantPerformances: [date(1)], favorised: true });
    // Works on an empty cache too: the event is entered with an explicit false.
    expect(eventAfter(1, FavouritesActions.deselectFavourite({ eventItem }))?.favorised).toBe(false);
    expect(eventAfter(1, wishList)?.favorised).toBe(true);
    expect(eventAfter(1, wishList, FavouritesActions.deselectFavourite({ eventItem }))?.favorised).toBe(
      false,
    );
    // The wish list is fetched with `reset` and names only event 1, so the earlier mark on event 2
    // is taken back.
    const heartOfVisitor = FavouritesActions.selectFavourite({ eventItem: onDate(2, 1) });
    expect(eventAfter(2, heartOfVisitor, wishList)?.favorised).toBe(false);
  });

  it('marks an artist in every cast', () => {
    const [mia, jan] = [{ name: 'Mia Berg' }, { name: 'Jan Ott', liked: true }];
    // Mia is in the cast of the event and of day 2, and day 1 has no cast of its own.
    const eventItem: EventItem = {
      ...onDate(1, 1),
      eventDetails: { persons: [mia, jan] },
      relevantPerformances: [date(1), { ...date(2), persons: [mia] }],
    };
    // Returns the casts of the event, day 1 and day 2, in this order. Day 1 has to stay undefined
    // instead of gaining an empty cast.
    const castsAfter = (action: Action) => {
      const event = eventAfter(1, EventsActions.fetchSuccess({ eventItem }), action);
      return [event?.eventDetails, ...(event?.relevantPerformances ?? [])].map((part) => part?.persons);
    };

    const likedMia = { ...mia, liked: true };
    expect(castsAfter(ProfileActions.addArtist({ name: 'Mia Berg' }))).toEqual([
      [likedMia, jan],
      undefined,
      [likedMia],
    ]);
    // Removing matches by name and sets `liked` to false instead of dropping the person; Mia, who
    // was never liked, gains no such field.
    expect(castsAfter(ProfileActions.removeArtist({ name: 'Jan Ott' }))).toEqual([
      [mia, { name: 'Jan Ott', liked: false }],
      undefined,
      [mia],
    ]);
  });
});
