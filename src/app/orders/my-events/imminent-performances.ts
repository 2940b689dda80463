import type { OrderItem, PerformanceId } from '@app/core/records';
import { endOf, startOf } from '@app/store/orders/order-times';

const FOUR_HOURS_MS = 4 * 3_600_000;

/**
 * The performances whose tickets may be needed at the door now: from four hours before the start to the end. Those that
 * the user has been led to already don't count.
 */
export function findImminentPerformances(
  orders: readonly OrderItem[],
  now: number,
  known: ReadonlySet<PerformanceId> = new Set(),
): PerformanceId[] {
  return orders
    .filter((orderItem) => startOf(orderItem) - FOUR_HOURS_MS <= now && now < endOf(orderItem))
    .map(({ eventItem }) => eventItem.selectedPerformance!.id)
    .filter((id) => !known.has(id));
}
