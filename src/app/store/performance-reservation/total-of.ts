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
