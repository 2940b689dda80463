/*
 * Describes promotions and quotas for the app, and ties promotions to the dates they hold for.
 * toPerformancePromotion pairs each date with its offers and derives from these pairs both the
 * promotion records and three tables of ids. The category table relies on prices.ts for its ids,
 * so it matches the ticket prices.
 */
import type {
  PerformancePromotion,
  Promotion,
  Quota,
  SubscriptionId,
} from '../../../src/app/core/records/index.ts';
import type { Language } from '../language.ts';
import { inLanguage } from '../language.ts';
import { toSubscription } from '../memberships.ts';
import { promotionsOf, quotasOf } from '../on-offer.ts';
import type { ShowDate } from '../production.ts';
import type { PromotionOffer } from '../promotions.ts';
import { ticketCategories } from './prices.ts';

/** Each promotion once, however many dates it holds for. */
export const toPromotions = (offers: PromotionOffer[], language: Language): Promotion[] =>
  [...new Set(offers)].map(
    (
      {
        id,
        tag,
        label,
        description,
        position,
        highlightColor,
        link,
        holders,
        quotas,
        allocationIds,
        preselectable,
      },
      index,
    ) => ({
      id,
      tagLabel: tag && inLanguage(tag, language),
      promotionLabel: inLanguage(label, language),
      promotionDescription: inLanguage(description, language),
      promotionPosition: position,
      showAsBookingOption: true,
      preselectable,
      checksAssignedUser: !!holders,
      subscriptionIds: holders?.map((offer) => offer.id),
      priority: index,
      quotaIds: quotas?.map(({ id }) => id),
      allocationIds,
      ...(highlightColor && { highlightOnCalendar: true, highlightColor }),
      ...(link && {
        allQueryItemLinks: {
          lk: {
            queryItem: { appRoute: link.appRoute },
            queryItemRedirection: inLanguage(link.label, language),
          },
        },
      }),
    }),
  );

/** The promotions of some dates, and what each is good for. */
export function toPerformancePromotion(
  dates: ShowDate[],
  language: Language,
  offersOf = promotionsOf,
): PerformancePromotion {
  // One pair for each offer on each date, so an offer that holds for three dates appears three
  // times.
  const links = dates.flatMap((date) => offersOf(date).map((offer) => ({ date, offer })));
  // Joins a pair to other records by id: a is the date, b the offer, c the other record. Date 12
  // with offer 3 and quotas 5 and 6 gives 12-3-5 and 12-3-6. With no others there are no rows.
  const tie = ({ date, offer }: (typeof links)[number], others: { id: number }[] = []) =>
    others.map(({ id }) => ({ a: date.id, b: offer.id, c: id }));
  // Repeats are dropped by object identity, and priority follows the order in which the offers
  // first appear across the dates.
  const promotions = toPromotions(
    links.map(({ offer }) => offer),
    language,
  );
  // The tables keep a row per date, while the promotions are stored once under their id. An offer
  // that names no quotas is tied to all quotas of its date.
  return {
    promotions: Object.fromEntries(promotions.map((promotion) => [promotion.id, promotion])),
    performancePromotionEvent: links.flatMap((link) => tie(link, [link.date.production])),
    // A quota has its own price list, to which its promotion adds nothing.
    performancePromotionTicketCategory: links
      .filter(({ offer }) => !offer.quotas)
      .flatMap((link) => {
        const { genre, venue } = link.date.production;
        // The pricing function is run only to count how many categories it covers. Without one the
        // count is undefined.
        const priced = link.offer.prices?.(venue.prices, genre).length;
        // A count of 2 keeps the first two categories, 40 and 41 for venue 4. With undefined,
        // slice keeps them all.
        return tie(link, ticketCategories(venue, language).slice(0, priced));
      }),
    performancePromotionQuota: links.flatMap((link) => tie(link, link.offer.quotas ?? quotasOf(link.date))),
  };
}

/** Seats that are kept for members, as seen by somebody who holds these memberships. */
export const toQuotas = (date: ShowDate, language: Language, held: SubscriptionId[] = []): Quota[] =>
  quotasOf(date).map(({ id, label, description, priority, membership }) => {
    // This is the membership the quota is reserved for. Whether the viewer holds it is checked
    // separately below, and with the default empty list nobody is eligible.
    const { ctaLabel, requiredSubscriptions } = toSubscription(membership, language);
    return {
      id,
      label: inLanguage(label, language),
      description: inLanguage(description, language),
      ctaLabel,
      eligible: held.includes(membership.id),
      priority,
      subscription: { id: membership.id, requiredSubscriptions },
    };
  });
