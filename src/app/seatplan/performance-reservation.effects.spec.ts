/*
 * Runs the reservation effects against the real store and a fake HTTP backend, from a tap on a
 * seat to the paid order. Small helpers dispatch what a page would, `sent` catches the resulting
 * request and `answer` replies to it. Login, loading overlay and the search for alternatives are
 * stubs, and dispatched actions are recorded, so that tests can compare the state, the overlay and
 * the record. A test has to `hold` a reservation before it can reserve, and needs fake timers
 * wherever it calls `sent`.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { List, Map } from 'immutable';
import type { MockInstance } from 'vitest';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoginService } from '@app/account/login.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type {
  Credit,
  EventItem,
  PartnerInformation,
  PaymentInfo,
  PaymentProcessingType,
  PerformanceReservation,
  PerformanceReservationState,
  SeatReservation,
} from '@app/core/records';
import { createUuid } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PerformanceReservationActions as actions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PricesActions } from '@app/store/prices/prices.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { PerformanceReservationEffects } from './performance-reservation.effects';
import { ReservationHooksService } from './reservation-hooks.service';
import { ReservationProvider } from './reservation.provider';

/**
 * A string in actions and addresses, while the reservation itself carries the number 12.
 */
const performanceId = '12';
const REFUSED = { status: 400, statusText: 'refused' };

const seat = (externalId: string, more: Partial<SeatReservation> = {}) =>
  ({ externalId, ...more }) as SeatReservation;
const reservation = (seats: SeatReservation[], more: Partial<PerformanceReservation> = {}) =>
  ({ performanceId: 12, eventId: 1, seatReservations: List(seats), ...more }) as PerformanceReservation;
/**
 * Partner 5 is the one whose required customer values are asked for before the payment.
 */
const opera = (partnerInformation: Partial<PartnerInformation> = {}) =>
  ({ id: 1, additionalEventInfo: { partnerInformation: { id: 5, ...partnerInformation } } }) as EventItem;

describe('PerformanceReservationEffects', () => {
  // Stands in for the overlay. `isUp` changes during the call and not when the promise settles, so
  // a test can read it right afterwards. The object is shared by all tests, which is why it is
  // reset before each.
  const loading = {
    isUp: false,
    present: vi.fn(() => Promise.resolve(void (loading.isUp = true))),
    dismiss: vi.fn(() => Promise.resolve(void (loading.isUp = false))),
  };
  const loginWithModal = vi.fn<() => Promise<boolean>>();
  let store: Store;
  let backend: HttpTestingController;
  let provider: ReservationProvider;
  let checkForAlternatives: MockInstance<ReservationProvider['checkForAlternatives']>;
  let dispatched: Action[];

  beforeEach(() => {
    loading.isUp = false;
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          state: { eventItems: { ...initialEventItemsState, events: Map([[1, opera()]]) } },
          effects: [PerformanceReservationEffects],
        }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
        { provide: LoginService, useValue: { loginWithModal } },
        { provide: LoadingProvider, useValue: loading },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    provider = TestBed.inject(ReservationProvider);
    // Returns no follow-up actions, so the record holds nothing from the search for alternatives.
    // The spy also shows which answers got as far as that search.
    checkForAlternatives = vi.spyOn(provider, 'checkForAlternatives').mockReturnValue([]);
    // The array keeps growing while a test runs. It can be read at any time, but has to be emptied
    // in place to start afresh.
    dispatched = recordActions();
  });

  const signIn = () => store.dispatch(AuthActions.persistLogin({ user: { id: 5, authenticated: true } }));
  // Goes in as an answer of the back end, so the seats count as fetched and no price is asked for
  // them.
  const hold = (selected: PerformanceReservation) =>
    store.dispatch(
      actions.fetchSuccess({
        performanceId,
        performanceReservation: { selected, alternatives: List() },
        checkForAlternatives: true,
      }),
    );
  const tap = (externalId: string) =>
    store.dispatch(actions.addItem({ performanceId, seatReservations: [seat(externalId)] }));
  // Takes the seats as they are at this moment, with a new uuid that outdates earlier requests.
  // Without a held reservation there is nothing to take.
  const reserve = () =>
    store.dispatch(
      actions.reserve({
        performanceId,
        performanceReservation: state()!.selected!,
        checkForAlternatives: false,
        uuid: createUuid(),
        isBookable: false,
      }),
    );
  /** The page has put up the loading overlay by then. */
  const goOn = (eventItem = opera()) => {
    void loading.present();
    store.dispatch(actions.continueWithReservationHooks({ performanceId, eventItem }));
  };

  /** The calls to an address that are still open. */
  const calls = (path: string) => backend.match(({ url }) => url.endsWith(path));
  /** Lets the time pass that changes are collected for. */
  const sent = async (path: string): Promise<TestRequest> => {
    vi.advanceTimersByTime(1000);
    // `match` removes what it returns, so the list has to be kept. An empty one gives false, which
    // makes `waitUntil` look again.
    const open = await waitUntil(() => {
      const found = calls(path);
      return found.length > 0 && found;
    });
    // Two requests where one was due would mean that changes were not collected, or that a tap was
    // sent twice.
    expect(open).toHaveLength(1);
    return open[0];
  };
  const body = ({ request }: TestRequest) => request.body as PerformanceReservationState;
  // Sends the request's own content back, including its uuid, by which the answer is recognised as
  // current or outdated. The seats come last, as a plain array like JSON would bring, so `changes`
  // can alter the price but not the seats.
  const answer = (call: TestRequest, changes: Partial<PerformanceReservation> = {}) =>
    call.flush({
      ...body(call),
      selected: { ...body(call).selected, ...changes, seatReservations: seatsIn(call) },
      alternatives: [],
    });
  const seatsIn = (call: TestRequest) => body(call).selected!.seatReservations.toArray();
  const idsIn = (call: TestRequest) => seatsIn(call).map(({ externalId }) => externalId);

  const state = () =>
    store.selectSignal(PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId))();
  const seats = () =>
    state()
      ?.selected?.seatReservations.map(({ externalId }) => externalId)
      .toArray();
  const isFetching = () => store.selectSignal(PerformanceReservationSelectors.isFetching)();
  const count = ({ type }: { type: string }) => dispatched.filter((action) => action.type === type).length;

  describe('prices', () => {
    beforeEach(() => void vi.useFakeTimers());

    // The taps lie 900 ms apart, so the pause of 1000 ms isn't reached between them. After 2700 ms
    // all three seats are marked and nothing has been sent; then one request asks for all.
    it('marks taps at once and asks for their prices together', async () => {
      hold(reservation([]));
      for (const id of ['1', '2', '3']) {
        tap(id);
        vi.advanceTimersByTime(900);
      }
      expect(seats()).toEqual(['1', '2', '3']);
      expect(calls('/simulateprice')).toEqual([]);

      const call = await sent('/simulateprice');
      expect(idsIn(call)).toEqual(['1', '2', '3']);
      answer(call, { executedPriceBrutto: 30 });
      expect(state()?.selected?.executedPriceBrutto).toBe(30);
      expect(isFetching()).toBe(false);
    });

    // Two requests are under way, the price for 20 and the reservation for 25. Whichever answer
    // comes first, 25 has to remain.
    it.each(['first', 'last'])('ignores a price that is outdated and comes %s', async (order) => {
      hold(reservation([seat('1')]));
      tap('2');
      const outdated = await sent('/simulateprice');
      reserve();
      const latest = await sent('/reserve');
      const outdatedFirst = order === 'first';
      if (outdatedFirst) answer(outdated, { executedPriceBrutto: 20 });
      // If the outdated answer came first, it must not end the waiting: the reservation is still
      // open, and the user could go on with a total that is about to change.
      expect(isFetching()).toBe(true);
      answer(latest, { executedPriceBrutto: 25 });
      if (!outdatedFirst) answer(outdated, { executedPriceBrutto: 20 });

      expect(state()?.selected?.executedPriceBrutto).toBe(25);
      expect(isFetching()).toBe(false);
      await expect.poll(() => checkForAlternatives).toHaveBeenCalledTimes(2);
      // `simulate: true` would mean that the outdated price was followed up after all.
      expect(checkForAlternatives).not.toHaveBeenCalledWith(expect.objectContaining({ simulate: true }));
    });

    // Each date needs a waiting time of its own. With a shared one, the request for date 13 would
    // push out the one for date 12, and one call instead of two would arrive.
    it('asks for the prices of two dates side by side', () => {
      for (const id of ['12', '13']) {
        const performanceReservation = reservation([seat('1')], { performanceId: Number(id) });
        store.dispatch(
          actions.simulatePrice({
            performanceId: id,
            performanceReservation,
            checkForAlternatives: true,
            uuid: createUuid(),
          }),
        );
      }
      vi.advanceTimersByTime(1000);
      return waitUntil(() => calls('/simulateprice').length === 2);
    });

    // The reservation comes before the 1000 ms after the tap are over and takes the place of the
    // pending price, since its answer brings the total as well.
    it('asks for no price that a reservation will bring', async () => {
      hold(reservation([seat('1')]));
      tap('2');
      reserve();
      await sent('/reserve');
      expect(calls('/simulateprice')).toEqual([]);
    });

    // The reset drops the reservation while its price is still on the way. The failure then
    // concerns nobody, so there is no error, and the waiting has ended too.
    it('says nothing about a failed price that no longer matters', async () => {
      hold(reservation([]));
      tap('1');
      const call = await sent('/simulateprice');
      store.dispatch(actions.reset({ performanceId }));
      call.flush(null, REFUSED);
      expect(count(actions.handleError)).toBe(0);
      expect(isFetching()).toBe(false);
    });

    // The fetch has to be cancelled, as its answer was made without the tapped seat and would take
    // it away again.
    it('keeps a tap that comes while the seats are fetched', async () => {
      hold(reservation([]));
      store.dispatch(actions.fetch({ performanceId, bestSeat: true, quotaId: -1 }));
      const outdated = await sent('/performance/12');
      tap('1');
      expect(outdated.cancelled).toBe(true);
      expect(idsIn(await sent('/simulateprice'))).toEqual(['1']);
    });
  });

  describe('the reservation', () => {
    // Signed in, so that no login comes between "Continue" and the reservation.
    beforeEach(() => {
      vi.useFakeTimers();
      signIn();
      hold(reservation([seat('1'), seat('2')]));
    });

    // Two taps come before the checks are through, a third 500 ms after the reservation was asked
    // for but before it is sent. None of them may start a second one or cancel the first.
    it('is made once, however often "Continue" is tapped', async () => {
      goOn();
      goOn();
      await waitUntil(() => count(actions.reserve));
      vi.advanceTimersByTime(500);
      goOn();
      const call = await sent('/reserve');
      expect(call.cancelled).toBe(false);
      expect(count(actions.reserve)).toBe(1);
      expect(count(SeatplanActions.selectedTickets)).toBe(1);
    });

    // After a failed change it is unknown what the back end holds, so the seats are fetched again,
    // and until then the page counts as loading. If that fails as well, the count of errors stays
    // at one.
    it('is fetched with its quota after a change that failed, without a second alert', async () => {
      hold(reservation([seat('1')], { quotaId: 72 }));
      store.dispatch(actions.removeItem({ performanceId, seatId: '1', reserve: true, isBookable: false }));
      (await sent('/reserve')).flush(null, REFUSED);
      expect(isFetching(), 'nobody can go on before').toBe(true);
      const fetched = await sent('/performance/12');
      expect(fetched.request.params.get('quotaId')).toBe('72');
      fetched.flush(null, REFUSED);
      expect(isFetching()).toBe(false);
      expect(count(actions.handleError)).toBe(1);
    });

    // The refusal alone takes no seat away: both are still there when the alert appears. The seat
    // plan's effects don't run here, so the test removes seat 1 itself, and the next price is
    // asked for seat 2.
    it('loses only the seat that somebody else took', async () => {
      goOn();
      await waitUntil(() => count(actions.reserve));
      (await sent('/reserve')).flush({ errorStatusLabel: 'SEATNOTAVAILABLE' }, REFUSED);
      expect(seats()).toEqual(['1', '2']);
      expect(loading.isUp).toBe(false);
      await waitUntil(() => count(AlertActions.create));

      store.dispatch(actions.removeItem({ performanceId, seatId: '1', reserve: false, isBookable: false }));
      expect(idsIn(await sent('/simulateprice'))).toEqual(['2']);
    });

    // Covers both moments. The first tap comes while the reservation still waits to be sent, so it
    // isn't sent at all. The second comes when it is already under way: the request goes on, but
    // its answer neither leads to the payment nor removes seat 4. The overlay has to go down in
    // both cases, or the page would stay blocked.
    it('frees the screen when another change overtakes it', async () => {
      goOn();
      await waitUntil(() => count(actions.reserve));
      tap('3');
      await sent('/simulateprice');
      expect(calls('/reserve')).toEqual([]);
      expect(loading.isUp).toBe(false);

      goOn();
      await waitUntil(() => count(actions.reserve) === 2);
      const call = await sent('/reserve');
      tap('4');
      answer(call);
      await expect.poll(() => loading.isUp).toBe(false);
      expect(count(PaymentActions.isBookable)).toBe(0);
      expect(seats()).toEqual(['1', '2', '3', '4']);
    });

    // The limit is 60 seconds from the sending of the request: after 59,000 ms there is no error,
    // with the last 1000 ms there is one. Giving up earlier could report a failure for seats that
    // are still being reserved.
    it('ends with an error when the answer never comes, but not while the seats may still be reserved', async () => {
      goOn();
      await waitUntil(() => count(actions.reserve));
      await sent('/reserve');
      vi.advanceTimersByTime(59_000);
      expect(count(actions.handleError)).toBe(0);
      vi.advanceTimersByTime(1000);
      expect(count(actions.handleError)).toBe(1);
      expect(loading.isUp).toBe(false);
      expect(isFetching()).toBe(false);
    });

    // Leaving the page takes the overlay down but doesn't cancel the request, otherwise it could
    // not be answered below. The answer still arrives, just without leading to the payment.
    it('leads nobody to the payment who has gone elsewhere', async () => {
      goOn();
      await waitUntil(() => count(actions.reserve));
      const call = await sent('/reserve');
      // A route with no component is enough for the navigation to succeed.
      TestBed.inject(Router).resetConfig([{ path: 'elsewhere', children: [] }]);
      await TestBed.inject(Router).navigateByUrl('/elsewhere');
      expect(loading.isUp).toBe(false);
      answer(call);
      await expect.poll(() => checkForAlternatives).toHaveBeenCalled();
      expect(count(PaymentActions.isBookable)).toBe(0);
    });

    it('leads to the payment under one loading overlay', async () => {
      goOn();
      await waitUntil(() => count(actions.reserve));
      // Forgets the earlier calls, so that the check below covers just the way from the
      // reservation to the payment. A dismissal in between would make the overlay flicker and let
      // the user tap.
      loading.dismiss.mockClear();
      answer(await sent('/reserve'));
      (await sent('/12/isbookable')).flush({ reservation: {}, paymentProcessingTypes: [{ type: 'SOFORT' }] });
      await expect
        .poll(() => dispatched.at(-1))
        .toMatchObject({ type: '[Router] Navigate', commands: ['payment', 'checkout', 1, '12'] });
      expect(loading.dismiss).not.toHaveBeenCalled();

      // The overlay stays up until a navigation has ended. The recorded one isn't carried out
      // here, so the test navigates by itself.
      await TestBed.inject(Router).navigateByUrl('/');
      expect(loading.isUp).toBe(false);
    });
  });

  describe('before the reservation', () => {
    const U27 = { id: 4, promotionLabel: 'U27' };
    const rules = { consentRequired: true, entryRegulationsText: 'No umbrellas' };
    // Returns a function, because the button exists only after `goOn` has opened the dialog.
    const click = (name: string) => () => page.getByRole('button', { name }).click();

    // A row without `login` is signed in already. `form: null` stands for a customer form that was
    // closed, while a refused one still lets the reservation go on. A missing promotion stops it,
    // except on a gap seat: seat 2 without promotion 4 blocks the first row but not the second.
    it.each<{
      step: string;
      selected?: PerformanceReservation;
      event?: EventItem;
      login?: boolean;
      form?: Partial<PerformanceReservation> | null;
      act?: () => Promise<void>;
      reserves: boolean;
    }>([
      {
        step: 'a ticket without the required promotion',
        selected: reservation([seat('1', { promotionId: 4 }), seat('2')], { requiredPromotions: [U27] }),
        act: click('OK'),
        reserves: false,
      },
      {
        step: 'a seat that only stays free',
        selected: reservation([seat('1', { promotionId: 4 }), seat('2', { gapSeat: true })], {
          requiredPromotions: [U27],
        }),
        reserves: true,
      },
      { step: 'a login that is closed', login: false, reserves: false },
      { step: 'a login', login: true, reserves: true },
      { step: 'entry regulations', event: opera(rules), act: click('button.readandconfirm'), reserves: true },
      { step: 'refused entry regulations', event: opera(rules), act: click('button.back'), reserves: false },
      { step: 'closed entry regulations', event: opera(rules), act: click('button.close'), reserves: false },
      { step: 'regulations without a word', event: opera({ consentRequired: true }), reserves: true },
      { step: 'a closed customer form', form: null, reserves: false },
      { step: 'a refused customer form', form: { refusedContact: true }, reserves: true },
    ])('$step: reserves $reserves', async ({ selected, event, login, form, act, reserves }) => {
      if (login === undefined) signIn();
      else loginWithModal.mockResolvedValue(login);
      // Closing gives undefined. Otherwise the form's values are laid over the reservation, and a
      // row without a form gets it back unchanged.
      vi.spyOn(provider, 'checkCustomerForm').mockImplementation((asked) =>
        Promise.resolve(form === null ? undefined : { ...asked, ...form }),
      );
      const run = vi.spyOn(TestBed.inject(ReservationHooksService), 'run');
      hold(selected ?? reservation([seat('1')]));

      goOn(event);
      await act?.();
      // Waits until the checks have come to an end. Without this, a reservation that is merely
      // late would look like one that was refused.
      await expect.poll(() => run.mock.settledResults).toHaveLength(1);
      const request = dispatched.find(({ type }) => type === actions.reserve.type);
      expect(!!request).toBe(reserves);
      // After a go-ahead the overlay stays up, as the request is still unanswered. When a step is
      // broken off it has to go, so that the page can be used again.
      expect(loading.isUp).toBe(reserves);
      if (form) expect(request).toMatchObject({ performanceReservation: form });
    });

    // The same refusal lies in the reservation both times. With a contact form the customer has
    // been asked anew, so it becomes undefined; without one nobody was asked, and it stays true.
    it.each([
      {
        when: 'forgets a refusal once the customer has told',
        contactForm: { form: '[]', perTicket: false, optional: true },
        refused: undefined,
      },
      { when: 'repeats a refusal when nothing more is asked', contactForm: undefined, refused: true },
    ])('$when', async ({ contactForm, refused }) => {
      signIn();
      vi.spyOn(provider, 'checkCustomerForm').mockImplementation((asked) => Promise.resolve(asked));
      hold(reservation([seat('1')], { contactForm, refusedContact: true }));
      goOn();
      const request = await waitUntil(() => dispatched.find(({ type }) => type === actions.reserve.type));
      expect(request).toMatchObject({ performanceReservation: { refusedContact: refused } });
    });

    // A customer may have other prices than a visitor. So the previous reservation is dropped
    // after the login, and prices are fetched again with the quota that was chosen, here 7.
    it('asks for the prices of a visitor who signs in anew', async () => {
      loginWithModal.mockResolvedValue(true);
      hold(reservation([seat('1')], { quotaId: 7 }));
      store.dispatch(
        actions.setPreviousReservation({ performanceId, performanceReservation: reservation([]) }),
      );
      goOn();
      await waitUntil(() => count(actions.reserve));
      expect(state()?.previous).toBeUndefined();
      expect(dispatched).toContainEqual(PricesActions.fetch({ performanceId, quotaId: 7 }));
    });

    // A rejected check must not leave the overlay up: the user gets a toast and can try again.
    it('frees the screen when a dialog cannot be downloaded', async () => {
      signIn();
      hold(reservation([seat('1')]));
      vi.spyOn(provider, 'checkCustomerForm').mockRejectedValue(new TypeError('No network'));
      goOn();
      await expect.poll(() => dispatched.at(-1)).toEqual(showToast('loading.failed'));
      expect(loading.isUp).toBe(false);
    });
  });

  describe('before the payment', () => {
    const navigation = { redirectUrl: ['payment', 'checkout'] };

    // With a date in the cart, the partner comes from the event (5), and event and date are
    // appended to the target page. Without one, the action names the partner (8), another address
    // is asked and the target stays as it is. Either way the refused action is kept as
    // `continueAction`, to be repeated once the values are there.
    it.each([
      {
        cart: { eventId: 1, performanceId },
        path: '/12/isbookable',
        partnerId: 5,
        redirectUrl: ['payment', 'checkout', 1, '12'],
      },
      { cart: { partnerId: 8 }, path: '/payment', partnerId: 8, redirectUrl: ['payment', 'checkout'] },
    ])('asks for what partner $partnerId wants to know', async ({ cart, path, partnerId, redirectUrl }) => {
      hold(reservation([], { quotaId: 7 }));
      store.dispatch(PaymentActions.isBookable({ ...cart, navigation }));
      const call = await waitUntil(() => calls(path)[0]);
      call.flush({ errorStatusLabel: 'MISSING_REQUIRED_CUSTOMER_VALUES' }, REFUSED);
      await expect
        .poll(() => dispatched.at(-1))
        .toMatchObject({
          type: '[Profile] Update required customer values',
          partnerId,
          continueAction: { ...cart, type: '[Payment] Is Bookable', navigation: { redirectUrl } },
        });
    });

    // Here the purchase itself is repeated, not the check for the payment: the refusal came before
    // anything was in the cart, so there would be nothing to check.
    it('buys again what was refused before it lay in the cart', async () => {
      hold(reservation([]));
      const purchase = actions.startSimplePurchaseFlow({ eventId: 1, performanceId, navigation });
      store.dispatch(purchase);
      const call = await waitUntil(() => calls('/simple/12')[0]);
      call.flush({ errorStatusLabel: 'MISSING_REQUIRED_CUSTOMER_VALUES' }, REFUSED);
      await expect.poll(() => dispatched.at(-1)).toMatchObject({ partnerId: 5, continueAction: purchase });
    });

    // An empty body and an empty object have to end in an error alike, rather than in a payment
    // page without a choice.
    it.each([
      { path: '/payment', answer: null },
      { path: '/payment', answer: {} },
      { path: '/12/isbookable', cart: { eventId: 1, performanceId }, answer: {} },
    ])('says so when there is nothing to pay by: $path, $answer', async ({ path, cart, answer }) => {
      store.dispatch(PaymentActions.isBookable({ ...cart, navigation }));
      (await waitUntil(() => calls(path)[0])).flush(answer);
      await expect.poll(() => count(actions.handleError)).toBe(1);
    });

    // The answer is still used, as the payment method shows, but it must not pull the user away
    // from the page they have opened meanwhile.
    it('leaves those alone who have gone to another page meanwhile', async () => {
      signIn();
      const router = TestBed.inject(Router);
      router.resetConfig([{ path: '**', children: [] }]);
      store.dispatch(PaymentActions.isBookable({ eventId: 1, performanceId, navigation }));
      const call = await waitUntil(() => calls('/isbookable')[0]);
      expect(loading.isUp).toBe(true);
      await router.navigateByUrl('/app/home');
      expect(loading.isUp).toBe(false);
      call.flush({ reservation: {} });
      await expect.poll(() => count(PaymentActions.updatePaymentMethod)).toBe(1);
      expect(dispatched.map(({ type }) => type)).not.toContain('[Router] Navigate');
    });

    // Of three credits, 2 and 3 were selected. Credit 3 needs a payment of at least 30 and the
    // tickets cost 20, so just credit 2 is selected again. A `redirectUrl` of null means no
    // navigation, which is why the overlay is taken down at once.
    it('lays out credits and the way to pay, and stays where no page is named', async () => {
      const credits = [{ id: 1 }, { id: 2 }, { id: 3, minimumPayment: 30 }] as Credit[];
      const paymentInfo = {
        reservation: { executedTicketPriceAmount: 20 },
        paymentProcessingTypes: [{ type: 'SOFORT' }],
        existingCredits: credits,
        selectedCredits: [{ id: 2 }, { id: 3 }],
      } as PaymentInfo;
      await loading.present();
      store.dispatch(PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } }));
      await expect.poll(() => loading.isUp).toBe(false);
      // The first recorded action is the one the test dispatched itself.
      expect(dispatched.slice(1)).toEqual([
        PaymentActions.updatePaymentMethod({ paymentMethod: 'SOFORT' }),
        CreditsActions.fetchSuccess({ credits }),
        CreditsActions.select({ id: 2 }),
      ]);
    });

    // The user's choice outlives a change of the cart as long as it is offered. If it isn't, the
    // preferred type is taken and not the first in the list, which would be STRIPE_CREDITCARD.
    it.each<{ offered: PaymentProcessingType[]; method: PaymentProcessingType }>([
      { offered: ['STRIPE_CREDITCARD', 'SOFORT', 'PAYPALEXPRESS'], method: 'PAYPALEXPRESS' },
      { offered: ['STRIPE_CREDITCARD', 'SOFORT'], method: 'SOFORT' },
    ])('pays a changed cart with $method, where PayPal was chosen and $offered are offered', async (row) => {
      const layOut = (types: PaymentProcessingType[]) => {
        const paymentInfo = {
          reservation: {},
          paymentProcessingTypes: types.map((type) => ({ type })),
          preferredPaymentProcessingType: 'SOFORT',
        } as PaymentInfo;
        store.dispatch(PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } }));
      };
      layOut(['SOFORT', 'PAYPALEXPRESS']);
      await expect.poll(() => count(PaymentActions.updatePaymentMethod)).toBe(1);
      store.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod: 'PAYPALEXPRESS' }));
      // Empties the recording array in place. A new array would not receive the actions that
      // follow.
      dispatched.splice(0);
      layOut(row.offered);
      await expect
        .poll(() => dispatched.slice(1))
        .toEqual([PaymentActions.updatePaymentMethod({ paymentMethod: row.method })]);
    });
  });

  // A payment without an event, such as a donation, and one for date 13 leave the reservation of
  // date 12 alone. The payment for date 12 itself removes it.
  it('drops the reservation that has been paid, and none after a donation', () => {
    const pay = (eventInfo?: EventItem) =>
      store.dispatch(PaymentActions.finished({ orderId: 3, paymentInfo: { eventInfo } as PaymentInfo }));
    hold(reservation([]));
    pay();
    pay({ selectedPerformance: { id: '13' } } as EventItem);
    expect(state()).toBeDefined();
    pay({ selectedPerformance: { id: '12' } } as EventItem);
    expect(state()).toBeUndefined();
  });
});
