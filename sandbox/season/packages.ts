/*
 * Describes the packages on sale and finds out which evenings each of them can be filled with. A
 * package consists of places, and a place names its evenings by id, by house, or both. datesOf
 * looks these up in the programme of a season, and packagesWith asks it about the places of each
 * package until one evening passes the given test. Nothing is cached: the answer depends on the
 * season that is handed in and, for places that name houses, on the current time.
 */
import type {
  HostId,
  Package,
  PackageItemId,
  PerformanceId,
  PriceGroupId,
  QueryItemData,
} from '../../src/app/core/records/index.ts';
import { PackageItemType } from '../../src/app/core/records/package.ts';
import { illustration } from '../images/illustrations.ts';
import type { Localized } from './language.ts';
import type { MembershipOffer } from './memberships.ts';
import { membership } from './memberships.ts';
import type { ShowDate } from './production.ts';
import type { Season } from './season.ts';
import { talkTag } from './tags.ts';
import type { Tile } from './tiles/tile.ts';
import { eventList } from './tiles/tile.ts';

/** Several evenings that are sold as one. */
export interface PackageOffer extends Pick<
  Package,
  | 'id'
  | 'type'
  | 'showEventPreview'
  | 'useBestSeatReservation'
  | 'namedTicketAssignments'
  | 'searchable'
  | 'faqPage'
> {
  title: Localized;
  subtitle?: Localized;
  teaser: Localized;
  /**
   * Holds HTML paragraphs, unlike the title and the teaser, which are plain text.
   */
  description: Localized;
  /** The lines below the title in a list, three at the most. */
  summary: Localized[];
  pictures: string[];
  /**
   * One is enough. The categories can sell out one by one: in package 12 the early subscription is
   * gone while the other two are still there.
   */
  priceCategories: PriceCategory[];
  /**
   * The order matters to the texts: package 12 tells its buyers that the first two evenings are
   * part of it and the third is an encore.
   */
  items: PackageItemOffer[];
  /**
   * Counts the buyer too. Package 12 allows 4, which its description puts as bringing up to three
   * members, so number and text have to change together.
   */
  maxAmountOfPersons: number;
  /** All evenings have to be on one day. */
  isForOneDay?: boolean;
  /** The membership that everybody who comes needs, and for how many months from now on. */
  membersOnly?: { membership: MembershipOffer; months: number };
  asksForAddress?: boolean;
  /**
   * Words for the buyer, which set no rule themselves. Package 14 explains here that both
   * performances must be on the same day, and states the rule separately with isForOneDay.
   */
  aboutEvents?: { title: Localized; comment: Localized };
  aboutPersons?: { title: Localized; comment: Localized };
  /**
   * Closes the package as a whole, whatever its price categories say. It is set by hand and plays
   * no part in packagesWith, which still returns a package that is sold out or yet to come.
   */
  isSoldOut?: boolean;
  /** The sale begins a while after the start of the sandbox. */
  isYetToCome?: boolean;
}

export interface PriceCategory {
  /**
   * Written as the number of the package and two more digits, 1201 to 1203 for package 12, which
   * keeps the ids apart although many packages share one price.
   */
  id: PriceGroupId;
  name: Localized;
  /** What is left of the regular price, on every seat. */
  factor: number;
  isSoldOut?: boolean;
}

/** A place of the package. Its evening is one of the dates, or whatever the houses play. */
export interface PackageItemOffer {
  id: PackageItemId;
  /**
   * Ids as Plan.stage builds them: the id of the production, then the number of the evening with
   * two digits, so '90102' is the second evening of production 901. An id that the programme lacks
   * is skipped without an error, and a place can end up empty that way. The order in this list has
   * no effect, since datesOf keeps that of the programme.
   */
  dates?: PerformanceId[];
  /**
   * Adds whatever these houses play from now on. Evenings that have begun drop out here, while
   * those listed in dates stay even when they are over. A place with neither list has no evenings
   * at all.
   */
  houses?: HostId[];
  /** The tiles from which the search for an evening begins. */
  filters?: Tile[];
  /**
   * Lets the place stay empty. Package 12 uses it for its third place, and so comes to two
   * evenings or three.
   */
  isOptional?: boolean;
}

/**
 * The type has to suit the dates in the places below. FIX goes with a single date in each place,
 * DATESELECTABLE with several dates of one production, and EVENTSELECTABLE with a choice among
 * different productions.
 */
const { FIX, EVENTSELECTABLE, DATESELECTABLE } = PackageItemType;

/**
 * Leaves 40 of a regular 50, the fifth off that package 11 promises in its summary. It has no id,
 * because each package adds its own. Package 15 sets its factor of 0.7 after spreading this one;
 * the later value wins, so the order there matters.
 */
const packagePrice = { name: { de: 'Paketpreis', en: 'Package price' }, factor: 0.8 };

/**
 * The ids of houses, compared with venue.id in datesOf. That one package has the id 12 as well is
 * a coincidence of numbers.
 */
const CONCERT_HALL = 12;
const CHAMBER_HALL = 15;

/**
 * Builds a tile that opens the list of events for place 122 with one more condition, such as a
 * house or a tag. The query is spread last, so it can replace any of the defaults before it. The
 * id of the place is fixed here: a place in another package would have to pass its own
 * packageItemId, or its tiles would search on behalf of 122. It must be defined above the
 * packages, which call it while they are being built.
 */
const concertFilter = (query: QueryItemData, title: Localized, picture: string): Tile => ({
  title,
  ...eventList({ packageItemId: 122, allPerformances: true, region: 1, limit: 100, ...query }),
  images: [picture],
  look: { card: 'TEXTOVER' },
});

/**
 * The id of a package begins those of its places and prices: 11 has the places 111 to 113 and the
 * price 1101. Place 122 is also named in concertFilter, so renumbering it means changing both. One
 * fitting evening in any place is enough for packagesWith: asked for '91203', it returns 12, 13
 * and 15 in the order of this array, provided that the programme has that date.
 */
export const packages: PackageOffer[] = [
  // Everything but the seats is fixed. Two of the evenings have no tickets of their own.
  {
    id: 11,
    type: FIX,
    title: { de: 'Drei Abende am See', en: 'Three Evenings by the Lake' },
    subtitle: { de: 'Oper, Ballett und ein Fisch', en: 'Opera, ballet and a fish' },
    teaser: {
      de: 'Eine Diva, eine Märchenerzählerin und eine Forelle: drei Häuser am Wasser, ein Preis.',
      en: 'A diva, a teller of tales and a trout: three houses by the water, one price.',
    },
    description: {
      de: '<p>Du sitzt an drei Abenden in drei Häusern, und zwischen ihnen liegt nur die Promenade.</p><p>Deine Plätze suchst du dir selbst aus. Einzelne Tickets für <b>Scheherazade</b> gibt es nicht.</p>',
      en: '<p>Three evenings in three houses, with nothing but the promenade between them.</p><p>You choose your own seats. There are no single tickets for <b>Scheherazade</b>.</p>',
    },
    summary: [
      { de: 'Tosca, Scheherazade, Forellenquintett', en: 'Tosca, Scheherazade, Trout Quintet' },
      { de: 'Ein Fünftel günstiger', en: 'A fifth off' },
    ],
    pictures: [illustration('lake', 'night', 'gallery'), illustration('ripples', 'petrol', 'gallery')],
    priceCategories: [{ id: 1101, ...packagePrice }],
    items: [
      { id: 111, dates: ['90101'] },
      { id: 112, dates: ['90901'] },
      { id: 113, dates: ['91005'] },
    ],
    maxAmountOfPersons: 6,
    showEventPreview: true,
  },
  // For members who come by name: from a list, by filters, and one that may stay empty.
  {
    id: 12,
    type: EVENTSELECTABLE,
    title: { de: 'Wahlabo für Mitglieder', en: 'Members’ Choice' },
    subtitle: { de: 'Zwei Abende oder drei', en: 'Two evenings, or three' },
    teaser: {
      de: 'Ein Abend mit Tanz oder Schauspiel, ein Konzert, und wenn du magst, noch etwas Kleines dazu.',
      en: 'An evening of dance or drama, a concert and, if you like, something small on top.',
    },
    description: {
      de: '<p>Such dir aus, was du sehen willst, und nimm bis zu drei Mitglieder mit. Jedes Ticket trägt einen Namen.</p>',
      en: '<p>Choose what you would like to see, and bring up to three members. Every ticket bears a name.</p>',
    },
    summary: [
      { de: 'Tanz oder Schauspiel', en: 'Dance or drama' },
      { de: 'Ein Konzert nach Wahl', en: 'A concert of your choice' },
      { de: 'Nur für Mitglieder', en: 'For members only' },
    ],
    pictures: [illustration('friends', 'cream', 'gallery'), illustration('hall', 'wine', 'gallery')],
    priceCategories: [
      { id: 1201, name: { de: 'Abo', en: 'Subscription' }, factor: 0.75 },
      {
        id: 1202,
        name: { de: 'Abo für Frühbucher', en: 'Early subscription' },
        factor: 0.6,
        isSoldOut: true,
      },
      { id: 1203, name: { de: 'Förderabo zum vollen Preis', en: 'Supporter, at the full price' }, factor: 1 },
    ],
    items: [
      { id: 121, dates: ['90901', '90902', '92001', '92002', '92701', '92702'] },
      {
        id: 122,
        houses: [CONCERT_HALL, CHAMBER_HALL],
        filters: [
          concertFilter(
            { hostIds: [CONCERT_HALL] },
            { de: 'Großes Orchester', en: 'Full orchestra' },
            illustration('pipes', 'petrol', 'textOver'),
          ),
          concertFilter(
            { hostIds: [CHAMBER_HALL] },
            { de: 'Kammermusik', en: 'Chamber music' },
            illustration('ribbons', 'wine', 'textOver'),
          ),
          concertFilter(
            { tagIds: [talkTag.id] },
            { de: 'Mit Einführung', en: 'With a talk' },
            illustration('foyer', 'night', 'textOver'),
          ),
        ],
      },
      { id: 123, dates: ['91001', '91002', '91003', '91201', '91203'], isOptional: true },
    ],
    maxAmountOfPersons: 4,
    namedTicketAssignments: true,
    membersOnly: { membership, months: 3 },
    asksForAddress: true,
    showEventPreview: true,
    searchable: true,
    faqPage: 'packages.json',
    aboutEvents: {
      title: { de: 'Stell dein Abo zusammen', en: 'Put your subscription together' },
      comment: {
        de: 'Die ersten beiden Abende gehören dazu, der dritte ist eine Zugabe.',
        en: 'The first two evenings are part of it, the third one is an encore.',
      },
    },
    aboutPersons: {
      title: { de: 'Wer kommt mit?', en: 'Who is coming along?' },
      comment: {
        de: 'Alle brauchen eine Mitgliedschaft und müssen dir erlaubt haben, für sie zu buchen.',
        en: 'Everybody needs a membership, and must have allowed you to book for them.',
      },
    },
  },
  // Only the dates can be chosen. One house has neither a plan nor more than one price.
  {
    id: 13,
    type: DATESELECTABLE,
    title: { de: 'Einmal groß, einmal klein', en: 'One Grand, One Small' },
    teaser: {
      de: 'Tosca mit 1.200 anderen, dann ein Silberreiher unter dem Dach.',
      en: 'Tosca with 1,200 others, then a heron under the roof.',
    },
    description: {
      de: '<p>Zwei Stücke stehen fest, wann du sie siehst, entscheidest du.</p>',
      en: '<p>The two pieces are settled. When you see them is up to you.</p>',
    },
    summary: [{ de: 'Zwei Stücke, deine Termine', en: 'Two pieces, your dates' }],
    pictures: [illustration('arches', 'wine', 'gallery')],
    priceCategories: [{ id: 1301, ...packagePrice }],
    items: [
      { id: 131, dates: ['90101', '90102', '90103', '90104'] },
      { id: 132, dates: ['91201', '91203', '91204'] },
    ],
    maxAmountOfPersons: 6,
    showEventPreview: true,
  },
  // Two days have something for both places, the others only for one.
  {
    id: 14,
    type: EVENTSELECTABLE,
    title: { de: 'Ein Tag, zwei Bühnen', en: 'One Day, Two Stages' },
    teaser: {
      de: 'Ein Konzert, eine andere Bühne, und dazwischen ein Spaziergang am Ufer.',
      en: 'A concert, another stage, and a walk along the shore in between.',
    },
    description: {
      de: '<p>Such dir ein Konzert aus und am selben Tag noch etwas auf einer anderen Bühne.</p>',
      en: '<p>Choose a concert, and something on another stage on the same day.</p>',
    },
    summary: [{ de: 'Beides an einem Tag', en: 'Both on one day' }],
    pictures: [illustration('rays', 'gold', 'gallery')],
    priceCategories: [{ id: 1401, ...packagePrice }],
    items: [
      { id: 141, dates: ['91101', '91102', '91103', '91005', '91402'] },
      { id: 142, dates: ['93701', '93702', '92701', '92702'] },
    ],
    maxAmountOfPersons: 6,
    isForOneDay: true,
    showEventPreview: true,
    aboutEvents: {
      title: { de: 'Such dir deinen Tag aus', en: 'Choose your day' },
      comment: {
        de: 'Beide Vorstellungen müssen am selben Tag sein.',
        en: 'Both performances have to be on the same day.',
      },
    },
  },
  // The box office deals out the seats. Of the organisers one is slow to confirm them, and one never does.
  {
    id: 15,
    type: EVENTSELECTABLE,
    title: { de: 'Lass dich setzen', en: 'Take a Seat, Any Seat' },
    teaser: {
      de: 'Du wählst die Stücke, wir die besten Plätze, die noch frei sind.',
      en: 'You choose the pieces, and we the best seats that are left.',
    },
    description: {
      de: '<p>Kein Saalplan, kein Grübeln: Ihr sitzt nebeneinander, wo immer es geht.</p>',
      en: '<p>No seat plan, no pondering: you sit side by side wherever possible.</p>',
    },
    summary: [{ de: 'Die besten freien Plätze', en: 'The best seats left' }],
    pictures: [illustration('spotlight', 'coral', 'gallery')],
    priceCategories: [{ id: 1501, ...packagePrice, factor: 0.7 }],
    items: [
      { id: 151, dates: ['93701', '93702', '91402'] },
      { id: 152, dates: ['92501', '92502', '91203', '91204', '92701'] },
    ],
    maxAmountOfPersons: 6,
    useBestSeatReservation: true,
    showEventPreview: true,
  },
  {
    id: 16,
    type: FIX,
    title: { de: 'Zweimal Musik', en: 'Music Twice Over' },
    teaser: {
      de: 'Hundert im Orchester, dann fünf um einen Flügel.',
      en: 'A hundred in the orchestra, then five around a piano.',
    },
    description: {
      de: '<p>Mahlers Titan und Schuberts Forelle, erst im großen Saal, dann im kleinen.</p>',
      en: '<p>Mahler’s Titan and Schubert’s trout, first in the large hall, then in the small one.</p>',
    },
    summary: [{ de: 'Gleich im Vorverkauf', en: 'On sale soon' }],
    pictures: [illustration('pipes', 'petrol', 'gallery')],
    priceCategories: [{ id: 1601, ...packagePrice }],
    items: [
      { id: 161, dates: ['91401'] },
      { id: 162, dates: ['91004'] },
    ],
    maxAmountOfPersons: 6,
    showEventPreview: true,
    isYetToCome: true,
  },
  {
    id: 17,
    type: FIX,
    title: { de: 'Himmel und Fieber', en: 'Heaven and Fever' },
    teaser: {
      de: 'Haydn erschafft die Welt, Berlioz träumt von ihrem Ende.',
      en: 'Haydn creates the world, and Berlioz dreams of its end.',
    },
    description: {
      de: '<p>Zwei Abende für Leute, die gern laut nach Hause gehen.</p>',
      en: '<p>Two evenings for people who like to go home humming loudly.</p>',
    },
    summary: [{ de: 'Ausverkauft', en: 'Sold out' }],
    pictures: [illustration('petals', 'mint', 'gallery')],
    priceCategories: [{ id: 1701, ...packagePrice }],
    items: [
      { id: 171, dates: ['90202'] },
      { id: 172, dates: ['92201'] },
    ],
    maxAmountOfPersons: 6,
    isSoldOut: true,
  },
];

/** The packages that offer a date of this kind. */
export const packagesWith = (season: Season, isMeant: (date: ShowDate) => boolean): PackageOffer[] =>
  packages.filter(({ items }) => items.some((item) => datesOf(season, item).some(isMeant)));

/** The evenings among which a place leaves the choice, in the order in which they are played. */
export const datesOf = ({ programme }: Season, { dates = [], houses = [] }: PackageItemOffer): ShowDate[] =>
  programme.filter(
    ({ id, production, start }) =>
      dates.includes(id) || (houses.includes(production.venue.id) && start.toMillis() > Date.now()),
  );
