import type { Action } from '@ngrx/store';
import { createAction, props } from '@ngrx/store';
import type {
  BookingNavigation,
  CartReservation,
  CreditCard,
  ErrorContext,
  EventId,
  InAppBrowser,
  OrderId,
  OrderProcessState,
  OrderProgressResult,
  OrderRequest,
  PartnerId,
  PaymentCancellation,
  PaymentConfirmation,
  PaymentInfo,
  PaymentProcessingOption,
  PaymentProcessingType,
  PerformanceId,
  StartOrderResponse,
} from '@app/core/records';

/** An order under way: the back end's answer to its start, what is paid and how. */
export interface StartedOrder {
  response: StartOrderResponse;
  paymentInfo: PaymentInfo;
  paymentProcessingType: PaymentProcessingOption;
}

export const PaymentActions = {
  /** Without a performance the cart as a whole is checked. */
  isBookable: createAction(
    '[Payment] Is Bookable',
    props<{
      navigation: BookingNavigation;
      eventId?: EventId;
      performanceId?: PerformanceId;
      partnerId?: PartnerId;
    }>(),
  ),
  isBookableSuccess: createAction(
    '[Payment] Is Bookable Success',
    props<{ paymentInfo: PaymentInfo; navigation: BookingNavigation }>(),
  ),
  /** `purchase` would have put into the cart what was to be paid, and has to be repeated for it. */
  isBookableError: createAction(
    '[Payment] Is Bookable Error',
    props<{
      error: unknown;
      eventId?: EventId;
      performanceId?: PerformanceId;
      partnerId?: PartnerId;
      purchase?: Action;
    }>(),
  ),

  updatePaymentMethod: createAction(
    '[Payment] Update Payment Method',
    props<{ paymentMethod?: PaymentProcessingType }>(),
  ),
  updateReservation: createAction('[Payment] Update Reservation', props<{ reservation: CartReservation }>()),
  clearPaymentInfo: createAction('[Payment] Clear Payment Info'),
  toggleNewsletter: createAction('[Payment] Toggle Newsletter', props<{ sendNewsletter: boolean }>()),
  updateSofortBankingCountry: createAction(
    '[Payment] Update Sofort Banking Country',
    props<{ country: string }>(),
  ),

  selectCreditCard: createAction('[Payment] Select Credit Card', props<{ creditCardInfo: CreditCard }>()),
  addCreditCardInfo: createAction('[Payment] Add Credit Card', props<{ creditCardInfo: CreditCard }>()),
  updateCreditCardInfo: createAction(
    '[Payment] Update Credit Card Info',
    props<{ creditCardInfo: CreditCard }>(),
  ),
  removeCreditCardInfo: createAction(
    '[Payment] Remove Credit Card Info',
    props<Pick<CreditCard, 'id' | 'pseudocardpan'>>(),
  ),
  openCreditCardModal: createAction('[Payment] Open Credit Card Modal'),

  /**
   * `resolve` is told the outside provider's id of the payment before the answer is dispatched, or undefined when the
   * order didn't start.
   */
  startOrderRequest: createAction(
    '[Payment] Start Order Request',
    props<{
      orderRequest: OrderRequest;
      paymentProcessingType: PaymentProcessingOption;
      resolve?: (externalTransactionId?: string) => void;
    }>(),
  ),
  startOrderRequestSuccess: createAction(
    '[Payment] Start Order Request Success',
    props<StartedOrder & { orderRequest: OrderRequest }>(),
  ),
  handleApplePay: createAction(
    '[Payment] Handle Apple Pay',
    props<StartedOrder & { orderRequest: OrderRequest }>(),
  ),
  handleGooglePay: createAction(
    '[Payment] Handle Google Pay',
    props<StartedOrder & { orderRequest: OrderRequest }>(),
  ),
  handleStripe3D: createAction(
    '[Payment] Handle Stripe 3D',
    props<StartedOrder & { creditCardInfo?: CreditCard }>(),
  ),
  handleExternalRedirect: createAction('[Payment] Handle External Redirect', props<StartedOrder>()),
  /** `browser` holds the page of an outside provider. */
  openOrderProgressModal: createAction(
    '[Payment] Open Order Progress Modal',
    props<StartedOrder & { browser?: InAppBrowser }>(),
  ),
  handleOrderProgressResponse: createAction(
    '[Payment] Handle Order Progress Response',
    props<{
      progressResponse: OrderProgressResult;
      response: StartOrderResponse;
      paymentInfo: PaymentInfo;
    }>(),
  ),
  confirmPayment: createAction(
    '[Payment] Confirm Payment',
    props<StartedOrder & { paymentConfirmation: PaymentConfirmation }>(),
  ),
  approve: createAction('[Payment] Approve', props<{ response: StartOrderResponse }>()),
  cancel: createAction('[Payment] Cancel', props<{ response: StartOrderResponse }>()),
  handleCancellation: createAction(
    '[Payment] Handle Cancellation',
    props<{ response: PaymentCancellation }>(),
  ),
  /** `error` is an error code or the failed call. `onRead` is called when its message has been closed. */
  handleError: createAction(
    '[Payment] Order Error',
    props<{ error: unknown; context?: ErrorContext; onRead?: () => void }>(),
  ),
  /** A late failure may speak of an earlier order than the one that is followed by now. */
  stopPolling: createAction('[Payment] Stop Polling', props<{ paypalOrderId: string; refusal?: unknown }>()),

  show: createAction('[Tracking] Show Payment', props<{ paymentInfo: PaymentInfo }>()),
  /** The one signal that an order is complete: reservations, referrals and the payment page listen too. */
  finished: createAction(
    '[Tracking] Finished Order',
    props<{ orderId: OrderId; paymentInfo: PaymentInfo }>(),
  ),
  error: createAction(
    '[Tracking] Payment Error',
    props<{ orderProcessState: OrderProcessState; eventId?: EventId; performanceId?: PerformanceId }>(),
  ),
  aborted: createAction(
    '[Tracking] Payment Aborted',
    props<{
      orderProcessState: OrderProcessState | null;
      url: string;
      eventId?: EventId;
      performanceId?: PerformanceId;
    }>(),
  ),
};
