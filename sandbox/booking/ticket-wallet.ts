/*
 * Plays the outside ticket wallet in two steps. A signed-in customer first fetches a token, which
 * is kept on the account. The page is then opened with that token, which leads back to the account
 * and its bookings.
 */
import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { html } from 'hono/html';
import { DateTime } from 'luxon';
import { inLanguage, localeOf } from '../season/language.ts';
import { Fault } from '../server/errors.ts';
import { languageOf, readQuery, text } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { bookingsOf, currentOrPast } from './bookings.ts';
import { standInPage } from './stand-in-page.ts';

/** Some editions leave their tickets to an outside wallet, which the app opens with a token. */
export function ticketWalletCalls(state: State): Hono {
  return new Hono()
    .post('/jwt/external/session', (c) => {
      const account = customerOf(state, c);
      // An account has one token at a time: asking again replaces it, and a page address with the
      // earlier one is refused.
      account.walletToken = randomUUID();
      return c.text(account.walletToken);
    })
    .get('/ext/session/cookie', (c) => {
      const token = text(readQuery(c), 'token');
      // The token alone decides whose tickets are shown. The page doesn't ask who is signed in, so
      // it also opens where the app's session isn't known.
      const account = [...state.accounts.values()].find(({ walletToken }) => walletToken === token);
      if (!account) throw new Fault(403, 'ACCESS_DENIED', 'Nobody has been given this token.');
      const language = languageOf(c);
      const tickets = currentOrPast(bookingsOf(state, account), false).map(({ date }) => {
        const day = date.start.setLocale(localeOf(language)).toLocaleString(DateTime.DATETIME_MED);
        return html`<li>${inLanguage(date.production.work.title, language)}<br />${day}</li>`;
      });
      const title = inLanguage({ de: 'Deine Ticket-Wallet', en: 'Your ticket wallet' }, language);
      return c.html(
        standInPage(
          language,
          title,
          html`<ul>
            ${tickets}
          </ul>`,
        ),
      );
    });
}
