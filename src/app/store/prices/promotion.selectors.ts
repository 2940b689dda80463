/*
 * Works out which promotions are on offer for an event, a performance, a ticket or the seat plan.
 * An event's promotions come with lists of triplets that link them: a is matched with the
 * performance, b with the promotion, and c with an event, a ticket category or a quota, depending
 * on the list. The selectors join these lists with the chosen quota, the seat, the reservation and
 * the prices from other slices. The lists for a performance and for the seat plan both go through
 * promotionsOfPerformance, so they follow the same quota rules.
 */
import { createSelector } from '@ngrx/store';
import type {
  EventId,
  PerformanceId,
  PerformancePromotion,
  Promotion,
  PromotionId,
  PromotionTriplet,
  QuotaId,
  SeatId,
  TicketCategoryId,
} from '@app/core/records';
import { memoizeByArgs, NO_QUOTA } from '@app/core/records';
import { EventItemsSelectors } from '../event-items/event-items.selectors';
import { PerformanceReservationSelectors } from '../performance-reservation/performance-reservation.selectors';
import { QuotaSelectors } from '../quota/quota.selectors';
import { SeatplanSelectors } from '../seatplan/seatplan.selectors';
import { PricesSelectors } from './prices.selectors';

const {
  selectEventPromotionsFromEventId,
  selectEventPromotionsFromPerformanceId,
  selectPerformancePromotionEventFromEventId,
  selectPerformancePromotionEventFromPerformanceId,
  selectPerformancePromotionQuotaFromPerformanceId,
  selectPerformancePromotionTicketCategoryFromPerformanceId,
} = EventItemsSelectors;

/**
 * Declared ahead of PromotionSelectors because selectPromotionsWithQuotas builds on it too,
 * without a quotaId, to get the promotions of any quota.
 */
const selectPromotionsForPerformance = memoizeByArgs((performanceId: PerformanceId, quotaId?: QuotaId) =>
  createSelector(
    selectEventPromotionsFromPerformanceId(performanceId),
    selectPerformancePromotionEventFromPerformanceId(performanceId),
    selectPerformancePromotionQuotaFromPerformanceId(performanceId),
    (promotions, eventTriplets, quotaTriplets) =>
      promotionsOfPerformance(promotions, eventTriplets, quotaTriplets, performanceId, quotaId),
  ),
);

/**
 * Promotions and triplets may be undefined; the defaults in the projectors turn that into an empty
 * result instead of an error.
 */
export const PromotionSelectors = {
  selectPromotionsForEvent: memoizeByArgs((eventId: EventId) =>
    createSelector(
      selectEventPromotionsFromEventId(eventId),
      selectPerformancePromotionEventFromEventId(eventId),
      (promotions, triplets = []) =>
        Object.values(promotions ?? {}).filter(({ id }) =>
          triplets.some(({ b, c }) => b === id && c === eventId),
        ),
    ),
  ),

  selectPromotionsForPerformance,

  selectPromotionsForSeatplan: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(
      selectEventPromotionsFromPerformanceId(performanceId),
      selectPerformancePromotionEventFromPerformanceId(performanceId),
      selectPerformancePromotionQuotaFromPerformanceId(performanceId),
      QuotaSelectors.selectSelectedQuotaId(performanceId),
      PerformanceReservationSelectors.selectSelected(performanceId),
      (promotions, eventTriplets, quotaTriplets, quotaId, reservation) => {
        // Without a selected reservation the seat plan offers nothing, whatever the event has.
        if (!reservation) {
          return [];
        }
        const offered = promotionsOfPerformance(
          promotions,
          eventTriplets,
          quotaTriplets,
          performanceId,
          quotaId,
        );
        // Required promotions narrow the offer and never add to it: with 1 and 4 on offer and 4
        // required, 4 remains, while a required one that is not on offer stays out. No required
        // promotions means no restriction.
        const required = reservation.requiredPromotions ?? [];
        return required.length
          ? offered.filter((promotion) => required.some(({ id }) => id === promotion.id))
          : offered;
      },
    ),
  ),

  selectTicketCategoryIdsForPromotionId: memoizeByArgs(
    (promotionId: PromotionId, performanceId: PerformanceId) =>
      createSelector(
        selectPerformancePromotionTicketCategoryFromPerformanceId(performanceId),
        (triplets = []) =>
          triplets.filter(({ a, b }) => a === performanceId && b === promotionId).map(({ c }) => c),
      ),
  ),

  /** Without a chosen quota, limited promotions are out, unlike in `selectPromotionsForPerformance`. */
  selectPromotionsForPerformanceWithTicketCategoryId: memoizeByArgs(
    (performanceId: PerformanceId, ticketCategoryId: TicketCategoryId, quotaId?: QuotaId, seatId?: SeatId) =>
      createSelector(
        selectEventPromotionsFromPerformanceId(performanceId),
        selectPerformancePromotionTicketCategoryFromPerformanceId(performanceId),
        SeatplanSelectors.selectSeat(seatId),
        (promotions, triplets = [], seat) =>
          Object.values(promotions ?? {}).filter(
            ({ id, quotaIds, allocationIds }) =>
              triplets.some(({ a, b, c }) => a === performanceId && b === id && c === ticketCategoryId) &&
              (!quotaIds?.length || (quotaId !== undefined && quotaIds.includes(quotaId))) &&
              (!allocationIds?.length ||
                allocationIds.some((allocationId) => seat?.seatAllocationIds?.includes(allocationId))),
          ),
      ),
  ),

  selectPerformanceIds: memoizeByArgs((promotionId: PromotionId, eventId: EventId) =>
    createSelector(selectPerformancePromotionEventFromEventId(eventId), (triplets = []) =>
      triplets.filter(({ b, c }) => b === promotionId && c === eventId).map(({ a }) => a),
    ),
  ),

  /** The promotions that bind the user: to a quota, or to some of the ticket categories only. */
  selectPromotionsWithQuotas: memoizeByArgs((performanceId: PerformanceId, quotaId?: QuotaId) =>
    createSelector(
      selectPromotionsForPerformance(performanceId),
      selectPerformancePromotionTicketCategoryFromPerformanceId(performanceId),
      PricesSelectors.selectListPriceGroupsForPerformance(performanceId, undefined, quotaId),
      (promotions, triplets = [], priceGroups) => {
        // The number of ticket prices in the default price group stands for all categories.
        // Without such a group this is undefined, which no count equals, so every promotion passes
        // the filter below.
        const allCategories = priceGroups.find(({ defaultPriceGroup }) => defaultPriceGroup)?.ticketPrices
          .length;
        // With two ticket prices, a promotion that has triplets for two categories is left out
        // unless it has quotaIds, and one with a single triplet is kept. Numbers are compared, not
        // category ids, so this relies on one triplet per category.
        return promotions.filter(
          ({ id, quotaIds }) =>
            quotaIds?.length ||
            triplets.filter(({ a, b }) => a === performanceId && b === id).length !== allCategories,
        );
      },
    ),
  ),
};

function promotionsOfPerformance(
  promotions: PerformancePromotion['promotions'] | undefined,
  eventTriplets: PromotionTriplet[] | undefined,
  quotaTriplets: PromotionTriplet[] | undefined,
  performanceId: PerformanceId,
  quotaId?: QuotaId,
): Promotion[] {
  // A promotion needs a triplet for this performance and has to pass the quota rules. The event in
  // c is not compared, and missing event triplets leave nothing on offer.
  return Object.values(promotions ?? {}).filter(
    (promotion) =>
      eventTriplets?.some(({ a, b }) => a === performanceId && b === promotion.id) &&
      isOfferedInQuota(promotion, quotaTriplets ?? [], performanceId, quotaId),
  );
}

/**
 * Regular seats (NO_QUOTA) take only promotions without a quota. As long as the user has not chosen between quotas, a
 * promotion of any of them is on offer.
 */
function isOfferedInQuota(
  { id, quotaIds }: Promotion,
  quotaTriplets: PromotionTriplet[],
  performanceId: PerformanceId,
  quotaId?: QuotaId,
): boolean {
  // Two ways to pass without a matching triplet: the event has no quota triplets at all, or the
  // promotion has no quotaIds while no quota or NO_QUOTA is chosen. Under a quota such as 7, a
  // promotion without quotaIds goes on to the check below and fails unless a triplet names it.
  if (!quotaTriplets.length || ((!quotaId || quotaId === NO_QUOTA) && !quotaIds?.length)) {
    return true;
  }
  // Without a chosen quota, any triplet of this performance and promotion will do. Otherwise c has
  // to be the chosen quota itself, which is what keeps promotions of other quotas out.
  return quotaTriplets.some(({ a, b, c }) => a === performanceId && b === id && (!quotaId || c === quotaId));
}
