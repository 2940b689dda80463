import type { OrderItem } from '@app/core/records';
import { uniqueBy } from '@app/core/records';
import { startOf } from './order-times';

/**
 * Adds a page to a list of orders: what comes next stands first, in the archive what was last. The page is newer than
 * what is held, which may show a date that has been moved or a ticket that has been cancelled.
 */
export function mergeOrderLists(
  held: readonly OrderItem[],
  fetched: readonly OrderItem[],
  isArchive: boolean,
): OrderItem[] {
  const direction = isArchive ? -1 : 1;
  return uniqueBy([...fetched, ...held], 'id').sort((a, b) => {
    const [start, other] = [startOf(a), startOf(b)];
    // One without a date comes last in both.
    return Number(isNaN(start)) - Number(isNaN(other)) || direction * (start - other);
  });
}
