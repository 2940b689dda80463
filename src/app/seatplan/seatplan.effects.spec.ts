/*
 * Drives SeatplanEffects with store actions and clicks on a drawn plan, answers the HTTP calls by
 * hand, and checks the recorded actions, the state and the DOM. The usual path is initialize,
 * which sends the calls, answerLoad, which answers them, show, which puts the drawing into the
 * document and sets it up, and then a tap or an error. Store, backend and action list are made
 * anew for each test, but the document is shared, so the container is removed afterwards.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { List, Map } from 'immutable';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type {
  EventItem,
  PackageReservation,
  PerformanceReservationResponse,
  PriceGroup,
  Seat,
  Seatplan,
  SeatReservation,
} from '@app/core/records';
import { nextTask } from '@app/core/streams';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { newPackageReservationEntry } from '@app/store/package-reservation/package-reservation.reducer';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { SeatplanEffects } from './seatplan.effects';

const FAILED = { status: 400, statusText: 'failed' };
/**
 * The store starts out with this event and its dates 7 and 8. A test that asks for 9 or 10
 * therefore makes the effects fetch the event.
 */
const event = { id: 5, relevantPerformances: [{ id: '7' }, { id: '8' }] } as EventItem;

/**
 * The horizontal position is the character code of the id, 97 for "a" and 119 for "w", so seats
 * with different letters do not overlap and lie within the 200 units of the drawing.
 */
const seat = (id: string, changes: Partial<Seat> = {}) =>
  ({
    id,
    sectorId: 3,
    status: 'FREE',
    posX: id.charCodeAt(0),
    posY: 50,
    ticketCategoryId: 1,
    color: 'red',
    ...changes,
  }) as Seat;
/** The places of a package are booked together. */
const inPackage = { packageId: 6, packageItemId: 61 };
/**
 * The package holds seats a and x. The default plan has a but not x, so one can be restored and
 * the other has to be given back.
 */
const packageReservation = {
  selectedItems: [
    { packageItem: { id: 61 }, seatsWithPrices: ['a', 'x'].map((id) => ({ seat: { id, sectorId: 3 } })) },
  ],
} as PackageReservation;

/**
 * The outline has the id 3, which is also the sector of the seats above; that is how a tap on it
 * leads to their request.
 */
const drawing =
  '<svg viewBox="0 0 200 100"><g><path data-type="sectorFull" data-sectionid="3" d="M0 0h200v100H0z"/></g></svg>';
const plan = (changes: Partial<Seatplan> = {}): Seatplan => ({
  backgroundSVG: drawing,
  radius: 3,
  xOffset: 0,
  yOffset: 0,
  seatPlanType: 'SIMPLE',
  seats: [seat('a'), seat('b'), seat('c'), seat('w', { specialSeatType: 'WHEELCHAIR' })],
  ...changes,
});
/**
 * A plan of this kind comes without seats; they are fetched sector by sector.
 */
const layered = plan({ seatPlanType: 'LAYERED', seats: undefined });

describe('SeatplanEffects', () => {
  let store: Store;
  let backend: HttpTestingController;
  let actions: Action[];

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          state: {
            eventItems: { ...initialEventItemsState, events: Map([[5, event]]) },
            packageReservation: {
              fetching: false,
              reservations: Map([[6, { ...newPackageReservationEntry, reservation: packageReservation }]]),
            },
          },
          effects: [SeatplanEffects],
        }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    actions = recordActions();
    // Comes last, as the effects ignore initialize until they are enabled. The recording has begun
    // by then, so this action is in the list, and tests count from a later point or filter by
    // type.
    store.dispatch(SeatplanActions.enableEffects());
  });

  // The container is appended to the body by hand, so TestBed does not clear it away. Left behind,
  // it would let the next test find old seats by their ids.
  afterEach(() => document.querySelector('#seatplanSvgContainer')?.remove());

  const read = <T>(selector: (state: object) => T) => store.selectSignal(selector)();
  // A negative number counts from the end: -6 gives the last six types.
  const typesSince = (from: number) => actions.slice(from).map(({ type }) => type);
  const sent = (type: string) => actions.filter((action) => action.type === type);

  const initialize = (performanceId = '7', options = {}) =>
    store.dispatch(SeatplanActions.initialize({ eventId: 5, performanceId, ...options }));
  /** The oldest call that still waits for its answer. */
  const call = (path: string, params: Record<string, string | number> = {}) =>
    backend
      .match(
        ({ url, params: query }) =>
          url.endsWith(path) && Object.entries(params).every(([key, value]) => query.get(key) === `${value}`),
      )
      .find(({ cancelled }) => !cancelled)!;
  // Answers the three calls of a load outside a package: plan, prices and reservation. The seats
  // in "held" become those of the reservation, and "selected" overrides its other fields, such as
  // the quota. A package makes no reservation call, so its tests answer the first two themselves.
  const answerLoad = (performanceId = '7', seatplan = plan(), held: string[] = [], selected = {}) => {
    call(`/seatplan/new/${performanceId}`).flush(seatplan);
    call(`/clientpricelist/${performanceId}`).flush({
      items: [{ id: 1, ticketPrices: [] }] as unknown as PriceGroup[],
    });
    const seatReservations = held.map((externalId) => ({ externalId, sectorId: 3 }) as SeatReservation);
    call(`/v2/reservation/performance/${performanceId}`).flush({
      selected: { performanceId: Number(performanceId), eventId: 5, seatReservations, ...selected },
      alternatives: [],
    } satisfies PerformanceReservationResponse);
  };
  // The ids of the seats in the state as one string, "abcw" for the default plan and empty when
  // there are none.
  const openSeats = () => [...read(SeatplanSelectors.selectSeats).keys()].join('');

  /** What the page does once the plan is there. */
  const show = (context = {}) => {
    const container = document.createElement('div');
    container.id = 'seatplanSvgContainer';
    container.innerHTML = read(SeatplanSelectors.selectSVG) ?? '';
    // Ids must be unique in the document, or the lookups below could find a seat of the plan shown
    // before.
    document.querySelector('#seatplanSvgContainer')?.remove();
    document.body.append(container);
    store.dispatch(SeatplanActions.setupSVG({ eventId: 5, performanceId: '7', ...context }));
  };
  const drawn = (id: string) => document.getElementById(id);
  // Has to bubble, so that a listener on an element around the seat hears it too. A seat that is
  // not drawn is passed over in silence, so a test has to check the effect of its tap.
  const tap = (id: string) => drawn(id)?.dispatchEvent(new MouseEvent('click', { bubbles: true }));

  // The reservation is answered last and yet its action comes first, before that of the prices:
  // the load waits for its three answers and then reports them in an order of its own.
  it('loads plan, prices and seats at once, and works only while a page is open', () => {
    store.dispatch(SeatplanActions.disableEffects());
    initialize();
    backend.expectNone(() => true);

    store.dispatch(SeatplanActions.enableEffects());
    initialize();
    const before = actions.length;
    answerLoad();
    expect(typesSince(before)).toEqual([
      PerformanceReservationActions.fetchSuccess.type,
      SeatplanActions.enableErrorReporting.type,
      '[Prices] Fetch Success',
      SeatplanActions.fetchSuccess.type,
    ]);

    // The same plan is not loaded twice, but another quota makes it a different plan.
    initialize();
    backend.expectNone(() => true);
    initialize('7', { quotaId: 71 });
    expect(call('/seatplan/new/7', { quotaId: 71 })).toBeDefined();
  });

  it('opens the plan of another date, and the first one again when that has closed', () => {
    initialize('7');
    // Taken before the second initialize, because match removes a request from the controller's
    // open list; this reference is what remains to see the cancellation.
    const outdated = call('/seatplan/new/7');
    initialize('8');
    expect(outdated.cancelled).toBe(true);
    answerLoad('8', plan({ seats: [seat('z')] }));
    expect(openSeats()).toBe('z');

    store.dispatch(SeatplanActions.closeSeatplanPage());
    // The order counts: listeners go before the state is reset, and the effects are switched off
    // last, so that the steps before can still run.
    expect(typesSince(-6)).toEqual([
      SeatplanActions.closeSeatplanPage.type,
      SeatplanActions.removeAllClickListener.type,
      SeatplanActions.reset.type,
      PerformanceReservationActions.fetchCancel.type,
      SeatplanActions.disableErrorReporting.type,
      SeatplanActions.disableEffects.type,
    ]);
    // Closing the page has disabled the effects, so a new visit has to enable them before it
    // initializes.
    store.dispatch(SeatplanActions.enableEffects());
    initialize('7');
    answerLoad('7');
    expect(openSeats()).toBe('abcw');
  });

  // A seat chosen here lives in the state alone. On the return to date 7 the backend answers with
  // b, but a is kept; with quota 71 it is another selection, and the answer c counts.
  it('keeps the seats that were chosen before another plan lay over this one', () => {
    const chosen = () => read(PerformanceReservationSelectors.selectSeatReservations('7'))?.toArray();
    initialize('7');
    answerLoad('7');
    const performanceReservation = read(PerformanceReservationSelectors.selectSelected('7'))!;
    const seatReservations = List([{ externalId: 'a' } as SeatReservation]);
    store.dispatch(
      PerformanceReservationActions.simulatePrice({
        performanceId: '7',
        performanceReservation: { ...performanceReservation, seatReservations },
        checkForAlternatives: true,
        uuid: 'chosen',
      }),
    );
    initialize('8');
    answerLoad('8');
    initialize('7');
    answerLoad('7', plan(), ['b']);
    expect(chosen()).toMatchObject([{ externalId: 'a' }]);

    initialize('7', { quotaId: 71 });
    answerLoad('7', plan(), ['c'], { quotaId: 71 });
    expect(chosen(), 'those of another quota').toMatchObject([{ externalId: 'c' }]);
  });

  // The old seats have to go at once, before any answer for the package has come, or they could be
  // taken for its own.
  it('opens a plan of its own for a package that has the same date', () => {
    initialize('7');
    answerLoad('7');
    initialize('7', inPackage);
    expect(openSeats()).toBe('');
    expect(call('/seatplan/new/7', { packageId: 6 })).toBeDefined();
  });

  // The address is mocked and changed between a request and its answer. A late event must not open
  // its plan, and a late failure must neither show a message nor lead the user away from the new
  // page.
  it('disturbs nobody who has gone to another page while the event or the plan failed to come', async () => {
    const router = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/seatplan/9');
    initialize('9');
    router.mockReturnValue('/seatplan/7');
    call('/events/5').flush({ ...event, relevantPerformances: [{ id: '9' }] });
    expect(read(SeatplanSelectors.selectPerformanceId)).toBeUndefined();

    initialize('7');
    router.mockReturnValue('/payment');
    call('/seatplan/new/7').flush(null, FAILED);
    call('/events/5').flush(event);
    // Gives an alert the time to appear; without the wait, the next line would pass even if one
    // were on its way.
    await nextTask();
    expect(document.querySelector('ion-alert')).toBeNull();
    expect(sent(SeatplanActions.cancelSeatplan.type)).toEqual([]);
  });

  it('fetches an event that it does not know, and leads back when that has no such date', () => {
    initialize('9');
    call('/events/5').flush({ ...event, relevantPerformances: [{ id: '9' }] });
    answerLoad('9');
    expect(openSeats()).toBe('abcw');

    // The event is fetched, but its dates are 7 and 8, so 10 leads back just as a failed request
    // does.
    initialize('10');
    call('/events/5').flush(event);
    expect(actions.at(-1)).toEqual(SeatplanActions.cancelSeatplan());
    initialize('10');
    call('/events/5').flush(null, FAILED);
    expect(actions.at(-1)).toEqual(SeatplanActions.cancelSeatplan());
  });

  it('goes on with a load that a quota check has held up, unless that leads to another plan', () => {
    const ids = { eventId: 5, performanceId: '7' };
    // Each run proves two things: a load was under way, so whatever came before has started it
    // again, and the quota check stops it without a new one taking its place.
    const check = () => {
      const running = call('/seatplan/new/7');
      store.dispatch(QuotaActions.checkEligibility({ ...ids, fetchQuotas: false }));
      expect(running.cancelled).toBe(true);
      expect(call('/seatplan/new/7')).toBeUndefined();
    };
    initialize('7', { quotaId: 71 });
    check();
    store.dispatch(QuotaActions.checkEligibilityError({ performanceId: '7' }));
    check();
    // Quota 71 is the one that the load was for, so the load goes on, as the next check shows by
    // finding a request to cancel. The answer with quota 72 below belongs to another plan and
    // starts nothing.
    store.dispatch(QuotaActions.checkEligibilitySuccess({ ...ids, quotaId: 71, quotas: [] }));
    check();
    store.dispatch(QuotaActions.checkEligibilitySuccess({ ...ids, quotaId: 72, quotas: [] }));
    expect(call('/seatplan/new/7')).toBeUndefined();

    // Once a plan has been loaded there is nothing to take up again, so the end of a check sends
    // no request.
    initialize('7', { quotaId: 72 });
    answerLoad();
    store.dispatch(QuotaActions.checkEligibility({ ...ids, fetchQuotas: false }));
    store.dispatch(QuotaActions.checkEligibilityError({ performanceId: '7' }));
    backend.expectNone(({ url }) => url.includes('/seatplan/'));
  });

  describe('when a load fails', () => {
    const fail = () =>
      call('/seatplan/new/7').flush(
        { errorStatusLabel: 'CLOSED', errorClientDefaultMessage: 'The box office is closed.' },
        FAILED,
      );
    // All three calls succeed here, but a plan without any prices counts as failed. As the backend
    // sends no message of its own, the general one is shown.
    const emptyPriceList = () => {
      call('/seatplan/new/7').flush(plan());
      call('/clientpricelist/7').flush({ items: [] });
      call('/v2/reservation/performance/7').flush({ alternatives: [] });
    };

    // The cases are a refusal with its own message, the same when the event cannot be fetched
    // either, an empty price list, and no answer within 60 seconds.
    it.each([
      { happens: fail, answer: event, says: 'The box office is closed.' },
      { happens: fail, answer: null, says: 'The box office is closed.' },
      { happens: emptyPriceList, answer: event, says: 'seatplan.error.unknown' },
      { happens: () => vi.advanceTimersByTime(60_000), answer: event, says: 'seatplan.error.unknown' },
    ])('says "$says", and leads back', async ({ happens, answer, says }) => {
      // Just the timers and the date are faked, to skip the minute. They are real again before the
      // browser is polled, which needs time to pass.
      vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
      initialize();
      happens();
      vi.useRealTimers();
      call('/events/5').flush(answer, answer ? undefined : FAILED);
      await expect.element(page.getByText(says)).toBeVisible();
      // The message alone leads nowhere; the way back starts when the user confirms it.
      expect(sent(SeatplanActions.cancelSeatplan.type)).toEqual([]);
      await page.getByRole('button', { name: 'Ok' }).click();
      await expect.poll(() => actions.at(-1)).toEqual(SeatplanActions.cancelSeatplan());
    });

    // The message outlives the load that failed. If another load has succeeded in the meantime,
    // confirming the old message must not close the plan that is now there.
    it('leads back from no plan that has come behind the message', async () => {
      initialize();
      fail();
      call('/events/5').flush(event);
      const ok = page.getByRole('button', { name: 'Ok' });
      await expect.element(ok).toBeVisible();
      initialize();
      answerLoad();
      await ok.click();
      await expect.element(ok).not.toBeInTheDocument();
      await nextTask();
      expect(sent(SeatplanActions.cancelSeatplan.type)).toEqual([]);
    });
  });

  // The user holds a and x, but the plan has no x: a gets its mark, b stays without one since
  // nobody chose it, and x is removed from the cart.
  it('marks the seats that the user has, and gives back those that the plan lacks', async () => {
    initialize();
    answerLoad('7', plan(), ['a', 'x']);
    show();
    expect(drawn('miniticket_seat_a')).not.toBeNull();
    expect(drawn('miniticket_seat_b')).toBeNull();
    await expect
      .poll(() => sent('[Cart] Remove Item'))
      .toEqual([expect.objectContaining({ performanceId: '7', seatId: 'x' })]);
  });

  // The second set-up draws the seats again on the same zoom layer. The scale of 1.8 must survive
  // it, and zooming out must still start from there, which leads to 1.
  it('keeps the zoom when a plan is set up once more', async () => {
    initialize();
    answerLoad();
    show();
    const zoomLayer = drawn('zoomLayer')!;
    const zoom = () => zoomLayer.getAttribute('transform');
    store.dispatch(SeatplanActions.zoomIn());
    await expect.poll(zoom).toContain('scale(1.8)');
    store.dispatch(SeatplanActions.setupSVG({ eventId: 5, performanceId: '7' }));
    expect(drawn('seat_a')).not.toBeNull();
    expect(zoom()).toContain('scale(1.8)');
    store.dispatch(SeatplanActions.zoomOut());
    await expect.poll(zoom).toContain('scale(1)');
  });

  // The seats come from the package reservation in the state, so after plan and prices no third
  // call is open. The first cart action is left out of the comparison; then a is added, as the
  // plan has it, and x is removed.
  it('restores the seats of a package, which has no reservation of the performance', async () => {
    initialize('7', inPackage);
    call('/seatplan/new/7', { packageId: 6 }).flush(plan());
    call('/clientpricelist/7', { packageId: 6 }).flush({ items: [{ id: 1, ticketPrices: [] }] });
    backend.expectNone(() => true);
    show(inPackage);
    await expect
      .poll(() => actions.filter(({ type }) => type.startsWith('[Cart]')).slice(1))
      .toMatchObject([
        { type: '[Cart] Add Item Seatplan', seatId: 'a', ...inPackage },
        { type: '[Cart] Remove Item', seatId: 'x', ...inPackage },
      ]);
  });

  // A seat that is not in the plan yet is not the same as one that the plan lacks. Until the
  // sector has answered, and also when its request fails, both seats stay in the package.
  it('leaves a package the seats whose sector is late or fails, and fetches it again after a tap', async () => {
    const chosen = () =>
      read(PackageReservationSelectors.selectSeatReservations(6, 61))
        .map(({ externalId }) => externalId)
        .join('');
    const section = () => call('/seatplan/new/7', { section: 3, packageId: 6 });
    initialize('7', inPackage);
    call('/seatplan/new/7', { packageId: 6 }).flush(layered);
    call('/clientpricelist/7', { packageId: 6 }).flush({ items: [{ id: 1, ticketPrices: [] }] });
    show(inPackage);
    const late = await waitUntil(section);
    expect(chosen()).toBe('ax');
    late.flush(null, FAILED);
    // Two of these actions show that the failure has been dealt with, so the check after it does
    // not pass too early.
    await expect.poll(() => sent(SeatplanActions.addReservationToSector.type)).toHaveLength(2);
    expect(chosen()).toBe('ax');

    document.querySelector('path[data-sectionid]')!.dispatchEvent(new MouseEvent('click', { bubbles: true }));
    section().flush({ seats: [seat('a')] });
    await expect.poll(() => drawn('miniticket_seat_a')).not.toBeNull();
  });

  describe('a sector', () => {
    const sectorCall = () => call('/seatplan/new/7', { section: 3 });
    const outline = () => document.querySelector<SVGPathElement>('path[data-sectionid]')!;
    const tapSector = () => outline().dispatchEvent(new MouseEvent('click', { bubbles: true }));

    // Every test in this group starts with a tapped sector whose request is still unanswered.
    beforeEach(() => {
      initialize();
      answerLoad('7', layered);
      show();
      tapSector();
    });

    // The loading sign goes away on failure too, and nothing is asked again by itself; it takes
    // another tap.
    it('shows its seats after a tap, and after another one when it could not be fetched', async () => {
      expect(drawn('loading_3')).not.toBeNull();
      tapSector();
      sectorCall().flush(null, FAILED);
      await expect.poll(() => drawn('loading_3')).toBeNull();
      expect(actions.at(-1)).toMatchObject({ type: '[Toast] Show', options: { message: 'loading.failed' } });
      backend.expectNone(() => true);

      tapSector();
      sectorCall().flush({ seats: [seat('a')] });
      await expect.poll(() => drawn('seat_a')).not.toBeNull();
      expect(drawn('loading_3')).toBeNull();
    });

    // Both plans have a sector 3. The end of the first request must not clear the loading sign
    // that the second plan has put up under the same id.
    it('stays out of the plan that has taken the place of its own', async () => {
      const late = sectorCall();
      initialize('8', { quotaId: 71 });
      expect(late.cancelled).toBe(true);
      answerLoad('8', layered);
      show({ performanceId: '8' });
      tapSector();
      await nextTask();
      expect(drawn('loading_3'), 'this plan still waits for its own').not.toBeNull();
      call('/seatplan/new/8', { section: 3, quotaId: 71 }).flush({ seats: [seat('b')] });
      await expect.poll(() => openSeats()).toBe('b');
    });
  });

  describe('a tap', () => {
    // Leaves out the first recorded cart action, so that the lists below start with what the tap
    // has caused.
    const inCart = () => actions.filter(({ type }) => type.startsWith('[Cart]')).slice(1);

    it('takes a free seat, and tells who has as many as possible', () => {
      initialize('7', { maxTicketsInCart: 1 });
      answerLoad();
      show();
      tap('seat_a');
      expect(inCart()).toMatchObject([{ type: '[Cart] Add Item Seatplan', performanceId: '7', seatId: 'a' }]);

      // Another quota id makes this a new load, since the same plan would not be fetched again.
      // This time the user holds seat a, which fills the limit of 1, so b is refused with a
      // message.
      initialize('7', { maxTicketsInCart: 1, quotaId: -1 });
      answerLoad('7', plan(), ['a']);
      tap('seat_b');
      expect(actions.at(-1)).toMatchObject({
        type: '[Toast] Show',
        options: { message: 'seatplan.toast.toomanytickets.message', duration: 2000, position: 'top' },
      });
    });

    // The button has to be unique for the locator, so a second popover would fail the test. It
    // stays disabled until the acknowledgement is ticked, and closing the popover leaves the cart
    // as it was.
    it('on a special seat asks once, however often it comes', async () => {
      initialize();
      answerLoad();
      show();
      const button = page.getByRole('button', { name: 'seatplan.seat-popover.select-button' });
      tap('seat_w');
      tap('seat_w');
      await expect.element(button).toBeDisabled();
      await document.querySelector('ion-popover')!.dismiss();
      await expect.element(button).not.toBeInTheDocument();
      expect(inCart()).toEqual([]);

      tap('seat_w');
      await page.getByText(/acknowledgement/).click();
      await button.click();
      await expect
        .poll(inCart)
        .toMatchObject([{ type: '[Cart] Add Item Seatplan', seatId: 'w', specialSeatType: 'WHEELCHAIR' }]);
    });
  });

  describe('after somebody else took a seat', () => {
    // Reports a failed reservation. By default it is date 7 and the label for a seat that is gone,
    // without naming the seat.
    const lose = (performanceId = '7', errorStatusLabel = 'SEATNOTAVAILABLE', attachedObject = {}) =>
      store.dispatch(
        PerformanceReservationActions.fetchError({
          performanceId,
          error: { error: { errorStatusLabel, attachedObject } },
        }),
      );
    // The request follows the error with a delay, so it is waited for. The parameter tells it
    // apart from an ordinary load.
    const refresh = () => waitUntil(() => call('/seatplan/new/7', { enforceRefresh: 'true' }));
    const gone = { status: 'OCCUPIED' } as const;

    it('takes that one from the user, and shows what else is gone', async () => {
      initialize();
      answerLoad('7', plan(), ['a', 'b']);
      show();
      // The first error is about another date and the second has another reason; the third one
      // asks for the plan. A fourth arrives while that request is running and must not cause
      // another, which the last line of the test checks.
      lose('8');
      lose('7', 'PERFORMANCENOTBOOKABLE');
      lose();
      const request = await refresh();
      lose();
      request.flush(plan({ seats: [seat('a'), seat('b', gone), seat('c', gone)] }));
      // Seats b and c are both gone, but the user held just b, so b leaves the cart while c is
      // merely drawn as occupied and changed in the state.
      expect(sent('[Cart] Remove Item')).toMatchObject([{ performanceId: '7', seatId: 'b', reserve: false }]);
      expect([drawn('seat_a'), drawn('occupied_seat_b_1'), drawn('occupied_seat_c_1')]).not.toContain(null);
      expect(read(SeatplanSelectors.selectSeat('c'))?.status).toBe('OCCUPIED');
      await expect.poll(() => document.querySelector('ion-loading')).toBeNull();
      backend.expectNone(() => true);
    });

    // The error names b, and that outweighs the plan: a is occupied there but stays with the user,
    // while b is merely reserved and still goes.
    it('takes only the named one, even if the plan says that all are taken, or that this one is not', async () => {
      initialize();
      answerLoad('7', plan(), ['a', 'b']);
      show();
      lose('7', undefined, { SEATNOTAVAILABLE: ['b'] });
      (await refresh()).flush(plan({ seats: [seat('a', gone), seat('b', { status: 'RESERVED' })] }));
      expect(sent('[Cart] Remove Item')).toMatchObject([{ seatId: 'b' }]);
      expect([drawn('miniticket_seat_a'), drawn('occupied_seat_b_1')]).not.toContain(null);
    });

    it('takes the new one, where the plan calls all taken that the user holds', async () => {
      initialize();
      answerLoad('7', plan(), ['a', 'b']);
      show();
      const held = read(PerformanceReservationSelectors.selectReservationByPerformanceId('7'))!;
      const answer = { performanceId: '7', performanceReservation: held, checkForAlternatives: false };
      // Records a and b as successfully reserved. Seat c is added afterwards, so when the plan
      // calls all three occupied, c is the one that somebody else must have.
      store.dispatch(PerformanceReservationActions.reserveSuccess({ ...answer, isBookable: true }));
      const seatReservations = held.selected!.seatReservations.push({ externalId: 'c' } as SeatReservation);
      const performanceReservation = { ...held, selected: { ...held.selected!, seatReservations } };
      store.dispatch(PerformanceReservationActions.fetchSuccess({ ...answer, performanceReservation }));

      lose();
      (await refresh()).flush(plan({ seats: ['a', 'b', 'c'].map((id) => seat(id, gone)) }));
      expect(sent('[Cart] Remove Item')).toMatchObject([{ seatId: 'c' }]);
    });

    // A text in place of a list names no seat, and b was occupied in the first plan already, so
    // the comparison of plans singles out none. What remains is the overlap of held and occupied
    // seats, which is b; c is occupied but not held.
    it('takes all that are taken, where it is neither named nor news', async () => {
      initialize();
      answerLoad('7', plan({ seats: [seat('a'), seat('b', gone), seat('c')] }), ['a', 'b']);
      show();
      lose('7', undefined, { SEATNOTAVAILABLE: 'Row 1' });
      (await refresh()).flush(plan({ seats: [seat('a'), seat('b', gone), seat('c', gone)] }));
      expect(sent('[Cart] Remove Item')).toMatchObject([{ seatId: 'b' }]);
    });

    it('takes it from a package as well', async () => {
      initialize('7', inPackage);
      call('/seatplan/new/7', { packageId: 6 }).flush(plan());
      call('/clientpricelist/7', { packageId: 6 }).flush({ items: [{ id: 1, ticketPrices: [] }] });
      show(inPackage);
      // Seat x is given back first because the plan lacks it. Waiting for that keeps it apart from
      // the removal of a, which is the last one further down.
      await expect.poll(() => sent('[Cart] Remove Item')).toMatchObject([{ seatId: 'x' }]);
      const error = { error: { errorStatusLabel: 'SEATNOTAVAILABLE' } };
      store.dispatch(PackageReservationActions.fetchError({ packageId: 5, error }));
      // The error before this one is about package 5 and is passed over; this one is about the
      // package on show.
      store.dispatch(PackageReservationActions.fetchError({ packageId: 6, error }));
      (await refresh()).flush(plan({ seats: [seat('a', gone)] }));
      expect(sent('[Cart] Remove Item').at(-1)).toMatchObject({ seatId: 'a', ...inPackage });
      expect(drawn('occupied_seat_a_1')).not.toBeNull();
    });

    // The refreshed plan cannot tell which seat is gone, so the sector is fetched a second time,
    // and its answer takes a from the cart and its mark from the plan.
    it('asks for the sectors on show, as a layered plan has no seats of its own', async () => {
      initialize();
      answerLoad('7', layered, ['a']);
      show();
      (await waitUntil(() => call('/seatplan/new/7', { section: 3 }))).flush({ seats: [seat('a')] });
      await expect.poll(() => drawn('miniticket_seat_a')).not.toBeNull();

      lose();
      (await refresh()).flush(layered);
      call('/seatplan/new/7', { section: 3 }).flush({ seats: [seat('a', gone)] });
      expect(sent('[Cart] Remove Item')).toMatchObject([{ seatId: 'a' }]);
      expect(drawn('miniticket_seat_a')).toBeNull();
    });

    // An ordinary failure proves nothing about the seats, so it ends the loading sign and
    // dispatches no action. The label for a full house is an answer in itself and is passed on as
    // a failed fetch.
    it('leaves the user the seats when the plan cannot be had, until the house is sold out', async () => {
      initialize();
      answerLoad('7', plan(), ['a']);
      show();
      lose();
      const request = await refresh();
      const before = actions.length;
      request.flush(null, FAILED);
      await expect.poll(() => document.querySelector('ion-loading')).toBeNull();
      expect(typesSince(before)).toEqual([]);

      lose();
      (await refresh()).flush({ errorStatusLabel: 'SEATPLANFULL' }, FAILED);
      expect(actions.at(-1)).toMatchObject({
        type: '[Seatplan] Fetch Error',
        eventId: 5,
        performanceId: '7',
      });
    });
  });
});
