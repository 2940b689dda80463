import { expect, it } from 'vitest';
import { amountToPayWithCredits } from './credits';

it.each([
  { case: 'no credits', credits: [], toPay: 23.3 },
  { case: 'a partly spent credit', credits: [{ credits: 10, spentCredits: 4 }], toPay: 17.3 },
  { case: 'credits above the tickets', credits: [{ credits: 500, spentCredits: 0 }], toPay: 3 },
  {
    case: 'credits that match the tickets to the cent',
    credits: [
      { credits: 10.1, spentCredits: 0 },
      { credits: 10.2, spentCredits: 0 },
    ],
    toPay: 3,
  },
])('leaves $toPay to pay with $case', ({ credits, toPay }) => {
  const reservation = { executedTicketPriceAmount: 20.3, executedShoppingCartAmount: 23.3 };

  expect(amountToPayWithCredits(reservation, credits)).toBe(toPay);
});
