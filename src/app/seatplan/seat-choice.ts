import type { Action } from '@ngrx/store';
import { List } from 'immutable';
import type {
  PerformanceId,
  PerformanceReservation,
  SeatId,
  SeatReservation,
  SpecialSeatType,
} from '@app/core/records';
import { maxTicketsInCart, SeatplanType } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import type { PlanContext } from '@app/store/seatplan/seatplan.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import type { SeatplanState } from '@app/store/seatplan/seatplan.reducer';

interface TappedSeat extends PlanContext {
  seatId: SeatId;
  specialSeatType?: SpecialSeatType;
}

export type ChosenSeats = Pick<PerformanceReservation, 'seatReservations' | 'seatGapConfiguration'>;

export type DrawnPlan = Pick<SeatplanState, 'seats' | 'sectors' | 'seatPlanType'>;

const NOTHING: ChosenSeats = { seatReservations: List() };

export const reservationHasSeat = ({ seatReservations }: ChosenSeats = NOTHING, seatId: SeatId) =>
  seatReservations.some(({ externalId }) => externalId === seatId);

/** A tap takes a seat, and a second one gives it back. Undefined when the user can't have any more tickets. */
export function toggleSeat(
  seat: TappedSeat,
  reserved = NOTHING,
  most = maxTicketsInCart,
): Action | undefined {
  const { seatId, performanceId } = seat;
  // Under a gap rule a whole block takes the place of the last one, around the seat that was tapped.
  if (reserved.seatGapConfiguration) {
    return CartActions.addFromSeatplan({ performanceId, seatId, reset: true });
  }
  if (reservationHasSeat(reserved, seatId)) return giveBackSeat(seat);
  return reserved.seatReservations.size < most ? CartActions.addFromSeatplan(seat) : undefined;
}

export const giveBackSeat = ({ seatId, performanceId, packageId, packageItemId }: TappedSeat) =>
  CartActions.remove({
    performanceId: packageId ? null : performanceId,
    seatId,
    reserve: false,
    isBookable: false,
    packageId,
    packageItemId,
  });

/**
 * Gives back the seats that the user can't have any more, and no others. A gap rule lets none out of its block: there it
 * takes a new block, around a seat that is left.
 */
export function giveBackLostSeats(
  place: PlanContext,
  { seatReservations, seatGapConfiguration } = NOTHING,
  isLost: (seat: SeatReservation) => boolean,
): Action[] {
  const lost = seatReservations.filter(isLost);
  if (lost.isEmpty() || !seatGapConfiguration) {
    return lost.map(({ externalId }) => giveBackSeat({ ...place, seatId: externalId })).toArray();
  }
  const { performanceId } = place;
  const left = seatReservations.find((seat) => !seat.gapSeat && !isLost(seat));
  return [
    left
      ? CartActions.addFromSeatplan({ performanceId, seatId: left.externalId, reset: true })
      : PerformanceReservationActions.removeAllSeats({ performanceId }),
  ];
}

/** The seats of a sector that could not be fetched are unknown, but still the user's. */
export const isMissingIn =
  ({ seats, sectors, seatPlanType }: DrawnPlan) =>
  ({ externalId, sectorId = 0 }: SeatReservation): boolean =>
    !seats.has(externalId) && (seatPlanType === SeatplanType.SIMPLE || !!sectors.get(sectorId)?.loaded);

/** Ties the user's seats to the plan that has just been drawn, and gives back those that it doesn't have. */
export function restoreSeats(performanceId: PerformanceId, reserved = NOTHING, plan: DrawnPlan): Action[] {
  const isLost = isMissingIn(plan);
  const inSectors = reserved.seatReservations
    .filter((seat) => !isLost(seat))
    .flatMap(({ externalId: seatId, sectorId = 0 }) =>
      plan.sectors.has(sectorId) ? [SeatplanActions.addReservationToSector({ seatId, sectorId })] : [],
    );
  return [...inSectors, ...giveBackLostSeats({ performanceId }, reserved, isLost)];
}
