import type { EventDetails } from '../../../src/app/core/records/index.ts';
import type { Language, Localized } from '../language.ts';
import { inLanguage } from '../language.ts';
import { openingPieces } from '../people.ts';
import { pressQuotes } from '../press.ts';
import type { Production } from '../production.ts';
import type { Genre } from '../works/index.ts';
import { hostPicture, poster } from './pictures.ts';
import { remember } from './remember.ts';

export const toEventDetails = remember((production: Production, language): EventDetails => {
  const { id, work, venue, genre } = production;
  const say = (text: Localized) => inLanguage(text, language);
  const press = id % 2 === 0 ? pressQuotes[(id / 2) % pressQuotes.length] : undefined;
  return {
    shortDescription: work.about[language],
    // The long description; the field's name is the back end's.
    pressReview: `<p>${work.about[language]}</p><p>${say(goodToKnow[genre])}</p>`,
    ...(press && { pressQuote: say(press.quote), pressSource: press.source }),
    ...(work.setting && { concertProgram: concertProgram(production, language) }),
    persons: production.cast.map(({ name, role, leading }, index) => ({
      id: id * 100 + index,
      name,
      position: say(role),
      highlighted: leading,
    })),
    images: [poster(production, language, 'large'), hostPicture(venue)],
    address: venue.address,
  };
});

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
  const opening = openingPieces[work.setting ?? 'ORCHESTRA'];
  const pieces = [
    inLanguage(opening[id % opening.length], language),
    `${inLanguage(work.author, language)}: ${inLanguage(work.title, language)}`,
  ];
  return `${ensemble ? `<p>${inLanguage(ensemble, language)}</p>` : ''}<ul><li>${pieces.join('</li><li>')}</li></ul>`;
}
