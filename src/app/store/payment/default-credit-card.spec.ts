/*
 * Checks which stored card becomes the default, including when there are no cards at all.
 */
import { expect, it } from 'vitest';
import type { CreditCard } from '@app/core/records';
import { PAYMENTINFOSTATE } from '@app/core/records';
import { defaultCreditCard } from './default-credit-card';

const card = (
  id: number,
  preferred: boolean,
  paymentInfoState = PAYMENTINFOSTATE.ACTIVE as PAYMENTINFOSTATE,
) => ({ id, preferred, paymentInfoState }) as CreditCard;

// In the first row cards 1 and 3 are both preferred, and the later one wins. In the third, the
// preferred card is inactive, so the choice falls back to card 1.
it.each([
  { cards: [card(1, true), card(2, false), card(3, true)], expected: 3 },
  { cards: [card(1, false), card(2, false)], expected: 1 },
  { cards: [card(1, false), card(2, true, PAYMENTINFOSTATE.INACTIVE)], expected: 1 },
  { cards: [card(1, true, PAYMENTINFOSTATE.INACTIVE)], expected: undefined },
  { cards: undefined, expected: undefined },
])('pays with card $expected', ({ cards, expected }) => {
  expect(defaultCreditCard({ existingCreditCardInfos: cards })?.id).toBe(expected);
});
