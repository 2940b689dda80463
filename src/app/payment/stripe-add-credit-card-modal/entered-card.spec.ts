/*
 * Checks how toCreditCard turns Stripe's month and year into a last valid day, and what else it
 * puts on the card.
 */
import type { PaymentMethod } from '@stripe/stripe-js';
import { expect, it } from 'vitest';
import { toCreditCard } from './entered-card';

// Day 0 of the following month is the last of this one, so leap years need no rule: 2/2028 gives
// the 29th. For 12/2030 the month overflows into January 2031, and day 0 leads back to 31
// December.
it.each([
  { exp_month: 2, exp_year: 2027, expirationDate: '2027-02-28' },
  { exp_month: 2, exp_year: 2028, expirationDate: '2028-02-29' },
  { exp_month: 12, exp_year: 2030, expirationDate: '2030-12-31' },
])('a card of $exp_month/$exp_year can be used until $expirationDate', ({ expirationDate, ...end }) => {
  const card = { id: 'pm_1', card: { last4: '0042', ...end } } as PaymentMethod;

  expect(toCreditCard(card, true)).toEqual({
    pseudocardpan: 'pm_1',
    truncatedcardpan: '●●●● ●●●● ●●●● 0042',
    expirationDate,
    saveCreditCard: true,
    newCreditcard: true,
    paymentProcessingType: 'STRIPE_CREDITCARD',
  });
});
