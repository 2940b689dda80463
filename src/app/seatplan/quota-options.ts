import type { Performance, Quota } from '@app/core/records';
import { SeatState } from '@app/core/records';

/** The quotas of a performance that still have seats. Of a quota that the date says nothing about, that is assumed. */
export function availableQuotas(quotas: readonly Quota[], performance?: Performance): Quota[] {
  if (!performance) return [];
  const soldOut = performance.quotaSeatStates?.filter(({ seatState }) => seatState === SeatState.FULL);
  return quotas.filter(({ id }) => !soldOut?.some(({ quotaId }) => quotaId === id));
}

export const hasRegularSeats = (performance?: Performance): boolean =>
  performance?.nonQuotaSeatState !== SeatState.FULL;
