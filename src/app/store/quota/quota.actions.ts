/*
 * Defines the NgRx messages by which the quotas of a performance are fetched, refreshed, chosen
 * and checked for eligibility. Fetch, refresh and check have success and error counterparts, and
 * the quota reducer turns these into state. Every payload carries performanceId, because that is
 * the key under which the state is kept.
 */
import { createAction, props } from '@ngrx/store';
import type { EventId, PerformanceId, Quota, QuotaId, RouterNavigation } from '@app/core/records';

export const QuotaActions = {
  fetch: createAction('[Quota] Fetch', props<{ eventId: EventId; performanceId: PerformanceId }>()),
  fetchSuccess: createAction(
    '[Quota] Fetch Success',
    props<{ eventId: EventId; performanceId: PerformanceId; quotas: Quota[] }>(),
  ),
  fetchError: createAction('[Quota] Fetch Error', props<{ performanceId: PerformanceId }>()),

  select: createAction(
    '[Quota] Select',
    props<{ eventId: EventId; performanceId: PerformanceId; quotaId: QuotaId }>(),
  ),
  showQuotaSelection: createAction(
    '[Quota] Show Quota Selection',
    props<{ eventId: EventId; performanceId: PerformanceId; availableQuotas: Quota[] }>(),
  ),
  resetSelectedQuota: createAction('[Quota] Reset Selected Quota', props<{ performanceId: PerformanceId }>()),

  /** `forceQuotaSelection` shows the selection even when there is only one quota to choose. */
  checkEligibility: createAction(
    '[Quota] Check Eligiblity',
    props<{
      eventId: EventId;
      performanceId: PerformanceId;
      /**
       * The reducer doesn't read it: a check, even a successful one, leaves the selected quota as
       * it was. Only select and resetSelectedQuota change that.
       */
      quotaId?: QuotaId;
      quotas?: Quota[];
      /**
       * Whatever its value, the reducer marks the performance as fetching and checking until an
       * answer to the check arrives.
       */
      fetchQuotas: boolean;
      forceQuotaSelection?: boolean;
    }>(),
  ),
  checkEligibilitySuccess: createAction(
    '[Quota] Check Eligiblity Success',
    props<{ eventId: EventId; performanceId: PerformanceId; quotaId: QuotaId; quotas: Quota[] }>(),
  ),
  checkEligibilityError: createAction(
    '[Quota] Check Eligibility Error',
    props<{ performanceId: PerformanceId }>(),
  ),
  checkEligibilityErrorNotLoggedIn: createAction(
    '[Quota] Check Eligiblity Error Not Logged In',
    props<{ eventId: EventId; performanceId: PerformanceId; quotas: Quota[] }>(),
  ),
  checkEligibilityErrorMissingRequiredSubscription: createAction(
    '[Quota] Check Eligiblity Error Missing Required Subscription',
    props<{
      eventId: EventId;
      performanceId: PerformanceId;
      /**
       * A refused check still brings the list, and the reducer stores it just as it does after a
       * success.
       */
      quotas: Quota[];
      /**
       * Meant for whoever listens to the action; the reducer takes only the ids and the quotas.
       */
      navigation: RouterNavigation;
    }>(),
  ),
  checkEligibilityErrorMissingSubscription: createAction(
    '[Quota] Check Eligiblity Error Missing Subscription',
    props<{
      eventId: EventId;
      performanceId: PerformanceId;
      quotas: Quota[];
      navigation: RouterNavigation;
    }>(),
  ),

  refresh: createAction('[Quota] Refresh', props<{ eventId: EventId; performanceId: PerformanceId }>()),
  refreshSuccess: createAction(
    '[Quota] Refresh Success',
    props<{ eventId: EventId; performanceId: PerformanceId; quotas: Quota[] }>(),
  ),
  refreshError: createAction('[Quota] Refresh Error', props<{ performanceId: PerformanceId }>()),
};
