import { Hono } from 'hono';
import type { Friend } from '../../src/app/core/records/index.ts';
import { readQuery, text } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';

export function friendCalls(state: State): Hono {
  return new Hono().get('/friends', (c) => {
    const { friends = [] } = customerOf(state, c);
    const wanted = text(readQuery(c), 'status');
    return c.json<Friend[]>(friends.filter(({ status }) => status === wanted));
  });
}
