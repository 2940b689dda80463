/*
 * Reads package reservations from the store by package and, where needed, by package item. The
 * selectors narrow the state step by step, so a change to one package doesn't recompute what was
 * derived from another.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { List } from 'immutable';
import type { PackageId, PackageItemId, SeatReservation } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { PackageReservationState } from './package-reservation.reducer';

const selectPackageReservationState = createFeatureSelector<PackageReservationState>('packageReservation');
const selectReservations = memoizeByArgs((packageId: PackageId) =>
  createSelector(selectPackageReservationState, ({ reservations }) => reservations.get(packageId)),
);
const selectPackageReservation = memoizeByArgs((packageId: PackageId) =>
  createSelector(selectReservations(packageId), (entry) => entry?.reservation),
);

/**
 * `isPackageReservationLoaded` asks only whether there is an entry, and the reducer adds one as
 * soon as a fetch begins. `selectSeatReservations` first picks out the seats of the item: `toList`
 * builds a new list at each run, so it must run only when those seats have changed.
 */
export const PackageReservationSelectors = {
  isFetching: createSelector(selectPackageReservationState, ({ fetching }) => fetching),
  isPackageReservationLoaded: memoizeByArgs((packageId: PackageId) =>
    createSelector(selectPackageReservationState, ({ reservations }) => reservations.has(packageId)),
  ),
  selectReservations,
  selectPackageReservation,
  selectSeatReservations: memoizeByArgs((packageId: PackageId, packageItemId: PackageItemId) =>
    createSelector(
      createSelector(selectReservations(packageId), (entry) => entry?.seatReservations.get(packageItemId)),
      (seatReservations) => seatReservations?.toList() ?? List<SeatReservation>(),
    ),
  ),
  selectedItem: memoizeByArgs((packageId: PackageId, packageItemId: PackageItemId) =>
    createSelector(selectPackageReservation(packageId), (reservation) =>
      reservation?.selectedItems?.find(({ packageItem }) => packageItem.id === packageItemId),
    ),
  ),
};
