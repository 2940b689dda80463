/*
 * Keeps, for each package, the reservation that the back end reported and the seats picked here
 * for each package item. An answer replaces the entire entry, whereas the three seat actions go
 * through `changeSeats` and leave the reported reservation alone. A reset after authentication
 * drops everything.
 */
import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap } from 'immutable';
import type {
  PackageId,
  PackageItemId,
  PackageReservationEntry,
  SeatId,
  SeatReservation,
} from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { PackageReservationActions } from './package-reservation.actions';

export interface PackageReservationState {
  /**
   * One flag for all packages, not a count of open requests.
   */
  fetching: boolean;
  reservations: Map<PackageId, PackageReservationEntry>;
}

const initialPackageReservationState: PackageReservationState = {
  fetching: false,
  reservations: Map(),
};

/** The state of a package that nobody has begun to fill. */
export const newPackageReservationEntry: PackageReservationEntry = {
  reservation: null,
  seatReservations: Map(),
};

/**
 * `fetch` adds an empty entry for an unknown package, and a failed fetch leaves it there. A known
 * entry keeps its seats until the answer arrives.
 */
export const packageReservationReducer = createReducer(
  initialPackageReservationState,
  on(PackageReservationActions.fetch, (state, { packageId }) => ({
    fetching: true,
    reservations: state.reservations.has(packageId)
      ? state.reservations
      : state.reservations.set(packageId, newPackageReservationEntry),
  })),
  // The back end may have dealt out other seats, so those that were only picked here are forgotten.
  on(PackageReservationActions.fetchSuccess, (state, { packageId, packageReservation }) => ({
    fetching: false,
    reservations: state.reservations.set(packageId, {
      ...newPackageReservationEntry,
      reservation: packageReservation,
    }),
  })),
  on(PackageReservationActions.fetchError, (state) => ({ ...state, fetching: false })),

  on(PackageReservationActions.addItem, (state, { seatReservation, ...place }) =>
    changeSeats(state, place, (seats) => seats.set(seatReservation.externalId, seatReservation)),
  ),
  on(PackageReservationActions.removeItem, (state, { seatId, ...place }) =>
    changeSeats(state, place, (seats) => seats.delete(seatId)),
  ),
  on(PackageReservationActions.clear, (state, place) => changeSeats(state, place, (seats) => seats.clear())),

  on(AuthActions.resetAfterAuth, () => initialPackageReservationState),
);

type Seats = Map<SeatId, SeatReservation>;

/**
 * Copies the path down to the seats of one package item and applies `change` to them. A missing
 * package or item starts out empty, so no fetch has to come first. Picking seats 5, 3 and 9 and
 * removing 3 leaves 5 and 9 in that order; setting a seat that is already there keeps its place.
 */
function changeSeats(
  state: PackageReservationState,
  { packageId, packageItemId }: { packageId: PackageId; packageItemId: PackageItemId },
  change: (seats: Seats) => Seats,
): PackageReservationState {
  return {
    ...state,
    reservations: state.reservations.update(packageId, newPackageReservationEntry, (entry) => ({
      ...entry,
      // In the order in which they were picked.
      seatReservations: entry.seatReservations.update(
        packageItemId,
        OrderedMap<SeatId, SeatReservation>(),
        change,
      ),
    })),
  };
}
