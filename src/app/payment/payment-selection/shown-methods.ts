import type { PaymentProcessingOption } from '@app/core/records';
import { PaymentProcessingType } from '@app/core/records';

const { PP, PaypalImmediateCapture } = PaymentProcessingType;

/** Wallets come first, then cards, then the providers to whose pages people are forwarded. */
const ORDER = [
  PaymentProcessingType.StripeApplePay,
  PaymentProcessingType.StripeGooglePay,
  PaymentProcessingType.StripeCC,
  PaymentProcessingType.CC,
  PaymentProcessingType.PayoneBluecode,
  PP,
  PaypalImmediateCapture,
  PaymentProcessingType.StripeSofort,
  PaymentProcessingType.Sofort,
];

/** The offered ways to pay as the customer sees them: always in the same order, and PayPal only once. */
export function shownMethods(options: PaymentProcessingOption[] = []): PaymentProcessingType[] {
  const offered = new Set(options.map(({ type }) => type));
  if (offered.has(PaypalImmediateCapture)) offered.delete(PP);
  return ORDER.filter((type) => offered.has(type));
}
