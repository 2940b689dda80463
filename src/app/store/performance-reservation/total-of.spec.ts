import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { SeatReservation } from '@app/core/records';
import { totalOf } from './total-of';

const onTop = { executedPriceBrutto: 49.1, fee: 1.5, feeInclusive: false };
const included = { executedPriceBrutto: 20, fee: 1.5, feeInclusive: true };

it.each([
  { sum: 98.2, seats: [onTop, onTop], total: 101.2, why: 'the prices alone' },
  { sum: 101.2, seats: [onTop, onTop], total: 101.2, why: 'prices and fees' },
  { sum: 80, seats: [onTop, onTop], total: 80, why: 'a discount on all tickets together' },
  { sum: 69.1, seats: [onTop, included], total: 70.6, why: 'a price that contains its fee' },
  { sum: 49.1, seats: [onTop, { ...onTop, gapSeat: true }], total: 50.6, why: 'no seat that stays free' },
  { sum: undefined, seats: [onTop, included], total: 70.6, why: 'an answer without one' },
  { sum: undefined, seats: [], total: 0, why: 'nothing' },
])('asks $total where the sum of $sum stands for $why', ({ sum: executedPriceBrutto, seats, total }) => {
  const seatReservations = List(seats as SeatReservation[]);
  expect(totalOf({ seatReservations, executedPriceBrutto })).toBe(total);
});
