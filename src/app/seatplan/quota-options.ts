import type { Performance, Quota, QuotaId } from '@app/core/records';
import { NO_QUOTA, SeatState } from '@app/core/records';

/** The quotas of a performance that still have seats. Of a quota that the date says nothing about, that is assumed. */
export function availableQuotas(quotas: readonly Quota[], performance?: Performance): Quota[] {
  if (!performance) return [];
  const soldOut = performance.quotaSeatStates?.filter(({ seatState }) => seatState === SeatState.FULL);
  return quotas.filter(({ id }) => !soldOut?.some(({ quotaId }) => quotaId === id));
}

export const hasRegularSeats = (performance?: Performance): boolean =>
  performance?.nonQuotaSeatState !== SeatState.FULL;

/** Whether somebody can switch from the chosen quota, or from the regular seats, to others that are left. */
export const hasOtherSeats = (
  quotas: readonly Quota[],
  performance?: Performance,
  chosenId: QuotaId = NO_QUOTA,
): boolean =>
  availableQuotas(quotas, performance).some(({ id }) => id !== chosenId) ||
  (!!performance && chosenId !== NO_QUOTA && hasRegularSeats(performance));
