/*
 * Checks the pure functions that turn a tap on a seat, the loss of seats or a freshly loaded plan
 * into store actions. Nothing is dispatched: the returned actions are compared in full and in
 * order. Seats are written as strings of one-letter ids, so each case shows at a glance what is
 * held.
 */
import { List, Map, OrderedMap } from 'immutable';
import { expect, it } from 'vitest';
import type { PerformanceReservation, SeatplanSector, SeatReservation } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { giveBackLostSeats, restoreSeats, toggleSeat } from './seat-choice';

const performanceId = '7';
/**
 * Each character becomes a seat in sector 3, and an underscore stands for a gap seat. "ab_" is
 * thus two seats and a gap.
 */
const reserved = (seatIds: string, seatGapConfiguration?: object) =>
  ({
    seatReservations: List(
      [...seatIds].map((externalId) => ({ externalId, sectorId: 3, gapSeat: externalId === '_' })),
    ),
    seatGapConfiguration,
  }) as PerformanceReservation;
/**
 * With this rule a tap on a held seat moves the block instead of giving the seat back.
 */
const gapRule = { userDecidesTicketAmount: true };

const add = (seatId: string, options = {}) =>
  CartActions.addFromSeatplan({ performanceId, seatId, ...options });
/**
 * Seats go back without a new reservation request unless a case overrides it.
 */
const giveBack = (seatId: string, options = {}) =>
  CartActions.remove({ performanceId, seatId, reserve: false, isBookable: false, ...options });

const inPackage = { packageId: 5, packageItemId: 51 };

it.each([
  { why: 'takes the first seat', tap: {}, held: undefined, action: add('c') },
  {
    why: 'takes a special seat as the user wants it',
    tap: { specialSeatType: 'WHEELCHAIR' as const },
    held: reserved('a'),
    action: add('c', { specialSeatType: 'WHEELCHAIR' }),
  },
  { why: 'gives a seat back, also the last one', tap: {}, held: reserved('abc'), action: giveBack('c') },
  { why: 'takes no seat beyond the limit', tap: {}, held: reserved('abd'), action: undefined },
  {
    why: 'moves the block of a gap rule',
    tap: {},
    held: reserved('abcd', gapRule),
    action: add('c', { reset: true }),
  },
  { why: 'takes a seat of a package', tap: inPackage, held: reserved('a'), action: add('c', inPackage) },
  {
    why: 'gives a seat of a package back',
    tap: inPackage,
    held: reserved('c'),
    action: giveBack('c', { ...inPackage, performanceId: null }),
  },
])('$why', ({ tap, held, action }) => {
  // The limit is 3. With "abc" held, a tap on c gives it back; with "abd" held, c would be the
  // fourth seat and nothing happens. The gap rule still acts with four seats held, because the
  // block is replaced and doesn't grow.
  expect(toggleSeat({ performanceId, seatId: 'c', ...tap }, held, 3)).toEqual(action);
});

it.each([
  { held: reserved('abc'), lost: 'bcxyz', actions: [giveBack('b'), giveBack('c')] },
  { held: reserved('abc', gapRule), lost: 'xyz', actions: [] },
  { held: reserved('ab_', gapRule), lost: 'axyz', actions: [add('b', { reset: true })] },
  { held: reserved('_ab', gapRule), lost: '_', actions: [add('a', { reset: true })] },
  {
    held: reserved('ab_', gapRule),
    lost: 'ab',
    actions: [PerformanceReservationActions.removeAllSeats({ performanceId })],
  },
])('follows the loss of $lost with $actions', ({ held, lost, actions }) => {
  // The lost ids also name seats that aren't held, and these must not lead to actions.
  const isLost = ({ externalId }: SeatReservation) => lost.includes(externalId);
  // Without a gap rule each lost seat goes back alone. With one, the block is chosen anew from the
  // first seat left that isn't a gap: "ab_" without a starts again at b. If only the gap is left,
  // all seats are removed.
  expect(giveBackLostSeats({ performanceId }, held, isLost)).toEqual(actions);
});

it.each([
  { seatPlanType: 'SIMPLE' as const, sector: undefined, actions: [giveBack('b')] },
  {
    seatPlanType: 'LAYERED' as const,
    sector: { loaded: true },
    actions: [SeatplanActions.addReservationToSector({ seatId: 'a', sectorId: 3 }), giveBack('b')],
  },
  {
    seatPlanType: 'LAYERED' as const,
    sector: { loaded: false },
    actions: ['a', 'b'].map((seatId) => SeatplanActions.addReservationToSector({ seatId, sectorId: 3 })),
  },
  { seatPlanType: 'LAYERED' as const, sector: undefined, actions: [] },
])('ties seats to a $seatPlanType plan with the sector $sector', ({ seatPlanType, sector, actions }) => {
  // The plan knows seat a but not b.
  const plan = {
    seatPlanType,
    seats: Map({ a: {} }) as never,
    sectors: OrderedMap<number, SeatplanSector>(sector && [[3, sector as SeatplanSector]]),
  };
  // An unknown seat is given back only when the plan is complete enough to tell. While sector 3
  // isn't loaded, b may still turn up, so both seats are tied to the sector. Without the sector
  // nothing is done.
  expect(restoreSeats(performanceId, reserved('ab'), plan)).toEqual(actions);
});
