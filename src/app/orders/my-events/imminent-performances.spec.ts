/*
 * Checks to the minute when findImminentPerformances takes a performance in and drops it again.
 * Each row sets the clock for the same orders and names the ids it expects, in the sequence of the
 * orders.
 */
import { expect, it } from 'vitest';
import type { OrderItem, PerformanceId } from '@app/core/records';
import { findImminentPerformances } from './imminent-performances';

/**
 * Without minutes the duration stays undefined, and the rows then expect an end two hours after
 * the start: 21:30 for Tosca.
 */
const order = (id: string, date: string, minutes?: number) =>
  ({
    eventItem: { selectedPerformance: { id, date, durationInMs: minutes && minutes * 60_000 } },
  }) as OrderItem;

it.each<{ at: string; imminent: PerformanceId[]; known?: PerformanceId[] }>([
  { at: '15:29', imminent: [] },
  { at: '15:30', imminent: ['Tosca'] },
  { at: '15:30', known: ['Tosca'], imminent: [] },
  { at: '19:00', imminent: ['Tosca', 'Late night'] },
  { at: '19:00', known: ['Tosca'], imminent: ['Late night'] },
  { at: '21:29', imminent: ['Tosca', 'Late night'] },
  { at: '21:30', imminent: ['Late night'] },
  { at: '23:14', imminent: ['Late night'] },
  { at: '23:15', imminent: [] },
])('at $at the tickets for $imminent may be needed, after $known', ({ at, imminent, known }) => {
  // The last order has no performance, so it must drop out before its id is read.
  const orders = [
    order('Tosca', '2031-03-20T19:30:00+01:00'),
    order('Late night', '2031-03-20T20:45:00Z', 90),
    order('Next week', '2031-03-27T19:30:00+01:00'),
    { eventItem: {} } as OrderItem,
  ];
  // The late performance begins at 21:45 in the local time of the first.
  const now = Date.parse(`2031-03-20T${at}:00+01:00`);
  expect(findImminentPerformances(orders, now, new Set(known))).toEqual(imminent);
});
