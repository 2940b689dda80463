/*
 * Describes the houses of both regions: where they stand, what they play, what seats cost and how
 * tickets reach the visitor. The list is plain data that other modules filter and search;
 * houses.ts, for example, picks hosts by genre and copies name, region and description into
 * portraits. Most optional fields mark an exception, so a house that leaves them out behaves in
 * the ordinary way. Halls come from their own module and are referred to, not described, here.
 */
import type { HostId, PartnerId, RegionId } from '../../src/app/core/records/index.ts';
import type { BuildingStyle } from '../images/buildings.ts';
import type { Hall } from './halls/hall.ts';
import * as halls from './halls/halls.ts';
import type { Language, Localized } from './language.ts';
import type { Genre, Work } from './works/index.ts';

/** A house, and what it puts on. */
export interface Venue {
  /**
   * Has to be unique, since a search by id stops at the first match. The portraits in houses.ts
   * name some houses by this number, and renumbering one of those makes the module throw on load.
   */
  id: HostId;
  /**
   * Not a key for a house: several can share a partner. 102, for instance, stands behind 12, 15,
   * 18 and 20.
   */
  partnerId: PartnerId;
  /**
   * A portrait tile takes this over and is then shown in that region only. It doesn't have to
   * match the map: house 18 is in New York and still belongs to region 1.
   */
  regionId: RegionId;
  /**
   * One name for all languages. Portraits pass it on as a title, which works because Localized
   * accepts a plain string too.
   */
  name: string;
  address: string;
  latitude: number;
  /**
   * Degrees, with east positive. The minus sign matters for house 18: -74.017 is New York, while
   * 74.017 would be in Asia.
   */
  longitude: number;
  /** A letter or two on the map. */
  marker?: string;
  /** Nobody has drawn the way there yet. */
  withoutMap?: boolean;
  style: BuildingStyle;
  /**
   * May be empty, and then no row by genre includes the house. That isn't the same as being
   * closed: 19 and 26 are closed, whereas 18 and 20 have no genres but do have prices. The houses
   * that list CONCERT also narrow it down with `settings`; 12 takes ORCHESTRA and SACRED, 15 takes
   * CHAMBER and RECITAL.
   */
  genres: Genre[];
  /** Concerts of other kinds are played elsewhere. */
  settings?: Work['setting'][];
  /** Only plays in summer. */
  openAir?: boolean;
  /** Puts nothing on this season. */
  closed?: boolean;
  /** Euros, from the best seats to the last row. */
  prices: number[];
  /**
   * Houses may share one hall object: 14, 18 and 25 all use `halls.boatyard`. A change to that
   * hall therefore shows in all three. Closed houses need one as well, because the field is
   * required.
   */
  hall: Hall;
  /**
   * Whoever sets a fee must also say whether it is included: house 11 has 3, included, and house
   * 12 has 1.5, not included. Houses without a fee leave the whole object out.
   */
  fee?: { amount: number; isIncluded: boolean };
  /** Sit where you like: no seat plan. */
  freeSeating?: boolean;
  /** How it hands out tickets; to phones and as PDFs by default. */
  delivery?: Delivery;
  /** The house's tickets are valid on buses and trams. */
  includesTransport?: boolean;
  /** The app shows a programme booklet below its tickets. */
  hasBooklets?: boolean;
  /** Only a stop on a tour: not among the houses that the app lists. */
  abroad?: { city: string; timeZone: string };
  motto: Localized;
  /**
   * Stricter than the motto: a Record demands a text for each language, so a forgotten translation
   * is a type error. Portraits use this text as their description.
   */
  about: Record<Language, string>;
}

/** The ways in which a house hands out tickets, each with a remark if the house has one. */
export interface Delivery {
  /**
   * A text counts as a yes and brings its remark along, so a check for `=== true` would miss house
   * 17, where this is a note about the missing reception under the roof. House 13 has a plain
   * `true`, a yes without a remark.
   */
  phone?: boolean | Localized;
  /**
   * Set by house 22 alone, which names no other way. Houses that give no `delivery` at all fall
   * under the default described at that field.
   */
  print?: boolean | Localized;
  /**
   * Set by house 18, whose remark tells visitors where on the pier to collect the tickets and to
   * bring a photo ID.
   */
  boxOffice?: boolean | Localized;
}

/**
 * The order counts: rows by genre keep it, and it runs by ascending id, first region 1 and then
 * region 2. In each entry the prices fall from left to right, from 150 to 19 at house 11. Their
 * number varies: five there, one at house 17 with its free seating, none at the closed houses 19
 * and 26. Code that reads the first or last price has to allow for the empty list.
 */
export const venues: Venue[] = [
  {
    id: 11,
    partnerId: 101,
    regionId: 1,
    name: 'Oper am Muschelkai',
    address: 'Muschelkai 1, 7140 Marenau',
    latitude: 47.9462,
    longitude: 16.8391,
    marker: 'O',
    style: 'temple',
    genres: ['OPERA', 'BALLET'],
    prices: [150, 98, 72, 45, 19],
    hall: halls.operaHouse,
    fee: { amount: 3, isIncluded: true },
    motto: { de: 'Große Oper am Wasser', en: 'Grand opera by the water' },
    about: {
      de: 'Seit 1884 hebt sich hier der Vorhang, und in den Pausen steht halb Marenau auf der Treppe zum See. Gut 1.200 Plätze, drei Ränge, eine Akustik, die jedes Flüstern nach oben trägt.',
      en: 'The curtain has been rising here since 1884, and in the interval half of Marenau stands on the steps down to the lake. Some 1,200 seats, three circles and acoustics that carry every whisper upwards.',
    },
  },
  {
    id: 12,
    partnerId: 102,
    regionId: 1,
    name: 'Philharmonie Morgenufer',
    address: 'Morgenufer 12, 7140 Marenau',
    latitude: 47.9418,
    longitude: 16.8467,
    marker: 'P',
    style: 'pavilion',
    genres: ['CONCERT'],
    settings: ['ORCHESTRA', 'SACRED'],
    prices: [89, 68, 49, 32, 15],
    hall: halls.concertHall,
    fee: { amount: 1.5, isIncluded: false },
    includesTransport: true,
    hasBooklets: true,
    motto: { de: 'Der Saal, der mitschwingt', en: 'The hall that sings along' },
    about: {
      de: 'Lärchenholz innen, Glas zum See: Die Philharmonie wurde um ihren Klang herum gebaut. Wer in der letzten Reihe sitzt, hört den Bogen auf der Saite.',
      en: 'Larch inside, glass towards the lake: the hall was built around its sound. From the last row you can hear the bow touch the string.',
    },
  },
  {
    id: 13,
    partnerId: 103,
    regionId: 1,
    name: 'Theater Silberreiher',
    address: 'Schilfgasse 7, 7140 Marenau',
    latitude: 47.9487,
    longitude: 16.8342,
    marker: 'T',
    style: 'arcade',
    genres: ['THEATRE'],
    prices: [58, 44, 32, 18],
    hall: halls.playhouse,
    delivery: { phone: true },
    motto: { de: 'Klassiker, frisch gelesen', en: 'Classics, freshly read' },
    about: {
      de: 'Das Stadttheater von Marenau spielt an sechs Abenden der Woche. Nach der Vorstellung bleibt das Ensemble im Foyer, und wer mag, bleibt auch.',
      en: 'Marenau’s city theatre plays six nights a week. After the show the company stays on in the foyer, and so may you.',
    },
  },
  {
    id: 14,
    partnerId: 104,
    regionId: 1,
    name: 'Tanzhaus Siebenruder',
    address: 'Werftstraße 31, 7140 Marenau',
    latitude: 47.9391,
    longitude: 16.8298,
    marker: 'TH',
    style: 'factory',
    genres: ['BALLET', 'THEATRE'],
    prices: [48, 36, 22],
    hall: halls.boatyard,
    motto: { de: 'Bewegung in der Bootswerft', en: 'Movement in the boatyard' },
    about: {
      de: 'Wo früher Boote gebaut wurden, wird heute getanzt. Die Bühne ist so breit wie ein Trockendock, die erste Reihe sitzt auf Schwimmwesten.',
      en: 'Boats were once built where people now dance. The stage is as wide as a dry dock, and the front row sits on life jackets.',
    },
  },
  {
    id: 15,
    partnerId: 102,
    regionId: 1,
    name: 'Kammersaal Schilfrohr',
    address: 'Morgenufer 14, 7140 Marenau',
    latitude: 47.9421,
    longitude: 16.8474,
    marker: 'K',
    style: 'pavilion',
    genres: ['CONCERT'],
    settings: ['CHAMBER', 'RECITAL'],
    prices: [42, 34, 24],
    hall: halls.chamberHall,
    motto: { de: 'Musik auf Armlänge', en: 'Music at arm’s length' },
    about: {
      de: 'Der kleine Bruder der Philharmonie: 220 Plätze, kein Podest, ein Flügel von 1909.',
      en: 'The concert hall’s little brother: 220 seats, no platform and a grand piano from 1909.',
    },
  },
  {
    id: 16,
    partnerId: 101,
    regionId: 1,
    name: 'Seebühne Libellenwiese',
    address: 'Uferweg 90, 7141 Marenau',
    latitude: 47.9306,
    longitude: 16.8522,
    marker: 'SB',
    withoutMap: true,
    style: 'meadow',
    genres: ['OPERA', 'CONCERT'],
    settings: ['ORCHESTRA'],
    openAir: true,
    prices: [98, 79, 59, 39],
    hall: halls.lakeStage,
    motto: { de: 'Sommer, See und Sternenhimmel', en: 'Summer, lake and starry sky' },
    about: {
      de: 'Von Juni bis August spielt die Oper im Freien. Beginn ist, wenn die Sonne im See steht; bei Regen gibt es Capes und ein Ersatzdatum.',
      en: 'From June to August the opera plays outdoors. Curtain time is when the sun touches the lake; for rain there are capes and a second date.',
    },
  },
  {
    id: 17,
    partnerId: 103,
    regionId: 1,
    name: 'Studio Wetterfahne',
    address: 'Schilfgasse 9, 7140 Marenau',
    latitude: 47.9489,
    longitude: 16.8347,
    style: 'factory',
    genres: ['THEATRE'],
    prices: [24],
    hall: halls.studio,
    freeSeating: true,
    delivery: {
      phone: {
        de: 'Einlass nur mit dem Ticket auf dem Telefon. Unter dem Dach gibt es kein Netz: Öffne es, bevor du die fünf Treppen hinaufsteigst.',
        en: 'Admission only with the ticket on your phone. There is no reception under the roof: open it before you climb the five flights of stairs.',
      },
    },
    motto: { de: 'Neues unter dem Dach', en: 'New things under the roof' },
    about: {
      de: 'Fünf Treppen, 90 Stühle, freie Platzwahl. Hier probiert das Theater aus, was auf die große Bühne noch nicht darf.',
      en: 'Five flights of stairs, 90 chairs, sit where you like. This is where the theatre tries out what the main stage is not ready for.',
    },
  },
  {
    id: 18,
    partnerId: 102,
    regionId: 1,
    name: 'Lantern Pier Hall',
    address: 'Lantern Pier, New York, NY',
    latitude: 40.7033,
    longitude: -74.017,
    marker: 'NY',
    style: 'pavilion',
    genres: [],
    prices: [95, 70, 45],
    hall: halls.boatyard,
    delivery: {
      boxOffice: {
        de: 'Deine Tickets liegen am „Will call“-Schalter auf dem Pier. Bring bitte einen Ausweis mit Foto mit.',
        en: 'Your tickets are at the will-call window on the pier. Please bring a photo ID.',
      },
    },
    abroad: { city: 'New York', timeZone: 'America/New_York' },
    motto: { de: 'Die Philharmonie auf Reisen', en: 'The orchestra on tour' },
    about: {
      de: 'Einmal im Jahr spielt das Morgenufer-Orchester hier, und der See ist ein Ozean.',
      en: 'Once a year the Morgenufer Orchestra plays here, and the lake is an ocean.',
    },
  },
  {
    id: 19,
    partnerId: 103,
    regionId: 1,
    name: 'Kurtheater Möwenstein',
    address: 'Promenade 44, 7141 Marenau',
    latitude: 47.9534,
    longitude: 16.8455,
    marker: 'M',
    style: 'temple',
    genres: [],
    closed: true,
    prices: [],
    hall: halls.playhouse,
    motto: { de: 'Hinter Gerüsten', en: 'Behind scaffolding' },
    about: {
      de: 'Das älteste Theater am See bekommt ein neues Dach und sein altes Deckenbild zurück. Gespielt wird wieder in der nächsten Spielzeit.',
      en: 'The oldest theatre on the lake is getting a new roof and its old painted ceiling back. It opens again next season.',
    },
  },
  {
    id: 20,
    partnerId: 102,
    regionId: 1,
    name: 'Gasometer Sturmvogel',
    address: 'Speicherring 1, 7141 Marenau',
    latitude: 47.9342,
    longitude: 16.8381,
    marker: 'G',
    style: 'factory',
    genres: [],
    prices: [79, 62, 48, 34, 19],
    hall: halls.gasometer,
    fee: { amount: 1.5, isIncluded: false },
    motto: { de: 'Große Musik im Rund', en: 'Great music in the round' },
    about: {
      de: 'Bis 1972 wurde hier Gas gespeichert, heute Stille, Spannung und Applaus: 5.000 Plätze in drei Ringen, für alles, was der Philharmonie zu groß wird.',
      en: 'Gas was stored here until 1972; now it is silence, suspense and applause. 5,000 seats in three rings, for everything that outgrows the concert hall.',
    },
  },
  {
    id: 21,
    partnerId: 201,
    regionId: 2,
    name: 'Opernhaus Quellgarten',
    address: 'Am Quellgarten 3, 7220 Hohenquell',
    latitude: 47.7348,
    longitude: 16.4014,
    marker: 'Q',
    style: 'arcade',
    genres: ['OPERA', 'BALLET'],
    prices: [109, 84, 62, 38, 16],
    hall: halls.spaTheatre,
    fee: { amount: 2, isIncluded: true },
    motto: { de: 'Belcanto zwischen Platanen', en: 'Bel canto among the plane trees' },
    about: {
      de: 'Ein Kurhaus, das zur Oper wurde. Die Brunnen werden vor der Ouvertüre abgestellt, das Publikum meist erst danach.',
      en: 'A spa that became an opera house. The fountains fall silent before the overture, the audience usually a little later.',
    },
  },
  {
    id: 22,
    partnerId: 202,
    regionId: 2,
    name: 'Konzerthaus Bernsteinstiege',
    address: 'Bernsteinstiege 5, 7220 Hohenquell',
    latitude: 47.7371,
    longitude: 16.3962,
    marker: 'B',
    style: 'temple',
    genres: ['CONCERT'],
    settings: ['ORCHESTRA', 'CHAMBER', 'RECITAL'],
    prices: [76, 58, 42, 26, 14],
    hall: halls.longHall,
    delivery: { print: true },
    fee: { amount: 1.5, isIncluded: false },
    motto: { de: 'Zwei Säle, ein Klang', en: 'Two halls, one sound' },
    about: {
      de: 'Honigfarbener Stein, rote Sessel und eine Orgel, die zweimal im Jahr allein spielen darf.',
      en: 'Honey-coloured stone, red seats and an organ that is allowed to play on its own twice a year.',
    },
  },
  {
    id: 23,
    partnerId: 203,
    regionId: 2,
    name: 'Schauspiel an der Windgasse',
    address: 'Windgasse 18, 7220 Hohenquell',
    latitude: 47.7333,
    longitude: 16.3989,
    marker: 'W',
    style: 'arcade',
    genres: ['THEATRE'],
    prices: [52, 39, 28, 15],
    hall: halls.playhouse,
    motto: { de: 'Ein Haus voller Geschichten', en: 'A house full of stories' },
    about: {
      de: 'Dreißig Premieren in zehn Jahren und ein Ensemble, das seine Briefe selbst beantwortet.',
      en: 'Thirty first nights in ten years and a company that answers its own letters.',
    },
  },
  {
    id: 24,
    partnerId: 202,
    regionId: 2,
    name: 'Klosterkirche Sankt Amarill',
    address: 'Klosterplatz 1, 7221 Hohenquell',
    latitude: 47.7412,
    longitude: 16.4085,
    marker: 'A',
    style: 'chapel',
    genres: ['CONCERT'],
    settings: ['SACRED'],
    prices: [46, 34, 22],
    hall: halls.church,
    motto: { de: 'Sechs Sekunden Nachhall', en: 'Six seconds of echo' },
    about: {
      de: 'Gesungen wird hier seit siebenhundert Jahren. Bitte warm anziehen: Die Mauern halten auch im Mai noch Winter.',
      en: 'People have been singing here for seven hundred years. Please dress warmly: the walls keep some winter even in May.',
    },
  },
  {
    id: 25,
    partnerId: 201,
    regionId: 2,
    name: 'Ballettwerk Spindel',
    address: 'Spinnereiweg 2, 7220 Hohenquell',
    latitude: 47.7296,
    longitude: 16.3925,
    marker: 'BS',
    style: 'factory',
    genres: ['BALLET', 'THEATRE'],
    prices: [44, 32, 20],
    hall: halls.boatyard,
    motto: { de: 'Hier dreht sich alles', en: 'Everything turns here' },
    about: {
      de: 'In der alten Spinnerei laufen keine Maschinen mehr, aber niemand steht still.',
      en: 'The machines in the old spinning mill have stopped, but nobody stands still.',
    },
  },
  {
    id: 26,
    partnerId: 202,
    regionId: 2,
    name: 'Orangerie Tausendblatt',
    address: 'Am Quellgarten 21, 7220 Hohenquell',
    latitude: 47.7319,
    longitude: 16.4068,
    marker: 'OT',
    style: 'pavilion',
    genres: [],
    closed: true,
    prices: [],
    hall: halls.studio,
    motto: { de: 'Ein Jahr Pause', en: 'A year’s rest' },
    about: {
      de: 'Zwölfhundert Scheiben werden einzeln neu verkittet. Bis dahin haben die Zitronenbäume den Saal für sich.',
      en: 'Twelve hundred panes are being puttied anew, one by one. Until then the lemon trees have the hall to themselves.',
    },
  },
];
