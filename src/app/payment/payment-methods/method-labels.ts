import type { PaymentProcessingType } from '@app/core/records';

interface MethodLabel {
  /** A text or its key. Beside logos only screen readers read it. */
  name: string;
  /** Files in `assets/images/payment`. */
  logos?: string[];
  /** What happens after the purchase has been confirmed. */
  note?: string;
}

const payPal: MethodLabel = {
  name: 'Paypal',
  logos: ['paypal-logo.svg'],
  note: 'payment.options.paypal.text',
};
const bankTransfer: MethodLabel = {
  name: 'Sofortüberweisung',
  logos: ['sofort-logo.svg'],
  note: 'payment.options.sofort.text',
};

/** How each way to pay presents itself. */
export const METHOD_LABELS: Record<Exclude<PaymentProcessingType, 'NONE'>, MethodLabel> = {
  STRIPE_APPLE_PAY: { name: 'Apple Pay', logos: ['apple-pay-logo.svg'] },
  STRIPE_GOOGLE_PAY: { name: 'Google Pay', logos: ['google-pay-logo.png'] },
  STRIPE_CREDITCARD: { name: 'payment.options.creditcard.label' },
  CREDITCARD: {
    name: 'payment.options.creditcard.label',
    logos: ['visa-logo.svg', 'mastercard-logo.svg', 'diners-logo.png'],
  },
  PAYONE_BLUECODE: {
    name: 'Bluecode',
    logos: ['BC_Logo_blue.svg'],
    note: 'payment.options.bluecode.text',
  },
  PAYPALEXPRESS: payPal,
  PAYPAL_IMMEDIATE_CAPTURE: payPal,
  STRIPE_SOFORT: bankTransfer,
  SOFORT: bankTransfer,
};
