/*
 * Lists the memberships on offer, for everybody or joined with those that the signed-in customer
 * holds.
 */
import { Hono } from 'hono';
import type { UserSubscription } from '../../src/app/core/records/index.ts';
import { membershipsOnOffer } from '../season/memberships.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';

export function subscriptionCalls(state: State): Hono {
  return new Hono()
    .get('/subscriptions/client', (c) => c.json(membershipsOnOffer(languageOf(c))))
    .get('/subscriptions/my', (c) => {
      // A customer without memberships gets an empty record, so each offer is still listed, with
      // subscriptionMembership undefined, which JSON leaves out.
      const { memberships = {} } = customerOf(state, c);
      // Memberships that the customer doesn't hold are listed as well.
      const mine = membershipsOnOffer(languageOf(c)).map((offer): UserSubscription => ({
        ...offer,
        subscriptionMembership: memberships[offer.id],
      }));
      return c.json(mine);
    });
}
