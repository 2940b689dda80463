/*
 * Tells which price groups are on sale for a performance, a quota or a package, and what a seat
 * costs. A query becomes a key into the stored lists; the quota's own list is joined with the
 * regular one, a default is marked where the quota lacks one, and the result is narrowed by quota,
 * type, promotion or id. The fetching and loaded flags skip that join and describe the query's own
 * entry.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type {
  PackageId,
  PerformanceId,
  PriceGroup,
  PriceGroupId,
  PromotionId,
  QuotaId,
  SeatId,
} from '@app/core/records';
import { memoizeByArgs, NO_QUOTA, PriceGroupType, uniqueBy } from '@app/core/records';
import { SeatplanSelectors } from '../seatplan/seatplan.selectors';
import type { PricesQuery } from './prices-query';
import { pricesKey } from './prices-query';
import type { PricesState } from './prices.reducer';

const selectPricesState = createFeatureSelector<PricesState>('prices');
/**
 * Undefined when nothing has been stored under the key. Performance 12 has the key "12", also with
 * a quota id of 0 or below, while its quota 7 has "12 quota 7".
 */
const selectEntry = memoizeByArgs((query: PricesQuery) =>
  createSelector(selectPricesState, ({ pricesPerPerformance }) => pricesPerPerformance.get(pricesKey(query))),
);

/** What is known for a query. The regular list may name the groups of a quota before the quota's own answer is there. */
const selectKnownPriceGroups = memoizeByArgs((query: PricesQuery) =>
  createSelector(selectEntry(query), selectEntry({ ...query, quotaId: undefined }), (own, regular) =>
    markRegularList(
      uniqueBy([...(own?.ticketpriceGroups ?? []), ...(regular?.ticketpriceGroups ?? [])], 'id'),
      query.quotaId,
    ),
  ),
);

/**
 * Groups from a quota's own list pass the same filter, so they must carry the quota's id too.
 * Groups of that quota known from the regular list alone stay in the result beside them.
 */
const selectAllPriceGroupsForPerformance = memoizeByArgs(
  (performanceId: PerformanceId, quotaId?: QuotaId, packageId?: PackageId) =>
    createSelector(selectKnownPriceGroups({ performanceId, quotaId, packageId }), (groups) =>
      groups.filter((group) => isSoldInQuota(group, quotaId)),
    ),
);

/**
 * Takes no package id, so it looks at the performance's own lists and never at those of a package.
 */
const selectPromotionPriceGroupsForPerformance = memoizeByArgs(
  (performanceId: PerformanceId, quotaId?: QuotaId) =>
    createSelector(selectAllPriceGroupsForPerformance(performanceId, quotaId), (groups) =>
      groups.filter(({ type }) => type === PriceGroupType.PromotionPriceGroup),
    ),
);

/** Finds a group whatever its quota, first in the list of the given quota, then in the regular one. */
const selectPriceGroupById = memoizeByArgs(
  (performanceId: PerformanceId, priceGroupId: PriceGroupId, quotaId?: QuotaId, packageId?: PackageId) =>
    createSelector(selectKnownPriceGroups({ performanceId, quotaId, packageId }), (groups) =>
      groups.find(({ id }) => id === priceGroupId),
    ),
);

/**
 * Without a priceGroupId, selectListPriceGroupsForPerformance gives the lists of the whole
 * selection. isLoaded and isFetching are false for a query that has no entry yet, even if the
 * regular list already holds groups of that quota.
 */
export const PricesSelectors = {
  selectAllPriceGroupsForPerformance,
  selectListPriceGroupsForPerformance: memoizeByArgs(
    (performanceId: PerformanceId, priceGroupId?: PriceGroupId, quotaId?: QuotaId, packageId?: PackageId) =>
      createSelector(selectAllPriceGroupsForPerformance(performanceId, quotaId, packageId), (groups) =>
        groups.filter((group) => isList(group) && (!priceGroupId || group.id === priceGroupId)),
      ),
  ),
  selectPromotionPriceGroupsForPerformance,
  selectPromotionPriceGroup: memoizeByArgs(
    (performanceId: PerformanceId, promotionId: PromotionId, quotaId?: QuotaId) =>
      createSelector(selectPromotionPriceGroupsForPerformance(performanceId, quotaId), (groups) =>
        groups.find(({ promotionIds }) => promotionIds?.includes(promotionId)),
      ),
  ),
  selectPriceGroupById,
  selectDefaultPriceGroup: memoizeByArgs(
    (performanceId: PerformanceId, quotaId?: QuotaId, packageId?: PackageId) =>
      createSelector(selectAllPriceGroupsForPerformance(performanceId, quotaId, packageId), (groups) =>
        groups.find(({ defaultPriceGroup }) => defaultPriceGroup),
      ),
  ),
  /** Knows only the seats of the plan on show, at the prices of the quota that it sells. */
  selectTicketPriceBySeatId: memoizeByArgs(
    (performanceId: PerformanceId, seatId: SeatId) => (state: object) => {
      // The seat is looked up without regard to performanceId, so the caller must name the
      // performance that the plan shows.
      const seat = SeatplanSelectors.selectSeat(seatId)(state);
      // Passed on so that a price from the quota's own list wins over the one in the regular list.
      const quotaId = SeatplanSelectors.selectQuotaId(state);
      return (
        seat &&
        selectPriceGroupById(
          performanceId,
          seat.priceGroupId,
          quotaId,
        )(state)?.ticketPrices.find(({ ticketCategoryId }) => ticketCategoryId === seat.ticketCategoryId)
      );
    },
  ),
  selectTicketCategoryIdsForPriceGroupId: memoizeByArgs(
    (priceGroupId: PriceGroupId, performanceId: PerformanceId, quotaId?: QuotaId) =>
      createSelector(selectAllPriceGroupsForPerformance(performanceId, quotaId), (groups) =>
        groups
          .find(({ id }) => id === priceGroupId)
          ?.ticketPrices.map(({ ticketCategoryId }) => ticketCategoryId),
      ),
  ),
  isFetching: memoizeByArgs((performanceId: PerformanceId, quotaId?: QuotaId, packageId?: PackageId) =>
    createSelector(selectEntry({ performanceId, quotaId, packageId }), (entry) => entry?.fetching ?? false),
  ),
  isLoaded: memoizeByArgs((performanceId: PerformanceId, quotaId?: QuotaId, packageId?: PackageId) =>
    createSelector(selectEntry({ performanceId, quotaId, packageId }), (entry) => entry?.loaded ?? false),
  ),
};

/** The regular list holds the groups of all quotas side by side; without a quota id every one of them counts. */
function isSoldInQuota(group: PriceGroup, quotaId?: QuotaId): boolean {
  // Covers 0 as well as undefined. NO_QUOTA is a value of its own and has to get past this check
  // to reach the comparison below.
  if (!quotaId) {
    return true;
  }
  return quotaId === NO_QUOTA ? !group.quotaId : group.quotaId === quotaId;
}

/**
 * A group without a type counts as a list.
 */
const isList = ({ type }: PriceGroup) => !type || type === PriceGroupType.ListPriceGroup;

/** Some back ends mark only the regular list of the date. A quota's first list is then the regular one there. */
function markRegularList(groups: PriceGroup[], quotaId = NO_QUOTA): PriceGroup[] {
  // The comparison is strict: groups without a quota id don't match the default NO_QUOTA, so a
  // query without a quota gets no mark added to them.
  const ofQuota = groups.filter((group) => group.quotaId === quotaId);
  if (ofQuota.some(({ defaultPriceGroup }) => defaultPriceGroup)) return groups;
  // Undefined when the quota has nothing but promotions; the map below then matches no group and
  // marks none.
  const first = ofQuota.find(isList);
  // Marks a copy, as the group itself belongs to the store's state and must not be altered.
  return groups.map((group) => (group === first ? { ...group, defaultPriceGroup: true } : group));
}
