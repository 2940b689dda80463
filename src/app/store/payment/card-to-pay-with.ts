import type { CreditCard } from '@app/core/records';
import type { PaymentState } from './payment.reducer';

/**
 * The selected card, if it can pay: the chosen method takes it, and it hasn't been refused since. The card on the list is
 * the newer record of the two.
 */
export function cardToPayWith(state: PaymentState): CreditCard | undefined {
  return cardsOfMethod(state).find(
    ({ pseudocardpan }) => pseudocardpan === state.selectedCreditCard?.pseudocardpan,
  );
}

/** The customer's cards at the provider of the chosen method. */
export function cardsOfMethod({ paymentInfo, paymentMethod }: PaymentState): CreditCard[] {
  const cards = paymentInfo?.existingCreditCardInfos ?? [];
  return cards.filter(({ paymentProcessingType }) => paymentProcessingType === paymentMethod);
}
