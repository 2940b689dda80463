import { randomBytes } from 'node:crypto';
import { Hono } from 'hono';
import { html } from 'hono/html';
import { FriendRelation } from '../../src/app/core/records/enums.ts';
import type { Friend } from '../../src/app/core/records/index.ts';
import { standInPage } from '../booking/stand-in-page.ts';
import { inLanguage } from '../season/language.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { settle } from './friendship.ts';

const PAGES = '/www/invitations';

/** Where a request can be granted. Only the mail to the one who is asked names this address. */
export function openInvitation(state: State, permissionId: number): string {
  const token = randomBytes(24).toString('base64url');
  state.invitations.set(token, permissionId);
  return `${PAGES}/${token}`;
}

/** Stand in for the page on which somebody agrees that another customer books in their name. */
export function invitationPages(state: State): Hono {
  /** The one who asked, unless the request was turned down. */
  const findAsker = (token: string): Friend | undefined =>
    [...state.accounts.values()]
      .flatMap(({ friends = [] }) => friends)
      .find(
        ({ permissionId, status }) =>
          permissionId === state.invitations.get(token) && status !== FriendRelation.InvitedFriend,
      );
  return new Hono()
    .get('/:token', (c) => {
      const asker = findAsker(c.req.param('token'));
      if (!asker) return c.notFound();
      const say = (text: keyof typeof texts) => inLanguage(texts[text], languageOf(c));
      return c.html(
        standInPage(
          languageOf(c),
          say('title'),
          asker.status === FriendRelation.Approved
            ? html`<p>${say('agreed')}</p>`
            : html`<p><strong>${asker.firstname} ${asker.lastname}</strong> ${say('question')}</p>
                <form method="post"><button>${say('agree')}</button></form>`,
        ),
      );
    })
    .post('/:token', (c) => {
      const asker = findAsker(c.req.param('token'));
      if (!asker) return c.notFound();
      settle(state, asker.permissionId, true);
      return c.redirect(c.req.path, 303);
    });
}

const texts = {
  title: { de: 'Gemeinsam ins Theater', en: 'To the theatre together' },
  question: { de: 'möchte Tickets auf deinen Namen buchen.', en: 'would like to book tickets in your name.' },
  agree: { de: 'Zustimmen', en: 'Agree' },
  agreed: {
    de: 'Danke, ihr könnt jetzt füreinander buchen.',
    en: 'Thank you, you can now book for each other.',
  },
};
