import type { OrderItem } from '@app/core/records';

/** Whether no ticket of an order is valid any more. An order that came without a list of tickets counts as valid. */
export function isCancelled({ tickets }: Partial<OrderItem>): boolean {
  return tickets?.every(({ cancelled }) => cancelled) ?? false;
}
