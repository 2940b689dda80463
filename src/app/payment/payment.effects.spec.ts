import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { BOX_OFFICE_TIMEOUT_MS } from '@app/core/http/api';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { NetworkPort } from '@app/core/platform/network.port';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { WalletOutcome } from '@app/core/platform/wallet.port';
import { WalletPort } from '@app/core/platform/wallet.port';
import type {
  Credit,
  CreditCard,
  InAppBrowser,
  OrderProgressResult,
  OrderReminder,
  OrderRequest,
  PaymentInfo,
  PaymentProcessingType,
  PreOrder,
  StartOrderResponse,
} from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { RouterActions } from '@app/store/overlays/router.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { PaymentActions as actions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor, waitUntil } from '@testing/wait';
import { CartCheckService } from './cart-check.service';
import { PaymentEffects } from './payment.effects';
import { PaymentService } from './payment.service';
import { StripeProvider } from './stripe.provider';

const REFUSED = { status: 400, statusText: 'refused' };
const ACCIDENT = { status: 500, statusText: 'Error' };
const OVERRUN = { status: 503, statusText: 'Service Unavailable' };
const AT_PROVIDER = 'PREAUTHORIZEPAYMENT/WAITINGEXTERNAL_REDIRECTED';
const CONCURRENT = { errorStatusLabel: 'ConcurrentBookingException' };

const creditCardInfo = {
  pseudocardpan: 'secret-token',
  paymentProcessingType: 'STRIPE_CREDITCARD',
} as CreditCard;
const paymentInfo = {
  reservationKey: 'cart 1',
  reservation: {
    bookingType: 'MULTI_ITEM',
    executedShoppingCartAmount: 40,
    contributionItems: [{ contributionOptionId: 81 }],
  },
  existingCreditCardInfos: [creditCardInfo],
  eventInfo: { id: 5, basicEventInfo: {}, selectedPerformance: { id: '501' } },
} as PaymentInfo;

describe('PaymentEffects', () => {
  const loading = {
    isUp: false,
    present: () => Promise.resolve(void (loading.isUp = true)),
    dismiss: () => Promise.resolve(void (loading.isUp = false)),
  };
  const presentErrorAlert = vi.fn(() => Promise.resolve({ onDidDismiss: () => reading }));
  const pay = vi.fn<() => Promise<WalletOutcome>>();
  const initialize = vi.fn(() => Promise.resolve());
  const openPage = vi.fn(() => Promise.resolve());
  const device = new Map<string, unknown>();
  let store: Store;
  let backend: HttpTestingController;
  let dispatched: Action[];
  let closeProgress: (result?: OrderProgressResult) => void;
  let reading: Promise<void>;
  let closeMessage: () => void;
  let wasCovered: boolean;

  beforeEach(() => {
    loading.isUp = false;
    device.clear();
    reading = new Promise((resolve) => (closeMessage = resolve));
    for (const fake of [presentErrorAlert, pay, openPage]) fake.mockClear();
    const storage = {
      get: (key: string) => Promise.resolve(device.get(key)),
      set: (key: string, value: unknown) => Promise.resolve(void device.set(key, value)),
      remove: (key: string) => Promise.resolve(void device.delete(key)),
    };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [PaymentEffects], config: { payment: { stripeKey: 'pk_test_1' } } }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
        { provide: LoadingProvider, useValue: loading },
        { provide: ErrorProvider, useValue: { presentErrorAlert } },
        { provide: StorageService, useValue: storage },
        { provide: WalletPort, useValue: { pay, initialize } },
        { provide: SystemBrowserPort, useValue: { open: openPage } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    dispatched = recordActions();
    const closing = new Promise<OrderProgressResult | undefined>((resolve) => (closeProgress = resolve));
    vi.spyOn(TestBed.inject(PaymentService), 'createOrderProgressModal').mockResolvedValue({
      present: () => Promise.resolve(void (wasCovered = loading.isUp)),
      onWillDismiss: async () => ({ data: await closing }),
    } as HTMLIonModalElement);
    layOut();
  });

  /** The back end's answer is a new record each time. */
  const layOut = (more?: Partial<PaymentInfo>) =>
    store.dispatch(
      actions.isBookableSuccess({
        paymentInfo: { ...paymentInfo, paymentProcessingTypes: [], ...more },
        navigation: { redirectUrl: null },
      }),
    );

  const saying = (text1: string, executedShoppingCartAmount = 40) => {
    const reservation = { ...paymentInfo.reservation, executedShoppingCartAmount, lineItems: [{ text1 }] };
    return { ...paymentInfo, reservation } as PaymentInfo;
  };

  const buy = (type: PaymentProcessingType = 'STRIPE_CREDITCARD', resolve?: (id?: string) => void) => {
    const totalAmount = store.selectSignal(PaymentSelectors.selectAmountToPay)();
    const card = type === 'STRIPE_CREDITCARD' && { creditCardInfo };
    const orderRequest = { totalAmount, reservationKey: 'cart 1', ...card } as OrderRequest;
    store.dispatch(actions.startOrderRequest({ orderRequest, paymentProcessingType: { type }, resolve }));
  };
  const call = async (path: string): Promise<TestRequest> =>
    waitUntil(() => backend.match(({ url }) => url.includes(path)).at(0));
  /** The back end is asked for the cart before it is to sell it. */
  const startCall = async (cart: PaymentInfo = paymentInfo) => {
    (await call('/501/isbookable')).flush(cart);
    return call('/startorder');
  };
  const answerStart = async (answer: StartOrderResponse) =>
    (await startCall()).flush({ orderId: 7, ...answer });
  const tellState = async (orderId: number, state: string) => {
    const [currentProcessStep, currentProcessStepStatus] = state.split('/');
    const progress = { currentProcessState: { currentProcessStep, currentProcessStepStatus } };
    (await call(`/booking/reservation/${orderId}`)).flush(progress);
  };
  const has = ({ type }: { type: string }) => dispatched.some((action) => action.type === type);
  const progressIsShown = () =>
    waitFor(() => {
      expect(has(actions.openOrderProgressModal)).toBe(true);
      expect(loading.isUp).toBe(false);
    });
  const errorIsShown = (error: unknown) =>
    waitFor(() => {
      expect(presentErrorAlert).toHaveBeenCalledExactlyOnceWith(error, 'payment.error.');
      expect(loading.isUp).toBe(false);
    });

  /** Nobody is told again of an order whose failure they have read of. */
  const readMessage = async () => {
    closeMessage();
    await waitFor(() => {
      expect(device.size).toBe(0);
      expect(TestBed.inject(PaymentService).openStations).toBe(0);
    });
  };

  it('starts one order, however often it is asked to, and thanks for it', async () => {
    buy();
    buy();
    await answerStart({});
    await progressIsShown();
    expect(wasCovered, 'until the progress covers the page').toBe(true);
    backend.expectNone(({ url }) => url.includes('/startorder'));
    expect(JSON.stringify(device.get(StorageKey.KEY_ORDER_REMINDER))).toMatch(/"orderId":7(?!.*secret)/);

    closeProgress({ finished: true, retry: false });
    await waitFor(() => expect(has(actions.finished)).toBe(true));
    const queryParams = { eventId: 5, performanceId: '501', contributionOptionIds: [81] };
    const extras = expect.objectContaining({ replaceUrl: true, queryParams }) as object;
    expect(dispatched).toContainEqual(RouterActions.navigate(['finishedorder'], extras));
    expect(device.size).toBe(0);
  });

  it.each([
    { state: 'ORDERPARTNER/INPROGRESS', isFound: true },
    { state: 'COMPLETED/COMPLETED', isFound: true },
    { state: 'ORDERPARTNER/INPROGRESS', isNewCart: true, isFound: true },
    { state: 'COMPLETED/COMPLETED', isNewCart: true, isFound: false },
    { state: 'SENDTICKETS/FAILED', isFound: true },
    { state: 'ORDERPARTNER/FAILED', isFound: false },
    { state: 'PREAUTHORIZEPAYMENT/WAITINGEXTERNAL_REDIRECTED', isFound: false },
    { state: 'forgotten', failure: { status: 404, statusText: 'Not Found' }, isFound: false },
    { state: 'unheard of', failure: REFUSED, isFound: false },
    // Where no card was sent, there is none to clear.
    {
      state: 'ORDERPARTNER/INPROGRESS',
      type: 'PAYPALEXPRESS' as const,
      answer: { clearPaymentMethod: true },
      isFound: true,
    },
    // The customer has been on the bank's own page.
    {
      state: 'PREAUTHORIZEPAYMENT/INPROGRESS',
      type: 'STRIPE_SOFORT' as const,
      answer: { redirectUrl: 'https://bank.example.org', stripeStatus: 'requires_action' },
      isFound: true,
    },
  ])('looks after an earlier order that is $state', async (given) => {
    const { state, type, answer = {}, failure, isNewCart, isFound } = given;
    buy(type);
    await answerStart(answer);
    await progressIsShown();
    closeProgress({ finished: false, retry: true });

    if (isNewCart) layOut(saying('the same in other words'));
    buy();
    const [currentProcessStep, currentProcessStepStatus] = state.split('/');
    const progress = { currentProcessState: { currentProcessStep, currentProcessStepStatus } };
    (await call('/booking/reservation/7')).flush(failure ? null : progress, failure);
    if (isFound) {
      await waitFor(() => expect(loading.isUp).toBe(false));
      backend.expectNone(({ url }) => url.includes('/startorder'));
    } else {
      const shown = store.selectSignal(PaymentSelectors.selectPaymentInfo)();
      (await startCall(shown)).flush({ orderId: 8 });
    }
  });

  it.each([
    { what: 'the connection broke', fail: (call: TestRequest) => call.error(new ProgressEvent('error')) },
    { what: 'the back end is overrun', fail: (call: TestRequest) => call.flush(null, OVERRUN) },
    {
      what: 'too many ask',
      fail: (call: TestRequest) => call.flush(null, { status: 429, statusText: 'Too Many Requests' }),
    },
  ])('orders nothing while it can not tell what became of the last order, as $what', async ({ fail }) => {
    buy();
    await answerStart({});
    await progressIsShown();
    closeProgress({ finished: false, retry: true });

    buy();
    fail(await call('/booking/reservation/7'));
    await errorIsShown('ANSWERLOST');
    backend.expectNone(({ url }) => url.includes('/startorder'));
    expect(device.has(StorageKey.KEY_ORDER_REMINDER)).toBe(true);
  });

  describe('when nobody can tell what became of an order that the customer has turned away from', () => {
    beforeEach(async () => {
      const earlier = { status: 'started', response: { orderId: 3 }, paymentInfo, hasTurnedAway: true };
      device.set(StorageKey.KEY_ORDER_REMINDER, earlier);
      buy();
      (await call('/booking/reservation/3')).flush(null, ACCIDENT);
    });

    it('lets them pay in another way', async () => {
      await answerStart({});
      await progressIsShown();
    });

    it('leaves open whether they have paid if the cart is gone', async () => {
      (await call('/501/isbookable')).flush({ errorStatusLabel: 'EMPTYCART' }, REFUSED);
      (await call('/booking/reservation/3')).flush(null, ACCIDENT);
      (await call('/startorder')).flush({ errorStatusLabel: 'EMPTYCART' }, REFUSED);
      await errorIsShown('ANSWERLOST');
    });
  });

  it('sells nothing that the customer has not seen', async () => {
    const reservation = { ...paymentInfo.reservation, executedShoppingCartAmount: 55 };
    buy();
    const newCard = { ...creditCardInfo, pseudocardpan: 'just entered' };
    store.dispatch(actions.addCreditCardInfo({ creditCardInfo: newCard }));
    (await call('/501/isbookable')).flush({ ...paymentInfo, reservation, existingCreditCardInfos: [] });
    await waitFor(() => expect(loading.isUp).toBe(false));
    backend.expectNone(({ url }) => url.includes('/startorder'));
    expect(has(AlertActions.create)).toBe(true);
    const shown = store.selectSignal(PaymentSelectors.selectPaymentState)();
    expect(shown.paymentInfo).toMatchObject({
      reservation,
      existingCreditCardInfos: [creditCardInfo, newCard],
    });
    expect(shown.selectedCreditCard).toBe(newCard);

    buy();
    (await startCall(shown.paymentInfo)).flush({ orderId: 7 });
    await progressIsShown();
  });

  it('spends a credit that the cart does not list, and looks for those that are left when it is refused', async () => {
    const credits = [{ id: 1, credits: 20, spentCredits: 0 } as Credit];
    store.dispatch(CreditsActions.fetchSuccess({ credits }));
    store.dispatch(CreditsActions.select({ id: 1 }));
    buy();
    const start = await startCall({ ...paymentInfo, existingCredits: [] });
    expect(has(AlertActions.create)).toBe(false);
    start.flush({ errorStatusLabel: 'ENTITYNOTFOUND' }, REFUSED);
    await waitFor(() => expect(has(CreditsActions.fetch)).toBe(true));
  });

  it('counts on no credit that another purchase has spent in part', async () => {
    const credit = { id: 1, credits: 20, spentCredits: 0 } as Credit;
    store.dispatch(CreditsActions.fetchSuccess({ credits: [credit] }));
    store.dispatch(CreditsActions.select({ id: 1 }));
    buy();
    const existingCredits = [{ ...credit, spentCredits: 15 }];
    (await call('/501/isbookable')).flush({ ...paymentInfo, existingCredits });
    await waitFor(() => expect(has(AlertActions.create)).toBe(true));
    backend.expectNone(({ url }) => url.includes('/startorder'));
  });

  describe('when nobody says whether the cart is still the same', () => {
    const breakOff = (call: TestRequest) => call.error(new ProgressEvent('error'));

    it.each([
      { why: 'a refusal', fail: (call: TestRequest) => call.flush({ errorStatusLabel: 'ANY' }, REFUSED) },
      { why: 'a broken connection', fail: breakOff },
      { why: 'silence', fail: () => void vi.advanceTimersByTimeAsync(BOX_OFFICE_TIMEOUT_MS) },
    ])('orders all the same after $why', async ({ fail }) => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
      buy();
      fail(await call('/501/isbookable'));
      (await call('/startorder')).flush({ orderId: 7 });
      await progressIsShown();
    });

    it('waits for an answer that takes its time, and sells no other cart', async () => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
      buy();
      const question = await call('/501/isbookable');
      await vi.advanceTimersByTimeAsync(BOX_OFFICE_TIMEOUT_MS - 1000);
      question.flush(saying('another seat', 55));
      await waitFor(() => expect(has(AlertActions.create)).toBe(true));
      backend.expectNone(({ url }) => url.includes('/startorder'));
    });

    it.each([
      {
        who: 'is offline',
        act: () => {
          const status = { connected: false, connectionType: 'none' } as const;
          vi.spyOn(TestBed.inject(NetworkPort), 'getStatus').mockResolvedValue(status);
        },
      },
      { who: 'has left the payment meanwhile', act: () => store.dispatch(actions.clearPaymentInfo()) },
    ])('orders nothing for a customer who $who', async ({ act }) => {
      buy();
      const question = await call('/501/isbookable');
      act();
      breakOff(question);
      closeMessage();
      await waitFor(() => {
        // Between two stations none is open, but the overlay is still up.
        expect(loading.isUp).toBe(false);
        expect(TestBed.inject(PaymentService).openStations).toBe(0);
      });
      backend.expectNone(({ url }) => url.includes('/startorder'));
      expect(has(AlertActions.create), 'no word of a changed cart').toBe(false);
      expect(device.size).toBe(0);
    });
  });

  it('tells only once of other words, and of each new price', async () => {
    const notices = () => dispatched.filter(({ type }) => type === AlertActions.create.type).length;
    layOut(saying('kept for 10 minutes'));
    const changes = [saying('kept for 9 minutes'), saying('kept for 8 minutes', 45)];
    for (const [index, cart] of changes.entries()) {
      buy();
      (await call('/501/isbookable')).flush(cart);
      await waitFor(() => expect(notices()).toBe(index + 1));
      await waitFor(() => expect(loading.isUp).toBe(false));
    }
    buy();
    (await startCall(saying('kept for 7 minutes', 45))).flush({ orderId: 7 });
    await progressIsShown();
    expect(notices()).toBe(2);
  });

  it('tells of another evening at the same price that was chosen while the customer was away', async () => {
    const toasts = () => dispatched.filter(({ type }) => type === ToastActions.create.type).length;
    layOut(saying('Monday'));
    for (const [index, evening] of ['Tuesday', 'Wednesday'].entries()) {
      const refreshed = TestBed.inject(CartCheckService).refresh();
      (await call('/501/isbookable')).flush(saying(evening));
      await refreshed;
      expect(toasts()).toBe(index + 1);
    }
  });

  it('sends a new order after one that was refused, although the back end has named it', async () => {
    buy();
    await answerStart({ errorCode: 'card_declined' });
    await errorIsShown('card_declined');
    expect(device.size, 'the app may be closed before anybody reads it').toBe(1);
    await readMessage();

    buy();
    await answerStart({});
    await progressIsShown();
  });

  it('remembers the order that another window has started while the message was open', async () => {
    buy();
    await answerStart({ errorCode: 'card_declined' });
    await errorIsShown('card_declined');
    const other = { response: { orderId: 8 }, paymentInfo };
    device.set(StorageKey.KEY_ORDER_REMINDER, other);
    closeMessage();
    await waitFor(() => expect(TestBed.inject(PaymentService).openStations).toBe(0));
    expect(device.get(StorageKey.KEY_ORDER_REMINDER)).toBe(other);
  });

  it.each([
    { isSent: true, ordered: ['cart 1'], told: 1 },
    { isSent: false, ordered: ['cart 2'], told: 0 },
  ])('orders $ordered after a change of mind, the first order sent: $isSent', async (row) => {
    const { isSent, ordered, told } = row;
    buy();
    const question = await call('/501/isbookable');
    if (isSent) question.flush(paymentInfo);
    const sent = isSent ? [await call('/startorder')] : [];

    const reservation = { ...paymentInfo.reservation };
    const voucher = { ...paymentInfo, reservationKey: 'cart 2', reservation, eventInfo: undefined };
    layOut(voucher);
    buy();
    if (!isSent) {
      const confirmation = await call('/payment');
      question.flush(paymentInfo);
      confirmation.flush(voucher);
      sent.push(await call('/startorder'));
    }
    await waitFor(() => expect(presentErrorAlert).toHaveBeenCalledTimes(told));
    backend.expectNone(({ url }) => url.includes('/startorder'));
    expect(sent.map(({ request }) => (request.body as OrderRequest).reservationKey)).toEqual(ordered);
    if (told) expect(presentErrorAlert).toHaveBeenCalledWith('ConcurrentBookingException', 'payment.error.');
  });

  it('sends no order whose sum has changed since the customer agreed to it', async () => {
    const reservation = { ...paymentInfo.reservation, executedTicketPriceAmount: 40 };
    layOut({ reservation });
    buy();
    const question = await call('/501/isbookable');
    store.dispatch(CreditsActions.fetchSuccess({ credits: [{ id: 1, credits: 20 } as Credit] }));
    store.dispatch(CreditsActions.select({ id: 1 }));
    question.flush({ ...paymentInfo, reservation });
    await waitFor(() => expect(has(AlertActions.create)).toBe(true));
    expect(loading.isUp).toBe(false);
    backend.expectNone(({ url }) => url.includes('/startorder'));
  });

  it("keeps no tap on PayPal's button waiting while another order starts", async () => {
    const resolve = vi.fn();
    buy();
    buy('PAYPAL_IMMEDIATE_CAPTURE', resolve);
    await waitFor(() => expect(resolve).toHaveBeenCalledExactlyOnceWith());
    await answerStart({});
    await progressIsShown();
  });

  it.each([
    { what: 'the connection broke', fail: (call: TestRequest) => call.error(new ProgressEvent('error')) },
    {
      what: 'the back end had an accident',
      fail: (call: TestRequest) => call.flush({ errorStatusLabel: 'INTERNALSERVERERROR' }, ACCIDENT),
    },
    {
      what: 'the back end only names its accident',
      fail: (call: TestRequest) => call.flush({ errorStatusLabel: 'SocketTimeoutException' }, ACCIDENT),
    },
    {
      what: 'the browser has sent it twice, and the first one has bought the cart',
      fail: (call: TestRequest) => call.flush({ errorStatusLabel: 'EMPTYCART' }, REFUSED),
      asksAgain: true,
    },
    {
      what: 'the second one is refused in its answer',
      fail: (call: TestRequest) => call.flush({ errorCode: 'INVALIDITEM' }),
      asksAgain: true,
    },
    {
      what: 'the second one finds the seats taken by the first',
      fail: (call: TestRequest) => call.flush({ errorStatusLabel: 'SEATNOTAVAILABLE' }, REFUSED),
      asksAgain: true,
    },
  ])('leaves open whether an order went through when $what', async ({ fail, asksAgain }) => {
    const resolve = vi.fn();
    const remembered = () => device.get(StorageKey.KEY_ORDER_REMINDER);
    buy('PAYPAL_IMMEDIATE_CAPTURE', resolve);
    const start = await startCall();
    expect(remembered(), 'the app may be closed before the answer').toMatchObject({ status: 'sent' });

    // The plan below would still show the seats as chosen.
    expect(dispatched).toContainEqual(PerformanceReservationActions.reset({ performanceId: '501' }));

    fail(start);
    if (asksAgain) (await call('/501/isbookable')).flush({ errorStatusLabel: 'INVALIDRESERVATION' }, REFUSED);
    await errorIsShown('ANSWERLOST');
    expect(resolve).toHaveBeenCalledExactlyOnceWith();
    expect(remembered(), 'the customer knows').toMatchObject({ status: 'lost' });

    // It did go through, and has emptied the cart.
    presentErrorAlert.mockClear();
    buy();
    (await call('/501/isbookable')).flush({ errorStatusLabel: 'EMPTYCART' }, REFUSED);
    (await call('/startorder')).flush({ errorStatusLabel: 'INVALIDRESERVATION' }, REFUSED);
    await errorIsShown('ANSWERLOST');
  });

  it('says what is wrong with a cart that could still be bought', async () => {
    buy();
    (await startCall()).flush({ errorStatusLabel: 'INVALIDITEM' }, REFUSED);
    (await call('/501/isbookable')).flush(paymentInfo);
    await errorIsShown(expect.objectContaining({ error: { errorStatusLabel: 'INVALIDITEM' } }));
  });

  it('orders no donation that another cart has replaced', async () => {
    layOut({ eventInfo: undefined });
    buy();
    (await call('/payment')).flush(paymentInfo);
    await errorIsShown(expect.objectContaining({ error: { errorStatusLabel: 'INVALIDITEM' } }));
    backend.expectNone(({ url }) => url.includes('/startorder'));
  });

  it.each([
    { status: 400, body: { errorClientDefaultMessage: 'Your card is not accepted here.' } },
    { status: 400, body: { errorStatusLabel: 'HEARDOFNOWHERE' } },
    { status: 403, body: null },
    { status: 429, body: 'Too many requests' },
    { status: 500, body: { errorStatusLabel: 'card_declined' } },
  ])('tells of a refusal as such: $status, $body', async ({ status, body }) => {
    const translate = TestBed.inject(TranslateService);
    translate.setTranslation('en', { payment: { error: { card_declined: 'No.' } } });
    translate.use('en');
    buy();
    (await startCall()).flush(body, { status, statusText: 'refused' });
    await errorIsShown(expect.objectContaining({ status }));
    expect(device.size, 'there is nothing left to tell').toBe(0);
  });

  it('asks for no seats before a membership is paid', async () => {
    const eventInfo = {
      id: 940,
      basicEventInfo: { type: 'SUBSCRIPTION' },
      selectedPerformance: { id: '94001' },
    };
    const membership = { ...paymentInfo, eventInfo } as PaymentInfo;
    layOut(membership);
    buy();
    // Some back ends say little of the event after it has been chosen.
    (await call('/payment')).flush({ ...membership, eventInfo: { id: 940 } });
    (await call('/startorder')).flush({ orderId: 7 });
    await progressIsShown();

    closeProgress({ finished: false, retry: true });
    layOut(membership);
    device.clear();
    buy();
    // A voucher that was left unpaid may lie in a cart of its own.
    (await call('/payment')).flush({ ...saying('a voucher', 25), eventInfo: null });
    (await call('/startorder')).flush({ orderId: 8 });
    await waitFor(() =>
      expect(device.get(StorageKey.KEY_ORDER_REMINDER)).toMatchObject({ status: 'started' }),
    );
    backend.expectNone(({ url }) => url.includes('isbookable'));
  });

  it("leaves it to the order whether a winner's seats can be had that have no id", async () => {
    layOut({ preOrder: { id: 4 } as PreOrder });
    buy();
    (await call('/startorder')).flush({ orderId: 7 });
    await progressIsShown();
  });

  it.each([{ performanceReservation: { id: 3 } }, { performanceReservation: undefined }])(
    'tells a winner who pays too late why the seats are gone: $performanceReservation',
    async ({ performanceReservation }) => {
      // Where they have an id, the app asks for them first.
      const preOrder = { paymentDueDate: '2020-01-01T12:00:00Z', performanceReservation };
      layOut({ preOrder: preOrder as PreOrder });
      buy();
      if (performanceReservation) {
        (await call('/501/isbookable')).flush({ errorStatusLabel: 'INVALIDITEM' }, REFUSED);
      }
      (await call('/startorder')).flush({ errorStatusLabel: 'INVALIDITEM' }, REFUSED);
      await waitFor(() => expect(loading.isUp).toBe(false));
      expect(JSON.stringify(dispatched.at(-1))).toContain('payment-too-late');
      expect(presentErrorAlert).not.toHaveBeenCalled();
    },
  );

  it.each([
    { how: 'with a status', refuse: (start: TestRequest) => start.flush(null, REFUSED) },
    {
      how: 'in its answer',
      refuse: (start: TestRequest) => start.flush({ orderId: 7, errorCode: 'card_declined' }),
    },
  ])('goes on remembering the order before one that was refused $how', async ({ refuse }) => {
    const earlier = {
      status: 'started',
      response: { orderId: 3 },
      paymentInfo: { reservationKey: 'another cart' },
    };
    device.set(StorageKey.KEY_ORDER_REMINDER, earlier);
    buy();
    refuse(await startCall());
    await waitFor(() => expect(presentErrorAlert).toHaveBeenCalledOnce());
    // Also when the app is closed before the message has been read.
    await waitFor(() => expect(device.get(StorageKey.KEY_ORDER_REMINDER)).toMatchObject(earlier));
  });

  it('gives up no order because of late news of another one', async () => {
    buy();
    await answerStart({});
    await progressIsShown();
    const reminder = device.get(StorageKey.KEY_ORDER_REMINDER);
    const service = TestBed.inject(PaymentService);
    service.cancelPayment$('PP-6').subscribe();
    (await call('/payment/cancel/PP-6')).flush({});
    service.cancelBluecode$(5).subscribe();
    (await call('/bluecode/cancel')).flush({ cancelled: true });
    await service.giveUpOrder(4);
    expect(device.get(StorageKey.KEY_ORDER_REMINDER)).toBe(reminder);

    service.cancelBluecode$(7).subscribe();
    (await call('/bluecode/cancel')).flush({ cancelled: true });
    await waitFor(() => expect(device.size).toBe(0));
  });

  describe('when another order is running', () => {
    const refuse = async () => (await startCall()).flush(CONCURRENT, REFUSED);
    const remembered = () => device.get(StorageKey.KEY_ORDER_REMINDER);
    const earlier = {
      status: 'started',
      response: { orderId: 3 },
      paymentInfo,
      paymentProcessingType: { type: 'SOFORT' },
    };

    it('shows one that the customer has just paid at a provider', async () => {
      device.set(StorageKey.KEY_ORDER_REMINDER, earlier);
      buy();
      await tellState(3, AT_PROVIDER);
      await refuse();
      await tellState(3, 'PREAUTHORIZEPAYMENT/INPROGRESS');
      await progressIsShown();
      expect(presentErrorAlert).not.toHaveBeenCalled();
      expect(remembered(), 'its failure would be news').not.toMatchObject({ hasTurnedAway: true });
    });

    it.each<{ what: string; other: Partial<PaymentInfo> }>([
      { what: 'performance', other: { reservationKey: 'another cart' } },
      {
        what: 'seat of the performance',
        other: { reservation: { ...paymentInfo.reservation, executedShoppingCartAmount: 55 } },
      },
    ])('never leads from a cart to the thanks for another $what', async ({ other }) => {
      const running = { ...earlier, paymentInfo: { ...paymentInfo, ...other } };
      device.set(StorageKey.KEY_ORDER_REMINDER, running);
      buy();
      await refuse();
      await tellState(3, 'ORDERMV/INPROGRESS');
      await waitFor(() => expect(presentErrorAlert).toHaveBeenCalledOnce());
      expect(has(actions.openOrderProgressModal)).toBe(false);
      expect(remembered()).toMatchObject(running);
    });

    /** A browser sends an order again by itself when the connection breaks. */
    it.each([
      { what: 'there is no other', states: [] },
      { what: 'the one before has been cancelled', states: [AT_PROVIDER, 'PREAUTHORIZEPAYMENT/CANCELLED'] },
      {
        what: 'the cart has gone, and the one before waits',
        states: [AT_PROVIDER, AT_PROVIDER],
        isGone: true,
      },
      {
        what: 'the one before has bought an earlier cart',
        states: ['COMPLETED/COMPLETED', 'COMPLETED/COMPLETED'],
      },
    ])('takes it for the one that was just sent if $what', async ({ states: [before, after], isGone }) => {
      if (before) device.set(StorageKey.KEY_ORDER_REMINDER, { ...earlier, hasTurnedAway: true });
      buy();
      if (before) await tellState(3, before);
      await refuse();
      if (after) await tellState(3, after);
      if (isGone) (await call('/501/isbookable')).flush({ errorStatusLabel: 'EMPTYCART' }, REFUSED);
      await errorIsShown(expect.objectContaining({ error: CONCURRENT }));
      expect(has(actions.openOrderProgressModal)).toBe(false);
      expect(remembered()).toMatchObject({ status: 'lost' });
    });
  });

  describe('with a wallet', () => {
    it('approves what was paid, and tries again', async () => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
      pay.mockResolvedValue('completed');
      buy('STRIPE_APPLE_PAY');
      await answerStart({ externalTransactionId: 'tx' });
      await progressIsShown();
      for (let tries = 0; tries < 4; tries++) {
        (await call('/payment/approve/tx')).error(new ProgressEvent('error'));
        await vi.advanceTimersByTimeAsync(2000);
      }
      await errorIsShown('ANSWERLOST');
      // The order waits for it.
      (await call('/payment/approve/tx')).flush('');
    });

    it('sends no other order once the back end has heard of the approval', async () => {
      pay.mockResolvedValue('completed');
      buy('STRIPE_GOOGLE_PAY');
      await answerStart({ externalTransactionId: 'tx', redirectUrl: 'https://provider.example.org' });
      (await call('/payment/approve/tx')).flush('');
      await progressIsShown();
      const reminder = device.get(StorageKey.KEY_ORDER_REMINDER) as OrderReminder;
      expect(reminder.response?.redirectUrl, 'nobody was led there').toBeUndefined();
      closeProgress({ finished: false, retry: true });

      buy();
      const currentProcessState = {
        currentProcessStep: 'PREAUTHORIZEPAYMENT',
        currentProcessStepStatus: 'INPROGRESS',
      };
      (await call('/booking/reservation/7')).flush({ currentProcessState });
      await waitFor(() => expect(loading.isUp).toBe(false));
      // It might refuse a second one, as there is nothing left to approve.
      backend.expectNone(({ url }) => /startorder|approve/.test(url));
    });

    it('does not call a payment failed because there is nothing left to approve', async () => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
      pay.mockResolvedValue('completed');
      buy('STRIPE_GOOGLE_PAY');
      await answerStart({ externalTransactionId: 'tx' });
      (await call('/payment/approve/tx')).error(new ProgressEvent('error'));
      await vi.advanceTimersByTimeAsync(2000);
      (await call('/payment/approve/tx')).flush({ errorStatusLabel: 'approve_with_id' }, REFUSED);
      await vi.advanceTimersByTimeAsync(2000);
      expect(presentErrorAlert).not.toHaveBeenCalled();
      backend.expectNone(({ url }) => url.includes('/payment/approve'));
    });

    it('says why the back end goes on refusing an approval', async () => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
      pay.mockResolvedValue('completed');
      buy('STRIPE_GOOGLE_PAY');
      await answerStart({ externalTransactionId: 'tx' });
      // It may not have heard from the provider yet.
      for (let tries = 0; tries < 4; tries++) {
        (await call('/payment/approve/tx')).flush('', REFUSED);
        await vi.advanceTimersByTimeAsync(2000);
      }
      const refusal = expect.objectContaining({ status: 400 }) as object;
      await waitFor(() =>
        expect(dispatched).toContainEqual(actions.stopPolling({ paypalOrderId: 'tx', refusal })),
      );
      await vi.advanceTimersByTimeAsync(10_000);
      backend.expectNone(({ url }) => url.includes('/payment/approve'));
    });

    it.each([
      { what: 'got lost', status: 503, calls: 1 },
      { what: 'was refused', status: 400, calls: 0 },
    ])("repeats PayPal's approval $calls times in two seconds if it $what", async ({ status, calls }) => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
      const fail = vi.fn();
      TestBed.inject(PaymentService).approvePaypal$('PP-1').subscribe({ error: fail });
      (await call('/paypal/approve/PP-1')).flush('', { status, statusText: 'Failed' });
      await vi.advanceTimersByTimeAsync(2000);
      expect(backend.match(({ url }) => url.includes('/paypal/approve'))).toHaveLength(calls);
      expect(fail).toHaveBeenCalledTimes(1 - calls);
    });

    it.each(['cancelled', 'failed'] as const)('takes an order back that was %s', async (outcome) => {
      pay.mockResolvedValue(outcome);
      buy('STRIPE_GOOGLE_PAY');
      await answerStart({});
      (await call('/payment/cancel/7')).flush({});
      await waitFor(() => expect(loading.isUp).toBe(false));
      await waitFor(() => expect(device.size, 'nobody has to be told of it').toBe(0));
      expect(has(actions.openOrderProgressModal)).toBe(false);
    });

    it('waits until it is ready, and says when it does not open', async () => {
      let isReady = (): void => undefined;
      initialize.mockReturnValueOnce(new Promise((resolve) => (isReady = resolve)));
      pay.mockRejectedValue(new Error('no sheet'));
      buy('STRIPE_APPLE_PAY');
      await answerStart({});
      await waitFor(() => expect(initialize).toHaveBeenCalled());
      expect(pay).not.toHaveBeenCalled();

      isReady();
      (await call('/payment/cancel/7')).flush({});
      await waitFor(() => expect(has(AlertActions.create)).toBe(true));
    });
  });

  describe('when the bank asks', () => {
    const asked = { stripeStatus: 'requires_action', stripeClientSecret: 'secret' };
    const answerBank = (answer: unknown) =>
      vi.spyOn(TestBed.inject(StripeProvider), 'handleCardAction').mockResolvedValue(answer as never);

    it('confirms the payment for as long as nobody answers', async () => {
      answerBank({ paymentIntent: { id: 'intent' } });
      buy();
      await answerStart(asked);
      const confirmation = await call('/payment/confirm');
      expect(confirmation.request.body).toEqual({ id: 7, paymentIntent: 'intent' });
      confirmation.error(new ProgressEvent('error'));
      await progressIsShown();
      // The first one had arrived after all. The progress knows what has become of it.
      (await call('/payment/confirm')).flush({ errorCode: 'confirmed_already' });
      expect(presentErrorAlert).not.toHaveBeenCalled();
    });

    it('sends no other order once the customer has agreed, unless the back end refuses that', async () => {
      const currentProcessState = {
        currentProcessStep: 'PREAUTHORIZEPAYMENT',
        currentProcessStepStatus: 'INPROGRESS',
      };
      const buyAgain = async () => {
        buy();
        (await call('/booking/reservation/7')).flush({ currentProcessState });
      };
      answerBank({ paymentIntent: { id: 'intent' } });
      buy();
      await answerStart(asked);
      (await call('/payment/confirm')).error(new ProgressEvent('error'));
      await progressIsShown();
      closeProgress({ finished: false, retry: true });

      await buyAgain();
      await waitFor(() => expect(loading.isUp).toBe(false));
      backend.expectNone(({ url }) => url.includes('/startorder'));

      await waitFor(() => {
        const confirmations = backend.match(({ url }) => url.includes('/payment/confirm'));
        for (const confirmation of confirmations) confirmation.flush({ errorCode: 'declined' });
        expect(device.get(StorageKey.KEY_ORDER_REMINDER)).toMatchObject({ status: 'asked' });
      });
      await buyAgain();
      (await startCall()).flush({ orderId: 8 });
    });

    it('is content with a confirmation that says nothing', async () => {
      answerBank({ paymentIntent: { id: 'intent' } });
      buy();
      await answerStart(asked);
      (await call('/payment/confirm')).flush(null, { status: 204, statusText: 'No Content' });
      await progressIsShown();
      backend.expectNone(({ url }) => url.includes('/payment/confirm'));
    });

    it('says why the back end does not confirm it', async () => {
      answerBank({ paymentIntent: { id: 'intent' } });
      buy();
      await answerStart(asked);
      (await call('/payment/confirm')).flush({ errorCode: 'declined' });
      await errorIsShown('declined');
      await readMessage();
    });

    it.each([401, 409])('tells the back end of it again after a new sign-in: %s', async (status) => {
      answerBank({ paymentIntent: { id: 'intent' } });
      buy();
      await answerStart(asked);
      (await call('/payment/confirm')).flush(null, { status, statusText: 'Signed out' });
      await waitFor(() => expect(presentErrorAlert).toHaveBeenCalledOnce());
      const remembered = () => device.get(StorageKey.KEY_ORDER_REMINDER) as OrderReminder;
      expect(remembered()).toMatchObject({ status: 'agreed', consent: 'intent' });

      // This time the session is fine, so it is the payment that is refused.
      TestBed.inject(PaymentService)
        .repeatConsent$(remembered())
        .subscribe({ error: () => undefined });
      (await call('/payment/confirm')).flush(null, { status, statusText: 'Refused' });
      await waitFor(() => expect(remembered().status).toBe('asked'));
    });

    it('takes the card off the list that was refused', async () => {
      answerBank({ error: { code: 'card_declined', decline_code: 'lost_card' } });
      buy();
      await answerStart(asked);
      await errorIsShown('lost_card');
      expect(store.selectSignal(PaymentSelectors.selectPaymentInfo)()?.existingCreditCardInfos).toEqual([]);
      expect(device.size).toBe(0);
    });

    it('gives the screen back when the card SDK is missing', async () => {
      answerBank(undefined);
      buy();
      await answerStart(asked);
      await waitFor(() => expect(loading.isUp).toBe(false));
      expect(presentErrorAlert).not.toHaveBeenCalled();
    });
  });

  it("opens a provider's page, over the app where the shell can", async () => {
    const redirectUrl = 'https://bank.example';
    buy('SOFORT');
    await answerStart({ redirectUrl });
    await waitFor(() => expect(openPage).toHaveBeenCalledExactlyOnceWith(redirectUrl));
    await progressIsShown();
    closeProgress({ finished: false, retry: true });

    const show = vi.fn();
    const browser = { loaded: Promise.resolve(), show } as unknown as InAppBrowser;
    vi.spyOn(TestBed.inject(PaymentService), 'createInAppBrowser').mockReturnValue(browser);
    device.clear();
    buy('SOFORT');
    await answerStart({ redirectUrl });
    await waitFor(() => expect(show).toHaveBeenCalledOnce());
    expect(openPage).toHaveBeenCalledOnce();
  });

  it('opens no form for a card on the page that somebody has gone to meanwhile', async () => {
    const createModal = vi.spyOn(TestBed.inject(ModalController), 'create').mockRejectedValue(new Error());
    store.dispatch(actions.openCreditCardModal());
    const storables = await call('/payment/storables');
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/home');
    storables.flush({ storablePaymentProcessingTypes: ['STRIPE_CREDITCARD'] });
    await waitFor(() => expect(TestBed.inject(PaymentService).openStations).toBe(0));
    expect(createModal).not.toHaveBeenCalled();
  });
});
