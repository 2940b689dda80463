/*
 * Looks up the alerts of one event, with a selector made per event id. Undefined means that the
 * event has not been asked about, unlike an empty list.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { EventId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { PerformanceAlertState } from './performance-alert.reducer';

const selectPerformanceAlertState = createFeatureSelector<PerformanceAlertState>('performanceAlert');

export const PerformanceAlertSelectors = {
  selectPerformanceAlertsForEvent: memoizeByArgs((eventId: EventId) =>
    createSelector(selectPerformanceAlertState, ({ performanceAlertsPerEvent }) =>
      performanceAlertsPerEvent.get(eventId),
    ),
  ),
};
