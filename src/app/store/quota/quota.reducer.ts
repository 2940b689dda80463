/*
 * Keeps quotas in one map by id, and for each performance an entry with the ids on offer, the
 * chosen id and two progress flags. Handlers go through change, which patches one entry, or
 * through withQuotas, which also stores a received list.
 */
import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, PerformanceId, PerformanceQuotas, Quota, QuotaId } from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { QuotaActions } from './quota.actions';

export interface QuotaState {
  /**
   * Shared by all performances; the entries below refer to these by id.
   */
  quotas: Map<QuotaId, Quota>;
  quotasPerPerformance: Map<PerformanceId, PerformanceQuotas>;
}

export const initialQuotaState: QuotaState = { quotas: Map(), quotasPerPerformance: Map() };

/**
 * The two flags are separate so that answers may overlap. If a fetchSuccess arrives during a
 * check, fetching becomes false but checking stays true until one of the check's own answers
 * comes.
 */
export const quotaReducer = createReducer(
  initialQuotaState,
  on(QuotaActions.fetch, QuotaActions.refresh, (state, { eventId, performanceId }) =>
    change(state, performanceId, { eventId, performanceId, fetching: true }),
  ),
  on(QuotaActions.checkEligibility, (state, { performanceId }) =>
    change(state, performanceId, { fetching: true, checking: true }),
  ),
  on(QuotaActions.fetchSuccess, QuotaActions.refreshSuccess, withQuotas),
  on(QuotaActions.fetchError, QuotaActions.refreshError, (state, { performanceId }) =>
    change(state, performanceId, { fetching: false }),
  ),
  on(
    QuotaActions.checkEligibilitySuccess,
    QuotaActions.checkEligibilityErrorNotLoggedIn,
    QuotaActions.checkEligibilityErrorMissingSubscription,
    QuotaActions.checkEligibilityErrorMissingRequiredSubscription,
    (state, answer) => change(withQuotas(state, answer), answer.performanceId, { checking: false }),
  ),
  on(QuotaActions.checkEligibilityError, (state, { performanceId }) =>
    change(state, performanceId, { fetching: false, checking: false }),
  ),
  on(QuotaActions.select, (state, { performanceId, quotaId }) =>
    change(state, performanceId, { selectedQuotaId: quotaId }),
  ),
  on(QuotaActions.resetSelectedQuota, (state, { performanceId }) =>
    change(state, performanceId, { selectedQuotaId: NO_QUOTA }),
  ),
);

/**
 * Patches the entry of one performance and leaves the others alone. Fields that are not among the
 * changes keep their values, so a new list doesn't drop selectedQuotaId.
 */
function change(
  state: QuotaState,
  performanceId: PerformanceId,
  changes: Partial<PerformanceQuotas>,
): QuotaState {
  // The first action for a performance finds no entry, so it starts from an empty one.
  const entry = state.quotasPerPerformance.get(performanceId) ?? { availableQuotaIds: [], fetching: false };
  return {
    ...state,
    quotasPerPerformance: state.quotasPerPerformance.set(performanceId, { ...entry, ...changes }),
  };
}

/** An answer without a list says that the date has no quotas. */
function withQuotas(
  state: QuotaState,
  {
    eventId,
    performanceId,
    quotas = [],
  }: { eventId: EventId; performanceId: PerformanceId; quotas?: Quota[] },
): QuotaState {
  // Quotas 7 and 8 give [7, 8], which replaces the earlier ids.
  const availableQuotaIds = quotas.map(({ id }) => id);
  // Merging overwrites quotas with the same id and removes none, as other performances may still
  // refer to them.
  return {
    ...change(state, performanceId, { eventId, performanceId, availableQuotaIds, fetching: false }),
    quotas: state.quotas.merge(quotas.map((quota) => [quota.id, quota])),
  };
}
