/*
 * Looks up one performance within a held event and tells whether it is there. The loaded check is
 * built on the lookup, so both follow the same event entry. Allocation ids take another path: they
 * come from the event promotions found by the performance id alone.
 */
import { createSelector } from '@ngrx/store';
import type { EventId, PerformanceId, PromotionId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import { EventItemsSelectors } from './event-items.selectors';

/**
 * Undefined covers three cases alike: the event isn't held, it has no relevant performances, or
 * none of them has this id.
 */
const selectPerformance = memoizeByArgs((eventId: EventId, performanceId: PerformanceId) =>
  createSelector(EventItemsSelectors.selectEventItem(eventId), (event) =>
    event?.relevantPerformances?.find(({ id }) => id === performanceId),
  ),
);

export const PerformanceSelectors = {
  selectPerformance,
  isLoaded: memoizeByArgs((eventId: EventId, performanceId: PerformanceId) =>
    createSelector(selectPerformance(eventId, performanceId), (performance) => performance !== undefined),
  ),
  selectAllocationIdsForPromotionId: memoizeByArgs((performanceId: PerformanceId, promotionId: PromotionId) =>
    createSelector(
      EventItemsSelectors.selectEventPromotionsFromPerformanceId(performanceId),
      (promotions) => promotions?.[promotionId]?.allocationIds ?? [],
    ),
  ),
};
