/*
 * Reads the reservation slice in steps, from the slice to the map, the entry, its `selected` part
 * and single fields. A step whose input is still the same reference returns its former result, so
 * a change for one performance does not recompute the fields of another. A missing entry gives
 * undefined all the way down, not an error.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { PerformanceId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { PerformanceReservationSliceState } from './performance-reservation.reducer';

const selectSlice = createFeatureSelector<PerformanceReservationSliceState>('performanceReservation');
const selectReservations = createSelector(selectSlice, ({ reservations }) => reservations);
/**
 * Built for an id, since a `createSelector` remembers its last result alone: shared between ids,
 * it would recompute whenever they take turns.
 */
const selectReservationByPerformanceId = memoizeByArgs((performanceId: PerformanceId) =>
  createSelector(selectReservations, (reservations) => reservations.get(performanceId)),
);
const selectSelected = memoizeByArgs((performanceId: PerformanceId) =>
  createSelector(selectReservationByPerformanceId(performanceId), (reservation) => reservation?.selected),
);

/**
 * `isReservationLoaded` asks for the entry alone and is true even if that has no `selected`.
 */
export const PerformanceReservationSelectors = {
  selectReservations,
  isFetching: createSelector(selectSlice, ({ fetching }) => fetching),
  selectError: createSelector(selectSlice, ({ error }) => error),
  selectReservationByPerformanceId,
  isReservationLoaded: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectReservations, (reservations) => reservations.has(performanceId)),
  ),
  selectSelected,
  selectPrevious: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectReservationByPerformanceId(performanceId), (reservation) => reservation?.previous),
  ),
  selectSelectedQuotaId: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectSelected(performanceId), (selected) => selected?.quotaId),
  ),
  selectSeatReservations: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectSelected(performanceId), (selected) => selected?.seatReservations),
  ),
};
