import type { OrderItem } from '@app/core/records';
import { uniqueBy } from '@app/core/records';

/** Adds a page to a list of orders: what comes next stands first, in the archive what was last. */
export function mergeOrderLists(
  held: readonly OrderItem[],
  fetched: readonly OrderItem[],
  isArchive: boolean,
): OrderItem[] {
  const direction = isArchive ? -1 : 1;
  return uniqueBy([...held, ...fetched], 'id').sort((a, b) => direction * (startOf(a) - startOf(b)));
}

function startOf({ eventItem }: OrderItem): number {
  return Date.parse(eventItem.selectedPerformance?.date ?? '') || 0;
}
