/*
 * Adds events to the account's favourites and removes them, each time by storing a new list
 * without the event and, when adding, with it at the end.
 */
import { Hono } from 'hono';
import type { EventId } from '../../src/app/core/records/index.ts';
import { wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { accountOf } from '../server/state.ts';
import { findProduction } from './events.ts';

/** The wish list. The app changes it by GET requests, and visitors have one as well. */
export function favouriteCalls(state: State): Hono {
  return new Hono()
    .get('/favourites/add/:id', (c) => {
      const account = accountOf(state, c);
      // An unknown event throws here, before the list is touched.
      const { id } = findProduction(state, wholeNumber(c.req.param(), 'id'));
      account.favourites = [...without(account.favourites, id), id];
      return c.body(null, 204);
    })
    .get('/favourites/delete/:id', (c) => {
      const account = accountOf(state, c);
      // The event isn't looked up, so removing one that isn't on the list changes nothing.
      account.favourites = without(account.favourites, wholeNumber(c.req.param(), 'id'));
      return c.body(null, 204);
    });
}

const without = (favourites: EventId[] = [], id: EventId) =>
  favourites.filter((favourite) => favourite !== id);
