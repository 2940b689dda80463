import type { OrderItem, PerformanceId } from '@app/core/records';

const HOUR_MS = 3_600_000;

/**
 * The performances whose tickets may be needed at the door now: from four hours before the start to the end. Those that
 * the user has been led to already don't count.
 */
export function findImminentPerformances(
  orders: readonly OrderItem[],
  now: number,
  known: ReadonlySet<PerformanceId> = new Set(),
): PerformanceId[] {
  return orders.flatMap(({ eventItem: { selectedPerformance } }) => {
    if (!selectedPerformance || known.has(selectedPerformance.id)) return [];
    const { id, date, durationInMs } = selectedPerformance;
    const start = Date.parse(date);
    const end = start + (durationInMs || 2 * HOUR_MS);
    return start - 4 * HOUR_MS <= now && now < end ? [id] : [];
  });
}
