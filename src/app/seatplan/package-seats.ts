import type { Action } from '@ngrx/store';
import type { PackageSeatWithPrice } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import type { PlanContext } from '@app/store/seatplan/seatplan.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import type { ChosenSeats, DrawnPlan } from './seat-choice';
import { giveBackSeat, isMissingIn } from './seat-choice';
import { extractDataFromSeat } from './seat-reservation';

type Place = Required<PlanContext>;

/** Puts the seats that a place of the package has into the user's choice, before anything is known of the plan. */
export function takePackageSeats(
  { packageId, packageItemId }: Place,
  seats: PackageSeatWithPrice[],
): Action[] {
  return seats.map(({ seat, price, currency }) =>
    PackageReservationActions.addItem({
      packageId,
      packageItemId,
      seatReservation: {
        ...extractDataFromSeat(seat),
        ticketCategoryName: seat.ticketCategoryName,
        color: seat.color,
        executedPriceBrutto: price,
        currency,
      },
    }),
  );
}

/**
 * Ties a package's seats to the plan that has just been drawn, and gives back those that it doesn't have. A sector that
 * could not be fetched takes none away.
 */
export function restorePackageSeats(
  place: Place,
  chosen: ChosenSeats | undefined,
  plan: DrawnPlan,
): Action[] {
  const isMissing = isMissingIn(plan);
  return [...(chosen?.seatReservations ?? [])].map((seat) => {
    const { externalId: seatId, sectorId = 0 } = seat;
    if (plan.seats.has(seatId)) return CartActions.addFromSeatplan({ ...place, seatId });
    return isMissing(seat)
      ? giveBackSeat({ ...place, seatId })
      : SeatplanActions.addReservationToSector({ seatId, sectorId });
  });
}
