import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { PerformanceId, PerformanceReservationState } from '@app/core/records';

export interface PerformanceReservationSliceState {
  fetching: boolean;
  reservations: Map<PerformanceId, PerformanceReservationState>;
  /** Of the last fetch, price simulation or reservation that failed. */
  error?: unknown;
}

export const initialPerformanceReservationState: PerformanceReservationSliceState = {
  fetching: false,
  reservations: Map(),
};

export const performanceReservationReducer = createReducer(initialPerformanceReservationState);
