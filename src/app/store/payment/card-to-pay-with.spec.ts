/*
 * Checks which card `cardToPayWith` picks for a payment method, a list of stored cards and a
 * selected card. The rows cover a selection that still holds, one that belongs to another method,
 * one that is gone from the list, and several records of the same card.
 */
import { expect, it } from 'vitest';
import type { CreditCard, PaymentInfo, PaymentProcessingType } from '@app/core/records';
import { cardToPayWith } from './card-to-pay-with';

/**
 * The first argument is the token by which cards without an id are compared, and it also serves as
 * a readable name.
 */
const card = (pseudocardpan: string, method: PaymentProcessingType, more?: Partial<CreditCard>) =>
  ({ pseudocardpan, paymentProcessingType: method, paymentInfoState: 'ACTIVE', ...more }) as CreditCard;

const first = card('first', 'STRIPE_CREDITCARD');
const second = card('second', 'STRIPE_CREDITCARD');
const hosted = card('hosted', 'CREDITCARD');
const preferred = card('preferred', 'CREDITCARD', { preferred: true });
const expired = card('expired', 'CREDITCARD', { paymentInfoState: 'INACTIVE' });
/**
 * Shares the token of `expired` on purpose. Its state is undefined, which counts as usable because
 * only INACTIVE rules a card out.
 */
const renewed = card('expired', 'CREDITCARD', { paymentInfoState: undefined });
/**
 * Only the ids 1 and 2 tell these two apart.
 */
const tokenless = [1, 2].map((id) => ({ ...first, id, pseudocardpan: '' }));

// Where a selected card is a copy with other fields, the expected one shows that the record from
// the list is returned, not the selection. A refused card gives nothing even though `second` has
// the same method, because a default is sought only when the selection belongs to another method.
it.each<{
  case: string;
  method: PaymentProcessingType;
  cards: CreditCard[];
  selected?: CreditCard;
  /**
   * Left out where no card may be picked.
   */
  expected?: CreditCard;
}>([
  {
    case: 'the selected card',
    method: 'STRIPE_CREDITCARD',
    cards: [first, second, hosted],
    selected: { ...second, newCreditcard: true },
    expected: second,
  },
  {
    case: 'the default card of a method whose cards are not selected',
    method: 'CREDITCARD',
    cards: [first, hosted, preferred],
    selected: first,
    expected: preferred,
  },
  {
    case: 'no other card in place of a refused one',
    method: 'STRIPE_CREDITCARD',
    cards: [second, hosted],
    selected: first,
  },
  {
    case: 'the selected card, although the back end keeps all tokens to itself',
    method: 'STRIPE_CREDITCARD',
    cards: tokenless,
    selected: { ...tokenless[1] },
    expected: tokenless[1],
  },
  {
    case: 'the renewed card in place of the expired one with the same number',
    method: 'CREDITCARD',
    cards: [{ ...expired, id: 5 }, renewed],
    selected: renewed,
    expected: renewed,
  },
  {
    case: 'the card as it was entered last',
    method: 'CREDITCARD',
    cards: [hosted, { ...hosted, saveCreditCard: true }],
    selected: hosted,
    expected: { ...hosted, saveCreditCard: true },
  },
  { case: 'no expired card', method: 'CREDITCARD', cards: [first, expired], selected: first },
  { case: 'no card with PayPal', method: 'PAYPALEXPRESS', cards: [first, hosted], selected: first },
])('pays with $case', ({ method, cards, selected, expected }) => {
  const paymentInfo = { existingCreditCardInfos: cards } as PaymentInfo;
  const state = { fetching: false, paymentMethod: method, paymentInfo, selectedCreditCard: selected };
  // Compares by content, so an equal copy of the card passes as well.
  expect(cardToPayWith(state)).toEqual(expected);
});
