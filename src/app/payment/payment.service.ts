import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, map, of, retry, tap } from 'rxjs';
import { isRefusal } from '@app/core/errors/error.provider';
import { Api } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import { InAppBrowserPort } from '@app/core/platform/in-app-browser.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { Wallet } from '@app/core/platform/wallet.port';
import { WalletPort } from '@app/core/platform/wallet.port';
import type {
  BluecodeCancellation,
  CartType,
  EventId,
  InAppBrowser,
  OrderId,
  OrderProgress,
  OrderReminder,
  OrderRequest,
  PaymentCancellation,
  PaymentConfirmation,
  PaymentConfirmationResponse,
  PaymentInfo,
  PaymentProcessingOption,
  PerformanceId,
  StartOrderResponse,
  StorablePaymentTypes,
} from '@app/core/records';
import { amountToPayWithCredits, PaymentPlatform, PaymentProcessingType } from '@app/core/records';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { cardsOfMethod } from '@app/store/payment/card-to-pay-with';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { injectOpenCardForm } from './open-card-form';
import type { OrderAttempt } from './order-memory';
import { forget, giveUp, hasUnheardConsent, noteConsent, remember } from './order-memory';
import { OrderMemoryService } from './order-memory.service';
import { hasButton } from './payment-page/logo-buttons';
import { shownMethods } from './payment-selection/shown-methods';

/** Many come back from PayPal just now, and the network a moment later. */
const APPROVAL_RETRY = { count: 3, delay: 2000 };
const CANCEL_RETRY = { count: 2, delay: 500 };

/** Starting an order asks several systems in turn. */
const START_TIMEOUT_MS = 60_000;

/** The back end's calls about paying, and the way from the tap on "Purchase" to the start of the order. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly router = inject(Router);
  private readonly memory = inject(OrderMemoryService);
  private readonly runtime = inject(RUNTIME);
  private readonly alerts = inject(AlertService);
  private readonly modalController = injectModalController();
  private readonly openCardForm = injectOpenCardForm();
  private readonly inAppBrowser = inject(InAppBrowserPort);
  private readonly wallets = inject(WalletPort);
  private readonly known = injectKnownKey();

  /** Stations of an order that are under way here, where the customer sees what becomes of it. */
  openStations = 0;
  /** From the tap until the question whether to buy is answered. */
  private isAsking = false;

  /** What is to be paid for a cart that belongs to no performance, such as vouchers. */
  fetchPaymentInfo$(): Observable<PaymentInfo> {
    return this.api.get<PaymentInfo>('/payment', { withChannel: true, type: 'payment' });
  }

  /** The kinds of cards that can be kept in the customer's account. */
  fetchStorablePaymentProcessingTypes$(): Observable<StorablePaymentTypes> {
    return this.api.get<StorablePaymentTypes>('/payment/storables', { withChannel: true, type: 'payment' });
  }

  startOrderRequest$(orderRequest: OrderRequest): Observable<StartOrderResponse> {
    const body: OrderRequest = { ...orderRequest, salesChannelKey: this.api.channel };
    return this.api.post('/booking/startorder', body, {
      type: 'startorderrequest',
      timeout: START_TIMEOUT_MS,
    });
  }

  fetchOrderProgress$(orderId: OrderId): Observable<OrderProgress> {
    return this.api.get(`/booking/reservation/${orderId}`, {
      withChannel: true,
      type: 'reservationitem-list',
    });
  }

  /** Tells the back end that the customer's bank has agreed. */
  confirmPayment$(confirmation: PaymentConfirmation): Observable<PaymentConfirmationResponse | null> {
    const { id, paymentIntent: consent } = confirmation;
    const type = 'paymentconfirmation';
    return this.agree$(
      { id, consent },
      this.api.post('/payment/confirm', confirmation, { type, empty: null }),
    );
  }

  approvePaypal$(paypalOrderId: string): Observable<unknown> {
    return this.approve$(`/paypal/approve/${paypalOrderId}`, paypalOrderId);
  }

  approvePayment$(externalTransactionId: string): Observable<unknown> {
    return this.approve$(`/payment/approve/${externalTransactionId}`, externalTransactionId);
  }

  /** Once more, for an order that the app has lost sight of. Sends nothing if the back end knows already. */
  repeatConsent$(reminder: OrderReminder): Observable<unknown> {
    if (!hasUnheardConsent(reminder)) return EMPTY;
    const { response, paymentProcessingType, consent = '' } = reminder;
    const { type } = paymentProcessingType;
    if (type === PaymentProcessingType.PaypalImmediateCapture) return this.approvePaypal$(consent);
    if (WALLETS[type]) return this.approvePayment$(consent);
    return this.confirmPayment$({ id: response!.orderId!, paymentIntent: consent });
  }

  /** By the order's id, or by PayPal's. */
  cancelPayment$(id: OrderId | string): Observable<PaymentCancellation | null> {
    return this.api
      .post<PaymentCancellation | null>(`/payment/cancel/${id}`, null, {
        withChannel: true,
        empty: null,
      })
      .pipe(
        retry(CANCEL_RETRY),
        tap((answer) => {
          if (!answer?.errorCode) void this.forgetOrder(id);
        }),
      );
  }

  cancelBluecode$(orderId: OrderId): Observable<BluecodeCancellation> {
    return this.api
      .post<BluecodeCancellation>('/payone/bluecode/cancel', {}, { params: { orderId }, type: 'json' })
      .pipe(
        tap(({ cancelled }) => {
          if (cancelled) void this.forgetOrder(orderId);
        }),
      );
  }

  private approve$(path: string, id: string): Observable<unknown> {
    const approval$ = this.api.post<null>(path, null, { withChannel: true, unread: true });
    return this.agree$({ id, consent: id }, approval$).pipe(retry(APPROVAL_RETRY));
  }

  /**
   * Tells the back end what the customer has agreed to. The order waits for that, so it is noted in case the app is closed
   * before. Once an answer has got lost, a refusal may only mean that the back end knows already.
   */
  private agree$(
    { id, consent }: { id: OrderId | string; consent: string },
    call$: Observable<PaymentConfirmationResponse | null>,
  ): Observable<PaymentConfirmationResponse | null> {
    const note = (status: 'asked' | 'agreed' | 'heard') =>
      void this.memory.change((last) => noteConsent(last, id, { status, consent }));
    let mayHaveArrived = false;
    return defer(() => {
      note('agreed');
      return call$;
    }).pipe(
      map((answer) => {
        if (answer?.errorCode && mayHaveArrived) return null;
        note(answer?.errorCode ? 'asked' : 'heard');
        return answer;
      }),
      catchError((error: unknown) => {
        if (!isRefusal(error)) mayHaveArrived = true;
        else if (mayHaveArrived) return of(null);
        else note('asked');
        throw error;
      }),
    );
  }

  /** The customer's credits go with it, unless they are back in the cart, where they have been chosen. */
  clearPaymentInfo(): void {
    const credits = [...this.read(CreditsSelectors.selectOpenCredits).values()];
    const selected = [...this.read(CreditsSelectors.selectSelectedCredits).values()];
    const purpose = this.read(CreditsSelectors.selectPurpose);
    this.store.dispatch(PaymentActions.clearPaymentInfo());
    if (!purpose || !this.router.url.startsWith('/cart/')) return;
    this.store.dispatch(CreditsActions.fetchSuccess({ credits }));
    this.store.dispatch(CreditsActions.selectFor({ purpose, selected }));
  }

  getOrderReminder(): Promise<OrderReminder | undefined> {
    return this.memory.read();
  }

  rememberOrderAttempt(attempt: OrderAttempt): Promise<void> {
    const { id: userId, email: userEmail } = this.read(AuthSelectors.selectUser) ?? {};
    return this.memory.change((last) => remember(last, { ...attempt, userId, userEmail }));
  }

  removeOrderReminder(id?: OrderId): Promise<void> {
    return this.memory.change((last) => forget(last, id));
  }

  forgetOrder(id?: OrderId | string): Promise<void> {
    return this.memory.change((last) => giveUp(last, id));
  }

  /**
   * The way to pay that is selected at first: the customer's own if this device has it, else a card. One that the payment
   * page doesn't show has to do where there is no other: the provider's page may still open, or credits pay for everything.
   */
  checkPreferredPaymentMethod(
    preferred: PaymentProcessingType | undefined,
    paymentProcessingTypes: PaymentProcessingOption[] = [],
  ): PaymentProcessingType | undefined {
    const { PP, PaypalImmediateCapture, StripeCC } = PaymentProcessingType;
    // PayPal's own button takes the place of the other way to it, on the devices that have it.
    const methods = shownMethods(
      paymentProcessingTypes.filter(
        ({ type, platform }) => type !== PaypalImmediateCapture || this.isOffered(platform),
      ),
    );
    const shown = paymentProcessingTypes.filter(
      ({ type }) => methods.includes(type) && (this.api.channel !== 'glimmer' || hasButton(type)),
    );
    const options = shown.length ? shown : paymentProcessingTypes;
    const offered = options.filter(({ platform }) => this.isOffered(platform)).map(({ type }) => type);
    const usual = preferred === PP && !offered.includes(PP) ? PaypalImmediateCapture : preferred;
    const choice = [usual, StripeCC].find((type) => type && offered.includes(type));
    return options.length === 1 ? options[0].type : (choice ?? options[0]?.type);
  }

  /** Opens the page of an outside provider inside the app, still hidden. */
  createInAppBrowser(url: string): InAppBrowser | undefined {
    return this.inAppBrowser.open(url);
  }

  /** The modal that follows a running order. Only its own result closes it, not the browser's back button. */
  async createOrderProgressModal(
    startOrderResponse: StartOrderResponse,
    inAppBrowser: InAppBrowser | undefined,
    eventId: EventId | undefined,
    performanceId: PerformanceId | undefined,
    paymentProcessingType: PaymentProcessingOption,
    bookingType: CartType,
  ): Promise<HTMLIonModalElement> {
    const { OrderProgressComponent } = await import('./order-progress/order-progress.component');
    const controller = await this.modalController();
    return controller.create({
      component: OrderProgressComponent,
      componentProps: {
        startOrderResponse,
        inAppBrowser,
        eventId,
        performanceId,
        paymentProcessingType,
        bookingType,
      },
      backdropDismiss: false,
      canDismiss: (result?: unknown) => Promise.resolve(result !== undefined),
      cssClass: 'modal-wrapper-order-progress',
    });
  }

  /**
   * Checks that everything is there to pay with, asks whether to buy, and starts the order. With PayPal's own button it
   * resolves with PayPal's id of the payment; nothing comes back when no order has started.
   */
  async startPaymentProcess(): Promise<string | undefined> {
    // `createRunAlone` would wait for PayPal's promise, which may never settle.
    if (this.isAsking) return undefined;
    this.isAsking = true;
    try {
      const option = await this.checkPaymentMethod();
      if (!option) return undefined;
      // PayPal's window asks by itself. It doesn't open when credits pay for everything.
      const isAskedByPayPal =
        option.type === PaymentProcessingType.PaypalImmediateCapture &&
        this.read(PaymentSelectors.selectAmountToPay) !== 0;
      if (isAskedByPayPal) {
        return new Promise((resolve) => this.userConfirmBooking(option, resolve));
      }
      // A donation may reach the cart while the question is open: nobody pays a sum that they haven't seen.
      let seen: number | undefined;
      do {
        seen = this.read(PaymentSelectors.selectAmountToPay);
        // Whoever has left the payment meanwhile is asked nothing more.
        if (seen === undefined || !(await this.confirm())) return undefined;
      } while (seen !== this.read(PaymentSelectors.selectAmountToPay));
      this.userConfirmBooking(option);
      return undefined;
    } finally {
      this.isAsking = false;
    }
  }

  createOrderRequest(paymentInfo: PaymentInfo, paymentProcessingType: PaymentProcessingType): OrderRequest {
    const selectedCredits = this.read(CreditsSelectors.selectSelectedCredits).toList().toArray();
    const totalAmount = amountToPayWithCredits(paymentInfo.reservation, selectedCredits);
    return {
      totalAmount,
      currency: paymentInfo.currency,
      sendPartnerNewsletter: paymentInfo.newsletterSend,
      paymentProcessingType,
      selectedCredits,
      reservationKey: paymentInfo.reservationKey,
      ...(totalAmount !== 0 &&
        isCard(paymentProcessingType) && {
          creditCardInfo: this.read(PaymentSelectors.selectCardToPayWith),
        }),
      ...(totalAmount !== 0 &&
        isBankTransfer(paymentProcessingType) && {
          selectedSofortBankingCountry: paymentInfo.selectedSofortBankingCountry,
        }),
    };
  }

  /** Opens the form for a new card, which then is the selected one. False when the customer thinks better of it. */
  async askForCard(type: PaymentProcessingType): Promise<boolean> {
    const paymentInfo = this.read(PaymentSelectors.selectPaymentInfo);
    const data = await this.openCardForm<{ addedCard?: boolean }>(type, { remember: false, paymentInfo });
    return !!data && data.addedCard !== false;
  }

  /** The chosen method, once it has what it needs. */
  private async checkPaymentMethod(): Promise<PaymentProcessingOption | undefined> {
    const { paymentInfo, paymentMethod } = this.read(PaymentSelectors.selectPaymentState);
    if (!paymentInfo) return undefined;
    const option = paymentInfo.paymentProcessingTypes?.find(({ type }) => type === paymentMethod);
    const isCovered = this.read(PaymentSelectors.selectAmountToPay) === 0;
    // The customer's usual wallet may be on another device. It is proposed here, but not on the list.
    const wallet = option && WALLETS[option.type];
    if (!option || (!isCovered && wallet && !(await this.wallets.isAvailable(wallet)))) {
      await this.alerts.show({ message: 'payment.missing-payment-method.message', buttons: ['OK'] });
      return undefined;
    }
    if (isCovered) return option;
    if (isCard(option.type) && (await this.creditCardMissing(option.type))) return undefined;
    if (isBankTransfer(option.type) && !paymentInfo.selectedSofortBankingCountry) {
      await this.explain('payment.options.sofort.confirm');
      return undefined;
    }
    return option;
  }

  /** Somebody without a card enters one here, and the purchase goes on with it. */
  private async creditCardMissing(type: PaymentProcessingType): Promise<boolean> {
    const state = this.read(PaymentSelectors.selectPaymentState);
    if (!cardsOfMethod(state).length) return !(await this.askForCard(type));
    if (this.read(PaymentSelectors.selectCardToPayWith)) return false;
    await this.explain('payment.options.creditcard.toast');
    return true;
  }

  private explain(texts: string): Promise<unknown> {
    return this.alerts.show({ header: `${texts}.title`, subHeader: `${texts}.message`, buttons: ['OK'] });
  }

  private confirm(): Promise<boolean> {
    const bookingType = this.read(PaymentSelectors.selectPaymentInfo)?.reservation.bookingType;
    const texts = 'payment.confirm';
    return this.alerts.confirm({
      header: `${texts}.title`,
      // There is none for packages.
      message: this.known(`${texts}.message.${bookingType}`) || undefined,
      no: `${texts}.no`,
      yes: `${texts}.yes`,
    });
  }

  /** The cart is read anew: it may have changed, or be gone, since the question was asked. */
  private userConfirmBooking(
    paymentProcessingType: PaymentProcessingOption,
    resolve?: (externalTransactionId?: string) => void,
  ): void {
    const paymentInfo = this.read(PaymentSelectors.selectPaymentInfo);
    if (!paymentInfo) {
      resolve?.();
      return;
    }
    const orderRequest = this.createOrderRequest(paymentInfo, paymentProcessingType.type);
    this.store.dispatch(PaymentActions.startOrderRequest({ orderRequest, paymentProcessingType, resolve }));
  }

  private isOffered(platform: PaymentProcessingOption['platform']): boolean {
    const own = this.runtime.platform === 'ios' ? PaymentPlatform.Ios : PaymentPlatform.Android;
    return !this.runtime.isNative || !platform || platform === PaymentPlatform.All || platform === own;
  }
}

const WALLETS: Partial<Record<PaymentProcessingType, Wallet>> = {
  [PaymentProcessingType.StripeApplePay]: 'ApplePay',
  [PaymentProcessingType.StripeGooglePay]: 'GooglePay',
};

const isCard = (type: PaymentProcessingType) =>
  type === PaymentProcessingType.StripeCC || type === PaymentProcessingType.CC;

const isBankTransfer = (type: PaymentProcessingType) =>
  type === PaymentProcessingType.StripeSofort || type === PaymentProcessingType.Sofort;
