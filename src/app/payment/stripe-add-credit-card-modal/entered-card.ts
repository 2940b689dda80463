import type { PaymentMethod, SetupIntent } from '@stripe/stripe-js';
import type { CreditCard } from '@app/core/records';
import { PaymentProcessingType } from '@app/core/records';

const NEW = { newCreditcard: true, paymentProcessingType: PaymentProcessingType.StripeCC };

/** A card for the purchase at hand. Only Stripe knows its number. */
export function toCreditCard({ id, card }: PaymentMethod, saveCreditCard: boolean): CreditCard {
  const { last4, exp_month: month, exp_year: year } = card!;
  return {
    ...NEW,
    pseudocardpan: id,
    truncatedcardpan: `●●●● ●●●● ●●●● ${last4}`,
    // A card can be used until the last day of its month, the one before the first of the next.
    expirationDate: new Date(Date.UTC(year, month, 0)).toISOString().slice(0, 10),
    saveCreditCard,
  };
}

/** A card for the account. The back end asks Stripe for the rest. */
export function cardToStore({ payment_method: card }: SetupIntent): Partial<CreditCard> {
  return { ...NEW, pseudocardpan: typeof card === 'string' ? card : card?.id, saveCreditCard: true };
}
