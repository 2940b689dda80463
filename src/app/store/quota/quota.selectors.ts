/*
 * Reads the quota state and joins it with seat states from the event items and the loading flag of
 * the seat plan. The private selectors narrow the state down to one performance's entry and its
 * chosen quota id, and the exported ones build on them. Those that depend on an id are factories
 * wrapped in memoizeByArgs, called with the ids before they are given a state.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { EventId, PerformanceId, Quota, QuotaId } from '@app/core/records';
import { memoizeByArgs, NO_QUOTA, SeatState } from '@app/core/records';
import { PerformanceSelectors } from '../event-items/performance.selectors';
import { SeatplanSelectors } from '../seatplan/seatplan.selectors';
import type { QuotaState } from './quota.reducer';

const selectQuotaState = createFeatureSelector<QuotaState>('quota');
const selectQuotas = createSelector(selectQuotaState, ({ quotas }) => quotas);
const selectQuotasPerPerformanceMap = createSelector(
  selectQuotaState,
  ({ quotasPerPerformance }) => quotasPerPerformance,
);
/**
 * Undefined until an action has touched the performance, so users of the entry have to allow for
 * that.
 */
const selectEntry = memoizeByArgs((performanceId: PerformanceId) =>
  createSelector(selectQuotasPerPerformanceMap, (entries) => entries.get(performanceId)),
);
const selectSelectedQuotaId = memoizeByArgs((performanceId: PerformanceId) =>
  createSelector(selectEntry(performanceId), (entry) => entry?.selectedQuotaId),
);

/**
 * Tells whether the seats that the present choice allows are gone, by looking up one seat state in
 * the performance.
 */
const selectSelectedQuotaSoldOut = memoizeByArgs((eventId: EventId, performanceId: PerformanceId) =>
  createSelector(
    PerformanceSelectors.selectPerformance(eventId, performanceId),
    selectSelectedQuotaId(performanceId),
    (performance, quotaId) => {
      // With quota 8 chosen, the state listed for quotaId 8 counts. With undefined or NO_QUOTA
      // chosen, the state of the seats outside the quotas does.
      const seatState =
        quotaId && quotaId !== NO_QUOTA
          ? performance?.quotaSeatStates?.find((state) => state.quotaId === quotaId)?.seatState
          : performance?.nonQuotaSeatState;
      // A performance or quota without a known state gives undefined here, and so counts as not
      // sold out.
      return seatState === SeatState.FULL;
    },
  ),
);

export const QuotaSelectors = {
  selectQuotas,
  selectQuota: memoizeByArgs((quotaId: QuotaId) =>
    createSelector(selectQuotas, (quotas) => quotas.get(quotaId)),
  ),
  selectQuotasPerPerformanceMap,
  selectQuotasPerPerformance: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectQuotas, selectEntry(performanceId), (quotas, entry) =>
      (entry?.availableQuotaIds ?? [])
        .map((id) => quotas.get(id))
        .filter((quota): quota is Quota => quota !== undefined),
    ),
  ),
  /** True while quotas are fetched or the user's choice is checked, whichever other answers arrive meanwhile. */
  selectQuotasFetching: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectEntry(performanceId), (entry) => !!(entry?.fetching || entry?.checking)),
  ),
  selectSelectedQuotaId,
  selectSelectedQuota: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectQuotas, selectSelectedQuotaId(performanceId), (quotas, quotaId) =>
      quotaId === undefined ? undefined : quotas.get(quotaId),
    ),
  ),
  selectSelectedQuotaSoldOut,
  /** While the plan loads, nobody knows yet whether seats are left. */
  selectSoldOutHintSeatplan: memoizeByArgs((eventId: EventId, performanceId: PerformanceId) =>
    createSelector(
      selectSelectedQuotaSoldOut(eventId, performanceId),
      SeatplanSelectors.isFetching,
      (soldOut, fetching) => soldOut && !fetching,
    ),
  ),
};
