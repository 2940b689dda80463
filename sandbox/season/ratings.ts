/*
 * Builds the app's rating records from a compact table of opinions, once, when the module loads.
 * Each row names its writer, and that name leads through `audience` to the language and the user's
 * number. Ages are given in days and counted back from the moment of loading, so the ratings stay
 * recent after each restart.
 */
import { DateTime } from 'luxon';
import type { EventId, Rating } from '../../src/app/core/records/index.ts';

/** People who have been there, and the language in which they write. */
const audience = {
  Marit: 'de',
  Janusch: 'de',
  Thea: 'de',
  Bela: 'de',
  Ruben: 'de',
  Edda: 'de',
  Lasse: 'de',
  Owen: 'en',
  Priya: 'en',
  Noor: 'en',
};

/**
 * The type admits only names from `audience`. The position of a row matters: it goes into the
 * rating's id and its time of day.
 */
const opinions: Record<
  EventId,
  [name: keyof typeof audience, daysAgo: number, stars: number, comment: string][]
> = {
  901: [
    [
      'Marit',
      2,
      5,
      'Im zweiten Akt hat mein Mann meine Hand genommen. Nach 31 Jahren! Fünf Sterne, auch für ihn.',
    ],
    ['Owen', 3, 5, 'Came for the lemon cake, stayed for Scarpia. You are allowed to boo him, by the way.'],
    ['Janusch', 5, 4, 'Ein Stern Abzug, weil ich am Ende trotz Vorwarnung erschrocken bin.'],
    [
      'Thea',
      8,
      5,
      'Meine erste Oper. Ich dachte, ich verstehe nichts. Ich habe alles verstanden, sogar das, was niemand gesungen hat.',
    ],
    ['Priya', 9, 3, 'Wonderful voices, but seat 14 squeaks exactly in the quiet bits. Unless that was me.'],
    ['Bela', 12, 5, ''],
    [
      'Ruben',
      16,
      5,
      'Opa hat leise mitgesungen. Die Dame vor uns hat sich umgedreht und die zweite Stimme übernommen.',
    ],
    ['Noor', 20, 4, 'Cried twice, once of them at the bar when the lemon cake was gone.'],
    [
      'Edda',
      23,
      2,
      'Großartige Musik, aber ich hatte mich auf ein glückliches Ende eingestellt. Das steht ja nirgends.',
    ],
  ],
  911: [['Lasse', 4, 5, 'Mein Sohn ist vier und will jetzt Schildkröte werden.']],
  912: [
    [
      'Janusch',
      1,
      5,
      'Nach dem Titel war ich schon außer Atem, nach dem Stück erst recht. Dem Reiher geht es gut.',
    ],
    ['Priya', 6, 4, 'I now know more about reed permits than I ever wanted to, and I regret nothing.'],
  ],
  917: [
    ['Noor', 3, 4, 'Nobody is who they say they are, and everybody ends up married. Much like my street.'],
  ],
  921: [
    ['Thea', 7, 5, 'Wer so in einen Wäschekorb passt, hat meinen vollen Respekt.'],
    [
      'Owen',
      15,
      4,
      'Laughed so much that the man beside me began to laugh at me. We are having coffee on Friday.',
    ],
  ],
};

/**
 * Object keys arrive as text, hence `Number`. The second row of event 901 gets the id 901 * 100 +
 * 1 = 90101; a hundred and first row would take 90200, the first id of event 902. Owen is at index
 * 7 in `audience`, so his user id is 7008, and putting a name before his would shift it.
 */
export const ratings: Rating[] = Object.entries(opinions).flatMap(([eventId, entries]) =>
  entries.map(([name, daysAgo, rating, comment], index) => ({
    id: Number(eventId) * 100 + index,
    eventId: Number(eventId),
    rating,
    comment,
    locale: audience[name],
    firstName: name,
    user: name,
    userId: 7001 + Object.keys(audience).indexOf(name),
    ratingDate: DateTime.now().minus({ days: daysAgo, hours: index }).toISO(),
  })),
);
