/*
 * Answers the subscriptions call with a list that is empty for every customer, once customerOf has
 * run on the request.
 */
import { Hono } from 'hono';
import type { UserSubscription } from '../src/app/core/records/index.ts';
import type { State } from './state.ts';
import { customerOf } from './state.ts';

export function subscriptionCalls(state: State): Hono {
  return new Hono().get('/subscriptions/my', (c) => {
    customerOf(state, c);
    const memberships: UserSubscription[] = [];
    return c.json(memberships);
  });
}
