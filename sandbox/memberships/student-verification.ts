/*
 * Serves a small page that plays a student check, and takes the confirmation that the page sends
 * back to its own address. The page is made to be embedded: it reports its steps to the parent
 * window and gets the name of the person from there. Confirming starts a check for the account and
 * membership named in the query, and the outcome is left to that check.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { standInPage } from '../booking/stand-in-page.ts';
import type { Language, Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { membershipsOnOffer } from '../season/memberships.ts';
import type { State } from '../server/state.ts';
import { startCheck } from './membership-requests.ts';

/** Stand in for the pages on which an outside service checks whether somebody is a student. */
export function studentVerificationPages(state: State): Hono {
  return new Hono()
    .get('/verify/:programId/', (c) =>
      c.html(drawPage(c.req.query('locale')?.startsWith('de') ? 'de' : 'en')),
    )
    .post('/verify/:programId/', (c) => {
      // The page posts to the address it was opened with, so both ids come from that query. A
      // missing one becomes NaN, finds nothing and ends in a 404, on which the page shows its
      // error step.
      const person = state.accounts.get(Number(c.req.query('userId')));
      const subscriptionId = Number(c.req.query('subscriptionId'));
      // Only the ids are compared, so the language makes no difference here.
      const offer = membershipsOnOffer('de').find(({ id }) => id === subscriptionId);
      if (!person || !offer) return c.notFound();
      startCheck(person, offer.id);
      return c.body(null, 204);
    });
}

const texts = {
  title: { de: 'Studierst du?', en: 'Are you a student?' },
  form: { de: 'Geprüft wird:', en: 'We are checking:' },
  confirm: { de: 'Ja, bestätigen', en: 'Yes, confirm' },
  refuse: { de: 'Scheitern lassen', en: 'Let it fail' },
  success: {
    de: 'Danke, du bist als Studentin oder Student bestätigt.',
    en: 'Thank you, you have been confirmed as a student.',
  },
  error: { de: 'Wir konnten das nicht bestätigen.', en: 'We could not confirm that.' },
  retry: { de: 'Noch einmal versuchen', en: 'Try again' },
};

/** Each section is a step, and each button leads to the one that it names. */
function drawPage(language: Language) {
  // Reads texts, which is declared further up as a constant and is ready long before the first
  // request.
  const say = (text: Localized) => inLanguage(text, language);
  // The value of a button is the id of the section to show next. Only "success" asks the server
  // first, and a refusal leads to "error" instead; the other buttons switch at once. The script
  // stands last because it looks up the buttons as it runs, and it reports that it is ready only
  // after it listens for messages, so that a name sent in answer isn't missed.
  return standInPage(
    language,
    say(texts.title),
    html`<section id="form">
        <p>${say(texts.form)} <strong></strong></p>
        <button value="success">${say(texts.confirm)}</button>
        <button value="error">${say(texts.refuse)}</button>
      </section>
      <section id="success" hidden><p>${say(texts.success)}</p></section>
      <section id="error" hidden>
        <p>${say(texts.error)}</p>
        <button value="form">${say(texts.retry)}</button>
      </section>
      <script>
        const tell = (event, currentStep) => parent.postMessage({ event, currentStep }, '*');
        const show = (step) => {
          for (const section of document.querySelectorAll('section')) section.hidden = section.id !== step;
          tell('ON_VERIFICATION_STEP_CHANGE', step);
        };
        addEventListener('message', ({ data: { firstName, lastName } }) => {
          document.querySelector('strong').textContent = [firstName, lastName].filter(Boolean).join(' ');
        });
        for (const button of document.querySelectorAll('button')) {
          button.onclick = async () => {
            const isConfirmed = button.value !== 'success' || (await fetch('', { method: 'POST' })).ok;
            show(isConfirmed ? button.value : 'error');
          };
        }
        tell('ON_VERIFICATION_READY', 'form');
      </script>`,
  );
}
