import { expect, it } from 'vitest';
import type { OrderItem } from '@app/core/records';
import { mergeOrderLists } from './merge-order-lists';

it('keeps what is held, and sorts by date: upwards, in the archive downwards', () => {
  const order = (id: number, date: string) =>
    ({ id, eventItem: { selectedPerformance: { date } } }) as OrderItem;
  const held = [order(2, '2025-06-08T19:30:00+02:00')];
  const fetched = [
    order(1, '2025-06-09T19:30:00+02:00'),
    order(2, '2025-06-30T19:30:00+02:00'),
    order(3, '2025-06-07T19:30:00+02:00'),
  ];

  const current = mergeOrderLists(held, fetched, false);

  expect(current.map(({ id }) => id)).toEqual([3, 2, 1]);
  expect(current[1]).toBe(held[0]);
  expect(mergeOrderLists(held, fetched, true).map(({ id }) => id)).toEqual([1, 2, 3]);
});
