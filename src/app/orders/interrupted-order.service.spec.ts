/*
 * Runs the service against a faked payment service, order list, alert service and clock, and
 * checks which message a customer gets about an interrupted order. The fakes read the shared
 * variables at the moment of each call, so a test fills `reminder`, `states` and `booked` first
 * and then runs `check`. Afterwards it looks at the recorded alerts and at the reminder: an order
 * that is settled is forgotten, an undecided one stays for the next time.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { AlertOptions } from '@ionic/angular';
import { Store } from '@ngrx/store';
import { EMPTY, of, throwError } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { OtherWindowsPort } from '@app/core/platform/other-windows.port';
import type { OrderItem, OrderReminder, PaymentInfo } from '@app/core/records';
import { PaymentService } from '@app/payment/payment.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { InterruptedOrderService } from './interrupted-order.service';
import { OrderProvider } from './order.provider';

const NOW = Date.parse('2025-06-10T12:00:00Z');
/**
 * Turns `daysAgo` into a date. A value of 0.1 is 144 minutes, well past the 5 minutes for which
 * the service waits for an unknown order to be listed; with 0 the order is still recent and stays
 * open.
 */
const DAY_MS = 86_400_000;

const SUCCESS = 'interrupted-order.success.message';
const FAILURE = 'interrupted-order.failure.header';
const LOST = 'interrupted-order.lost.header';

/**
 * It has a performance as well, so the way back to the subscription page shows that the kind of
 * event is decided before the performance is looked at.
 */
const membership = {
  id: 940,
  basicEventInfo: { type: 'SUBSCRIPTION' },
  selectedPerformance: { id: '94001' },
};

/**
 * Builds the reminder of a card payment by user 1 for order 77, changed as the test asks. For
 * `response` and `eventInfo` a key that is present with undefined differs from a missing one: the
 * first means that there is none, the second takes the default.
 */
const reminderOf = (change: {
  daysAgo?: number;
  userId?: number;
  userEmail?: string;
  consent?: string;
  hasTurnedAway?: boolean;
  response?: object;
  errorCode?: string;
  bookingType?: string;
  packageId?: number;
  eventInfo?: object;
}) =>
  ({
    userId: change.userId ?? 1,
    userEmail: change.userEmail,
    consent: change.consent,
    hasTurnedAway: change.hasTurnedAway,
    paymentProcessingType: { type: 'STRIPE_CREDITCARD' },
    date: new Date(NOW - (change.daysAgo ?? 0) * DAY_MS).toISOString(),
    response: 'response' in change ? change.response : { orderId: '77', errorCode: change.errorCode },
    paymentInfo: {
      reservationKey: 'cart',
      reservation: { bookingType: change.bookingType ?? 'MULTI_ITEM', packageId: change.packageId },
      eventInfo: 'eventInfo' in change ? change.eventInfo : { id: 5 },
    },
  }) as unknown as OrderReminder;

/**
 * The default order id 5 never matches the 77 of the reminder, so these only fill pages. With a
 * limit of 10, twenty of them take up two pages, and a ticket of order 77 behind them is found at
 * offset 20.
 */
const orders = (count: number, orderId = 5) =>
  Array.from({ length: count }, (_, index) => ({ id: index, orderId, eventItem: {} }) as OrderItem);

describe('InterruptedOrderService', () => {
  let reminder: OrderReminder | undefined;
  let alerts: AlertOptions[];
  /** What the back end holds. */
  let booked: { current: OrderItem[]; archive: OrderItem[] };
  // What the back end says of the order, one entry for each question, written as step/status.
  let states: string[];
  let isFollowed: boolean;
  let isTooLate: boolean;

  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
    alerts = [];
    booked = { current: [], archive: [] };
    // Unless a test says otherwise, the order has completed by the first question.
    states = ['COMPLETED/COMPLETED'];
    isFollowed = isTooLate = false;
    const answer$ = () => {
      // Entries are used up in turn, but the last one stays and answers all further polls. Without
      // a slash there is no state: UNKNOWN means that the back end doesn't know the order, and
      // anything else, such as 503, becomes an error.
      const [currentProcessStep, currentProcessStepStatus] = (
        states.length > 1 ? states.shift()! : states[0]
      ).split('/');
      if (currentProcessStepStatus) return of({ currentProcessStep, currentProcessStepStatus });
      return currentProcessStep === 'UNKNOWN'
        ? of(undefined)
        : throwError(() => new Error(currentProcessStep));
    };
    const payment = {
      getOrderReminder: () => Promise.resolve(reminder),
      removeOrderReminder: () => Promise.resolve((reminder = undefined)),
      // Giving up an order brings back the one before it, whereas a removal forgets both.
      giveUpOrder: () => Promise.resolve((reminder = reminder?.earlier)),
      // Withdrawing changes the state only when a single entry is left.
      // PREAUTHORIZEPAYMENT/INPROGRESS alone turns into CANCELLED, and the customer hears of a
      // failure; with ORDERMV/INPROGRESS and COMPLETED/COMPLETED still to come, the order runs on
      // and succeeds.
      withdraw$: () => {
        // One that has further states before it goes on all the same.
        if (!isTooLate && states.length === 1) states = ['PREAUTHORIZEPAYMENT/CANCELLED'];
        // The service doesn't read this answer. It goes by the states that it finds afterwards.
        return of({ errorCode: isTooLate ? 'TOOLATE' : undefined });
      },
      // A repeated consent uses up one entry of `states`, so a leading 500 fails here and not in
      // the polling that follows. EMPTY makes firstValueFrom reject, which the service catches.
      repeatConsent$: ({ consent }: OrderReminder) => (consent ? answer$() : EMPTY),
      findOrderState$: answer$,
    };
    // Cuts pages as the service asks for them. `resultsCount` is the length of this page alone,
    // and one shorter than the limit ends the search.
    const fetchOrderList$ = ({ archive = false, offset = 0, limit = 10 }) => {
      const items = booked[archive ? 'archive' : 'current'].slice(offset, offset + limit);
      return of({ items, resultsCount: items.length });
    };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        {
          provide: AlertService,
          useValue: {
            // Only records the message. As `allClosed` resolves at once, no earlier alert holds up
            // a second check.
            show: (options: AlertOptions) => alerts.push(options),
            allClosed: () => Promise.resolve(),
          },
        },
        { provide: PaymentService, useValue: payment },
        { provide: OrderProvider, useValue: { fetchOrderList$ } },
        { provide: OtherWindowsPort, useValue: { isOrderFollowed: () => Promise.resolve(isFollowed) } },
      ],
    });
    // Reminders belong to user 1 by default. One with another id still counts as this customer's
    // when it carries the same e-mail address.
    TestBed.inject<Store>(Store).dispatch(
      AuthActions.persistLogin({ user: { id: 1, email: 'ada@example.org', authenticated: true } }),
    );
  });
  afterEach(() => vi.useRealTimers());

  /** Moves the clock on for no longer than the check takes: on a busy machine, each timer on the way costs time. */
  async function check() {
    let isOver = false;
    // Not awaited, because the polling waits for the faked clock, which only the loop below moves.
    // A rejection is swallowed, since a back end that is down is one of the cases; what counts is
    // which alerts and which reminder are left.
    void TestBed.inject(InterruptedOrderService)
      .checkForUnfinishedOrder()
      .catch(() => undefined)
      .finally(() => (isOver = true));
    while (!isOver) await vi.advanceTimersByTimeAsync(1000);
  }

  // `told` is the header expected, and a case without it expects silence. `list` is what the store
  // already holds, `current` and `archive` are what the back end returns page by page, and
  // `progress` replaces `states`.
  it.each([
    { what: 'a listed order', list: orders(1, 77), told: SUCCESS },
    { what: 'one that the back end has just finished', told: SUCCESS },
    {
      what: 'one that is still running',
      progress: ['ORDERMV/INPROGRESS', 'COMPLETED/COMPLETED'],
      told: SUCCESS,
    },
    { what: 'one whose e-mail has failed', progress: ['SENDTICKETS/FAILED'], told: SUCCESS },
    {
      what: 'one on a later page, of which only the tickets are left',
      progress: ['UNKNOWN'],
      current: [...orders(20), ...orders(1, 77)],
      told: SUCCESS,
    },
    {
      what: 'a donation that failed',
      reminder: { eventInfo: undefined },
      progress: ['ORDERMV/FAILED'],
      told: FAILURE,
    },
    {
      what: 'one that failed after its customer had tried again',
      reminder: { hasTurnedAway: true },
      progress: ['PREAUTHORIZEPAYMENT/CANCELLED'],
    },
    { what: 'a forgotten donation', reminder: { eventInfo: undefined }, progress: ['UNKNOWN'] },
    { what: 'a forgotten membership', reminder: { eventInfo: membership }, progress: ['UNKNOWN'] },
    {
      what: 'a membership that is forgotten with its cancellation',
      reminder: {
        eventInfo: membership,
        response: { orderId: '77', stripeStatus: 'requires_action' },
      },
      progress: ['PREAUTHORIZEPAYMENT/INPROGRESS', 'UNKNOWN', 'UNKNOWN'],
      told: FAILURE,
    },
    { what: 'one that is over and forgotten', progress: ['UNKNOWN'], archive: orders(1, 77), told: SUCCESS },
    { what: 'one that failed', progress: ['FINALIZEPAYMENT/FAILED'], current: orders(20), told: FAILURE },
    {
      what: 'one that has left nothing behind',
      reminder: { daysAgo: 0.1 },
      progress: ['UNKNOWN'],
      told: FAILURE,
    },
    {
      what: "one that was lost while the customer's bank asked",
      reminder: { response: { orderId: '77', stripeStatus: 'requires_action' } },
      progress: ['PREAUTHORIZEPAYMENT/INPROGRESS'],
      told: FAILURE,
    },
    {
      what: 'one that goes on, although its cancellation was not refused',
      reminder: { response: { orderId: '77', stripeStatus: 'requires_action' } },
      progress: ['PREAUTHORIZEPAYMENT/INPROGRESS', 'ORDERMV/INPROGRESS', 'COMPLETED/COMPLETED'],
      told: SUCCESS,
    },
    {
      what: 'one for vouchers',
      reminder: { bookingType: 'VOUCHER' },
      told: 'interrupted-order.voucher.header',
    },
    {
      what: 'one for vouchers that was paid after its customer had turned away',
      reminder: { bookingType: 'VOUCHER', eventInfo: undefined, hasTurnedAway: true },
      told: 'interrupted-order.voucher.header',
    },
    {
      what: 'one for vouchers that nobody has paid',
      reminder: { bookingType: 'VOUCHER', eventInfo: undefined, hasTurnedAway: true },
      progress: ['PREAUTHORIZEPAYMENT/CANCELLED'],
    },
    { what: 'one whose start was never answered', reminder: { response: undefined }, told: LOST },
    { what: 'one that was lost before the eyes of the customer', reminder: { response: {} } },
    { what: 'one from four days ago', reminder: { daysAgo: 4 } },
    { what: "somebody else's", reminder: { userId: 2 } },
    {
      what: 'one whose customer had another id at the sign-in',
      reminder: { userId: 2, userEmail: 'ada@example.org' },
      told: SUCCESS,
    },
    {
      what: 'one that the customer has agreed to pay, whatever the back end says of that',
      reminder: { consent: 'intent', response: { orderId: '77', stripeStatus: 'requires_action' } },
      progress: ['500', 'PREAUTHORIZEPAYMENT/INPROGRESS', 'COMPLETED/COMPLETED'],
      told: SUCCESS,
    },
    {
      what: 'one that was refused at its start',
      reminder: { errorCode: 'declined' },
      progress: ['RESERVATIONMV/NEW'],
      told: FAILURE,
    },
  ])('tells of $what once: $told', async ({ list = [], told, ...given }) => {
    reminder = reminderOf(given.reminder ?? {});
    states = given.progress ?? states;
    booked = { current: given.current ?? [], archive: given.archive ?? [] };
    // The service looks into this list before it asks the back end, so an order found here is
    // booked without any polling.
    TestBed.inject<Store>(Store).dispatch(
      OrdersActions.fetchCurrentSuccess({
        result: { items: list, resultsCount: list.length, totalCount: list.length },
      }),
    );

    await check();
    // The second run finds no reminder any more and must add no alert, which is what "once" means.
    await check();
    expect(alerts.map(({ header }) => header)).toEqual(told ? [told] : []);
    // Only a booked order is reported for the referral, not vouchers or failures. Requests of both
    // runs are counted, so a repeated report would show.
    const reports = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/finishedorder'));
    expect(reports).toHaveLength(told === SUCCESS ? 1 : 0);
    // The reminder goes in the silent cases, too, or the same order would be examined at every
    // start.
    expect(reminder).toBeUndefined();
  });

  // The service keeps quiet here for different reasons: the outcome is open, somebody is still
  // following the payment, or the check itself fails. An order that stays at ORDERMV/INPROGRESS
  // ends in the timeout after 120 seconds, before anything is told or given up.
  it.each([
    {
      what: 'the customer may still pay at a provider',
      state: 'PREAUTHORIZEPAYMENT/WAITINGEXTERNAL_REDIRECTED',
    },
    {
      what: "the customer's bank may still ask on a page of its own",
      state: 'PREAUTHORIZEPAYMENT/INPROGRESS',
      response: { orderId: '77', stripeStatus: 'requires_action', redirectUrl: 'https://bank.example.org' },
    },
    {
      what: 'nobody hears that vouchers are to be paid',
      state: '503',
      bookingType: 'VOUCHER',
      consent: 'tx',
    },
    { what: 'the order runs on and on', state: 'ORDERMV/INPROGRESS' },
    { what: 'the back end is down', state: '503' },
    { what: 'the payment is still open', state: 'ORDERMV/FAILED', isOpen: true },
    {
      what: 'the back end has heard of a payment by itself',
      state: 'PREAUTHORIZEPAYMENT/INPROGRESS',
      response: { orderId: '77', stripeStatus: 'requires_action' },
      isPaid: true,
    },
    { what: 'the tickets may still come', state: 'UNKNOWN' },
    { what: 'the app still follows the order', state: 'ORDERMV/FAILED', openStations: 1 },
    { what: 'another window follows it', state: 'ORDERMV/FAILED', isElsewhere: true },
  ])(
    'says nothing yet while $what',
    async ({ state, isOpen, openStations = 0, isElsewhere = false, isPaid = false, ...given }) => {
      // With `isTooLate` the withdrawal leaves the state as it was. The service then polls at 0,
      // 3, 6, 9 and 12 seconds, and the last of these, past its limit of 10, makes the order count
      // as open.
      [isFollowed, isTooLate] = [isElsewhere, isPaid];
      reminder = reminderOf(given);
      states = [state];
      // Set on the faked payment service, which is made anew for each test, so the number doesn't
      // leak into the next one.
      TestBed.inject(PaymentService).openStations = openStations;
      if (isOpen) {
        // Keeps the `reservationKey` of the reminder, by which the service recognises that this
        // very cart is still being paid.
        const paymentInfo = { ...reminder.paymentInfo, existingCredits: [] } as PaymentInfo;
        const navigation = { redirectUrl: null } as never;
        TestBed.inject<Store>(Store).dispatch(PaymentActions.isBookableSuccess({ paymentInfo, navigation }));
      }

      await check();
      expect(alerts).toEqual([]);
      // Nothing was told, so the attempt has to stay remembered for a later check.
      expect(reminder).toBeDefined();
    },
  );

  it('tells of the order before one that has failed, too', async () => {
    const earlier = reminderOf({ response: { orderId: '76' }, hasTurnedAway: true });
    reminder = { ...reminderOf({}), earlier };
    // The first check uses up the failure and gives up order 77, which brings 76 back; the second
    // finds that one completed. Having turned away from 76 would silence its failure, but not its
    // success.
    states = ['ORDERMV/FAILED', 'COMPLETED/COMPLETED'];
    await check();
    await check();
    expect(alerts.map(({ header }) => header)).toEqual([FAILURE, SUCCESS]);
  });

  it('says nothing over the progress that the customer has opened again meanwhile', async () => {
    reminder = reminderOf({});
    states = ['ORDERMV/INPROGRESS', 'COMPLETED/COMPLETED'];
    // Runs on the faked clock, between the poll at 0 seconds and the one at 3 that finds the order
    // completed. The service therefore passes its first look at `openStations` and is stopped by
    // the second, just before it would tell.
    setTimeout(() => (TestBed.inject(PaymentService).openStations = 1), 1000);
    await check();
    expect(alerts).toEqual([]);
  });

  // A package takes precedence over its event, and an event without a performance or with nothing
  // to book at all shortens the way or leaves a plain Ok.
  it.each([
    {
      way: { packageId: 3, eventInfo: { id: 5 } },
      label: 'interrupted-order.failure.ctaPackage',
      commands: ['app', 'home', 'package', 3],
    },
    {
      way: { eventInfo: { id: 5, selectedPerformance: { id: '51' } } },
      label: 'interrupted-order.failure.ctaEvent',
      commands: ['app', 'home', 'performances', 5, '51'],
    },
    {
      way: { eventInfo: membership },
      label: 'interrupted-order.failure.ctaEvent',
      commands: ['app', 'home', 'subscription-info', 'event', 940],
    },
    { way: { eventInfo: undefined }, label: 'Ok' },
  ])('leads back to what was being booked: $label', async ({ way, label, commands }) => {
    reminder = reminderOf(way);
    states = ['ORDERMV/FAILED'];
    await check();

    // Recording begins after the check, so that only what the button dispatches is compared.
    const actions = recordActions();
    // The way back is the last button; where there is none, the string Ok takes its place and has
    // no handler to call.
    const button = alerts[0].buttons!.at(-1)!;
    expect(typeof button === 'string' ? button : button.text).toBe(label);
    if (typeof button !== 'string') void button.handler?.(undefined);
    expect(actions).toEqual(commands ? [expect.objectContaining({ commands })] : []);
  });
});
