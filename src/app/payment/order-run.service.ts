import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { firstValueFrom, timeout } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { apiErrorOf, ErrorProvider, isLost } from '@app/core/errors/error.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { NetworkPort } from '@app/core/platform/network.port';
import { inTime } from '@app/core/platform/patience';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { Wallet } from '@app/core/platform/wallet.port';
import { WalletPort } from '@app/core/platform/wallet.port';
import type {
  ApiError,
  OrderProgressResult,
  OrderReminder,
  OrderRequest,
  PaymentCancellation,
  PaymentInfo,
  StartOrderResponse,
} from '@app/core/records';
import { ErrorContext, PaymentProcessingType } from '@app/core/records';
import { injectWhileHere } from '@app/core/routing/while-here';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { CartCheckService, TAKEN_OUT } from './cart-check.service';
import { CreditCardProvider } from './credit-card.provider';
import { injectInsist } from './insist';
import { injectLeavePayment } from './leave-payment';
import { injectOpenCardForm } from './open-card-form';
import type { StartedOrderReminder } from './order-memory';
import { hasStarted, isFor, isUnanswered, waitsFor } from './order-memory';
import { ANSWER_LOST, hasFailed, isPaid } from './order-progress/progress-view';
import { injectIsRefused, injectRetryUnlessRefused, isOverrun } from './payment-refusal';
import { PaymentService } from './payment.service';
import { identityOf } from './same-cart';
import { leadsBack, loadThanks, stepsAfterFinish } from './steps-after-progress';
import { stepsAfterStart } from './steps-after-start';
import { StripeProvider } from './stripe.provider';

const actions = PaymentActions;

/** A provider's page that doesn't say when it has arrived is shown after this time. */
const PAGE_TIMEOUT_MS = 10_000;
/** The progress covers the app before the system's browser covers the progress. */
const MODAL_MS = 300;

const CANCEL_RETRY = { count: 3, delay: 2000 };

const CONCURRENT = 'ConcurrentBookingException';

/** What an order is refused with when there is nothing to buy, maybe as it has been bought a moment ago. */
const CART_IS_GONE = ['EMPTYCART', 'INVALIDITEM'];

const CART_HAS_CHANGED = AlertActions.create({
  options: { header: 'payment.cart.changed', message: 'payment.cart.check', buttons: ['OK'] },
});

/** A wallet tells by itself how a payment has ended, but not that it hasn't opened. */
const NO_WALLET = AlertActions.create({
  options: { subHeader: `${ErrorContext.GENERIC}message`, buttons: ['OK'] },
});

const TOO_LATE_FOR_WINNER = AlertActions.create({
  options: { message: 'lottery-ticket-list.payment-too-late', buttons: ['OK'] },
});

/** Runs an order from its start to the thank-you page. Whatever happens on the way, the user gets the screen back. */
@Injectable({ providedIn: 'root' })
export class OrderRunService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly router = inject(Router);
  private readonly known = injectKnownKey();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly rollbar = inject(rollbar);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly network = inject(NetworkPort);
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly wallets = inject(WalletPort);
  private readonly paymentService = inject(PaymentService);
  private readonly cartCheck = inject(CartCheckService);
  private readonly creditCardProvider = inject(CreditCardProvider);
  private readonly stripeProvider = inject(StripeProvider);
  private readonly leavePayment = injectLeavePayment();
  private readonly insist = injectInsist();
  private readonly isRefused = injectIsRefused();
  private readonly retryUnlessRefused = injectRetryUnlessRefused();
  private readonly whileHere = injectWhileHere();
  private readonly openCardForm = injectOpenCardForm();

  private starting?: StartingOrder;
  /** The cart of the last order. */
  private lastCart?: unknown;

  /** Runs a station of an order. `InterruptedOrderService` stays quiet meanwhile. */
  async pass<Steps>(station: () => Steps | Promise<Steps>): Promise<Steps> {
    this.paymentService.openStations++;
    try {
      return await station();
    } finally {
      this.paymentService.openStations--;
    }
  }

  /**
   * One order at a time. What is asked for while another one is on its way is not sent, and the customer is told. Whoever has
   * left a payment before its order was sent has thought better of it.
   */
  async start(request: OrderStart, paymentInfo: PaymentInfo): Promise<Action[]> {
    const { starting } = this;
    // The second of two taps.
    if (starting?.paymentInfo.reservation === paymentInfo.reservation) return [];
    if (starting?.isSent) return [actions.handleError({ error: CONCURRENT })];
    const order: StartingOrder = { paymentInfo, isSent: false };
    this.starting = order;
    try {
      return await this.order(request, order);
    } finally {
      if (this.starting === order) this.starting = undefined;
    }
  }

  private async order(
    { orderRequest, paymentProcessingType, resolve }: OrderStart,
    order: StartingOrder,
  ): Promise<Action[]> {
    const { paymentInfo } = order;
    // Once the order runs, its progress and the thanks have to be shown, whatever the network does then.
    await Promise.all([import('./order-progress/order-progress.component'), loadThanks(paymentInfo)]);

    const earlier = await this.paymentService.getOrderReminder();
    const running = await this.findRunningOrder(paymentInfo, earlier).catch(() => 'unknown' as const);
    // No order has been sent, and the earlier one stays remembered.
    if (running === 'unknown') return [actions.handleError({ error: ANSWER_LOST })];
    if (running) return [actions.openOrderProgressModal(running)];

    let cart: PaymentInfo | undefined;
    let doubt: unknown;
    try {
      cart = await this.cartCheck.confirm(paymentInfo, CART_HAS_CHANGED);
    } catch (error) {
      // An order that waited for the customer at a provider may have been paid just now.
      const paid = await this.findRunningOrder(paymentInfo, earlier).catch(() => undefined);
      if (paid) return [actions.openOrderProgressModal(paid)];
      const isOffline = isLost(error) && !(await this.network.getStatus()).connected;
      if (isOffline || error === TAKEN_OUT) return [this.explainMissingCart(error, paymentInfo, earlier)];
      // The question was only a precaution. The order itself tells whether the cart can be had.
      doubt = error;
      cart = this.cartCheck.isOpen(paymentInfo) ? paymentInfo : undefined;
    }
    if (this.starting !== order) return [];
    if (!cart) {
      await this.loadingProvider.dismiss();
      return [];
    }
    // A credit or a donation that was on its way has changed the sum since the customer agreed to it.
    if (this.read(PaymentSelectors.selectAmountToPay) !== orderRequest.totalAmount) {
      void this.loadingProvider.dismiss();
      return [CART_HAS_CHANGED];
    }

    order.isSent = true;
    // From now on the seats are the order's. Whoever returns to the plan below sees there what they still hold.
    const performanceId = paymentInfo.eventInfo?.selectedPerformance?.id;
    if (performanceId) this.store.dispatch(PerformanceReservationActions.reset({ performanceId }));
    // If the app is closed before the answer, its next start tells what has become of the order.
    const attempt = { paymentInfo, paymentProcessingType };
    void this.paymentService.rememberOrderAttempt({ ...attempt, status: 'sent' });
    try {
      this.lastCart = identityOf(paymentInfo);
      const { reservationKey, currency = orderRequest.currency } = cart;
      const order$ = this.paymentService.startOrderRequest$({ ...orderRequest, reservationKey, currency });
      const response = await firstValueFrom(order$);
      const { errorCode = '' } = response;
      if (CART_IS_GONE.includes(errorCode)) throw refusalFor(errorCode);
      if (!errorCode) resolve?.(response.externalTransactionId);
      return [
        actions.startOrderRequestSuccess({ orderRequest, response, ...attempt }),
        ...markCardAsUsed(orderRequest),
      ];
    } catch (error) {
      const { errorStatusLabel = '' } = apiErrorOf(error);
      // A browser sends an order again by itself when the connection breaks. The first one has then bought the cart.
      const mayBeBought =
        CART_IS_GONE.includes(errorStatusLabel) &&
        !this.isRefused(doubt) &&
        !isTooLate(paymentInfo) &&
        !(await this.cartCheck.isStillThere(paymentInfo));
      const isRefused = !mayBeBought && (this.isRefused(error) || isOverrun(error));
      // The order that is running already may be this one, too.
      const mayRun = errorStatusLabel === CONCURRENT && !earlier;
      if (isRefused && !mayRun) await this.paymentService.giveUpOrder();
      // The customer is told here. The tickets are looked for when they leave the payment.
      else await this.paymentService.rememberOrderAttempt({ ...attempt, status: 'lost' });
      if (!isRefused) return [actions.handleError({ error: ANSWER_LOST })];
      return [
        this.explainRefusal(error, orderRequest, paymentInfo, { earlier, isConfirmed: !doubt }),
        // Another purchase may have spent them.
        ...(this.read(CreditsSelectors.selectSelectedCredits).size ? [CreditsActions.fetch()] : []),
      ];
    }
  }

  followStart(started: ReturnType<typeof actions.startOrderRequestSuccess>): Action[] {
    const { response, paymentInfo, paymentProcessingType } = started;
    const { status, steps } = stepsAfterStart(started, this.giveUpOnceRead(response));
    void this.paymentService.rememberOrderAttempt({ status, response, paymentInfo, paymentProcessingType });
    if (response.errorCode) this.report(response);
    if (status === 'refused') void this.loadingProvider.dismiss();
    return steps;
  }

  async payWithWallet(
    wallet: Wallet,
    {
      response,
      orderRequest,
      ...order
    }: ReturnType<typeof actions.handleApplePay | typeof actions.handleGooglePay>,
  ): Promise<Action[]> {
    const { payment } = this.saleschannelConfig();
    const { stripeKey, merchantName = '', merchantIdentifier, countryCode = '' } = payment;
    const { totalAmount: amount, currency } = orderRequest;
    // The app prepares the wallets only once downloads rest, maybe after this tap. A failure shows when the sheet
    // opens.
    if (stripeKey) await inTime(this.wallets.initialize(stripeKey)).catch(() => undefined);
    const outcome = await this.wallets
      .pay(wallet, {
        paymentIntentClientSecret: response.stripeClientSecret ?? '',
        paymentSummaryItems: [{ label: merchantName, amount }],
        ...(wallet === 'ApplePay' && { merchantIdentifier }),
        countryCode,
        currency,
      })
      .catch(() => undefined);
    const { paymentInfo, paymentProcessingType } = order;
    if (outcome === 'completed') {
      return [
        actions.openOrderProgressModal({ response, paymentInfo, paymentProcessingType }),
        actions.approve({ response }),
      ];
    }
    return [actions.cancel({ response }), ...(outcome ? [] : [NO_WALLET])];
  }

  /** The progress is on the screen already, and follows the order. */
  async approve({ externalTransactionId }: StartOrderResponse): Promise<Action[]> {
    const approval$ = this.paymentService.approvePayment$(externalTransactionId ?? '');
    try {
      await firstValueFrom(approval$);
      return [];
    } catch (error) {
      // The progress says so, unless the order has gone on: the back end may have heard of the approval before.
      if (this.isRefused(error)) {
        return [actions.stopPolling({ paypalOrderId: externalTransactionId ?? '', refusal: error })];
      }
      this.insist(approval$);
      return [actions.handleError({ error: ANSWER_LOST })];
    }
  }

  async cancel({ orderId }: StartOrderResponse): Promise<Action[]> {
    try {
      const cancellation$ = this.paymentService.cancelPayment$(orderId!);
      const response = await firstValueFrom(
        cancellation$.pipe(this.retryUnlessRefused(CANCEL_RETRY), timeout(ANSWER_TIMEOUT_MS)),
      );
      return [actions.handleCancellation({ response: response ?? {} })];
    } catch (error) {
      return [actions.handleError({ error })];
    }
  }

  explainCancellation({ errorCode, customerMessage }: PaymentCancellation): Action[] {
    this.freeScreen();
    // The wallet has shown how the payment ended.
    if (!errorCode) return [];
    const other = customerMessage || `${ErrorContext.GENERIC}message`;
    const subHeader = this.known(ErrorContext.PAYMENT + errorCode, other);
    return [AlertActions.create({ options: { subHeader, buttons: ['OK'] } })];
  }

  /** The customer's bank wants to hear from them. */
  async askBank({
    response,
    paymentInfo,
    paymentProcessingType,
    creditCardInfo,
  }: ReturnType<typeof actions.handleStripe3D>): Promise<Action[]> {
    const result = await this.stripeProvider.handleCardAction(response.stripeClientSecret ?? '');
    const paymentIntent = result?.paymentIntent?.id;
    if (paymentIntent) {
      const paymentConfirmation = { id: response.orderId!, paymentIntent };
      return [actions.confirmPayment({ paymentConfirmation, response, paymentInfo, paymentProcessingType })];
    }
    // This order can't go on.
    await this.paymentService.giveUpOrder(response.orderId);
    if (!result?.error) {
      // Without the card SDK, which has told the user already.
      await this.loadingProvider.dismiss();
      return [];
    }
    const { decline_code, code } = result.error;
    return [
      ...(creditCardInfo ? [actions.removeCreditCardInfo(creditCardInfo)] : []),
      actions.handleError({ error: decline_code ?? code }),
    ];
  }

  async confirm({
    paymentConfirmation,
    ...order
  }: ReturnType<typeof actions.confirmPayment>): Promise<Action[]> {
    const { response, paymentInfo, paymentProcessingType } = order;
    const progress = actions.openOrderProgressModal({ response, paymentInfo, paymentProcessingType });
    const confirmation$ = this.paymentService.confirmPayment$(paymentConfirmation);
    try {
      const confirmed = await firstValueFrom(confirmation$);
      if (!confirmed?.errorCode) return [progress];
      return [actions.handleError({ error: confirmed.errorCode, onRead: this.giveUpOnceRead(response) })];
    } catch (error) {
      if (this.isRefused(error)) return [actions.handleError({ error })];
      // On the way back from the bank's app, the network may return later than the customer.
      this.insist(confirmation$);
      return [progress];
    }
  }

  /** Leads to the page of a bank or of another provider. The progress lies beneath it, and waits. */
  async openProvider({
    response,
    paymentInfo,
    paymentProcessingType,
  }: ReturnType<typeof actions.handleExternalRedirect>): Promise<void> {
    const order = { response, paymentInfo, paymentProcessingType };
    const url = response.redirectUrl!;
    const browser = paymentProcessingType.externalBrowser
      ? undefined
      : this.paymentService.createInAppBrowser(url);
    if (browser) {
      await Promise.race([browser.loaded, sleep(PAGE_TIMEOUT_MS)]);
      this.store.dispatch(actions.openOrderProgressModal({ ...order, browser }));
    } else {
      this.store.dispatch(actions.openOrderProgressModal(order));
      await sleep(MODAL_MS);
      await this.systemBrowser.open(url);
    }
  }

  /** Shows the order's progress until it has ended. */
  async showProgress({
    response,
    paymentInfo,
    paymentProcessingType,
    browser,
  }: ReturnType<typeof actions.openOrderProgressModal>): Promise<Action[]> {
    const { eventInfo, reservation } = paymentInfo;
    browser?.show();
    const modal = await this.paymentService.createOrderProgressModal(
      response,
      browser,
      eventInfo?.id,
      eventInfo?.selectedPerformance?.id,
      paymentProcessingType,
      reservation.bookingType,
    );
    const closing = modal.onWillDismiss<OrderProgressResult | undefined>();
    const opening = modal.present();
    // Not earlier: a tap in between would ask once more whether to buy.
    void this.loadingProvider.dismiss();
    await opening;
    const { data: progressResponse } = await closing;
    return progressResponse
      ? [actions.handleOrderProgressResponse({ progressResponse, response, paymentInfo })]
      : [];
  }

  async followProgress(ended: ReturnType<typeof actions.handleOrderProgressResponse>): Promise<Action[]> {
    if (ended.progressResponse.finished) {
      void this.paymentService.removeOrderReminder(ended.response.orderId);
      return stepsAfterFinish(ended);
    }
    // The user may have left the page already, by the browser's back button.
    if (leadsBack(ended) && this.router.url.startsWith('/payment/checkout')) {
      const { id: eventId, selectedPerformance } = ended.paymentInfo.eventInfo ?? {};
      await this.leavePayment.goBack({ eventId, performanceId: selectedPerformance?.id });
    }
    return [];
  }

  /** Adds a card to the account, outside a purchase. */
  async addStoredCard(): Promise<void> {
    const storables$ = this.whileHere(this.paymentService.fetchStorablePaymentProcessingTypes$());
    const storable = await firstValueFrom(storables$, { defaultValue: undefined });
    const type = [PaymentProcessingType.StripeCC, PaymentProcessingType.CC].find((each) =>
      storable?.storablePaymentProcessingTypes.includes(each),
    );
    if (!type) return;
    const card = await this.openCardForm(type, { remember: true, saveWithoutPayment: true });
    if (card) this.creditCardProvider.fetchCreditCardInfos();
  }

  async explainError({ error, context, onRead }: ReturnType<typeof actions.handleError>): Promise<void> {
    this.freeScreen();
    const alert = await this.errorProvider.presentErrorAlert(error, context ?? ErrorContext.PAYMENT);
    await alert.onDidDismiss();
    onRead?.();
  }

  /** Gives an order up once the customer has read why it can't go on. Until then, the next start would tell them. */
  private giveUpOnceRead({ orderId }: StartOrderResponse): () => void {
    return () => void this.paymentService.giveUpOrder(orderId);
  }

  /** Dismisses the overlay, unless another order is starting by now: it then belongs to that one. */
  private freeScreen(): void {
    if (!this.starting) void this.loadingProvider.dismiss();
  }

  /**
   * The app may have lost sight of an order for the same cart. Another one would be refused, or paid as well. One that
   * waits for a provider whose page was closed doesn't count, nor one that has bought an earlier cart which looked the
   * same. Fails when nobody can tell.
   */
  private async findRunningOrder(
    cart: PaymentInfo,
    reminder: OrderReminder | undefined,
  ): Promise<StartedOrderReminder | undefined> {
    if (!hasStarted(reminder) || !isFor(cart, reminder)) return undefined;
    const state = await firstValueFrom(this.paymentService.findOrderState$(reminder.response.orderId!));
    if (!state) return undefined;
    const obstacle = waitsFor(reminder, state);
    if (obstacle === 'customer') return undefined;
    if (obstacle === 'consent') this.insist(this.paymentService.repeatConsent$(reminder));
    // Its e-mail may have failed, but what is paid is not paid again.
    const isOver = isPaid(state) ? this.lastCart !== identityOf(cart) : hasFailed(state);
    return isOver ? undefined : reminder;
  }

  /** An attempt whose answer got lost has probably bought what was in the cart. */
  private explainMissingCart(error: unknown, cart: PaymentInfo, earlier?: OrderReminder): Action {
    const wasLost = !!earlier && isUnanswered(earlier) && isFor(cart, earlier);
    if (wasLost) return actions.handleError({ error: isLost(error) ? error : ANSWER_LOST });
    if (!isTooLate(cart)) return actions.handleError({ error });
    void this.loadingProvider.dismiss();
    return TOO_LATE_FOR_WINNER;
  }

  private explainRefusal(
    error: unknown,
    orderRequest: OrderRequest,
    cart: PaymentInfo,
    { earlier, isConfirmed }: { earlier?: OrderReminder; isConfirmed: boolean },
  ): Action {
    const { errorStatusLabel } = apiErrorOf(error);
    const { paymentProcessingType, totalAmount, reservationKey } = orderRequest;
    if (errorStatusLabel !== CONCURRENT) {
      return isConfirmed && !isTooLate(cart)
        ? actions.handleError({ error })
        : this.explainMissingCart(error, cart, earlier);
    }

    this.rollbar.error(errorStatusLabel, { paymentProcessingType, totalAmount, reservationKey });
    // The progress of another cart would lead away from this one, as if it had been bought.
    return hasStarted(earlier) && isFor(cart, earlier)
      ? actions.openOrderProgressModal(earlier)
      : actions.handleError({ error });
  }

  private report(response: StartOrderResponse): void {
    const { errorCode, stripeStatus, errorMessage, clearPaymentMethod } = response;
    const { orderId, id, state, externalTransactionId } = response;
    this.rollbar.error('The order was refused.', {
      errorCode,
      stripeStatus,
      errorMessage,
      clearPaymentMethod,
      orderId,
      id,
      state,
      externalTransactionId,
    });
  }
}

/** What was won in a lottery has to be paid by a certain moment. */
const isTooLate = ({ preOrder }: PaymentInfo): boolean =>
  Date.parse(preOrder?.paymentDueDate ?? '') <= Date.now();

/** For a back end that refuses an order in its answer. */
const refusalFor = (errorStatusLabel: string) =>
  Object.assign(new Error(errorStatusLabel), { error: { errorStatusLabel } satisfies ApiError });

type OrderStart = ReturnType<typeof actions.startOrderRequest>;

/** An order from the tap until the back end has answered. */
interface StartingOrder {
  paymentInfo: PaymentInfo;
  isSent: boolean;
}

/** The next order with the same card doesn't store it again. */
const markCardAsUsed = ({ creditCardInfo }: OrderRequest): Action[] =>
  creditCardInfo?.pseudocardpan
    ? [
        actions.updateCreditCardInfo({
          creditCardInfo: { ...creditCardInfo, newCreditcard: false, saveCreditCard: false },
        }),
      ]
    : [];

const sleep = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));
