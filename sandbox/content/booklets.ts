/*
 * Draws the programme booklet of a production as one HTML page in German or English. The route
 * finds the production in the season and asks its venue whether there are booklets at all. Then
 * drawBooklet collects texts, people and running order in the chosen language, builds one fragment
 * for each booklet page and wraps them in a document with its own styles. Nothing is stored, so
 * each request draws the booklet anew.
 */
import { Hono } from 'hono';
import { html, raw } from 'hono/html';
import { illustration } from '../images/illustrations.ts';
import type { Language, Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import type { Production } from '../season/production.ts';
import { toEventDetails } from '../season/records/event-details.ts';
import { hostPicture, poster } from '../season/records/pictures.ts';
import type { State } from '../server/state.ts';

/** Programme booklets, which the app shows below the tickets. */
export function bookletPages({ season: { productions } }: State): Hono {
  // The pattern admits only the two languages, which is what makes the cast below hold. An id that
  // is not a number becomes NaN, matches no production and ends as not found, just like a house
  // without booklets.
  return new Hono().get('/:id/:language{de|en}', (c) => {
    const production = productions.get(Number(c.req.param('id')));
    return production?.venue.hasBooklets
      ? c.html(drawBooklet(production, c.req.param('language') as Language))
      : c.notFound();
  });
}

const headings = {
  welcome: { de: 'Bevor es losgeht', en: 'Before it begins' },
  programme: { de: 'Programm', en: 'Programme' },
  evening: { de: 'Der Ablauf', en: 'The running order' },
};

/**
 * Written as markup and inserted unescaped, so the tags here must be complete. The text sends
 * readers to page 4 for the duration, which is where drawBooklet puts the running order. Whoever
 * moves, adds or removes a page before that one has to change the number in both languages.
 */
const welcome = {
  de: `
    <p>Schön, dass du da bist. Wahrscheinlich bist du ein wenig zu früh, hast den Mantel abgegeben und suchst jetzt
    die Zeile, in der steht, wie lange es dauert. Sie steht auf Seite 4.</p>
    <p>Bis dahin eine Bitte: Hör auf die Stille vor dem ersten Ton. Unser Saal ist aus Lärchenholz, und Holz hört zu.
    Es nimmt das Rascheln auf, das Räuspern, das letzte geflüsterte „Sitzt du gut?“, und irgendwann ist alles gesagt.
    Dieser Moment dauert kaum zwei Sekunden. Er gehört allen im Saal, und er kommt nie wieder.</p>
    <p>Danach darfst du alles: die Augen schließen, an morgen denken, die Bratschen zählen. Nur zwischen den Sätzen
    klatsch bitte bloß, wenn es gar nicht anders geht. Dann aber von Herzen.</p>
    <p><i>Selma Schilfgard, Intendantin</i></p>`,
  en: `
    <p>How good to have you here. You are probably a little early, have left your coat at the cloakroom and are now
    looking for the line that says how long it takes. It is on page 4.</p>
    <p>Until then, one request: listen to the silence before the first note. Our hall is made of larch, and wood
    listens. It takes in the rustling, the clearing of throats, the last whispered “Can you see?”, and at some point
    everything has been said. That moment hardly lasts two seconds. It belongs to everyone in the hall, and it never
    comes back.</p>
    <p>After that you may do as you like: close your eyes, think of tomorrow, count the violas. Only between the
    movements, please clap no more than you can’t help. But then with all your heart.</p>
    <p><i>Selma Schilfgard, director of the house</i></p>`,
};

function drawBooklet(production: Production, language: Language) {
  const { work, venue } = production;
  const say = (text: Localized) => inLanguage(text, language);
  // The defaults turn missing details into an empty text and empty lists, so a production without
  // people or a timeline still gets its pages, with nothing below the headings.
  const { concertProgram = '', persons = [], timelineData = [] } = toEventDetails(production, language);
  const title = say(work.title);
  // The order of this array is the order of the pages: cover, welcome, programme, running order,
  // house. Plain values such as names are escaped by the html tag. The welcome text and the
  // concert programme contain markup of their own and need raw, or readers would see the tags as
  // text.
  const pages = [
    html`<img src="${poster(production, language, 'plain').src}" alt="" />
      <h1>${title}</h1>
      <p>${say(work.author)}</p>
      <p>${venue.name}</p>`,
    html`<img src="${illustration('lake', 'petrol', 'infoPage')}" alt="" />
      <h2>${say(headings.welcome)}</h2>
      ${raw(welcome[language])}`,
    html`<h2>${say(headings.programme)}</h2>
      ${raw(concertProgram)}
      <p>${say(work.about)}</p>
      <dl>
        ${persons.map(
          ({ name, position }) =>
            html`<dt>${position}</dt>
              <dd>${name}</dd>`,
        )}
      </dl>`,
    html`<h2>${say(headings.evening)}</h2>
      <dl>
        ${timelineData.map(
          ({ name, duration }) =>
            html`<dt>${name}</dt>
              <dd>${duration}</dd>`,
        )}
      </dl>
      <img src="${illustration('foyer', 'wine', 'infoPage')}" alt="" />`,
    html`<img src="${hostPicture(venue).src}" alt="" />
      <h2>${venue.name}</h2>
      <p>${say(venue.about)}</p>
      <p>${venue.address}</p>`,
  ];
  // The page numbers come from the styles and not from the array. The counter starts at 0 on the
  // body, each section raises it by one and prints it at its end, so the cover shows 1 and the
  // house shows 5. A new entry in the array is numbered without further work.
  return html`<!doctype html>
    <html lang="${language}">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        body {
          margin: 0;
          padding: 16px;
          background: #d9d2c5;
          color: #2b2420;
          font:
            17px/1.6 Georgia,
            'Noto Serif',
            serif;
          counter-reset: page;
        }
        section {
          display: flow-root;
          max-width: 480px;
          margin: 0 auto 16px;
          padding: 24px;
          background: #fffdf8;
          box-shadow: 0 2px 8px #0003;
          counter-increment: page;
        }
        section::after {
          content: counter(page);
          display: block;
          text-align: center;
        }
        h1,
        h2 {
          line-height: 1.2;
          overflow-wrap: anywhere;
        }
        img {
          display: block;
          width: 100%;
        }
        dt {
          font-style: italic;
        }
        dd {
          margin: 0 0 12px;
        }
      </style>
      ${pages.map((page) => html`<section>${page}</section>`)}
    </html>`;
}
