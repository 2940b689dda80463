import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, PerformanceAlert } from '@app/core/records';

export interface PerformanceAlertState {
  fetching: boolean;
  /** An event without an entry has not been asked about. */
  performanceAlertsPerEvent: Map<EventId, PerformanceAlert[]>;
}

export const initialPerformanceAlertState: PerformanceAlertState = {
  fetching: false,
  performanceAlertsPerEvent: Map(),
};

export const performanceAlertReducer = createReducer(initialPerformanceAlertState);
