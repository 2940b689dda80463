import type { SeatReservation } from '@app/core/records';

/** The price of all tickets; a seat that only stays free beside them costs nothing. */
export function sumExecutedPrices(
  seatReservations: Iterable<Pick<SeatReservation, 'executedPriceBrutto' | 'gapSeat'>>,
): number {
  let sum = 0;
  for (const { executedPriceBrutto = 0, gapSeat } of seatReservations) {
    sum += gapSeat ? 0 : executedPriceBrutto;
  }
  return sum;
}
