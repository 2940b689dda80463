import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, PerformanceAlert } from '@app/core/records';
import { PerformanceAlertsActions } from './performance-alerts.actions';

type AlertsPerEvent = Map<EventId, PerformanceAlert[]>;

export interface PerformanceAlertState {
  fetching: boolean;
  /** An event without an entry has not been asked about. */
  performanceAlertsPerEvent: AlertsPerEvent;
}

const initialPerformanceAlertState: PerformanceAlertState = {
  fetching: false,
  performanceAlertsPerEvent: Map(),
};

export const performanceAlertReducer = createReducer(
  initialPerformanceAlertState,
  on(
    PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess,
    (state, { performanceAlertResponse }): PerformanceAlertState => ({
      ...state,
      performanceAlertsPerEvent: state.performanceAlertsPerEvent.withMutations((alertsPerEvent) =>
        performanceAlertResponse.forEach(({ event, performanceAlerts }) =>
          addUnlessKnown(alertsPerEvent, event.id, performanceAlerts),
        ),
      ),
    }),
  ),
  on(
    PerformanceAlertsActions.fetchPerformanceAlertEventSuccess,
    (state, { eventId, performanceAlert }): PerformanceAlertState => ({
      ...state,
      performanceAlertsPerEvent: addUnlessKnown(state.performanceAlertsPerEvent, eventId, performanceAlert),
    }),
  ),
  /** Without an answer the next fetch of the customer's alerts fills the map again. */
  on(
    PerformanceAlertsActions.setPerformanceAlertSuccess,
    (state, { performanceAlert }): PerformanceAlertState => ({
      ...state,
      performanceAlertsPerEvent: performanceAlert
        ? state.performanceAlertsPerEvent.set(performanceAlert.eventId, [performanceAlert])
        : Map(),
    }),
  ),
);

/** An answer may be older than what the user has set since it was asked for. */
function addUnlessKnown(alertsPerEvent: AlertsPerEvent, eventId: EventId, alerts: PerformanceAlert[]) {
  return alertsPerEvent.has(eventId) ? alertsPerEvent : alertsPerEvent.set(eventId, alerts);
}
