import { createFeatureSelector, createSelector } from '@ngrx/store';
import type {
  PerformanceId,
  PriceGroup,
  PriceGroupId,
  PromotionId,
  QuotaId,
  SeatId,
} from '@app/core/records';
import { memoizeByArgs, NO_QUOTA, PriceGroupType } from '@app/core/records';
import { SeatplanSelectors } from '../seatplan/seatplan.selectors';
import type { PricesState } from './prices.reducer';

const selectPricesState = createFeatureSelector<PricesState>('prices');
const selectEntry = memoizeByArgs((performanceId: PerformanceId) =>
  createSelector(selectPricesState, ({ pricesPerPerformance }) => pricesPerPerformance.get(performanceId)),
);

const selectAllPriceGroupsForPerformance = memoizeByArgs((performanceId: PerformanceId, quotaId?: QuotaId) =>
  createSelector(selectEntry(performanceId), (entry) =>
    (entry?.ticketpriceGroups ?? []).filter((group) => isSoldInQuota(group, quotaId)),
  ),
);

const selectPromotionPriceGroupsForPerformance = memoizeByArgs(
  (performanceId: PerformanceId, quotaId?: QuotaId) =>
    createSelector(selectAllPriceGroupsForPerformance(performanceId, quotaId), (groups) =>
      groups.filter(({ type }) => type === PriceGroupType.PromotionPriceGroup),
    ),
);

export const PricesSelectors = {
  selectAllPriceGroupsForPerformance,
  selectListPriceGroupsForPerformance: memoizeByArgs(
    (performanceId: PerformanceId, priceGroupId?: PriceGroupId, quotaId?: QuotaId) =>
      createSelector(selectAllPriceGroupsForPerformance(performanceId, quotaId), (groups) =>
        groups.filter(
          ({ id, type }) =>
            (!type || type === PriceGroupType.ListPriceGroup) && (!priceGroupId || id === priceGroupId),
        ),
      ),
  ),
  selectPromotionPriceGroupsForPerformance,
  selectPromotionPriceGroup: memoizeByArgs(
    (performanceId: PerformanceId, promotionId: PromotionId, quotaId?: QuotaId) =>
      createSelector(selectPromotionPriceGroupsForPerformance(performanceId, quotaId), (groups) =>
        groups.find(({ promotionIds }) => promotionIds?.includes(promotionId)),
      ),
  ),
  selectPriceGroupById: memoizeByArgs((performanceId: PerformanceId, priceGroupId: PriceGroupId) =>
    createSelector(selectAllPriceGroupsForPerformance(performanceId), (groups) =>
      groups.find(({ id }) => id === priceGroupId),
    ),
  ),
  selectDefaultPriceGroup: memoizeByArgs((performanceId: PerformanceId, quotaId?: QuotaId) =>
    createSelector(selectAllPriceGroupsForPerformance(performanceId, quotaId), (groups) =>
      groups.find(({ defaultPriceGroup }) => defaultPriceGroup),
    ),
  ),
  selectTicketPriceBySeatId: memoizeByArgs((performanceId: PerformanceId, seatId: SeatId) =>
    createSelector(
      selectAllPriceGroupsForPerformance(performanceId),
      SeatplanSelectors.selectSeat(seatId),
      (groups, seat) =>
        seat &&
        groups
          .find(({ id }) => id === seat.priceGroupId)
          ?.ticketPrices.find(({ ticketCategoryId }) => ticketCategoryId === seat.ticketCategoryId),
    ),
  ),
  selectTicketCategoryIdsForPriceGroupId: memoizeByArgs(
    (priceGroupId: PriceGroupId, performanceId: PerformanceId, quotaId?: QuotaId) =>
      createSelector(selectAllPriceGroupsForPerformance(performanceId, quotaId), (groups) =>
        groups
          .find(({ id }) => id === priceGroupId)
          ?.ticketPrices.map(({ ticketCategoryId }) => ticketCategoryId),
      ),
  ),
  isFetching: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectEntry(performanceId), (entry) => entry?.fetching ?? false),
  ),
  isLoaded: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectEntry(performanceId), (entry) => entry?.loaded ?? false),
  ),
};

/** One performance holds the groups of all its quotas side by side; without a quota id every one of them counts. */
function isSoldInQuota(group: PriceGroup, quotaId?: QuotaId): boolean {
  if (!quotaId) {
    return true;
  }
  return quotaId === NO_QUOTA ? !group.quotaId : group.quotaId === quotaId;
}
