import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { firstValueFrom, timeout } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { OtherWindowsPort } from '@app/core/platform/other-windows.port';
import { inTime } from '@app/core/platform/patience';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { Wallet } from '@app/core/platform/wallet.port';
import { WalletPort } from '@app/core/platform/wallet.port';
import type { OrderProgressResult, PaymentCancellation, StartOrderResponse } from '@app/core/records';
import { ErrorContext, PaymentProcessingType } from '@app/core/records';
import { injectWhileHere } from '@app/core/routing/while-here';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { CreditCardProvider } from './credit-card.provider';
import { injectInsist } from './insist';
import { injectLeavePayment } from './leave-payment';
import { injectOpenCardForm } from './open-card-form';
import { ANSWER_LOST } from './order-progress/progress-view';
import { OrderStartService } from './order-start.service';
import { injectIsRefused, injectRetryUnlessRefused } from './payment-refusal';
import { PaymentService } from './payment.service';
import { leadsBack, stepsAfterFinish } from './steps-after-progress';
import { stepsAfterStart } from './steps-after-start';
import { StripeProvider } from './stripe.provider';

const actions = PaymentActions;

/** A provider's page that doesn't say when it has arrived is shown after this time. */
const PAGE_TIMEOUT_MS = 10_000;
/** The progress covers the app before the system's browser covers the progress. */
const MODAL_MS = 300;

const CANCEL_RETRY = { count: 3, delay: 2000 };

/** A wallet tells by itself how a payment has ended, but not that it hasn't opened. */
const NO_WALLET = AlertActions.create({
  options: { subHeader: `${ErrorContext.GENERIC}message`, buttons: ['OK'] },
});

/**
 * Leads an order from the back end's first answer to the thank-you page. Whatever happens on the way, the user gets the
 * screen back.
 */
@Injectable({ providedIn: 'root' })
export class OrderRunService {
  readonly orderStart = inject(OrderStartService);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly known = injectKnownKey();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly rollbar = inject(rollbar);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly wallets = inject(WalletPort);
  private readonly otherWindows = inject(OtherWindowsPort);
  private readonly paymentService = inject(PaymentService);
  private readonly creditCardProvider = inject(CreditCardProvider);
  private readonly stripeProvider = inject(StripeProvider);
  private readonly leavePayment = injectLeavePayment();
  private readonly insist = injectInsist();
  private readonly isRefused = injectIsRefused();
  private readonly retryUnlessRefused = injectRetryUnlessRefused();
  private readonly whileHere = injectWhileHere();
  private readonly openCardForm = injectOpenCardForm();

  /** Runs a station of an order. `InterruptedOrderService` stays quiet meanwhile, in other windows too. */
  async pass<Steps>(station: () => Steps | Promise<Steps>): Promise<Steps> {
    this.paymentService.openStations++;
    const letGo = this.otherWindows.followOrder();
    try {
      return await station();
    } finally {
      letGo();
      this.paymentService.openStations--;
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
    if (!this.orderStart.isStarting) void this.loadingProvider.dismiss();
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

const sleep = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));
