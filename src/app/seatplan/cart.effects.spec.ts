/*
 * Drives CartEffects through a real store and checks the reservation that results from taps,
 * removals and discounts. The setup puts an event, its prices and a seat plan into the store, and
 * the tests then dispatch cart actions and read the selectors or the recorded actions. Overlays
 * and alerts are logged as text, and the seat algorithm is a mock behind a port that tests can
 * change while they run. The first cart action in a test has to be awaited, since the service is
 * loaded on demand; later ones are expected to take effect at once.
 */
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { List, Map } from 'immutable';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { rollbar } from '@app/core/errors/rollbar';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { SeatplanAlgorithms } from '@app/core/platform/seatplan-algorithms.port';
import { SeatplanAlgorithmsPort } from '@app/core/platform/seatplan-algorithms.port';
import type {
  EventItem,
  PerformanceReservation,
  PriceGroup,
  Seat,
  SeatGapConfiguration,
} from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { showToast } from '@app/store/overlays/toast.actions';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PricesActions } from '@app/store/prices/prices.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor } from '@testing/wait';
import { CartEffects } from './cart.effects';

const performanceId = '12';
const [eventId, quotaId, ticketCategoryId, sectorId] = [1, 7, 100, 3];

/**
 * Builds a price group with a single price, for ticket category 100 unless it is changed
 * afterwards.
 */
const group = (id: number, price: number, fields: Partial<PriceGroup> = {}) =>
  ({ id, ...fields, ticketPrices: [{ ticketCategoryId, price, currency: 'EUR' }] }) as PriceGroup;
const regular = group(10, 80, { defaultPriceGroup: true });
const pupils = group(11, 20);
/**
 * A second default group, which applies to quota 7 only. Without that quota the default is
 * regular.
 */
const members = group(12, 60, { defaultPriceGroup: true, quotaId });
const gallery = group(13, 30);
// No seat of the plan is in category 200, so this group exists for the performance but can't be
// applied to any of its seats.
gallery.ticketPrices[0].ticketCategoryId = 200;

/**
 * Both promotions belong to the performance. Only the first is marked preselectable, which decides
 * whether highlighting it also sells seats at it.
 */
const [PRESELECTED, TO_BE_CHOSEN] = [5, 6];
const event = {
  id: eventId,
  relevantPerformances: [{ id: performanceId }],
  performancePromotion: {
    promotions: {
      [PRESELECTED]: { id: PRESELECTED, preselectable: true },
      [TO_BE_CHOSEN]: { id: TO_BE_CHOSEN },
    },
    performancePromotionEvent: [PRESELECTED, TO_BE_CHOSEN].map((b) => ({ a: performanceId, b, c: eventId })),
    performancePromotionTicketCategory: [{ a: performanceId, b: PRESELECTED, c: ticketCategoryId }],
    performancePromotionQuota: [],
  },
} as unknown as EventItem;

/**
 * The two ids differ on purpose: the cart works with id, while the seat algorithm is asked with
 * trueExternalId.
 */
const seats = ['A1', 'A2', 'A3', 'A4'].map(
  (id) =>
    ({ id, trueExternalId: `true ${id}`, sectorId, ticketCategoryId, priceGroupId: regular.id }) as Seat,
);

describe('CartEffects', () => {
  const calculateSeats = vi.fn<SeatplanAlgorithms['calculateSeats']>();
  const reporting = { error: vi.fn(), critical: vi.fn() };
  // The provider receives this very object, so a test that changes its fields changes what the
  // running service sees.
  let port: { algorithms?: SeatplanAlgorithms; load: () => Promise<void> };
  // Overlay events and alert texts share one list, so that a test can check their order too.
  let shown: string[];
  let actions: Action[];
  let store: Store;

  beforeEach(() => {
    vi.clearAllMocks();
    shown = [];
    port = { algorithms: { calculateSeats }, load: () => Promise.resolve() };
    // The text is pushed as soon as the method is called, not when the promise resolves.
    const show = (text: string) => Promise.resolve(shown.push(text));
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          effects: [CartEffects],
          state: { eventItems: { ...initialEventItemsState, events: Map([[eventId, event]]) } },
        }),
        { provide: rollbar, useValue: reporting },
        { provide: SeatplanAlgorithmsPort, useValue: port },
        {
          provide: LoadingProvider,
          useValue: { present: () => show('overlay'), dismiss: () => show('no overlay') },
        },
        {
          provide: AlertService,
          useValue: { show: ({ subHeader }: { subHeader: string }) => show(subHeader) },
        },
      ],
    });
    store = TestBed.inject<Store>(Store);
    const plan = { seats, backgroundSVG: '' } as never;
    const ticketpriceGroups = [regular, members, pupils, gallery];
    store.dispatch(SeatplanActions.fetch({ queryData: { eventId, performanceId } }));
    store.dispatch(PricesActions.fetchSuccess({ performanceId, ticketpriceGroups }));
    store.dispatch(SeatplanActions.fetchSuccess({ eventId, performanceId, seatplan: plan, timing: 0 }));
    // Leaves the performance without a selected quota, which the groups bound to quota 7 depend
    // on.
    store.dispatch(QuotaActions.resetSelectedQuota({ performanceId }));
    // Comes after the setup, so that counts of sent actions concern the test itself.
    actions = recordActions();
  });

  // The gap configuration on the selected reservation is what switches the cart from single seats
  // to blocks. Left out, seats are added and removed one by one.
  function startReservation(seatGapConfiguration?: SeatGapConfiguration): void {
    const selected = { seatReservations: List(), seatGapConfiguration } as unknown as PerformanceReservation;
    const performanceReservation = { selected, alternatives: List<PerformanceReservation>() };
    store.dispatch(
      PerformanceReservationActions.fetchSuccess({
        performanceId,
        performanceReservation,
        checkForAlternatives: true,
      }),
    );
  }

  const tap = (seatId: string, fields?: object) =>
    store.dispatch(CartActions.addFromSeatplan({ performanceId, seatId, ...fields }));
  // Reads the store anew at every call. A missing reservation looks the same as an empty one.
  const reserved = () =>
    store.selectSignal(PerformanceReservationSelectors.selectSeatReservations(performanceId))()?.toArray() ??
    [];
  const reservedIds = () => reserved().map(({ externalId }) => externalId);
  const sent = ({ type }: { type: string }) => actions.filter((action) => action.type === type);

  // Changes the cart without reserving at the back end or asking whether it can be paid.
  const stay = { reserve: false, isBookable: false };
  const remove = (seatId: string, fields = stay) =>
    store.dispatch(CartActions.remove({ performanceId, seatId, ...fields }));
  const discount = (seatId: string, priceRuleGroupId: number, promotionId: number | null = null) =>
    store.dispatch(
      CartActions.update({ performanceId, seatId, discounts: { priceRuleGroupId, promotionId }, ...stay }),
    );

  // The first tap starts loading the service, so the five actions after it queue up. A1 must be
  // added and discounted before it is removed, and A2 must exist before its discount arrives; any
  // other order would leave different seats or prices.
  it('handles taps in their order, also those that wait for the download of the service', async () => {
    startReservation();
    tap('A1');
    discount('A1', pupils.id);
    tap('A2', { specialSeatType: 'ARMREST' });
    remove('A1');
    discount('A2', pupils.id);
    tap('A3');

    await waitFor(() => expect(reservedIds()).toEqual(['A2', 'A3']));
    // A2 keeps its seat type through the discount, because an update is built on the seat held.
    // The groups valid for A3 leave out gallery, which sells category 200, and members, which
    // belongs to a quota that isn't selected.
    expect(reserved()).toMatchObject([
      { executedPriceBrutto: 20, specialSeatType: 'ARMREST', defaultPriceRuleGroupId: regular.id },
      { executedPriceBrutto: 80, validPriceRuleGroups: [pupils, regular] },
    ]);
    tap('A4');
    // No waiting here: the loaded service is replayed synchronously.
    expect(reservedIds(), 'at once, now that the service is there').toEqual(['A2', 'A3', 'A4']);
  });

  // The highlight for pupils sells category 100 and is taken. The one for members is not found
  // without its quota, and that for gallery doesn't sell the category, so both fall back to the
  // seat's own group. Of the promotions, only the preselectable one is applied.
  it.each([
    {
      highlight: { priceGroupId: pupils.id },
      seat: { priceRuleGroupId: pupils.id, executedPriceBrutto: 20 },
    },
    { highlight: { priceGroupId: members.id }, seat: { priceRuleGroupId: regular.id } },
    {
      highlight: { priceGroupId: gallery.id },
      seat: { priceRuleGroupId: regular.id, executedPriceBrutto: 80 },
    },
    { highlight: { promotionId: PRESELECTED }, seat: { promotionId: PRESELECTED } },
    { highlight: { promotionId: TO_BE_CHOSEN }, seat: { priceRuleGroupId: regular.id } },
  ])('sells a seat by the highlight $highlight', async ({ highlight, seat }) => {
    startReservation();
    store.dispatch(SeatplanActions.setHighlightSeats({ performanceId, ...highlight }));
    tap('A1');
    await waitFor(() => expect(reserved()).toMatchObject([seat]));
    // toMatchObject ignores additional fields, so a promotion that was applied by mistake has to
    // be ruled out separately.
    expect(reserved()[0].promotionId).toBe('promotionId' in seat ? seat.promotionId : undefined);
  });

  // With no price groups in the store the seat falls back to its own price group id and is added
  // unpriced. The missing prices are reported and fetched once, as one seat was priced.
  it('reserves a seat without a price, and asks for the prices', async () => {
    startReservation();
    store.dispatch(PricesActions.clear({ performanceId }));
    tap('A1');
    await waitFor(() =>
      expect(reserved()).toMatchObject([{ externalId: 'A1', priceRuleGroupId: regular.id }]),
    );
    expect(sent(PricesActions.fetch)).toHaveLength(1);
    expect(reporting.error).toHaveBeenCalledOnce();
  });

  // Members is the default group of quota 7, so it becomes the default of the ticket once that
  // quota is selected. The two tickets differ in their sequential id alone and must both stay.
  it("gives a best-seat ticket the regular price of the user's quota", async () => {
    startReservation();
    store.dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
    const ticket = { performanceId, ticketCategoryId, priceGroupId: members.id };
    store.dispatch(CartActions.addFromBestseat({ ...ticket, sequentialSeatId: '0' }));
    store.dispatch(CartActions.addFromBestseat({ ...ticket, sequentialSeatId: '1' }));
    await waitFor(() => expect(reservedIds()).toEqual(['0', '1']));
    expect(reserved()[0].defaultPriceRuleGroupId).toBe(members.id);
  });

  // No reservation of single tickets is started, and the removal carries no performance id. The
  // item ids alone have to lead both actions to the package, while the sector of the seat is
  // marked and unmarked as usual.
  it('leaves the seats of a package to the package', async () => {
    const item = { packageId: 8, packageItemId: 9 };
    tap('A1', item);
    store.dispatch(CartActions.remove({ performanceId: null, seatId: 'A1', ...item, ...stay }));
    await waitFor(() =>
      expect(actions.slice(-4)).toMatchObject([
        { type: SeatplanActions.addReservationToSector.type, sectorId },
        { type: PackageReservationActions.addItem.type, ...item, seatReservation: { externalId: 'A1' } },
        PackageReservationActions.removeItem({ ...item, seatId: 'A1' }),
        { type: SeatplanActions.removeReservationFromSector.type, sectorId },
      ]),
    );
  });

  // No reservation was started, so there is nothing to update. The user gets an alert, and the
  // reservation is fetched with the id that stands for no quota.
  it('fetches a reservation that is gone when one of its seats is changed', async () => {
    discount('A1', pupils.id);
    await waitFor(() => expect(shown).toEqual(['error-alert.try-again']));
    expect(actions.at(-1)).toEqual(PerformanceReservationActions.fetch({ performanceId, quotaId: -1 }));
  });

  describe('under a gap rule', () => {
    const rule: SeatGapConfiguration = { userDecidesTicketAmount: true, seatSelectionValidation: 'EAST' };
    /** As many seats as asked for, the last one of them free. */
    const withGap: SeatplanAlgorithms['calculateSeats'] = ({ numberOfSeats }) => ({
      seats: seats
        .slice(0, numberOfSeats + 1)
        .map((seat, index) => ({ seat, gapSeat: index === numberOfSeats })),
    });

    beforeEach(() => {
      // clearAllMocks forgets the calls but keeps implementations, so one left by an earlier test
      // has to be reset here.
      calculateSeats.mockReset().mockImplementation(withGap);
      // Besides setting the limit of three tickets, this action makes the effects start loading
      // the service.
      store.dispatch(CartActions.setMaxTicketInCart({ performanceId, maxTicketsInCart: 3 }));
    });

    // One ticket gives A1 sold and A2 free, since the mock takes seats from the start of the plan
    // whichever is tapped. A second ticket gives A1 and A2 sold and A3 free. Giving back A1
    // shrinks the block to A1 and A2 again instead of leaving a hole.
    it('chooses a block around the tapped seat, and another one for every change', async () => {
      startReservation(rule);
      tap('A2');
      await waitFor(() => expect(reservedIds()).toEqual(['A1', 'A2']));
      const request = { trueExternalId: 'true A2', numberOfSeats: 1, seats };
      expect(calculateSeats).toHaveBeenCalledExactlyOnceWith(request, 'EAST');
      expect(reserved()).toMatchObject([{ gapSeat: false, executedPriceBrutto: 80 }, { gapSeat: true }]);

      store.dispatch(CartActions.updateNumberOfTickets({ performanceId, increment: true }));
      expect(reservedIds()).toEqual(['A1', 'A2', 'A3']);
      remove('A1', { reserve: true, isBookable: false });
      expect(reservedIds()).toEqual(['A1', 'A2']);
      // The seed is still the tapped seat, the new block replaces the old one, and the reserve
      // flag has travelled from the removal through the change of number to the new block.
      expect(sent(PerformanceReservationActions.addItem).at(-1)).toMatchObject({
        seedSeatId: 'A2',
        reset: true,
        reserve: true,
      });
    });

    describe('with discounts', () => {
      const change = (increment: boolean) =>
        store.dispatch(CartActions.updateNumberOfTickets({ performanceId, increment }));
      // Names each ticket by its promotion if it has one, otherwise by its price group. Gap seats
      // are no tickets and are left out.
      const sold = () =>
        reserved()
          .filter(({ gapSeat }) => !gapSeat)
          .map(({ promotionId, priceRuleGroupId }) => promotionId ?? priceRuleGroupId);

      // Starts with two tickets, A1 at promotion 5 and A2 at group 11, and a free seat A3. The
      // second ticket has to exist before it can be discounted.
      beforeEach(async () => {
        startReservation(rule);
        tap('A1');
        await waitFor(() => expect(reservedIds()).toHaveLength(2));
        change(true);
        discount('A1', regular.id, PRESELECTED);
        discount('A2', pupils.id);
        expect(sold()).toEqual([PRESELECTED, pupils.id]);
      });

      // The third ticket comes at the regular price, giving 5, 11, 10. Without A1 the other two
      // move up to A1 and A2 as 11, 10. Removing A2 then drops 10, and the removal of the last
      // ticket leaves 11 in place.
      it('passes them to the new seats in their order, but for that of a ticket that is given back', () => {
        change(true);
        expect(sold()).toEqual([PRESELECTED, pupils.id, regular.id]);
        remove('A1');
        expect(sold()).toEqual([pupils.id, regular.id]);
        remove('A2');
        remove('A1');
        expect(sold(), 'the last ticket stays as it is').toEqual([pupils.id]);
      });

      // The new seats are in category 200, where neither pupils nor the promotion applies. Both
      // tickets fall back to the price group of their seat, without an error.
      it('passes none to seats that are not sold at it', () => {
        const elsewhere = seats.slice(2).map((seat) => ({ ...seat, ticketCategoryId: 200 }));
        calculateSeats.mockReturnValue({ seats: elsewhere.map((seat) => ({ seat, gapSeat: false })) });
        tap('A3');
        expect(sold()).toEqual([regular.id, regular.id]);
      });

      // Adding a ticket around the same seat leaves 10 and 11 alone and sells just the third at 5.
      // Removing it gives 10, 11 again. The tap on A2 moves the block, and a highlight that
      // differs from the held discounts then applies to both tickets.
      it('gives way to the one whose seats the user asks to see, and then taps', () => {
        discount('A1', regular.id);
        store.dispatch(SeatplanActions.setHighlightSeats({ performanceId, promotionId: PRESELECTED }));
        change(true);
        expect(sold()).toEqual([regular.id, pupils.id, PRESELECTED]);
        change(false);
        tap('A2');
        expect(sold()).toEqual([PRESELECTED, PRESELECTED]);
      });
    });

    // Without the algorithm no smaller block can be chosen, so the number lowered by each removal
    // must go back to 2. Two removals show that the number doesn't drift. Once the algorithm is
    // back, the same removal brings it to 1.
    it('stays at the number of tickets until there are seats for another one', async () => {
      const { algorithms } = port;
      startReservation(rule);
      tap('A1');
      await waitFor(() => expect(reservedIds()).toHaveLength(2));
      store.dispatch(CartActions.updateNumberOfTickets({ performanceId, increment: true }));

      port.algorithms = undefined;
      remove('A1');
      remove('A1');
      const number = store.selectSignal(CartSelectors.selectNumberOfTickets(performanceId));
      expect(number()).toBe(2);
      port.algorithms = algorithms;
      remove('A1');
      expect(number()).toBe(1);
    });

    // The plan arrives without seats, so A1 can't be looked up. The removal must not fall back to
    // taking out the single seat, which would break up the block.
    it('keeps a party together while the sector of its seats has yet to arrive', async () => {
      startReservation(rule);
      tap('A1');
      await waitFor(() => expect(reservedIds()).toHaveLength(2));
      const seatplan = { backgroundSVG: '' } as never;
      store.dispatch(SeatplanActions.fetchSuccess({ eventId, performanceId, seatplan, timing: 0 }));
      remove('A1');
      expect(reservedIds()).toEqual(['A1', 'A2']);
    });

    // Seats chosen by the box office leave no seat to build a block around, so the rule doesn't
    // stop one of them from being removed alone.
    it('gives back single places that were left to the box office', async () => {
      startReservation(rule);
      const ticket = { performanceId, ticketCategoryId, priceGroupId: regular.id };
      ['0', '1'].forEach((sequentialSeatId) =>
        store.dispatch(CartActions.addFromBestseat({ ...ticket, sequentialSeatId })),
      );
      remove('0');
      await waitFor(() => expect(reservedIds()).toEqual(['1']));
    });

    // The gap rule belongs to the reservation of single tickets. A seat with a package id must
    // pass it by, even on the same performance.
    it('lets a package have single seats on the same date', async () => {
      startReservation(rule);
      tap('A2', { packageId: 8, packageItemId: 9 });
      await waitFor(() => expect(sent(PackageReservationActions.addItem)).toHaveLength(1));
      expect(calculateSeats).not.toHaveBeenCalled();
    });

    // The first reason has a text for the validation in use, set as a translation below. The
    // second has none, so it is shown with the default text and reported as critical.
    it.each([
      ['notenoughspace', 'notenoughspace.EAST'],
      ['endlessloop', 'notenoughspace.default'],
    ])('says why there are no seats: %s', async (reason, text) => {
      const translate = TestBed.inject(TranslateService);
      translate.setTranslation('en', { 'seatplan.algorithms.error.notenoughspace.EAST': 'Too few' });
      translate.use('en');
      startReservation(rule);
      tap('A1');
      await waitFor(() => expect(reservedIds()).toHaveLength(2));

      calculateSeats.mockReturnValue({ errorMessage: `seatplan.algorithms.error.${reason}` });
      tap('A2');
      // A refusal with a reason empties the reservation, unlike a script that breaks or is
      // missing, after which the seats stay.
      expect(reservedIds()).toEqual([]);
      expect(actions).toContainEqual(showToast(`seatplan.algorithms.error.${text}`));
      expect(reporting.critical).toHaveBeenCalledTimes(reason === 'endlessloop' ? 1 : 0);
    });

    // An exception is reported once and gives no new block, so the two seats held before must
    // remain.
    it('keeps the seats when the script breaks', async () => {
      startReservation(rule);
      tap('A1');
      await waitFor(() => expect(reservedIds()).toHaveLength(2));
      calculateSeats.mockImplementation(() => {
        throw new Error('broken');
      });
      tap('A2');
      expect(reservedIds()).toHaveLength(2);
      expect(reporting.error).toHaveBeenCalledExactlyOnceWith(new Error('broken'));
    });

    // The last case never settles, so only the timeout can end it. It has to look to the user like
    // a failed download.
    it.each([
      ['is there', () => Promise.resolve(), 'loaded-try-again'],
      ['is not to be had', () => Promise.reject(new Error('offline')), 'not-loaded-restart'],
      ['never answers', () => new Promise<void>(() => undefined), 'not-loaded-restart'],
    ])('asks for another tap once the script %s', async (_outcome, answer, text) => {
      const { algorithms } = port;
      // Object.assign changes the object that was provided. A new object would not reach the
      // service.
      port = Object.assign(port, { algorithms: undefined, load: answer });
      startReservation(rule);
      // Switched on before the taps, so that the timeout they start runs on the fake clock.
      vi.useFakeTimers();
      // Two taps during one download may show one overlay and one alert, not two of each.
      tap('A2');
      tap('A2');
      await waitFor(() => expect(shown).toContain('overlay'));
      await vi.advanceTimersByTimeAsync(ANSWER_TIMEOUT_MS);
      const alert = `seatplan.algorithms.error.not-loaded.${text}`;
      expect(shown).toEqual(['overlay', 'no overlay', alert]);
      expect(reservedIds()).toEqual([]);

      // The taps made during the download are not repeated, so the seat has to be tapped again
      // once the algorithm is there.
      port.algorithms = algorithms;
      tap('A2');
      expect(reservedIds()).toEqual(['A1', 'A2']);
    });
  });
});
