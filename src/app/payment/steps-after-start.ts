import type { Action } from '@ngrx/store';
import type { CreditCard, OrderProcessState, OrderReminder, StartOrderResponse } from '@app/core/records';
import { PaymentProcessingType, ProcessStep, ProcessStepStatus } from '@app/core/records';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { isAtProvider } from './order-progress/progress-view';

type StartedOrder = Omit<ReturnType<typeof PaymentActions.startOrderRequestSuccess>, 'type'>;

/** The answer may name an order all the same. That one never goes on. */
export const isRefusedStart = ({ errorCode, clearPaymentMethod }: StartOrderResponse): boolean =>
  !!errorCode || !!clearPaymentMethod;

const { StripeApplePay, StripeGooglePay, PaypalImmediateCapture } = PaymentProcessingType;

/**
 * The order goes on once the customer has agreed to pay. It doesn't say so where the app has asked them: for their bank, in a
 * wallet or at PayPal.
 */
export function waitsForCustomer(
  { response, paymentProcessingType: { type } }: OrderReminder,
  state: OrderProcessState,
): boolean {
  const isAskedHere =
    response?.stripeStatus === 'requires_action' ||
    (!!response?.externalTransactionId &&
      [StripeApplePay, StripeGooglePay, PaypalImmediateCapture].some((each) => each === type));
  const { currentProcessStep: step, currentProcessStepStatus: status } = state;
  const isBeingPaid =
    step === ProcessStep.PreAuthorizePayment &&
    (status === ProcessStepStatus.New || status === ProcessStepStatus.InProgress);
  return isAtProvider(state) || (isAskedHere && isBeingPaid);
}

/** What the back end's answer to an order leads to. The first rule that fits decides. */
export function stepsAfterStart({ orderRequest, ...started }: StartedOrder): Action[] {
  const { response, paymentProcessingType } = started;
  const { creditCardInfo, totalAmount } = orderRequest;
  if (response.errorCode) return [PaymentActions.handleError({ error: response.errorCode })];
  if (response.clearPaymentMethod && creditCardInfo) return refuseCard(creditCardInfo);

  // Credits have paid for everything, so there is nothing to do at a provider.
  if (totalAmount > 0) {
    if (paymentProcessingType.type === StripeApplePay) {
      return [PaymentActions.handleApplePay({ ...started, orderRequest })];
    }
    if (paymentProcessingType.type === StripeGooglePay) {
      return [PaymentActions.handleGooglePay({ ...started, orderRequest })];
    }
    if (response.redirectUrl) return [PaymentActions.handleExternalRedirect(started)];
    if (response.stripeStatus === 'requires_action') {
      return [PaymentActions.handleStripe3D({ ...started, creditCardInfo })];
    }
  }
  return [PaymentActions.openOrderProgressModal(started)];
}

/** The user stays on the payment page, and chooses another card. */
function refuseCard({ id, pseudocardpan }: CreditCard): Action[] {
  const texts = 'payment.options.creditcard.toast';
  const options = { header: `${texts}.title`, message: `${texts}.message`, buttons: ['Ok'] };
  return [PaymentActions.removeCreditCardInfo({ id, pseudocardpan }), AlertActions.create({ options })];
}
