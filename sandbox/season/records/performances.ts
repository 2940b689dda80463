/*
 * Turns one date of a production into the performance record, and casts and tags into their app
 * form. toPerformance joins the date's own data with that of its work and venue, and takes quotas
 * and promotions from promotions.ts. The smaller converters also serve the event records, so
 * times, tags and persons look alike everywhere they are used.
 */
import type { Performance, Person, Tag } from '../../../src/app/core/records/index.ts';
import { SeatplanType } from '../../../src/app/core/records/seatplan.ts';
import type { Language } from '../language.ts';
import { inLanguage } from '../language.ts';
import { toPreOrderType } from '../lotteries.ts';
import { membership, membershipOptions } from '../memberships.ts';
import { promotionsOf, seatsLeft } from '../on-offer.ts';
import type { CastMember, ShowDate } from '../production.ts';
import type { LabelledTag } from '../tags.ts';
import { toPromotions, toQuotas } from './promotions.ts';
import { remember } from './remember.ts';

/**
 * Luxon gives null for an invalid date, which becomes an empty string here. Milliseconds are left
 * out only when they are zero.
 */
export const toIso = (date: ShowDate['start']) => date.toISO({ suppressMilliseconds: true }) ?? '';

/** Shortly before the curtain rises, only the house itself sells tickets. */
export const endOfSale = ({ start }: ShowDate) => start.minus({ minutes: 30 });

export const toPerformance = remember((date: ShowDate, language): Performance => {
  // These fields belong to this one date. Its cast is passed on only if it has one and isn't
  // filled in from the production's cast.
  const { membersFrom, membersOnly, lottery, note, tags, cast, awaitedPromotions } = date;
  const { work, venue } = date.production;
  // No memberships are passed, so every quota comes back with eligible set to false. The result
  // depends on date and language only, not on who asks.
  const quotas = toQuotas(date, language);
  // Without quotas both quota keys are absent. Object.keys yields strings, hence the Number before
  // the membership ids are looked up. Presale ends half an hour before the start: a show at 19:30
  // sells until 19:00. A promotion marks the performance as promoted only if it has a tag.
  return {
    id: date.id,
    date: toIso(date.start),
    durationInMs: work.minutes * 60_000,
    seatState: date.seats,
    nonQuotaSeatState: seatsLeft(date),
    ...(quotas.length > 0 && {
      // The call for the quotas tells more; a list holds many of these.
      quotas: quotas.map(({ id, label, eligible, priority }) => ({ id, label, eligible, priority })),
      quotaSeatStates: quotas.map(({ id }) => ({ quotaId: id, seatState: seatsLeft(date, id) })),
    }),
    ...(note && {
      performanceComment: inLanguage(note, language),
      performanceCommentTag: inLanguage(note, language),
    }),
    tags: tags && toTags(tags, language),
    persons: cast && toPersons(cast, language),
    performanceState: 'OK',
    presalesStart: toIso(date.onSaleFrom),
    presalesEnd: toIso(endOfSale(date)),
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
      preOrderType: toPreOrderType(lottery.terms, language),
    }),
    seatPlanActive: !venue.freeSeating,
    freeSeating: venue.freeSeating ?? false,
    seatplanType: venue.hall.isLayered ? SeatplanType.COMPLEX : SeatplanType.SIMPLE,
    promotions: toPromotions(promotionsOf(date), language),
    promotedPerformance: date.promotions.some(({ tag }) => tag),
    promotionAlerts: awaitedPromotions?.map(({ tag = '', label }) => ({
      tagLabel: inLanguage(tag, language),
      promotionLabel: inLanguage(label, language),
      requiredSubscriptionIds: [membership.id],
    })),
    packageOnlySale: date.packageOnly,
  };
});

export const toTags = (tags: LabelledTag[], language: Language): Tag[] =>
  tags.map(({ id, label, color }) => ({ id, label: inLanguage(label, language), color }));

/**
 * Ids are positions in this cast, starting at 1. The same person can have another id in another
 * cast, so they must not be used to recognise somebody across lists.
 */
export const toPersons = (cast: CastMember[], language: Language): Person[] =>
  cast.map(({ name, role, leading }, index) => ({
    id: index + 1,
    name,
    position: inLanguage(role, language),
    // Those who aren't on the stage.
    ...(leading && { type: 'OTHER' }),
    highlighted: leading,
  }));
