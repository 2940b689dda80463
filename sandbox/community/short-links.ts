import { randomBytes } from 'node:crypto';
import { Hono } from 'hono';
import type { Account } from '../account/accounts.ts';
import { readBody } from '../server/input.ts';
import type { State } from '../server/state.ts';

/** A link that was made in the app. */
export interface ShortLink {
  /** What the app learns when somebody opens it. */
  fields: Record<string, string>;
  /** Unknown to the back end until the app tells it of the link. */
  creator?: Account;
}

/** The code of the invitation that the demo member has sent before the start. */
export const READY_INVITATION = 'vorhang';

/** Finds a link by its address or by the last part of it, which friends may type in place of opening the link. */
export const findLink = (state: State, url = ''): ShortLink | undefined =>
  state.links.get(url.split('/').at(-1)?.toLowerCase() ?? '');

export function inviteInAdvance(state: State, creator: Account): void {
  const fields = { deeplink_url: 'referrallandingpage', '~feature': 'referral', '~channel': 'lk' };
  state.links.set(READY_INVITATION, { fields, creator });
}

/** Stands in for Branch, which makes short links and remembers what they are for. */
export function shortLinkCalls(state: State): Hono {
  return new Hono()
    .post('/', async (c) => {
      const body = await readBody(c);
      const id = randomBytes(4).toString('hex');
      const fields = Object.entries(body).map(([name, value]) => [name, String(value)]);
      state.links.set(id, { fields: Object.fromEntries(fields) as ShortLink['fields'] });
      return c.json({ url: new URL(`/l/${id}`, c.req.url) });
    })
    .get('/:id', (c) => {
      const id = c.req.param('id');
      const link = findLink(state, id);
      const fields = { ...link?.fields, '~id': id, '~referring_link': c.req.url };
      return c.redirect(link ? `/login-link?${new URLSearchParams(fields)}` : '/');
    });
}
