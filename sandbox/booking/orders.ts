import { Hono } from 'hono';
import type { Contribution, OrderItem, QueryResult } from '../../src/app/core/records/index.ts';
import { flag, readQuery, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';

export function orderCalls(state: State): Hono {
  return new Hono()
    .get('/order/mytickets', (c) => {
      customerOf(state, c);
      const query = readQuery(c);
      flag(query, 'archive');
      wholeNumber(query, 'offset');
      wholeNumber(query, 'limit');
      const tickets: QueryResult<OrderItem> = { items: [], resultsCount: 0, totalCount: 0 };
      return c.json(tickets);
    })
    .get('/order/contributions', (c) => {
      const { contributions = [] } = customerOf(state, c);
      const query = readQuery(c);
      const offset = wholeNumber(query, 'offset');
      const items = contributions.slice(offset, offset + wholeNumber(query, 'limit'));
      return c.json<QueryResult<Contribution>>({
        items,
        resultsCount: items.length,
        totalCount: contributions.length,
      });
    });
}
