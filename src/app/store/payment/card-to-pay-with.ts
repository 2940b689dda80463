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
    ? cards.find((card) => isSameCard(card, selected))
    : defaultCreditCard({ existingCreditCardInfos: cards });
}

/** A card that was just entered has no id yet, and a back end may keep the tokens of stored ones to itself. */
export const isSameCard = (one: CardKey, other?: CardKey): boolean =>
  (!!one.id && one.id === other?.id) || (!!one.pseudocardpan && one.pseudocardpan === other?.pseudocardpan);

type CardKey = Pick<CreditCard, 'id' | 'pseudocardpan'>;

/** The customer's cards at the provider of the chosen method. */
export function cardsOfMethod({ paymentInfo, paymentMethod }: PaymentState): CreditCard[] {
  const cards = paymentInfo?.existingCreditCardInfos ?? [];
  return cards.filter(({ paymentProcessingType }) => paymentProcessingType === paymentMethod);
}
