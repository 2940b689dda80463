/*
 * Serves the ratings of an event and lets customers add, change and remove their own. New ratings
 * are stored on the account of their author, and ratingsOf gathers them with the prepared ones
 * when a list is read. Changes and removals go through findOwn, which searches only the caller's
 * account, and readOpinion checks the input for both new and changed ratings.
 */
import { Hono } from 'hono';
import type { Rating, RatingList } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { findProduction } from '../catalogue/events.ts';
import { Fault, invalid, notFound } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { optional, readBody, readQuery, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf, findAccount } from '../server/state.ts';
import { ratingsOf, signed } from './rating-records.ts';

/** What people say about events. Customers rate an event once, and no longer hear of those whom they have blocked. */
export function ratingCalls(state: State): Hono {
  // Shared by all customers of this instance, so no two new ratings get the same id. The first is
  // 100001.
  let lastId = 100_000;
  return new Hono()
    .get('/rating', (c) => {
      const { id } = findProduction(state, wholeNumber(readQuery(c), 'event'));
      // A visitor has no account and therefore no ratings or blocks, so nothing is filtered out.
      const { ratings: own = [], blockedUsers = [] } = findAccount(state, c) ?? {};
      return c.json<RatingList>({
        ratings: ratingsOf(state, id).filter(({ userId = 0 }) => !blockedUsers.includes(userId)),
        // Visitors may begin: the app then asks them to sign in.
        addingAllowed: !own.some(({ eventId }) => eventId === id),
      });
    })
    .post('/rating', async (c) => {
      const account = customerOf(state, c);
      const body = await readBody(c);
      const { id: eventId } = findProduction(state, wholeNumber(body, 'eventId'));
      // Comes before the stars are read, so a second attempt is refused as a repeat even if its
      // rating is invalid.
      if (account.ratings?.some((rating) => rating.eventId === eventId)) {
        throw new Fault(400, 'ALREADYRATED', 'You have rated this event already.');
      }
      // The opinion is read first, so invalid input throws before an id is used up. The date is
      // what ratingsOf sorts by.
      const rating = { ...readOpinion(body), id: ++lastId, eventId, ratingDate: new Date().toISOString() };
      account.ratings = [...(account.ratings ?? []), rating];
      return c.json(signed(account, rating));
    })
    .put('/rating/:id', async (c) => {
      const account = customerOf(state, c);
      const rating = findOwn(account, wholeNumber(c.req.param(), 'id'));
      // Changes the stored object in place. Its id, event and date stay, so it keeps its position
      // in the list, while a comment left out becomes empty.
      Object.assign(rating, readOpinion(await readBody(c)));
      return c.json(signed(account, rating));
    })
    .delete('/rating/block/:id', (c) => {
      const account = customerOf(state, c);
      const rating = findOwn(account, wholeNumber(c.req.param(), 'id'));
      // Comparing by identity works because findOwn returns the stored object itself and not a
      // copy.
      account.ratings = account.ratings?.filter((own) => own !== rating);
      return c.body(null, 204);
    });
}

function readOpinion(body: Fields): Pick<Rating, 'rating' | 'comment' | 'locale'> {
  const rating = wholeNumber(body, 'rating');
  if (rating < 1 || rating > 5) throw invalid('"rating" must be from 1 to 5.');
  return {
    rating,
    comment: optional(text, body, 'comment') ?? '',
    locale: optional(text, body, 'locale'),
  };
}

function findOwn({ ratings }: Account, id: number): Rating {
  const rating = ratings?.find((own) => own.id === id);
  if (!rating) throw notFound(`You have no rating ${id}.`);
  return rating;
}
