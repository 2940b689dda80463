import type { Action } from '@ngrx/store';
import type { CreditCard, OrderRequest, OrderStatus } from '@app/core/records';
import { PaymentProcessingType } from '@app/core/records';
import { AlertActions } from '@app/store/overlays/alert.actions';
import type { StartedOrder } from '@app/store/payment/payment.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { isAskedByWallet } from './order-memory';

interface Start {
  status: OrderStatus;
  steps: Action[];
}

const { StripeApplePay, StripeGooglePay } = PaymentProcessingType;

/**
 * What the back end's answer to an order makes of it, and leads to. The first rule that fits decides. `onRead` is called when
 * the customer has read why the order can't go on.
 */
export function stepsAfterStart(
  { orderRequest, ...started }: StartedOrder & { orderRequest: OrderRequest },
  onRead: () => void = () => undefined,
): Start {
  const { response, paymentProcessingType } = started;
  const { creditCardInfo, totalAmount } = orderRequest;
  if (response.errorCode) {
    const failure = PaymentActions.handleError({ error: response.errorCode, onRead });
    return { status: 'refused', steps: [failure] };
  }
  if (response.clearPaymentMethod && creditCardInfo) {
    return { status: 'refused', steps: refuseCard(creditCardInfo, onRead) };
  }

  const status = isAskedByWallet(started) ? 'asked' : 'started';
  // Credits have paid for everything, so there is nothing to do at a provider.
  if (totalAmount > 0) {
    if (paymentProcessingType.type === StripeApplePay) {
      return { status, steps: [PaymentActions.handleApplePay({ ...started, orderRequest })] };
    }
    if (paymentProcessingType.type === StripeGooglePay) {
      return { status, steps: [PaymentActions.handleGooglePay({ ...started, orderRequest })] };
    }
    if (response.redirectUrl) {
      return { status, steps: [PaymentActions.handleExternalRedirect(started)] };
    }
    if (response.stripeStatus === 'requires_action') {
      return { status: 'asked', steps: [PaymentActions.handleStripe3D({ ...started, creditCardInfo })] };
    }
  }
  return { status, steps: [PaymentActions.openOrderProgressModal(started)] };
}

/** The user stays on the payment page, and chooses another card. */
function refuseCard({ id, pseudocardpan }: CreditCard, onDidDismiss: () => void): Action[] {
  const texts = 'payment.options.creditcard.toast';
  const options = { header: `${texts}.title`, message: `${texts}.message`, buttons: ['Ok'] };
  return [
    PaymentActions.removeCreditCardInfo({ id, pseudocardpan }),
    AlertActions.create({ options, onDidDismiss }),
  ];
}
