import type { PaymentProcessingOption } from '@app/core/records';
import { PaymentProcessingType } from '@app/core/records';
import { shownMethods } from '../payment-selection/shown-methods';

const PAYPAL = { name: 'PayPal', logo: 'paypal-logo.svg' };

/** The ways to pay whose button is a logo from `assets/images/payment`. */
const LOGOS: Partial<Record<PaymentProcessingType, typeof PAYPAL>> = {
  STRIPE_APPLE_PAY: { name: 'Apple Pay', logo: 'apple-pay-logo.svg' },
  STRIPE_GOOGLE_PAY: { name: 'Google Pay', logo: 'google-pay-logo.svg' },
  PAYPALEXPRESS: PAYPAL,
  PAYPAL_IMMEDIATE_CAPTURE: PAYPAL,
};

/** Cards have a button with words. */
export const hasButton = (type: PaymentProcessingType): boolean =>
  type === PaymentProcessingType.StripeCC || type in LOGOS;

/** The logos to choose from. A wallet needs a phone that can pay with it. */
export function logoButtons(
  options: PaymentProcessingOption[] | undefined,
  wallets: { applePay?: boolean; googlePay?: boolean },
) {
  return shownMethods(options).flatMap((type) => {
    const isMissing =
      (type === PaymentProcessingType.StripeApplePay && !wallets.applePay) ||
      (type === PaymentProcessingType.StripeGooglePay && !wallets.googlePay);
    const look = LOGOS[type];
    return look && !isMissing ? [{ type, ...look }] : [];
  });
}
