import type { CreditCard } from '@app/core/records';
import { PAYMENTINFOSTATE } from '@app/core/records';
import { defaultCreditCard } from './default-credit-card';
import type { PaymentState } from './payment.reducer';

/**
 * The card that pays: the selected one, unless it has been refused since, in its newer record from the list. While it
 * belongs to another method, the chosen method begins with its own default.
 *
 * A card that was renewed, or entered a second time, has the same token as the one before. The last one counts.
 */
export function cardToPayWith(state: PaymentState): CreditCard | undefined {
  const { selectedCreditCard: selected, paymentMethod } = state;
  const cards = cardsOfMethod(state);
  if (selected?.paymentProcessingType !== paymentMethod) {
    return defaultCreditCard({ existingCreditCardInfos: cards });
  }
  const same = cards.filter((card) => isUsable(card) && isSameCard(card, selected));
  return same.find(({ id }) => id && id === selected?.id) ?? same.at(-1);
}

/** A card that was just entered has no id yet, and a back end may keep the tokens of stored ones to itself. */
export const isSameCard = (one: CardKey, other?: CardKey): boolean =>
  (!!one.id && one.id === other?.id) || (!!one.pseudocardpan && one.pseudocardpan === other?.pseudocardpan);

export const isUsable = ({ paymentInfoState }: CreditCard): boolean =>
  paymentInfoState !== PAYMENTINFOSTATE.INACTIVE;

type CardKey = Pick<CreditCard, 'id' | 'pseudocardpan'>;

/** The customer's cards at the provider of the chosen method. */
export function cardsOfMethod({ paymentInfo, paymentMethod }: PaymentState): CreditCard[] {
  const cards = paymentInfo?.existingCreditCardInfos ?? [];
  return cards.filter(({ paymentProcessingType }) => paymentProcessingType === paymentMethod);
}
