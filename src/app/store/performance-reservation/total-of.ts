import type { PerformanceReservation } from '@app/core/records';
import { roundToCents, withFee } from '@app/core/records';
import { sumExecutedPrices } from './sum-executed-prices';

/**
 * What the tickets cost together. Some back ends sum up their prices alone, without the fees on top. Any other sum stays, as
 * a discount may apply to all of them at once.
 */
export function totalOf({
  seatReservations,
  executedPriceBrutto,
}: Pick<PerformanceReservation, 'seatReservations' | 'executedPriceBrutto'>): number {
  const prices = sumExecutedPrices(seatReservations);
  const sum = executedPriceBrutto ?? prices;
  if (roundToCents(sum - prices)) return sum;
  const withFees = seatReservations.map((seat) => ({
    ...seat,
    executedPriceBrutto: withFee(seat.executedPriceBrutto ?? 0, seat),
  }));
  return roundToCents(sumExecutedPrices(withFees));
}

/** What credits may pay: the total without its fees. The seats name these, or the bill does. */
export function ticketAmountOf(
  reservation?: Pick<PerformanceReservation, 'seatReservations' | 'executedPriceBrutto' | 'lineItems'>,
): number | undefined {
  if (!reservation) return undefined;
  const { seatReservations, lineItems = [] } = reservation;
  const feesOfSeats = seatReservations.map(
    ({ executedPriceBrutto: price = 0, fee = 0, feeInclusive, gapSeat }) => ({
      // A free ticket may still name the fee that its regular price contains.
      executedPriceBrutto: feeInclusive ? Math.min(fee, price) : fee,
      gapSeat,
    }),
  );
  const feesOfBill = lineItems
    .flatMap(({ fees = [] }) => fees)
    .map(({ value }) => ({ executedPriceBrutto: value }));
  const fees = Math.max(sumExecutedPrices(feesOfSeats), sumExecutedPrices(feesOfBill));
  return roundToCents(Math.max(0, totalOf(reservation) - fees));
}
