/*
 * Supplies the people and the music for invented productions. When newProduction sets up a
 * production, it looks up the leading roles by genre and the ensemble by the setting of the work,
 * and has a name invented for each role. A recital gets a pianist in place of the leading roles,
 * and no ensemble, since that table has no entry for it. All chance comes from the random source
 * that the caller passes in, so the order of the calls decides who gets which name.
 */
import type { Localized } from './language.ts';
import type { Random } from './random.ts';
import { pick } from './random.ts';
import type { Genre, Work } from './works/index.ts';

/**
 * Split at every single space, so a doubled space would add an empty name, and a name of two words
 * would come apart. Adding or moving names changes what the same random numbers pick.
 */
const firstNames =
  'Ilva Tadeo Marit Janusch Cosima Leander Oda Ruben Mirea Jonna Yuna Emil Selma Aurel Nike Bela Thea Levin Amira Korbinian Zoë Lasse Edda Noam'.split(
    ' ',
  );
/** Family names that nobody bears, so that no cast list names a real person. */
const familyNames =
  'Amselgrund Birnenzweig Distelrain Eulenspring Farnhügel Federmohn Ginsterloh Haselwind Lerchentau Nebelsang Quittenhain Rabensilber Schilfgard Sorvendal Taubenflug Tessarelko Ulmenklang Vantorini Veilchenau Wolkenried Okandeyo Zimtblüh'.split(
    ' ',
  );

/**
 * The first name is drawn before the family name. With 24 and 22 to choose from there are 528
 * combinations, and nothing keeps track of those already used, so two people can share a name,
 * even within one cast.
 */
export const inventName = (random: Random) => `${pick(random, firstNames)} ${pick(random, familyNames)}`;

/** Who stands behind a production, in the order of a playbill. */
export const leadingRoles: Record<Genre, Localized[]> = {
  OPERA: [
    { de: 'Musikalische Leitung', en: 'Conductor' },
    { de: 'Regie', en: 'Director' },
    { de: 'Bühne und Kostüme', en: 'Set and costumes' },
  ],
  BALLET: [
    { de: 'Choreografie', en: 'Choreography' },
    { de: 'Musikalische Leitung', en: 'Conductor' },
  ],
  THEATRE: [
    { de: 'Regie', en: 'Director' },
    { de: 'Bühne', en: 'Set' },
  ],
  CONCERT: [{ de: 'Leitung', en: 'Conductor' }],
};

/** Who plays a concert. In the opera and the theatre, the house's own company does. */
export const ensembles: Partial<Record<NonNullable<Work['setting']>, Localized[]>> = {
  ORCHESTRA: [
    { de: 'Morgenufer-Orchester', en: 'Morgenufer Orchestra' },
    { de: 'Sinfonieorchester Hohenquell', en: 'Hohenquell Symphony Orchestra' },
    { de: 'Junge Philharmonie Marenau', en: 'Marenau Youth Philharmonic' },
  ],
  CHAMBER: ['Quartett Amselruf', 'Ensemble Zwölfuhrglocke', 'Consort Seerosenzeit'],
  SACRED: [
    { de: 'Kantorei Sankt Amarill', en: 'Saint Amarill Choir' },
    { de: 'Vokalensemble Schilfklang', en: 'Schilfklang Vocal Ensemble' },
  ],
};

/** Played before the main piece. */
export const openingPieces: Record<NonNullable<Work['setting']>, Localized[]> = {
  ORCHESTRA: [
    { de: 'Felix Mendelssohn Bartholdy: Die Hebriden', en: 'Felix Mendelssohn Bartholdy: The Hebrides' },
    { de: 'Emilie Mayer: Faust-Ouvertüre', en: 'Emilie Mayer: Faust Overture' },
    { de: 'Ludwig van Beethoven: Egmont-Ouvertüre', en: 'Ludwig van Beethoven: Egmont Overture' },
    { de: 'Lili Boulanger: An einem Frühlingsmorgen', en: 'Lili Boulanger: Of a Spring Morning' },
    { de: 'Richard Wagner: Siegfried-Idyll', en: 'Richard Wagner: Siegfried Idyll' },
  ],
  CHAMBER: [
    { de: 'Joseph Haydn: Lerchenquartett', en: 'Joseph Haydn: The Lark' },
    { de: 'Hugo Wolf: Italienische Serenade', en: 'Hugo Wolf: Italian Serenade' },
    { de: 'Fanny Hensel: Streichquartett Es-Dur', en: 'Fanny Hensel: String Quartet in E flat major' },
  ],
  SACRED: [
    'Hildegard von Bingen: O virtus sapientiae',
    'Wolfgang Amadé Mozart: Ave verum corpus',
    'Gregorio Allegri: Miserere',
  ],
  RECITAL: [
    { de: 'Clara Schumann: Drei Romanzen', en: 'Clara Schumann: Three Romances' },
    { de: 'Robert Schumann: Kinderszenen', en: 'Robert Schumann: Scenes from Childhood' },
    'Erik Satie: Gymnopédies',
  ],
};
