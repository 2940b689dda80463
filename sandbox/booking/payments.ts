/*
 * Answers what the checkout shows about paying, which checkOut puts together, and which payment
 * methods can be stored, taken from the values of cardMethods.
 */
import { Hono } from 'hono';
import type { PaymentInfo, StorablePaymentTypes } from '../../src/app/core/records/index.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { cardMethods } from './cards.ts';
import { checkOut } from './check-out.ts';

export function paymentCalls(state: State): Hono {
  return new Hono()
    .get('/payment', (c) => c.json<PaymentInfo>(checkOut(state, c)))
    .get('/payment/storables', (c) => {
      // The result isn't used, as the list is the same for each customer.
      customerOf(state, c);
      return c.json<StorablePaymentTypes>({ storablePaymentProcessingTypes: Object.values(cardMethods) });
    });
}
