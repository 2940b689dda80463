/*
 * Checks how credits are spread over the tickets of a cart and what remains to be paid. Both
 * calculations run on the same rows, so the split into single credits and the total have to agree.
 * The comparisons allow no tolerance, which makes rounding to cents part of what is tested.
 */
import { expect, it } from 'vitest';
import type { CartReservation, Credit } from '../checkout';
import { activateCredits, amountToPayWithCredits, availableCredit, isSpendable } from './credits';

const credit = (credits: number, spentCredits = 0) => ({ credits, spentCredits }) as Credit;

it.each([
  { case: 'no credits', credits: [], paid: [], left: [], toPay: 23.3 },
  { case: 'a partly spent credit', credits: [credit(10, 4)], paid: [6], left: [0], toPay: 17.3 },
  { case: 'credits above the tickets', credits: [credit(500)], paid: [20.3], left: [479.7], toPay: 3 },
  {
    case: 'credits that match the tickets to the cent',
    credits: [credit(10.1), credit(10.2)],
    paid: [10.1, 10.2],
    left: [0, 0],
    toPay: 3,
  },
  {
    case: 'more credits than it takes',
    credits: [credit(15), credit(8.4), credit(5)],
    paid: [15, 5.3, 0],
    left: [0, 3.1, 5],
    toPay: 3,
  },
])('leaves $toPay to pay with $case', ({ credits, paid, left, toPay }) => {
  // The difference of 3 is what credits can't cover, so no row with credits falls below it. In the
  // last row 15 leaves 5.3 open, the second credit gives 5.3 of its 8.4, and the third stays
  // whole.
  const reservation = { executedTicketPriceAmount: 20.3, executedShoppingCartAmount: 23.3 };
  const activated = activateCredits(credits, reservation.executedTicketPriceAmount);

  expect(activated.map(({ amount }) => amount)).toEqual(paid);
  expect(activated.map(({ remaining }) => remaining)).toEqual(left);
  expect(amountToPayWithCredits(reservation, credits)).toBe(toPay);
});

it('counts an amount that the back end leaves out as nothing', () => {
  // With no ticket amount, the whole 50 counts as the part that credits can't pay.
  const voucher = { executedShoppingCartAmount: 50 } as CartReservation;
  expect(amountToPayWithCredits(voucher, [])).toBe(50);
  expect(amountToPayWithCredits({} as CartReservation, []), 'a free ticket').toBe(0);
  expect(availableCredit({ credits: 10 } as Credit)).toBe(10);
});

it.each([
  { minimumPayment: undefined, tickets: 0, spendable: true },
  { minimumPayment: 50, tickets: 49.99, spendable: false },
  // 50, though a computer finds 49.99999999999999.
  { minimumPayment: 50, tickets: 3 * 10.7 + 17.9, spendable: true },
])('with a minimum of $minimumPayment and tickets of $tickets: $spendable', (row) => {
  expect(isSpendable({ minimumPayment: row.minimumPayment } as Credit, row.tickets)).toBe(row.spendable);
});
