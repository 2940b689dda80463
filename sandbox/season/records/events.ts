/** Turns the season into the app's records, in the language of the request. */
import { DateTime } from 'luxon';
import { EEventProgramType } from '../../../src/app/core/records/enums.ts';
import type {
  AdditionalEventInfo,
  BasicEventInfo,
  EventItem,
  LinkedEvent,
} from '../../../src/app/core/records/index.ts';
import { seatsLeftOnAll } from '../halls/advance-sales.ts';
import type { Language, Localized } from '../language.ts';
import { inLanguage } from '../language.ts';
import { MOST_TICKETS, partnerOf } from '../partners.ts';
import type { Production, ShowDate } from '../production.ts';
import { plain } from '../programme.ts';
import { timeZone } from '../regions.ts';
import { tagsOf } from '../tags.ts';
import { videoAccount } from '../videos.ts';
import { hasInterval, toEventDetails } from './event-details.ts';
import { cityOf, mailOf, phoneOf } from './hosts.ts';
import { toIso, toPerformance, toTags } from './performances.ts';
import { poster } from './pictures.ts';
import { toPerformancePromotion } from './promotions.ts';
import { remember } from './remember.ts';

/** The parts of an event that a request asks for; the basic one always comes along. */
export interface EventParts {
  /**
   * Adds the sales, partner and tag information, along with links to other productions.
   */
  additional?: boolean;
  /**
   * Adds two keys at once: the event's details and the promotions of all its dates.
   */
  details?: boolean;
  /**
   * Adds every date of the production, including past ones and the selected one.
   */
  performanceinfo?: boolean;
}

/** An event, seen through one of its dates. */
export function toEventItem(selected: ShowDate, language: Language, parts: EventParts): EventItem {
  // Other dates are told from the selected one by object identity. The selected date must
  // therefore be the very object held in production.dates; a copy of it would count as one more
  // performance as long as it lies ahead.
  const { production } = selected;
  return {
    id: production.id,
    morePerformancesAvailable: production.dates.some(
      (date) => date !== selected && date.start.toMillis() > Date.now(),
    ),
    basicEventInfo: toBasicEventInfo(production, language),
    ...(parts.additional && { additionalEventInfo: toAdditionalEventInfo(production, language) }),
    ...(parts.details && {
      eventDetails: toEventDetails(production, language),
      performancePromotion: toPerformancePromotion(production.dates, language),
    }),
    selectedPerformance: toPerformance(selected, language),
    ...(parts.performanceinfo && {
      relevantPerformances: production.dates.map((date) => toPerformance(date, language)),
    }),
  };
}

/** Describes the whole programme in advance, so that even the first long list comes at once. */
export function prepareRecords(programme: ShowDate[]): void {
  for (const date of programme) {
    // The returned items are dropped, so the calls matter only for what the builders wrapped in
    // remember keep. Details and the list of relevant performances aren't asked for here. A
    // programme of 200 dates makes 400 calls.
    for (const language of ['de', 'en'] as const) toEventItem(date, language, { additional: true });
  }
}

/**
 * Needs at least one date, and the dates in order of time: the first and last entries give the
 * start and end of the run. The event turns PAST once its last performance has started, not when
 * it ends.
 */
const toBasicEventInfo = remember((production: Production, language): BasicEventInfo => {
  // The slug is made from the German title whatever the language, so both languages share one
  // address. From the text that plain returns, slugOf keeps runs of a to z and 0 to 9 and joins
  // them with hyphens; if there are none, the slug is undefined.
  const { id, work, venue, dates } = production;
  const partner = partnerOf(production);
  // A promotion that holds for several dates gives one tag, because the Set drops repeated
  // objects. Promotions without a tag become an empty list, which flatMap removes.
  return {
    id,
    name: inLanguage(work.title, language),
    slug: slugOf(inLanguage(work.title, 'de')),
    subtitle: inLanguage(work.author, language),
    hostId: venue.id,
    hostName: venue.name,
    regionName: cityOf(venue),
    cityName: cityOf(venue),
    partnerId: partner.id,
    partnerName: partner.name,
    partnerEmail: mailOf(partner.id),
    partnerPhone: phoneOf(partner.id),
    timeZoneId: venue.abroad?.timeZone ?? timeZone,
    seatState: seatsLeftOnAll(dates),
    eventState: dates[dates.length - 1].start < DateTime.now() ? 'PAST' : 'ACTIVE',
    full: poster(production, language, 'card'),
    largeFull: poster(production, language, 'plain'),
    thumb: poster(production, language, 'plain'),
    promotionTags: [...new Set(dates.flatMap(({ promotions }) => promotions))].flatMap(({ id, tag }) =>
      tag ? { id, tagLabel: inLanguage(tag, language) } : [],
    ),
    hiddenComponents: production.hidden,
    performancesStart: toIso(dates[0].start),
    performancesEnd: toIso(dates[dates.length - 1].start),
    duration: inLanguage(durationText(work.minutes), language),
    ...(work.family && { age: inLanguage({ de: 'ab 6 Jahren', en: '6 and over' }, language) }),
  };
});

/**
 * Either an outside shop or an onlyWith list makes the event not purchasable by itself. Even an
 * empty onlyWith list does so, since an array counts as true.
 */
const toAdditionalEventInfo = remember((production: Production, language): AdditionalEventInfo => {
  const { outsideShop, onlyWith, playlist, related, videos } = production;
  // From here on, id and name are the partner's. The booklet path needs the event's id and so
  // spells out production.id.
  const { id, name, entryRules } = partnerOf(production);
  // Lists of other productions stay undefined when the production has none, whereas the spread
  // parts leave their keys out. Consent is required only where the partner has entry rules, and
  // then their text and link come along.
  return {
    purchasable: !outsideShop && !onlyWith,
    ...(outsideShop && {
      externalLink: outsideShop.link,
      externalLinkLabel: outsideShop.label && inLanguage(outsideShop.label, language),
    }),
    purchasableEvents: onlyWith?.map((other) => ({
      ...toLinkedEvent(other, language),
      shortDescription: other.work.about[language],
    })),
    linkedEvents: related?.map((other) => toLinkedEvent(other, language)),
    ...(playlist && {
      ...playlist,
      playlistDescription: inLanguage(playlist.playlistDescription, language),
    }),
    soldTicketsCount: production.guests,
    userFavouritesCount: production.fans,
    tags: toTags(tagsOf(production), language),
    ...(production.venue.hasBooklets && {
      program: { type: EEventProgramType.Issuu, src: `/www/booklets/${production.id}/${language}` },
    }),
    partnerInformation: {
      id,
      name,
      salesAddress: production.venue.address,
      salesEmailAddress: mailOf(id),
      salesPhoneNumber: phoneOf(id),
      maxTicketsPerOrder: MOST_TICKETS,
      ...(entryRules && {
        consentRequired: true,
        entryRegulationsText: entryRules.text[language],
        entryRegulationsLink: entryRules.link,
      }),
      ...(videos && { brightcoveParameters: videoAccount }),
    },
  };
});

/**
 * Copies three plain values and doesn't follow the other production's own links, so two
 * productions that are related to each other can't send the builder round in circles.
 */
const toLinkedEvent = (production: Production, language: Language): LinkedEvent => ({
  id: production.id,
  name: inLanguage(production.work.title, language),
  image: poster(production, language, 'plain'),
});

/** Names the event in the address of its web page. */
const slugOf = (title: string) =>
  plain(title)
    .replaceAll('ß', 'ss')
    .match(/[a-z0-9]+/g)
    ?.join('-');

/**
 * Hours and minutes are both written even when they are zero: 135 minutes give "2 h 15 min, one
 * interval", 60 give "1 h 0 min".
 */
function durationText(minutes: number): Localized {
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  // The same test splits the schedule in event-details.ts. A separate limit here could announce an
  // interval that the schedule lacks.
  const pause = hasInterval(minutes);
  return {
    de: `${hours} Std. ${rest} Min.${pause ? ', eine Pause' : ''}`,
    en: `${hours} h ${rest} min${pause ? ', one interval' : ''}`,
  };
}
