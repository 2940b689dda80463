/*
 * Answers the call for a customer's tickets with an empty list, whoever asks and whatever the
 * query holds.
 */
import { Hono } from 'hono';
import type { OrderItem, QueryResult } from '../src/app/core/records/index.ts';
import { flag, readQuery, wholeNumber } from './input.ts';
import type { State } from './state.ts';
import { customerOf } from './state.ts';

export function orderCalls(state: State): Hono {
  return new Hono().get('/order/mytickets', (c) => {
    // The customer and the query fields are read, but the results don't enter the answer.
    customerOf(state, c);
    const query = readQuery(c);
    flag(query, 'archive');
    wholeNumber(query, 'offset');
    wholeNumber(query, 'limit');
    const tickets: QueryResult<OrderItem> = { items: [], resultsCount: 0, totalCount: 0 };
    return c.json(tickets);
  });
}
