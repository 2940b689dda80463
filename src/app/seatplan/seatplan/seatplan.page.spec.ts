/*
 * Plays the world around SeatplanPage, namely store actions, changed addresses, entering and
 * leaving, and checks which actions the page answers with and what it shows. `open` builds the
 * page with a one-line template and gives back helpers bound to it. Nearly all checks go through
 * `after`, which empties the shared record, runs its steps in order, waits until the page is
 * stable and returns only what the page added. Steps are mostly the action constants and small
 * creators defined between the tests, so the order in which a test lists them is the order of
 * events.
 */
import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { BehaviorSubject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import type {
  EventItem,
  PerformanceReservation,
  PerformanceReservationState,
  Seatplan,
} from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { initialRegionsState } from '@app/store/regions/regions.reducer';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { enterPage, leavePage, pressBack } from '@testing/page-life';
import { SeatplanPage } from './seatplan.page';

const [eventId, performanceId] = [5, '7'];
/**
 * One mock serves all tests, so its calls would add up if `open` didn't clear it first.
 */
const goBack = vi.fn();

/**
 * Builds a new object on each call, so two events with the same content are never the same
 * reference.
 */
const event = (nonQuotaSeatState = 'ENOUGH') =>
  ({ id: eventId, relevantPerformances: [{ id: performanceId, nonQuotaSeatState }] }) as EventItem;

/**
 * Without a query the page starts with no quota, promotion or price group asked for.
 */
async function open(query: Record<string, string> = {}) {
  goBack.mockClear();
  // Hands the page its present value on subscribing, and later whatever `follow` pushes. The
  // snapshot below reads the value once and so keeps the first address.
  const queryParamMap = new BehaviorSubject(convertToParamMap(query));
  const snapshot = {
    paramMap: convertToParamMap({ eventId, performanceId }),
    queryParamMap: queryParamMap.value,
  };
  // Configuring and overriding both have to come before the first `TestBed.inject`, which
  // instantiates the module and makes later changes throw.
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: { regions: { ...initialRegionsState, selectedRegion: { id: 1, label: '' } } },
      }),
      { provide: ActivatedRoute, useValue: { snapshot, queryParamMap } },
      {
        provide: RouterService,
        // The default parameter is evaluated while the factory runs, which is inside an injection
        // context, so `inject` is allowed there.
        useFactory: (router = inject(Router)) => ({
          goBack,
          // A getter, so that a navigation in the middle of a test is seen. A plain property would
          // keep the address from the start.
          get currentPath() {
            return router.url;
          },
        }),
      },
    ],
  });
  // The parts of the page have specs of their own.
  TestBed.overrideComponent(SeatplanPage, {
    set: { template: `{{ readyToRender() ? 'plan' : view.missingPlan() }}`, imports: [], styles: [] },
  });
  const store = TestBed.inject<Store>(Store);
  // Recording starts before the component is created, as the page already dispatches while it is
  // being built.
  const actions = recordActions();
  const fixture = TestBed.createComponent(SeatplanPage);
  await fixture.whenStable();

  return {
    fixture,
    /** Ionic keeps the page, as its date stays the same. */
    follow: (link: Record<string, string>) => () => queryParamMap.next(convertToParamMap(link)),
    shows: () => (fixture.nativeElement as HTMLElement).textContent.trim(),
    /** What follows from something that happens. */
    after: async (...happening: (Action | (() => void))[]) => {
      // Emptied in place, because the recorder goes on writing to this very array. For the same
      // reason a test has to check the first `actions` before it calls `after`.
      actions.length = 0;
      // Nothing is awaited between the steps: the page has to cope with all of them in one go.
      for (const step of happening) {
        if (typeof step === 'function') step();
        else store.dispatch(step);
      }
      await fixture.whenStable();
      // Compares by identity. An action that the page dispatches itself stays in the result even
      // if it equals one of the steps.
      return actions.filter((action) => !happening.includes(action));
    },
    actions,
  };
}

const planArrives = SeatplanActions.fetchSuccess({
  eventId,
  performanceId,
  seatplan: { backgroundSVG: '<svg />' } as Seatplan,
  timing: 0,
});
/**
 * Has no seats, but it is a reservation all the same. Without it a plan that has arrived counts as
 * failed.
 */
const reservationArrives = PerformanceReservationActions.fetchSuccess({
  performanceId,
  performanceReservation: {
    selected: { seatReservations: List() },
  } as unknown as PerformanceReservationState,
  checkForAlternatives: true,
});
const session = CookiesActions.setCookies({ cookies: {} });
const enableEffects = SeatplanActions.enableEffects();
/**
 * Without a promotion the key is there with the value undefined, which `toEqual` treats like a
 * missing one.
 */
const initialize = (quotaId = NO_QUOTA, highlightPromotionId?: number) =>
  SeatplanActions.initialize({ eventId, performanceId, quotaId, highlightPromotionId });
/**
 * With another id this plays a second plan page that loads its own plan into the same store.
 */
const fetchPlan = (id = performanceId) =>
  SeatplanActions.fetch({ queryData: { eventId, performanceId: id, quotaId: NO_QUOTA } });

it('loads the plan once there is a session, and anew for another event or quota', async () => {
  const { actions, after } = await open();
  expect(actions).toEqual([
    enableEffects,
    QuotaActions.resetSelectedQuota({ performanceId }),
    SeatplanActions.setHighlightSeats({ performanceId }),
  ]);

  expect(await after(session)).toEqual([initialize()]);
  // The first event brings a load. The next one has equal content in a new object and must not
  // bring another.
  expect(await after(EventsActions.fetchSuccess({ eventItem: event() }))).toEqual([initialize()]);
  expect(await after(EventsActions.fetchSuccess({ eventItem: event() }))).toEqual([]);
  expect(await after(QuotaActions.select({ eventId, performanceId, quotaId: 71 }))).toEqual([initialize(71)]);
});

// The price group 'x' is no number and is left out of the expected highlight, while '3' arrives as
// the number 3.
it('checks the quota of its address before it loads the plan', async () => {
  const { actions, after } = await open({ quotaId: '71', promotionId: '3', priceGroupId: 'x' });
  const check = { quotaId: 71, eventId, performanceId };
  expect(actions).toEqual([
    enableEffects,
    QuotaActions.checkEligibility({ ...check, fetchQuotas: true }),
    SeatplanActions.setHighlightSeats({ performanceId, promotionId: 3 }),
  ]);
  // The session alone would load the plan, but the check of quota 71 is still open. Loading now
  // would fetch the plan without that quota.
  expect(await after(session)).toEqual([]);

  const success = QuotaActions.checkEligibilitySuccess({ ...check, quotas: [] });
  expect(await after(success, QuotaActions.select(check))).toEqual([initialize(71, 3)]);
});

it('lets the check of a quota go on when the user comes back to the page meanwhile', async () => {
  const { fixture, after } = await open({ quotaId: '71' });
  // The page has to be entered once before: only from the second time on does `ionViewWillEnter`
  // resume.
  await after(
    session,
    () => enterPage(fixture),
    () => leavePage(fixture),
  );
  expect(await after(() => enterPage(fixture))).not.toContainEqual(
    QuotaActions.resetSelectedQuota({ performanceId }),
  );
});

it('shows the seats that a link to the same date asks for', async () => {
  const { after, follow } = await open({ priceGroupId: '2' });
  await after(session);
  // Only what concerns the seats is compared, so an additional `utm_source` changes nothing.
  expect(await after(follow({ priceGroupId: '2', utm_source: 'mail' }))).toEqual([]);
  expect(await after(follow({ promotionId: '3', quotaId: '71' }))).toEqual([
    QuotaActions.checkEligibility({ quotaId: 71, eventId, performanceId, fetchQuotas: true }),
    SeatplanActions.setHighlightSeats({ performanceId, promotionId: 3 }),
    SeatplanActions.filterSeats({ performanceId, promotionId: 3, quotaId: 71 }),
  ]);
});

/**
 * Only the external ids are filled in, as `broughtBack` compares nothing else. The quota may be a
 * number, null or left out.
 */
const seatsOf = (ids: string[], quotaId?: number | null) =>
  ({ quotaId, seatReservations: List(ids.map((externalId) => ({ externalId }))) }) as PerformanceReservation;
/** What the back end tells. */
const holds = (ids: string[], quotaId?: number) =>
  PerformanceReservationActions.fetchSuccess({
    performanceId,
    performanceReservation: { selected: seatsOf(ids, quotaId), alternatives: List() },
    checkForAlternatives: true,
  });
/** What the user makes of it. */
const choose = (ids: string[], quotaId?: number | null) =>
  PerformanceReservationActions.simulatePrice({
    performanceId,
    performanceReservation: seatsOf(ids, quotaId),
    checkForAlternatives: true,
    uuid: 'of the last change',
  });
/**
 * The uuid tells which change is being answered. Only the one that `choose` uses settles the
 * user's latest choice.
 */
const reserved = (ids: string[], uuid: string) =>
  PerformanceReservationActions.reserveSuccess({
    performanceId,
    performanceReservation: { selected: seatsOf(ids), alternatives: List(), uuid },
    checkForAlternatives: true,
    isBookable: true,
  });
const select = (quotaId: number) => QuotaActions.select({ eventId, performanceId, quotaId });
/**
 * Tells the seats of each simulated price as one string. An empty list means that nothing was
 * brought back, whereas `['']` means that a choice of no seats was.
 */
const broughtBack = (actions: Action[]) =>
  actions
    .filter(
      (action): action is ReturnType<typeof PerformanceReservationActions.simulatePrice> =>
        action.type === PerformanceReservationActions.simulatePrice.type,
    )
    .map(({ performanceReservation }) =>
      performanceReservation.seatReservations.map(({ externalId }) => externalId).join(' '),
    );

it('has the seats of a quota again when the user comes back to it from another', async () => {
  const { after, follow } = await open();
  // Some answers name no quota, and others say that there is none.
  await after(session, holds([]), choose(['a', 'b'], null));
  expect(broughtBack(await after(select(71)))).toEqual([]);
  await after(holds([], 71), choose(['c'], 71));
  // This link names no quota, so the page goes from 71 back to none and finds 'a b', although that
  // choice was made with a quota of null.
  expect(broughtBack(await after(follow({ priceGroupId: '2' })))).toEqual(['a b']);
  expect(broughtBack(await after(select(71)))).toEqual(['c']);
});

// Each case starts with 'a' and 'b' reserved. `happening` follows on the first page, `held` is
// what the back end tells the page opened afterwards, and `shown` is what that page puts in its
// place.
it.each<{ what: string; happening: Action[]; held: string[]; shown: string[] }>([
  { what: 'one seat less', happening: [choose(['a'])], held: ['a', 'b'], shown: ['a'] },
  { what: 'no seat any more', happening: [choose([])], held: ['a', 'b'], shown: [''] },
  {
    what: 'one seat less, and looked at another quota',
    happening: [choose(['a']), select(71), holds([], 71)],
    held: ['a', 'b'],
    shown: ['a'],
  },
  { what: 'seats that were never reserved', happening: [choose(['a'])], held: [], shown: [] },
  { what: 'nothing since', happening: [], held: ['a', 'b'], shown: [] },
  {
    what: 'a seat, and reserved it',
    happening: [choose(['a']), reserved(['a'], 'of the last change')],
    held: ['c'],
    shown: [],
  },
  {
    what: 'one seat less while the others were being reserved',
    happening: [choose(['a']), reserved(['a', 'b'], 'of an earlier one')],
    held: ['a', 'b'],
    shown: ['a'],
  },
])('opens anew with what the user has chosen: $what', async ({ happening, held, shown }) => {
  const { fixture, after } = await open();
  await after(session, holds(['a', 'b']), ...happening);
  fixture.destroy();
  // The user goes back before the seats have come.
  TestBed.createComponent(SeatplanPage).destroy();

  // The page in between was destroyed before any answer came, so it must not have used up the kept
  // choice.
  const next = TestBed.createComponent(SeatplanPage);
  await next.whenStable();
  expect(broughtBack(await after(holds(held)))).toEqual(shown);
  // Seats of quota 71 arriving now bring back nothing, even in the case that visited it.
  expect(broughtBack(await after(holds([], 71)))).toEqual([]);
});

it('has its own plan again when the user comes back, also from another one', async () => {
  const { fixture, after, shows } = await open();
  const enter = () => enterPage(fixture);
  const leave = () => leavePage(fixture);
  await after(session, fetchPlan(), planArrives, reservationArrives);
  // Entering for the first time only marks the page as entered. Loading is left to the session.
  expect(await after(enter)).toEqual([]);
  expect(shows()).toBe('plan');

  expect(await after(leave, enter)).toEqual([enableEffects, initialize()]);
  expect(shows()).toBe('plan');

  // The store now has the plan of performance 8, so entering does nothing until that page closes.
  // The reset comes before `disableEffects`, as `resume` returns early while the plan is
  // another's.
  await after(leave, fetchPlan('8'));
  expect(shows()).toBe('loading');
  expect(await after(enter)).toEqual([]);
  expect(await after(SeatplanActions.reset(), SeatplanActions.disableEffects())).toEqual([
    enableEffects,
    initialize(),
  ]);
});

it('has its seats again when the best-seat page of the same date has closed', async () => {
  const { fixture, after } = await open();
  const choice = { eventId, performanceId, quotaId: 71 };
  const chosen = { quotaId: 71, seatReservations: List([{ externalId: '1-1' }]) };
  // Hides the creator of the same name above, and takes the selected part as it is.
  const holds = (selected: object) =>
    PerformanceReservationActions.fetchSuccess({
      performanceId,
      performanceReservation: { selected } as PerformanceReservationState,
      checkForAlternatives: true,
    });
  await after(session, () => enterPage(fixture), QuotaActions.select(choice), planArrives, holds(chosen));
  const router = TestBed.inject(Router);
  // Matches every address without a component, so that the router can go to '/bestseat' and back.
  router.resetConfig([{ path: '**', children: [] }]);
  await router.navigateByUrl('/bestseat');
  await after(() => leavePage(fixture), QuotaActions.resetSelectedQuota({ performanceId }));
  // The best-seat page has left seat '0' behind. The page is entered again while the address is
  // still '/bestseat', so the reset that follows must not bring anything back.
  await after(holds({ seatReservations: List([{ externalId: '0' }]) }), () => enterPage(fixture));
  // A swipe back may be broken off. An order that begins then takes the seats.
  expect(await after(PerformanceReservationActions.reset({ performanceId }))).toEqual([]);
  // After one that isn't, Ionic asks the router to follow.
  await router.navigateByUrl('/');

  // The quota comes first, then the reservation, then seat '1-1' as chosen before, and the plan
  // last, with quota 71. `toMatchObject` leaves the rest of the reservation open.
  expect(await after(PerformanceReservationActions.reset({ performanceId }))).toMatchObject([
    QuotaActions.select(choice),
    { type: PerformanceReservationActions.fetchSuccess.type },
    { type: PerformanceReservationActions.simulatePrice.type, performanceReservation: chosen },
    initialize(71),
  ]);
});

it('closes the plan and forgets the seats when it goes', async () => {
  const { fixture, after } = await open();
  // `disableEffects` comes after the page is gone. Its subscription has ended by then, so it
  // doesn't resume.
  expect(await after(session, () => fixture.destroy(), SeatplanActions.disableEffects())).toEqual([
    SeatplanActions.closeSeatplanPage(),
    PerformanceReservationActions.reset({ performanceId }),
  ]);
});

it('loads the seats again that have been paid meanwhile', async () => {
  const { fixture, after } = await open();
  await after(session, () => enterPage(fixture), fetchPlan(), reservationArrives, planArrives);
  // Takes the reservation away but leaves the plan. That counts as failed, which is why `resume`
  // adds a reset before it loads.
  await after(() => leavePage(fixture), PerformanceReservationActions.reset({}));
  expect(await after(() => enterPage(fixture))).toEqual([
    enableEffects,
    SeatplanActions.reset(),
    initialize(),
  ]);
});

it('goes back with the phone, and without a plan, unless another page is on the screen', async () => {
  const { fixture, after } = await open();
  await after(session, () => enterPage(fixture), pressBack);
  // The outlet is null because none is provided here and the page injects it as optional.
  expect(goBack).toHaveBeenCalledExactlyOnceWith(null, 'app/home/performances/5/7');
  await after(SeatplanActions.cancelSeatplan());
  expect(goBack).toHaveBeenCalledTimes(2);

  // Ionic still moves the next page over this one.
  const above = SeatplanActions.initialize({ eventId, performanceId: '8' });
  // The cancelled plan is that of performance 8, so this page stays although it hasn't been left
  // yet.
  await after(above, SeatplanActions.cancelSeatplan());
  await after(() => leavePage(fixture), initialize(), pressBack, SeatplanActions.cancelSeatplan());
  expect(goBack).toHaveBeenCalledTimes(2);
});

const failure = SeatplanActions.fetchError({ eventId, performanceId, timing: 0 });
/**
 * With this label a failed fetch means that no seat is left, and the page shows 'empty' instead of
 * 'failed'.
 */
const seatplanFull = { error: { errorStatusLabel: 'SEATPLANFULL' } };
// `after` in a row only goes into the title. Inside the test the name belongs to the helper from
// `open`.
it.each([
  { after: 'nothing yet', happening: [], shown: 'loading' },
  { after: 'a start', happening: [fetchPlan()], shown: 'loading' },
  { after: 'a plan without its reservation', happening: [fetchPlan(), planArrives], shown: 'failed' },
  { after: 'everything', happening: [fetchPlan(), reservationArrives, planArrives], shown: 'plan' },
  {
    after: 'a failure with the plan of another quota still there',
    happening: [fetchPlan(), reservationArrives, planArrives, fetchPlan(), failure],
    shown: 'failed',
  },
  {
    after: 'the last seat has gone',
    happening: [fetchPlan(), SeatplanActions.fetchError({ ...failure, error: seatplanFull })],
    shown: 'empty',
  },
  {
    after: 'a failure in a sold-out house',
    happening: [EventsActions.fetchSuccess({ eventItem: event('FULL') }), fetchPlan(), failure],
    shown: 'empty',
  },
])('after $after shows $shown', async ({ happening, shown }) => {
  const { fixture, after, shows } = await open();
  // Entered first, because the page never shows 'plan' before that, even with everything loaded.
  await after(() => enterPage(fixture), ...happening);
  expect(shows()).toBe(shown);
});
