import type { OrderItem, Performance } from '@app/core/records';

/** In milliseconds. Tickets count as valid for two hours where the organiser says nothing else. */
export const durationOf = ({ durationInMs }: Pick<Performance, 'durationInMs'>): number =>
  durationInMs || 7_200_000;

/** NaN for an event without a date, and for an order that a lottery's entry only names. */
export const startOf = ({ eventItem }: Partial<OrderItem>): number =>
  Date.parse(eventItem?.selectedPerformance?.date ?? '');

export const endOf = (orderItem: Pick<OrderItem, 'eventItem'>): number =>
  startOf(orderItem) + durationOf(orderItem.eventItem.selectedPerformance ?? {});

export const isRunning = (orderItem: OrderItem): boolean =>
  startOf(orderItem) <= Date.now() && Date.now() < endOf(orderItem);
