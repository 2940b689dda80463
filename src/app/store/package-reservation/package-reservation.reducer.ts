import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { PackageId, PackageReservationEntry } from '@app/core/records';

export interface PackageReservationState {
  fetching: boolean;
  reservations: Map<PackageId, PackageReservationEntry>;
}

export const initialPackageReservationState: PackageReservationState = {
  fetching: false,
  reservations: Map(),
};

/** Where every package begins. */
export const newPackageReservationEntry: PackageReservationEntry = {
  reservation: null,
  seatReservations: Map(),
};

export const packageReservationReducer = createReducer(initialPackageReservationState);
