import { Hono } from 'hono';
import type { PaymentInfo, StorablePaymentTypes } from '../../src/app/core/records/index.ts';
import { notFound } from '../server/errors.ts';
import { wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { checkOut } from './check-out.ts';

export function paymentCalls(state: State): Hono {
  return new Hono()
    .get('/creditcard', (c) => c.json(customerOf(state, c).cards ?? []))
    .delete('/creditcard/:id', (c) => {
      const account = customerOf(state, c);
      const cardId = wholeNumber(c.req.param(), 'id');
      const others = account.cards?.filter(({ id }) => id !== cardId);
      if (others?.length === account.cards?.length) throw notFound(`You have no card ${cardId}.`);
      account.cards = others;
      return c.body(null, 204);
    })
    .get('/payment', (c) => c.json<PaymentInfo>(checkOut(state, c)))
    .get('/payment/storables', (c) => {
      customerOf(state, c);
      // Cards can be listed and deleted. Adding one needs the card provider's form, which the sandbox doesn't have.
      const storable: StorablePaymentTypes = { storablePaymentProcessingTypes: [] };
      return c.json(storable);
    });
}
