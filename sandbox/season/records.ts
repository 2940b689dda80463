/** Turns the season into the app's records, in the language of the request. */
import { PriceGroupType, SeatplanType, SeatState } from '../../src/app/core/records/enums.ts';
import type {
  AdditionalEventInfo,
  BasicEventInfo,
  EventDetails,
  EventItem,
  Host,
  Performance,
  PriceGroup,
  Promotion,
  Quota,
  Tag,
} from '../../src/app/core/records/index.ts';
import { DateTime } from 'luxon';
import type { BuildingStyle } from '../images/buildings.ts';
import type { MotifName } from '../images/illustrations.ts';
import { illustration } from '../images/illustrations.ts';
import type { PosterFormat } from '../images/posters.ts';
import type { Language, Localized } from './language.ts';
import { inLanguage } from './language.ts';
import { friendsMembership, membershipOptions } from './memberships.ts';
import type { PromotionOffer } from './offers.ts';
import { friendsQuota, pressQuotes, tagsOf } from './offers.ts';
import { openingPieces } from './people.ts';
import { regions, timeZone } from './regions.ts';
import type { Production, ShowDate } from './production.ts';
import type { Venue } from './venues.ts';
import type { Genre } from './works/index.ts';

export const hostPicture = (venue: Venue) => ({ src: `/images/hosts/${venue.id}` });

/** What there is to see in each kind of house. */
const sights: Record<BuildingStyle, MotifName[]> = {
  temple: ['hall', 'foyer'],
  arcade: ['foyer', 'curtain'],
  pavilion: ['pipes', 'foyer'],
  factory: ['spotlight', 'hall'],
  meadow: ['lanterns'],
  chapel: ['pipes'],
};

/**
 * The palette follows from the house's id, so a house looks the same on each request. With id 4 a
 * temple shows its hall in petrol, as (4 + 0) % 3 is 1, and its foyer in wine. Adding the index
 * gives neighbouring pictures different palettes.
 */
function furtherPictures({ id, style }: Venue) {
  const palettes = ['night', 'petrol', 'wine'] as const;
  return sights[style].map((motif, index) => ({
    src: illustration(motif, palettes[(id + index) % palettes.length], 'gallery'),
  }));
}

/** Posters bear a title, so they too come in a language. */
export const poster = (production: Production, language: Language, format: PosterFormat) => ({
  src: `/images/events/${production.id}/${language}/${format}`,
});

/**
 * A city abroad takes precedence over the region. A region that isn't in the list gives an empty
 * text.
 */
const cityOf = (venue: Venue) =>
  venue.abroad?.city ?? regions.find(({ id }) => id === venue.regionId)?.label ?? '';

/**
 * A closed house keeps its main picture but loses the further ones, and counts as having no active
 * events. `mapScreenshot` is absent, not undefined, for a house without a map.
 */
export function toHost(venue: Venue, language: Language): Host {
  return {
    id: venue.id,
    hostBasicInfo: {
      id: venue.id,
      name: venue.name,
      shortDescription: `${inLanguage(venue.motto, language)}. ${inLanguage(venue.about, language)}`,
      markerLabel: venue.marker,
      full: hostPicture(venue),
      hasActiveEvents: !venue.closed,
      partnerId: venue.partnerId,
      partnerPhone: phoneOf(venue),
      partnerEmail: mailOf(venue),
    },
    hostDetails: {
      images: [hostPicture(venue), ...(venue.closed ? [] : furtherPictures(venue))],
      description: `<p>${venue.about[language]}</p>`,
      ...(!venue.withoutMap && { mapScreenshot: { src: `/images/hosts/${venue.id}/map` } }),
      address: venue.address,
      latitude: venue.latitude,
      longitude: venue.longitude,
    },
  };
}

/**
 * Derived from the partner, not the house: two houses with the same `partnerId` share a number.
 */
const phoneOf = (venue: Venue) => `+43 5550 ${venue.partnerId}`;
const mailOf = (venue: Venue) => `karten.${venue.partnerId}@lakmora.example`;

/** The parts of an event that a request asks for; the basic one always comes along. */
export interface EventParts {
  additional?: boolean;
  details?: boolean;
  /**
   * Adds the production's dates, past ones included.
   */
  performanceinfo?: boolean;
}

/** An event, seen through one of its dates. */
export function toEventItem(selected: ShowDate, language: Language, parts: EventParts): EventItem {
  // `selected` has to be the very object from `production.dates`, because the search for further
  // dates compares by identity; a copy would count as another date. That search looks at the clock
  // on each call, so it sits here and not in one of the remembered records. Parts that weren't
  // asked for leave no key behind.
  const { production } = selected;
  return {
    id: production.id,
    morePerformancesAvailable: production.dates.some(
      (date) => date !== selected && date.start.toMillis() > Date.now(),
    ),
    basicEventInfo: toBasicEventInfo(production, language),
    ...(parts.additional && { additionalEventInfo: toAdditionalEventInfo(production, language) }),
    ...(parts.details && { eventDetails: toEventDetails(production, language) }),
    selectedPerformance: toPerformance(selected, language),
    ...(parts.performanceinfo && {
      relevantPerformances: production.dates.map((date) => toPerformance(date, language)),
    }),
  };
}

/** Describes the whole programme in advance, so that even the first long list comes at once. */
export function prepareRecords(programme: ShowDate[]): void {
  // The items themselves are thrown away. What counts is that building them fills the memories
  // behind the basic, additional and performance records. Event details aren't among them and are
  // worked out when first asked for.
  for (const date of programme) {
    for (const language of ['de', 'en'] as const) toEventItem(date, language, { additional: true });
  }
}

/** Works out a record only once for each language: lists hold a thousand of them, and none ever changes. */
function remember<T extends object, R>(describe: (thing: T, language: Language) => R) {
  // The object itself is the key, so a copy with the same id is described anew, and changes to a
  // thing after its first description don't show. The weak maps let go of a record once its thing
  // is gone. Callers share the returned record and must not alter it.
  const known = { de: new WeakMap<T, R>(), en: new WeakMap<T, R>() };
  return (thing: T, language: Language): R => {
    const record = known[language].get(thing) ?? describe(thing, language);
    known[language].set(thing, record);
    return record;
  };
}

/**
 * Needs at least one date, and the dates in ascending order: the first gives the start of the run,
 * the last its end and whether it is past. The promotions of the dates are merged, then cut down
 * to id and tag. An event abroad carries its own time zone.
 */
const toBasicEventInfo = remember((production: Production, language): BasicEventInfo => {
  const { id, work, venue, dates } = production;
  return {
    id,
    name: inLanguage(work.title, language),
    subtitle: inLanguage(work.author, language),
    hostId: venue.id,
    hostName: venue.name,
    regionName: cityOf(venue),
    cityName: cityOf(venue),
    partnerId: venue.partnerId,
    partnerName: venue.name,
    partnerEmail: mailOf(venue),
    partnerPhone: phoneOf(venue),
    timeZoneId: venue.abroad?.timeZone ?? timeZone,
    seatState: bestOf(dates.map(({ seats }) => seats)),
    eventState: dates[dates.length - 1].start < DateTime.now() ? 'PAST' : 'ACTIVE',
    full: poster(production, language, 'card'),
    largeFull: poster(production, language, 'plain'),
    thumb: poster(production, language, 'plain'),
    promotionTags: toPromotions(
      dates.flatMap((date) => date.promotions),
      language,
    ).map(({ id, tagLabel }) => ({ id, tagLabel })),
    hiddenComponents: production.hidden,
    performancesStart: toIso(dates[0].start),
    performancesEnd: toIso(dates[dates.length - 1].start),
    duration: inLanguage(durationText(work.minutes), language),
    ...(work.family && { age: inLanguage({ de: 'ab 6 Jahren', en: '6 and over' }, language) }),
  };
});

/**
 * An event sold in another shop or only in a package can't be bought here; `purchasableEvents`
 * then names the packages, if there are some. The playlist's description must come after the
 * spread, or the text in both languages would replace the chosen one.
 */
const toAdditionalEventInfo = remember((production: Production, language): AdditionalEventInfo => {
  const { venue, outsideShop, onlyWith, playlist } = production;
  return {
    purchasable: !outsideShop && !onlyWith,
    ...(outsideShop && {
      externalLink: outsideShop.link,
      externalLinkLabel: outsideShop.label && inLanguage(outsideShop.label, language),
    }),
    purchasableEvents: onlyWith?.map((other) => ({
      id: other.id,
      name: inLanguage(other.work.title, language),
      image: poster(other, language, 'plain'),
      shortDescription: other.work.about[language],
    })),
    ...(playlist && {
      ...playlist,
      playlistDescription: inLanguage(playlist.playlistDescription, language),
    }),
    soldTicketsCount: production.guests,
    userFavouritesCount: production.fans,
    tags: toTags(production, language),
    partnerInformation: { id: venue.partnerId, name: venue.name, maxTicketsPerOrder: 6 },
  };
});

const toEventDetails = remember((production: Production, language): EventDetails => {
  const { id, work, venue, genre } = production;
  const say = (text: Localized) => inLanguage(text, language);
  // Only even ids get a quote, which also keeps `id / 2` whole. With four quotes, event 912 would
  // take index 456 % 4 = 0 and event 914 index 1.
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

/**
 * Ticket sales end half an hour before the start. The keys of `membersFrom` come back from
 * `Object.keys` as text and have to become numbers again before `membershipOptions` gets them.
 */
export const toPerformance = remember((date: ShowDate, language): Performance => {
  const { membersFrom, membersOnly, lottery, note } = date;
  const { work, venue } = date.production;
  // Worked out first because the list and its seat states both come from it; a date without quotas
  // gets neither field.
  const quotas = toQuotas(date, language);
  return {
    id: date.id,
    date: toIso(date.start),
    durationInMs: work.minutes * 60_000,
    seatState: date.seats,
    nonQuotaSeatState: date.seats,
    ...(quotas.length > 0 && {
      quotas,
      quotaSeatStates: quotas.map(({ id }) => ({ quotaId: id, seatState: SeatState.ENOUGH })),
    }),
    ...(note && {
      performanceComment: inLanguage(note, language),
      performanceCommentTag: inLanguage(note, language),
    }),
    performanceState: 'OK',
    presalesStart: toIso(date.onSaleFrom),
    presalesEnd: toIso(date.start.minus({ minutes: 30 })),
    ...(membersFrom && {
      specialPresaleStarts: Object.fromEntries(
        Object.entries(membersFrom).map(([id, start]) => [id, toIso(start)]),
      ),
      specialPresaleStartSubscriptions: membershipOptions(Object.keys(membersFrom).map(Number), language),
    }),
    requiredSubscriptionOptionRests:
      membersOnly && membershipOptions(membersOnly, language).map((subscription) => ({ subscription })),
    ...(lottery && {
      preOrderPresalesStart: toIso(lottery.opens),
      preOrderProcessingDate: toIso(lottery.draw),
      preOrderAvailableForCustomer: true,
    }),
    seatPlanActive: !venue.freeSeating,
    freeSeating: venue.freeSeating ?? false,
    seatplanType: SeatplanType.SIMPLE,
    promotions: toPromotions(date.promotions, language),
    promotedPerformance: date.promotions.length > 0,
  };
});

/** Seats that are kept for members. */
export const toQuotas = ({ premiere }: ShowDate, language: Language): Quota[] =>
  premiere
    ? [
        {
          id: friendsQuota.id,
          label: inLanguage(friendsQuota.label, language),
          description: inLanguage(friendsQuota.description, language),
          eligible: false,
          priority: 1,
          subscription: { id: friendsMembership.id },
        },
      ]
    : [];

/** The regular price list of a date, best seats first. */
export function toPriceGroup({ venue }: Production, date: ShowDate, language: Language): PriceGroup {
  // The ids are built from the house's: house 12 has the prices 1200, 1201 and so on, in the
  // categories 120, 121. An eleventh category would get 130, which belongs to house 13. Categories
  // are numbered from 1 in the order of `venue.prices`, so that order decides which seats are
  // called the best. The list must not be empty, as the lowest price would then be Infinity.
  const category = inLanguage({ de: 'Kategorie', en: 'Category' }, language);
  return {
    id: venue.id,
    groupName: inLanguage({ de: 'Normalpreis', en: 'Regular price' }, language),
    type: PriceGroupType.ListPriceGroup,
    defaultPriceGroup: true,
    minSalesPriceBrutto: Math.min(...venue.prices),
    maxSalesPriceBrutto: Math.max(...venue.prices),
    currency: 'EUR',
    ticketPrices: venue.prices.map((price, index) => ({
      ticketPriceId: venue.id * 100 + index,
      ticketCategoryId: venue.id * 10 + index,
      ticketCategory: `${category} ${index + 1}`,
      price,
      currency: 'EUR',
      currencySymbol: '€',
      seatState: date.seats,
    })),
  };
}

const toTags = (production: Production, language: Language): Tag[] =>
  tagsOf(production).map(({ id, label, color }) => ({ id, label: inLanguage(label, language), color }));

/** Each promotion once, however many dates it holds for. */
function toPromotions(offers: PromotionOffer[], language: Language): Promotion[] {
  // The set compares the offers by identity and keeps the order in which they first appear, and
  // that order becomes the priority: family, U27, family gives family 0 and U27 1.
  return [...new Set(offers)].map((offer, index) => ({
    id: offer.id,
    tagLabel: inLanguage(offer.tag, language),
    promotionLabel: inLanguage(offer.label, language),
    promotionDescription: inLanguage(offer.description, language),
    promotionPosition: offer.position,
    priority: index,
    ...(offer.highlightColor && { highlightOnCalendar: true, highlightColor: offer.highlightColor }),
  }));
}

/**
 * `toEventDetails` stands above this table but reads it only when called, after the module has
 * loaded. A new genre needs an entry here to satisfy the type.
 */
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

/**
 * The evening opens with a piece chosen by the production's id, so it stays the same on each
 * request, and the work itself follows. Without an ensemble the list stands alone.
 */
function concertProgram({ id, work, ensemble }: Production, language: Language): string {
  const opening = openingPieces[work.setting ?? 'ORCHESTRA'];
  const pieces = [
    inLanguage(opening[id % opening.length], language),
    `${inLanguage(work.author, language)}: ${inLanguage(work.title, language)}`,
  ];
  return `${ensemble ? `<p>${inLanguage(ensemble, language)}</p>` : ''}<ul><li>${pieces.join('</li><li>')}</li></ul>`;
}

/**
 * 135 minutes give "2 h 15 min, one interval". Exactly 100 give "1 h 40 min" without one, since
 * the interval begins above that.
 */
function durationText(minutes: number): Localized {
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  const pause = minutes > 100;
  return {
    de: `${hours} Std. ${rest} Min.${pause ? ', eine Pause' : ''}`,
    en: `${hours} h ${rest} min${pause ? ', one interval' : ''}`,
  };
}

/**
 * Tries the better state first, so a single date with enough seats makes the whole event look
 * available. LOW and FULL give LOW; no dates at all give FULL.
 */
function bestOf(states: SeatState[]): SeatState {
  return [SeatState.ENOUGH, SeatState.LOW].find((state) => states.includes(state)) ?? SeatState.FULL;
}

/**
 * Luxon returns null for an invalid date, which becomes an empty text here. Milliseconds are left
 * out only when they are zero.
 */
const toIso = (date: ShowDate['start']) => date.toISO({ suppressMilliseconds: true }) ?? '';
