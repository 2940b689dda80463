import { PaymentProcessingType } from '@app/core/records';

interface Purchase {
  termsAccepted: boolean;
  paymentMethod?: PaymentProcessingType;
  /** Nothing is left to pay. */
  needsNoPayment: boolean;
  payableWithCredits: boolean;
  /** What the cart costs, without credits. */
  price: number;
}

/** What the bar below a payment page offers: PayPal's own button, or one with this label. */
export function paymentFooter(purchase: Purchase): { label: string; displayPayPal: boolean } {
  const { termsAccepted, paymentMethod, needsNoPayment, payableWithCredits, price } = purchase;
  if (!termsAccepted) return { label: 'payment.legal.accept-tos', displayPayPal: false };
  return {
    label: payableWithCredits && price > 0 ? 'button.purchase-with-credits' : 'button.purchase',
    displayPayPal: paymentMethod === PaymentProcessingType.PaypalImmediateCapture && !needsNoPayment,
  };
}
