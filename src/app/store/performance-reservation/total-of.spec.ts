/*
 * Checks two amounts from the same row: what a reservation costs, and what is left of it for
 * credits once the fees are taken off. The rows vary what the given sum stands for, how a fee
 * relates to its price, and whether the seats or the bill name the fees.
 */
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { CartLineItem, SeatReservation } from '@app/core/records';
import { ticketAmountOf, totalOf } from './total-of';

const onTop = { executedPriceBrutto: 49.1, fee: 1.5, feeInclusive: false };
const included = { executedPriceBrutto: 20, fee: 1.5, feeInclusive: true };

// Two seats at 49.10 make 98.20. A sum of 98.20 equals that, so both fees are added: 101.20. A sum
// of 80 differs and stays, and less 3 of fees it leaves 77. Where seats and bill both name 3, it
// is taken off once: 70.60 - 3 = 67.60.
it.each([
  { sum: 98.2, seats: [onTop, onTop], total: 101.2, tickets: 98.2, why: 'the prices alone' },
  { sum: 101.2, seats: [onTop, onTop], total: 101.2, tickets: 98.2, why: 'prices and fees' },
  { sum: 80, seats: [onTop, onTop], total: 80, tickets: 77, why: 'a discount on all tickets together' },
  { sum: 69.1, seats: [onTop, included], total: 70.6, tickets: 67.6, why: 'a price that contains its fee' },
  {
    sum: 49.1,
    seats: [onTop, { ...onTop, gapSeat: true }],
    total: 50.6,
    tickets: 49.1,
    why: 'no seat that stays free',
  },
  { sum: undefined, seats: [onTop, included], total: 70.6, tickets: 67.6, why: 'an answer without one' },
  {
    sum: 20,
    seats: [{ executedPriceBrutto: 20 }],
    bill: [1.2, 0.3],
    total: 20,
    tickets: 18.5,
    why: 'a bill with fees',
  },
  {
    sum: 70.6,
    seats: [onTop, included],
    bill: [3],
    total: 70.6,
    tickets: 67.6,
    why: 'fees that are named twice',
  },
  {
    sum: 20,
    seats: [included, { ...included, executedPriceBrutto: 0 }],
    total: 20,
    tickets: 18.5,
    why: 'a free ticket',
  },
  { sum: undefined, seats: [], total: 0, tickets: 0, why: 'nothing' },
])('asks $total, $tickets without fees, where the sum of $sum stands for $why', (row) => {
  const { sum: executedPriceBrutto, seats, bill = [], total, tickets } = row;
  const seatReservations = List(seats as SeatReservation[]);
  // Each value becomes a line item of its own, so the fees have to be summed across items: 1.2 +
  // 0.3 = 1.5, and 20 - 1.5 = 18.5.
  const lineItems = bill.map((value) => ({ fees: [{ value, inclusive: true }] }) as CartLineItem);
  expect(totalOf({ seatReservations, executedPriceBrutto })).toBe(total);
  expect(ticketAmountOf({ seatReservations, executedPriceBrutto, lineItems })).toBe(tickets);
});
