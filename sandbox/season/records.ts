/** The season in the words of the app: its own records, in the language of the person who asks. */
import { PriceGroupType, SeatplanType, SeatState } from '../../src/app/core/records/enums.ts';
import type {
  EventItem,
  Host,
  Performance,
  PriceGroup,
  Promotion,
  Quota,
  Tag,
} from '../../src/app/core/records/index.ts';
import type { PosterFormat } from '../images/posters.ts';
import type { Language, Localized } from './language.ts';
import { inLanguage } from './language.ts';
import type { PromotionOffer } from './offers.ts';
import { familyTag, friendsQuota, genreTags, openAirTag, pressQuotes } from './offers.ts';
import { openingPieces } from './people.ts';
import { regions, timeZone } from './regions.ts';
import type { Production, ShowDate } from './season.ts';
import type { Venue } from './venues.ts';
import type { Genre } from './works/index.ts';

export const hostPicture = (venue: Venue) => ({ src: `/images/hosts/${venue.id}` });

/** Posters bear a title, so they too come in a language. */
export const poster = (production: Production, language: Language, format: PosterFormat) => ({
  src: `/images/events/${production.id}/${language}/${format}`,
});

const cityOf = (venue: Venue) => regions.find(({ id }) => id === venue.regionId)?.label ?? '';

export function toHost(venue: Venue, language: Language): Host {
  return {
    id: venue.id,
    hostBasicInfo: {
      id: venue.id,
      name: venue.name,
      shortDescription: inLanguage(venue.motto, language),
      markerLabel: venue.name,
      full: hostPicture(venue),
      hasActiveEvents: true,
      partnerId: venue.partnerId,
      partnerPhone: phoneOf(venue),
      partnerEmail: mailOf(venue),
    },
    hostDetails: {
      images: [hostPicture(venue)],
      description: `<p>${venue.about[language]}</p>`,
      address: venue.address,
      latitude: venue.latitude,
      longitude: venue.longitude,
    },
  };
}

const phoneOf = (venue: Venue) => `+43 5550 ${venue.partnerId}`;
const mailOf = (venue: Venue) => `karten.${venue.partnerId}@lakmora.example`;

/** An event, seen through one of its dates. */
export function toEventItem(
  production: Production,
  language: Language,
  selected = production.dates[0],
): EventItem {
  const { id, work, venue, genre, dates } = production;
  const say = (text: Localized) => inLanguage(text, language);
  const press = id % 2 === 0 ? pressQuotes[(id / 2) % pressQuotes.length] : undefined;
  return {
    id,
    favorised: false,
    morePerformancesAvailable: dates.length > 1,
    basicEventInfo: {
      id,
      name: say(work.title),
      subtitle: say(work.author),
      hostId: venue.id,
      hostName: venue.name,
      regionName: cityOf(venue),
      cityName: cityOf(venue),
      partnerId: venue.partnerId,
      partnerName: venue.name,
      partnerEmail: mailOf(venue),
      partnerPhone: phoneOf(venue),
      timeZoneId: timeZone,
      seatState: bestOf(dates.map(({ seats }) => seats)),
      eventState: 'ACTIVE',
      full: poster(production, language, 'card'),
      largeFull: poster(production, language, 'large'),
      thumb: poster(production, language, 'plain'),
      promotionTags: toPromotions(
        dates.flatMap((date) => date.promotions),
        language,
      ),
      performancesStart: toIso(dates[0].start),
      performancesEnd: toIso(dates[dates.length - 1].start),
      duration: say(durationText(work.minutes)),
      ...(work.family && { age: say({ de: 'ab 6 Jahren', en: '6 and over' }) }),
    },
    additionalEventInfo: {
      purchasable: true,
      tags: toTags(production, language),
      partnerInformation: { id: venue.partnerId, name: venue.name, maxTicketsPerOrder: 6 },
    },
    eventDetails: {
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
    },
    selectedPerformance: toPerformance(production, selected, language),
    relevantPerformances: dates.map((date) => toPerformance(production, date, language)),
  };
}

export function toPerformance({ venue, work }: Production, date: ShowDate, language: Language): Performance {
  const quota: Quota = {
    id: friendsQuota.id,
    label: inLanguage(friendsQuota.label, language),
    description: inLanguage(friendsQuota.description, language),
    eligible: false,
    priority: 1,
  };
  return {
    id: date.id,
    date: toIso(date.start),
    durationInMs: work.minutes * 60_000,
    seatState: date.seats,
    nonQuotaSeatState: date.seats,
    ...(date.premiere && {
      quotas: [quota],
      quotaSeatStates: [{ quotaId: quota.id, seatState: SeatState.ENOUGH }],
      performanceComment: inLanguage({ de: 'Premiere', en: 'First night' }, language),
    }),
    performanceState: 'OK',
    presalesStart: toIso(date.onSaleFrom),
    presalesEnd: toIso(date.start.minus({ minutes: 30 })),
    seatPlanActive: !venue.freeSeating,
    freeSeating: venue.freeSeating ?? false,
    seatplanType: SeatplanType.SIMPLE,
    promotions: toPromotions(date.promotions, language),
    promotedPerformance: date.promotions.length > 0,
  };
}

/** The regular price list of a date, best seats first. */
export function toPriceGroup({ venue }: Production, date: ShowDate, language: Language): PriceGroup {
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

function toTags({ genre, work, venue }: Production, language: Language): Tag[] {
  return [genreTags[genre], ...(work.family ? [familyTag] : []), ...(venue.openAir ? [openAirTag] : [])].map(
    ({ id, label, color }) => ({ id, label: inLanguage(label, language), color }),
  );
}

/** Each promotion once, however many dates it holds for. */
function toPromotions(offers: PromotionOffer[], language: Language): Promotion[] {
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

function durationText(minutes: number): Localized {
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  const pause = minutes > 100;
  return {
    de: `${hours} Std. ${rest} Min.${pause ? ', eine Pause' : ''}`,
    en: `${hours} h ${rest} min${pause ? ', one interval' : ''}`,
  };
}

function bestOf(states: SeatState[]): SeatState {
  return [SeatState.ENOUGH, SeatState.LOW].find((state) => states.includes(state)) ?? SeatState.FULL;
}

const toIso = (date: ShowDate['start']) => date.toISO({ suppressMilliseconds: true }) ?? '';
