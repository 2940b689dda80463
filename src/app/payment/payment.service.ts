import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, map, of, retry, tap } from 'rxjs';
import { isTurnedDown } from '@app/core/errors/error.provider';
import { Api, refuseWithout } from '@app/core/http/api';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import { InAppBrowserPort } from '@app/core/platform/in-app-browser.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type {
  BluecodeCancellation,
  CartType,
  EventId,
  InAppBrowser,
  OrderId,
  OrderProcessState,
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
import { PaymentPlatform, PaymentProcessingType } from '@app/core/records';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { PaymentActions } from '@app/store/payment/payment.actions';
import type { OrderAttempt } from './order-memory';
import { forget, giveUp, hasUnheardConsent, noteConsent, remember, turnAway } from './order-memory';
import { OrderMemoryService } from './order-memory.service';
import { hasButton } from './payment-page/logo-buttons';
import { injectIsRefused, injectRetryUnlessRefused } from './payment-refusal';
import { shownMethods } from './payment-selection/shown-methods';
import { PurchaseService, WALLETS } from './purchase.service';

/** On the way back from PayPal, the network may return a moment later than the customer. */
const APPROVAL_RETRY = { count: 3, delay: 2000 };
const CANCEL_RETRY = { count: 2, delay: 500 };

/** The back end has refused a call because the session has ended. */
const isSignedOut = (error: unknown): boolean => [401, 409].includes((error as HttpErrorResponse).status);
/** These statuses say nothing about the order: the customer isn't let in, or the app has asked too often. */
const NOT_ANSWERED = [401, 403, 409, 429];

/** Starting an order asks several systems in turn. */
const START_TIMEOUT_MS = 60_000;

/** The back end's calls about paying, and what is remembered of the last order. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly router = inject(Router);
  private readonly memory = inject(OrderMemoryService);
  private readonly purchase = inject(PurchaseService);
  private readonly runtime = inject(RUNTIME);
  private readonly modalController = injectModalController();
  private readonly inAppBrowser = inject(InAppBrowserPort);
  private readonly isRefused = injectIsRefused();
  private readonly retryUnlessRefused = injectRetryUnlessRefused();

  /** Stations of an order that are under way here, where the customer sees what becomes of it. */
  openStations = 0;

  /** What is to be paid for a cart that belongs to no performance, such as vouchers. */
  fetchPaymentInfo$(): Observable<PaymentInfo> {
    return this.api
      .get<PaymentInfo>('/payment', { withChannel: true, type: 'payment' })
      .pipe(refuseWithout('reservation'));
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
    return this.api
      .get<OrderProgress>(`/booking/reservation/${orderId}`, {
        withChannel: true,
        type: 'reservationitem-list',
      })
      .pipe(refuseWithout('currentProcessState'));
  }

  /** Where an order stands; undefined when the back end knows no such order. */
  findOrderState$(orderId: OrderId): Observable<OrderProcessState | undefined> {
    return this.fetchOrderProgress$(orderId).pipe(
      map(({ currentProcessState }) => currentProcessState),
      catchError((error: unknown) => {
        const { status } = error as HttpErrorResponse;
        if (isTurnedDown(error) && !NOT_ANSWERED.includes(status)) return of(undefined);
        throw error;
      }),
    );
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
    return this.approve$(`/paypal/approve/${paypalOrderId}`, paypalOrderId).pipe(
      this.retryUnlessRefused(APPROVAL_RETRY),
    );
  }

  approvePayment$(externalTransactionId: string): Observable<unknown> {
    // The back end may hear from the wallet later than from the customer.
    return this.approve$(`/payment/approve/${externalTransactionId}`, externalTransactionId).pipe(
      retry(APPROVAL_RETRY),
    );
  }

  /** Tells the back end once more that the customer has agreed to pay. Sends nothing if it knows already. */
  repeatConsent$(reminder: OrderReminder): Observable<unknown> {
    if (!hasUnheardConsent(reminder)) return EMPTY;
    const orderId = reminder.response!.orderId!;
    const change = { status: 'asked', consent: reminder.consent ?? '' } as const;
    return this.tellConsent$(reminder).pipe(
      tap({
        error: (error) => {
          // The session was fine a moment ago, so it is the payment that has been refused.
          if (isSignedOut(error)) void this.memory.change((last) => noteConsent(last, orderId, change));
        },
      }),
    );
  }

  /** Cancels a payment, by the order's id or by PayPal's. */
  cancelPayment$(id: OrderId | string): Observable<PaymentCancellation | null> {
    return this.withdraw$(id).pipe(
      tap({
        subscribe: () => void this.turnAway(id),
        next: (answer) => {
          if (!answer?.errorCode) void this.giveUpOrder(id);
        },
      }),
    );
  }

  /** Cancels a payment whose order stays remembered. */
  withdraw$(id: OrderId | string): Observable<PaymentCancellation | null> {
    return this.api
      .post<PaymentCancellation | null>(`/payment/cancel/${id}`, null, { withChannel: true, empty: null })
      .pipe(retry(CANCEL_RETRY));
  }

  cancelBluecode$(orderId: OrderId): Observable<BluecodeCancellation> {
    return this.api
      .post<BluecodeCancellation>('/payone/bluecode/cancel', {}, { params: { orderId }, type: 'json' })
      .pipe(
        tap(({ cancelled }) => {
          if (cancelled) void this.giveUpOrder(orderId);
        }),
      );
  }

  private tellConsent$({
    response,
    paymentProcessingType,
    consent = '',
  }: OrderReminder): Observable<unknown> {
    const { type } = paymentProcessingType;
    if (type === PaymentProcessingType.PaypalImmediateCapture) return this.approvePaypal$(consent);
    if (WALLETS[type]) return this.approvePayment$(consent);
    return this.confirmPayment$({ id: response!.orderId!, paymentIntent: consent });
  }

  private approve$(path: string, id: string): Observable<unknown> {
    const approval$ = this.api.post<null>(path, null, { withChannel: true, unread: true });
    return this.agree$({ id, consent: id }, approval$);
  }

  /**
   * Tells the back end what the customer has agreed to. The order waits for that, so it is noted in case the app is closed
   * before, or the session has ended. Once an answer has got lost, a refusal may only mean that the back end knows already.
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
        if (!this.isRefused(error)) mayHaveArrived = true;
        else if (mayHaveArrived) return of(null);
        else if (!isSignedOut(error)) note('asked');
        throw error;
      }),
    );
  }

  /** Clears the credits too, unless the customer is back on the cart's page, where they have chosen them. */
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

  /** The customer doesn't want to pay any more. */
  turnAway(id: OrderId | string, order?: { mayWait: boolean }): Promise<void> {
    return this.memory.change((last) => turnAway(last, id, order));
  }

  giveUpOrder(id?: OrderId | string): Promise<void> {
    return this.memory.change((last) => giveUp(last, id));
  }

  /**
   * The way to pay that is selected at first: the customer's own if this device has it, else a card, else the first that the
   * device has. One that the payment page doesn't show has to do where there is no other: the provider's page may still open,
   * or credits pay for everything.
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
    return options.length === 1 ? options[0].type : (choice ?? offered[0] ?? options[0]?.type);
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
   * Asks whether to buy, and starts the order. With PayPal's own button it resolves with PayPal's id of the payment, or
   * with undefined when no order has started.
   */
  startPaymentProcess(): Promise<string | undefined> {
    return this.purchase.start();
  }

  createOrderRequest(paymentInfo: PaymentInfo, paymentProcessingType: PaymentProcessingType): OrderRequest {
    return this.purchase.createOrderRequest(paymentInfo, paymentProcessingType);
  }

  private isOffered(platform: PaymentProcessingOption['platform']): boolean {
    const own = this.runtime.platform === 'ios' ? PaymentPlatform.Ios : PaymentPlatform.Android;
    return !this.runtime.isNative || !platform || platform === PaymentPlatform.All || platform === own;
  }
}
