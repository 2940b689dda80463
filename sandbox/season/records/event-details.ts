/*
 * Builds the detailed record of a production in one language: texts, press, concert programme,
 * schedule, cast and pictures. toEventDetails gathers it all and leaves the schedule and the
 * concert programme to two helpers below. Press and opening piece are picked by the production's
 * id, so they stay the same from call to call while the lists are unchanged. The duration text in
 * events.ts uses hasInterval too, which keeps it in step with the schedule.
 */
import type { EventDetails, TimelineEntry } from '../../../src/app/core/records/index.ts';
import type { Language, Localized } from '../language.ts';
import { inLanguage } from '../language.ts';
import { openingPieces } from '../people.ts';
import { reviews } from '../press.ts';
import type { Production } from '../production.ts';
import type { Genre } from '../works/index.ts';
import { toPersons } from './performances.ts';
import { furtherPictures, hostPicture, poster, streetMap } from './pictures.ts';
import { remember } from './remember.ts';

/**
 * The bound is exclusive: 100 minutes run without an interval, 101 with one.
 */
export const hasInterval = (minutes: number) => minutes > 100;

/**
 * An id divisible by 3 gets no press. Others get two neighbouring reviews, wrapping at the end of
 * the list: with five reviews, id 4 takes indices 4 and 0.
 */
export const toEventDetails = remember((production: Production, language): EventDetails => {
  const { id, work, venue, genre, cast, videos } = production;
  const say = (text: Localized) => inLanguage(text, language);
  // The papers can't be everywhere.
  const press = id % 3 > 0 ? [id, id + 1].map((number) => reviews[number % reviews.length]) : [];
  // Spreading a false condition adds nothing, so without press or a setting the keys concerned are
  // absent rather than undefined.
  return {
    shortDescription: work.about[language],
    // The back end crosses these two names.
    pressReview: [work.about, goodToKnow[genre], venue.about].map((text) => `<p>${say(text)}</p>`).join(''),
    ...(press.length > 0 && {
      description: press
        .map(({ source, quote, rest }) => `<p><b>${say(quote)}</b> ${say(rest)}</p><p><i>${source}</i></p>`)
        .join(''),
      pressQuote: say(press[0].quote),
      pressSource: press[0].source,
    }),
    ...(work.setting && { concertProgram: concertProgram(production, language) }),
    timelineData: timeline(work.minutes, language),
    persons: toPersons(cast, language),
    images: [
      poster(production, language, 'large'),
      { ...hostPicture(venue), copyright: 'Atelier Uferlicht' },
      ...furtherPictures(venue),
    ],
    videos,
    address: venue.address,
    mapScreenshot: streetMap(venue),
  };
});

const INTERVAL = 25;

/** From the open doors to the last bow. */
function timeline(minutes: number, language: Language): TimelineEntry[] {
  // Half the playing time, rounded to five minutes. For 150 minutes: 125 / 10 = 12.5, rounded to
  // 13, times 5 is 65.
  const firstHalf = Math.round((minutes - INTERVAL) / 10) * 5;
  // The second part takes what is left, here 150 - 25 - 65 = 60, so the acts add up to the full
  // length despite the rounding.
  const acts = hasInterval(minutes)
    ? [
        { name: { de: 'Erster Teil', en: 'First part' }, length: firstHalf },
        { name: { de: 'Pause', en: 'Interval' }, length: INTERVAL },
        { name: { de: 'Zweiter Teil', en: 'Second part' }, length: minutes - INTERVAL - firstHalf },
      ]
    : [{ name: { de: 'Ohne Pause', en: 'Without an interval' }, length: minutes }];
  // The half hour before the start comes on top of the playing time. Ids and order numbers both
  // count from 1.
  return [{ name: { de: 'Einlass', en: 'Doors open' }, length: 30 }, ...acts].map(
    ({ name, length }, index) => ({
      id: index + 1,
      name: inLanguage(name, language),
      duration: `${length} min`,
      orderNumber: index + 1,
    }),
  );
}

const goodToKnow: Record<Genre, Localized> = {
  OPERA: {
    de: 'Gesungen wird in der Originalsprache, mit Übertiteln auf Deutsch und Englisch.',
    en: 'Sung in the original language, with surtitles in German and English.',
  },
  BALLET: { de: 'Die Musik wird live gespielt.', en: 'The music is played live.' },
  THEATRE: {
    de: 'Eine halbe Stunde vor Beginn gibt es im Foyer eine kurze Einführung.',
    en: 'Half an hour before the show there is a short introduction in the foyer.',
  },
  CONCERT: {
    de: 'Das Programmheft liegt kostenlos an der Garderobe.',
    en: 'Programmes are free and can be found at the cloakroom.',
  },
};

function concertProgram({ id, work, ensemble }: Production, language: Language): string {
  // The caller has already checked that there is a setting; the fallback is there because the type
  // still allows none.
  const opening = openingPieces[work.setting ?? 'ORCHESTRA'];
  // The remainder keeps the index inside the list, which must not be empty: id 7 with three
  // openings takes index 1.
  const pieces = [
    inLanguage(opening[id % opening.length], language),
    `${inLanguage(work.author, language)}: ${inLanguage(work.title, language)}`,
  ];
  return `${ensemble ? `<p>${inLanguage(ensemble, language)}</p>` : ''}<ul><li>${pieces.join('</li><li>')}</li></ul>`;
}
