import type { PackageReservationItem, SeatReservation } from '@app/core/records';
import { ReservationErrorCode } from '@app/core/records';

/**
 * Whether the organiser has confirmed these very seats for the place. Otherwise the same seats are another try. Where nobody
 * has a seat of their own, the categories count.
 */
export function isReserved(
  { performance, seatsWithPrices, freeSeating, status }: PackageReservationItem,
  chosen: SeatReservation[],
): boolean {
  if (!seatsWithPrices || status !== ReservationErrorCode.RESERVED_EXTERNAL) return false;
  const { selectedPerformance } = performance;
  const hasNoSeats =
    !selectedPerformance?.seatPlanActive && (freeSeating || selectedPerformance?.freeSeating);
  return hasNoSeats
    ? isSame(
        seatsWithPrices.map(({ seat }) => seat.ticketCategoryId),
        chosen.map(({ ticketCategoryId }) => ticketCategoryId),
      )
    : isSame(
        seatsWithPrices.map(({ seat }) => seat.id),
        chosen.map(({ externalId }) => externalId),
      );
}

/** Whether two lists hold the same, in any order. */
const isSame = <T>(some: T[], others: T[]): boolean =>
  some.length === others.length &&
  [...some].sort().every((value, index) => value === [...others].sort()[index]);
