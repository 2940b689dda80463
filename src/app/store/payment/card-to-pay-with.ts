import type { CreditCard } from '@app/core/records';
import { defaultCreditCard } from './default-credit-card';
import type { PaymentState } from './payment.reducer';

/**
 * The card that pays: the selected one, unless it has been refused since. While that one belongs to another method, the
 * chosen method begins with its own default. The card on the list is the newer record of the two.
 */
export function cardToPayWith(state: PaymentState): CreditCard | undefined {
  const { selectedCreditCard: selected, paymentMethod } = state;
  const cards = cardsOfMethod(state);
  return selected?.paymentProcessingType === paymentMethod
    ? cards.find(({ pseudocardpan }) => pseudocardpan === selected?.pseudocardpan)
    : defaultCreditCard({ existingCreditCardInfos: cards });
}

/** The customer's cards at the provider of the chosen method. */
export function cardsOfMethod({ paymentInfo, paymentMethod }: PaymentState): CreditCard[] {
  const cards = paymentInfo?.existingCreditCardInfos ?? [];
  return cards.filter(({ paymentProcessingType }) => paymentProcessingType === paymentMethod);
}
