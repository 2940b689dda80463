/*
 * Actions that load the reservation of a package and change the seats picked for its items. A
 * fetch ends in success or error, while adding, removing and clearing change the picked seats in
 * the store directly.
 */
import { createAction, props } from '@ngrx/store';
import type {
  Package,
  PackageId,
  PackageItemId,
  PackageReservation,
  SeatId,
  SeatReservation,
} from '@app/core/records';

/**
 * The reducer files an added seat under its `externalId`, so `removeItem` has to bring that same
 * value as `seatId`. `clear` empties one package item, not the package.
 */
export const PackageReservationActions = {
  fetch: createAction('[Package Reservation] Fetch', props<{ packageId: PackageId }>()),
  fetchSuccess: createAction(
    '[Package Reservation] Fetch Success',
    props<{ packageId: PackageId; packageReservation: PackageReservation }>(),
  ),
  fetchError: createAction(
    '[Package Reservation] Fetch Error',
    props<{ packageId: PackageId; error: unknown }>(),
  ),
  addItem: createAction(
    '[Package Reservation] Add Item',
    props<{ packageId: PackageId; packageItemId: PackageItemId; seatReservation: SeatReservation }>(),
  ),
  removeItem: createAction(
    '[Package Reservation] Remove Item',
    props<{ packageId: PackageId; packageItemId: PackageItemId; seatId: SeatId }>(),
  ),
  clear: createAction(
    '[Package Reservation] clear',
    props<{ packageId: PackageId; packageItemId: PackageItemId }>(),
  ),
  trackIsBookable: createAction(
    '[Tracking] Package Reservation Is Bookable',
    props<{ reservation: PackageReservation; pkg: Package }>(),
  ),
};
