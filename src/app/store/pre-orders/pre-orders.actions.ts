/*
 * Defines the actions of the lottery, from the cart through the created pre-order to its payment.
 * Creating takes a `LotteryCart` and succeeds with a `PreOrder`, so changes to the cart are
 * addressed by `performanceId`, while calls for a stored entry name its id or pass the entry
 * itself. Paying has two stages: `reserve` succeeds with a reservation response, which
 * `isBookable` takes along with the pre-order and which leads to the `paymentInfo`. Automatic
 * payment has its own actions to add and remove it, and both succeed with the pre-order as a
 * whole.
 */
import { createAction, props } from '@ngrx/store';
import type {
  AccessibilityRequest,
  AutoPaymentInfo,
  CreditCard,
  EventId,
  LotteryCart,
  PaymentInfo,
  PerformanceId,
  PerformanceReservationResponse,
  PreOrder,
  PreOrderId,
  PreOrderListResponse,
  PreOrderPrice,
} from '@app/core/records';

/** `error` is always the failed call as it was received. */
export const PreOrdersActions = {
  initPreOrders: createAction('[PreOrders Page] Init'),
  loadPreOrdersSuccess: createAction(
    '[PreOrders/API] Load PreOrders Success',
    props<{ preOrderListResponse: PreOrderListResponse }>(),
  ),
  loadPreOrdersFailure: createAction('[PreOrders/API] Load PreOrders Failure', props<{ error: unknown }>()),

  fetchPreOrder: createAction('[PreOrders/API] Fetch PreOrder', props<{ id: PreOrderId }>()),
  fetchPreOrderSuccess: createAction(
    '[PreOrders/API] Fetch PreOrder Success',
    props<{ preOrder: PreOrder }>(),
  ),
  /** Names its entry, because a page that waits for one may hear the answer for another. */
  fetchPreOrderFailure: createAction(
    '[PreOrders/API] Fetch PreOrder Failure',
    props<{ id: PreOrderId; error: unknown }>(),
  ),

  createPreOrder: createAction('[PreOrders/API] Create PreOrder', props<{ preOrder: LotteryCart }>()),
  createPreOrderSuccess: createAction(
    '[PreOrders/API] Create PreOrder Success',
    props<{ preOrder: PreOrder }>(),
  ),
  createPreOrderFailure: createAction(
    '[PreOrders/API] Create PreOrder Failure',
    props<{ preOrder: LotteryCart; error: unknown }>(),
  ),

  deletePreOrder: createAction('[PreOrders/API] Delete PreOrder', props<{ preOrder: PreOrder }>()),
  deletePreOrderSuccess: createAction(
    '[PreOrders/API] Delete PreOrder Success',
    props<{ preOrder: PreOrder }>(),
  ),
  deletePreOrderFailure: createAction(
    '[PreOrders/API] Delete PreOrder Failure',
    props<{ id: PreOrderId; error: unknown }>(),
  ),

  reserve: createAction('[PreOrders/API] Reserve', props<{ preOrder: PreOrder }>()),
  reserveSuccess: createAction(
    '[PreOrders/API] Reserve Success',
    props<{ preOrder: PreOrder; performanceReservationWrapper: PerformanceReservationResponse }>(),
  ),
  reserveFailure: createAction('[PreOrders/API] Reserve Failure', props<{ error: unknown }>()),
  isBookable: createAction(
    '[PreOrders/API] Is Bookable',
    props<{ preOrder: PreOrder; performanceReservationWrapper: PerformanceReservationResponse }>(),
  ),
  isBookableSuccess: createAction(
    '[PreOrders/API] Is Bookable Success',
    props<{ preOrder: PreOrder; paymentInfo: PaymentInfo }>(),
  ),
  isBookableFailure: createAction(
    '[PreOrders/API] Is Bookable Failure',
    props<{
      /**
       * Together with the response below it has the shape that `isBookable` takes, so a listener
       * can repeat the check from this action alone, without a second `reserve`. `reserveFailure`
       * carries just its error, as there is no reservation response at that stage.
       */
      preOrder: PreOrder;
      /**
       * Of the type that `reserveSuccess` delivers: the reserve has gone through, and it is the
       * check after it that failed. `isBookableSuccess` leaves the response out and brings the
       * `paymentInfo` in its place, so a listener to both outcomes finds it in this one alone.
       */
      performanceReservationWrapper: PerformanceReservationResponse;
      /**
       * Typed `unknown`, so a listener has to narrow it before it reads a status or a message; the
       * compiler rejects direct access to its properties.
       */
      error: unknown;
    }>(),
  ),

  addTicketToCart: createAction(
    '[PreOrders] Add Ticket To Cart',
    props<{ eventId: EventId; performanceId: PerformanceId; price: PreOrderPrice }>(),
  ),
  removeTicketFromCart: createAction(
    '[PreOrders] Remove Ticket From Cart',
    props<{ performanceId: PerformanceId; price: PreOrderPrice }>(),
  ),
  addAccessibilityRequest: createAction(
    '[PreOrders] Add Accessibility Request',
    props<{ performanceId: PerformanceId; accessibilityRequest?: AccessibilityRequest }>(),
  ),

  handleAutomaticPayment: createAction(
    '[PreOrders] Handle Automatic Payment',
    props<{ preOrder: LotteryCart | PreOrder; addNewCreditCard?: boolean }>(),
  ),
  handleAutomaticPaymentCancelled: createAction('[PreOrders] Handle Automatic Payment Cancelled'),
  changeCreditCard: createAction(
    '[PreOrders] Change Credit Card',
    props<{ performanceId: PerformanceId; preOrderId?: PreOrderId }>(),
  ),
  setProvidedCreditCard: createAction(
    '[PreOrders] Set Provided Credit Card',
    props<{ performanceId: PerformanceId; creditCardInfo: CreditCard }>(),
  ),
  clearProvidedCreditCard: createAction(
    '[PreOrders] Clear Provided Credit Card',
    props<{ performanceId: PerformanceId }>(),
  ),
  addAutoPayment: createAction(
    '[PreOrders/API] Add Auto Payment',
    props<{ preOrderId: PreOrderId; autoPaymentInfo: AutoPaymentInfo }>(),
  ),
  addAutoPaymentSuccess: createAction(
    '[PreOrders/API] Add Auto Payment Success',
    props<{ preOrder: PreOrder }>(),
  ),
  addAutoPaymentError: createAction(
    '[PreOrders/API] Add Auto Payment Error',
    props<{ preOrderId: PreOrderId; error: unknown }>(),
  ),
  removeAutoPayment: createAction('[PreOrders/API] Remove Auto Payment', props<{ preOrderId: PreOrderId }>()),
  removeAutoPaymentSuccess: createAction(
    '[PreOrders/API] Remove Auto Payment Success',
    props<{ preOrder: PreOrder }>(),
  ),
  removeAutoPaymentError: createAction(
    '[PreOrders/API] Remove Auto Payment Error',
    props<{ preOrderId: PreOrderId; error: unknown }>(),
  ),

  showPreOrderList: createAction('[Tracking] Show PreOrder List'),
  showPreOrderConfirmation: createAction(
    '[Tracking] Show PreOrder Confirmation',
    props<{ preOrder: PreOrder }>(),
  ),
  showPreOrderCart: createAction('[Tracking] Show PreOrder Cart', props<{ preOrder: PreOrder }>()),
};
