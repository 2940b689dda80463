import type { Context } from 'hono';
import { Hono } from 'hono';
import { FriendRelation } from '../../src/app/core/records/enums.ts';
import type { Friend } from '../../src/app/core/records/index.ts';
import { findProduction, nextDate } from '../catalogue/events.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import { notFound } from '../server/errors.ts';
import { readQuery, text, wholeNumber } from '../server/input.ts';
import { pageOf } from '../server/paging.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';

/** Friends show each other their wish lists. Of everybody else a customer doesn't even learn whether they exist. */
export function friendCalls(state: State): Hono {
  function friendOf(c: Context): Friend {
    const { friends = [] } = customerOf(state, c);
    const id = wholeNumber(c.req.param(), 'id');
    const friend = friends.find((each) => each.id === id);
    if (!friend) throw notFound(`You have no friend ${id}.`);
    return friend;
  }

  return new Hono()
    .get('/friends', (c) => {
      const { friends = [] } = customerOf(state, c);
      const wanted = text(readQuery(c), 'status');
      return c.json<Friend[]>(friends.filter(({ status }) => status === wanted));
    })
    .get('/friends/:id', (c) => c.json(friendOf(c)))
    .get('/friends/:id/wishlist', (c) => {
      const { id, status } = friendOf(c);
      if (status !== FriendRelation.Approved) throw notFound(`${id} is not your friend yet.`);
      const { favourites = [] } = state.accounts.get(id) ?? {};
      const toItem = personalItems(state, c, { additional: true, performanceinfo: true });
      return c.json(pageOf(c, favourites, (eventId) => toItem(nextDate(findProduction(state, eventId)))));
    });
}
