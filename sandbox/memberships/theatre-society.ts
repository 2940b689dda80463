/*
 * Shows a form for joining an association, and starts a membership check for the account whose
 * e-mail address is sent in. After sending, the browser is led back to the same page, which then
 * says welcome. It does so for unknown addresses too, for which nothing else happens.
 */
import { Hono } from 'hono';
import { html, raw } from 'hono/html';
import { activeMemberships } from '../account/accounts.ts';
import { standInPage } from '../booking/stand-in-page.ts';
import { inLanguage } from '../season/language.ts';
import { theatreSociety } from '../season/memberships.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { findByEmail } from '../server/state.ts';
import { startCheck } from './membership-requests.ts';

/** Stand in for the page of an association that knows its members by their addresses. */
export function theatreSocietyPages(state: State): Hono {
  return new Hono()
    .get('/', (c) => {
      const language = languageOf(c);
      const say = (text: keyof typeof texts) => inLanguage(texts[text], language);
      // The redirect adds "joined" without a value, so what counts is whether it is there and not
      // what it holds.
      return c.html(
        standInPage(
          language,
          inLanguage(theatreSociety.label, language),
          c.req.query('joined') === undefined
            ? html`${raw(inLanguage(theatreSociety.infoText, language))}
                <form method="post">
                  <label for="email">${say('email')}</label>
                  <input id="email" name="email" type="email" autocomplete="email" required />
                  <button>${say('join')}</button>
                </form>`
            : html`<p>${say('joined')}</p>`,
        ),
      );
    })
    .post('/', async (c) => {
      const email = new URLSearchParams(await c.req.text()).get('email');
      const person = findByEmail(state, email?.trim().toLowerCase());
      // The box office hears of new members a little later.
      if (person && !activeMemberships(person).includes(theatreSociety.id)) {
        startCheck(person, theatreSociety.id);
      }
      // With 303 the browser fetches the page by GET, so reloading doesn't send the form again.
      // The relative address works wherever these pages are mounted.
      return c.redirect('?joined', 303);
    });
}

const texts = {
  email: {
    de: 'E-Mail-Adresse, mit der du Tickets buchst',
    en: 'The e-mail address with which you book tickets',
  },
  join: { de: 'Beitreten', en: 'Join' },
  joined: {
    de: 'Willkommen! Die Theaterkasse weiß gleich Bescheid. Du kannst diese Seite schließen.',
    en: 'Welcome! The box office will know in a moment. You can close this page.',
  },
};
