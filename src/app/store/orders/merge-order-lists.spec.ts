/*
 * Merges a page into a held list where order 2 is in both with different dates and order 4 has
 * none.
 */
import { expect, it } from 'vitest';
import type { OrderItem } from '@app/core/records';
import { mergeOrderLists } from './merge-order-lists';

it('takes what was fetched last, and sorts by date: upwards, in the archive downwards', () => {
  // Without a date there is no selectedPerformance either, so the start is NaN.
  const order = (id: number, date?: string) =>
    ({ id, eventItem: { selectedPerformance: date && { date } } }) as OrderItem;
  const held = [order(4), order(2, '2025-06-08T19:30:00+02:00'), order(5, '2025-06-10T19:30:00+02:00')];
  const fetched = [
    order(1, '2025-06-09T19:30:00+02:00'),
    order(2, '2025-06-30T19:30:00+02:00'),
    order(3, '2025-06-07T19:30:00+02:00'),
  ];

  const current = mergeOrderLists(held, fetched, false);

  // Order 2 stands after 5 because its fetched date, 30 June, has replaced 8 June.
  expect(current.map(({ id }) => id)).toEqual([3, 1, 5, 2, 4]);
  expect(current[3]).toBe(fetched[1]);
  // The dates run backwards, yet order 4 still comes last.
  expect(mergeOrderLists(held, fetched, true).map(({ id }) => id)).toEqual([2, 5, 1, 3, 4]);
});
