import type { Context } from 'hono';
import { Hono } from 'hono';
import type { Subscription, UserSubscription } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { mayBookFor } from '../community/friendship.ts';
import { membershipsOnOffer } from '../season/memberships.ts';
import { Fault, notFound } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { languageOf, listOf, readBody, readQuery, record, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { askForMembership, asSeenBy } from './membership-requests.ts';

/** Customers become members, and sign up the people for whom they may book. */
export function subscriptionCalls(state: State): Hono {
  return new Hono()
    .get('/subscriptions/client', (c) => c.json(offersTo(c)))
    .get('/subscriptions/my', (c) => {
      const customer = customerOf(state, c);
      // Memberships that the customer doesn't hold are listed as well.
      return c.json(offersTo(c).map((offer) => asSeenBy(customer, offer)));
    })
    .get('/subscriptions/:subscriptionId', (c) => {
      const person = findPerson(state, c, readQuery(c));
      return c.json<UserSubscription>(asSeenBy(person, findOffer(c, c.req.param())));
    })
    .post('/subscriptions', async (c) => {
      const body = await readBody(c);
      const person = findPerson(state, c, body);
      const documents = listOf(record)(body, 'idDocs');
      return c.json<UserSubscription>(askForMembership(person, findOffer(c, body), documents));
    });
}

/** The memberships on offer, with the whole address of each page on which people sign up. */
function offersTo(c: Context): Subscription[] {
  const withAddress = ({
    externalSignUpLink,
    requiredSubscriptions,
    ...offer
  }: Subscription): Subscription => ({
    ...offer,
    externalSignUpLink: externalSignUpLink && new URL(externalSignUpLink, c.req.url).href,
    requiredSubscriptions: requiredSubscriptions?.map(withAddress),
  });
  return membershipsOnOffer(languageOf(c)).map(withAddress);
}

function findOffer(c: Context, fields: Fields): Subscription {
  const subscriptionId = wholeNumber(fields, 'subscriptionId');
  const offer = offersTo(c).find(({ id }) => id === subscriptionId);
  if (!offer) throw notFound(`There is no membership ${subscriptionId}.`);
  return offer;
}

/** Refuses strangers with and without an account alike, so that the answer doesn't tell who has one. */
function findPerson(state: State, c: Context, fields: Fields): Account {
  const customer = customerOf(state, c);
  const person = state.accounts.get(wholeNumber(fields, 'userId'));
  if (!person || !mayBookFor(customer, person)) {
    throw new Fault(403, 'ACCESS_DENIED', 'You may not sign up this person.');
  }
  return person;
}
