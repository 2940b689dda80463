/*
 * Replays short sequences of actions through the reducer and checks what is left of one
 * performance's reservation. Small builders make seats, reservations and actions with just the
 * values a rule depends on, and `after` folds the actions into a flat summary. A row of the table
 * gives a rule, the steps that lead to it and the part of the summary that proves it. Since each
 * row starts from the initial state, no row depends on another.
 */
import type { Action } from '@ngrx/store';
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type {
  PerformanceReservation,
  PerformanceReservationState,
  QuotaId,
  SeatReservation,
} from '@app/core/records';
import { PerformanceReservationActions as actions } from './performance-reservation.actions';
import {
  initialPerformanceReservationState,
  performanceReservationReducer,
} from './performance-reservation.reducer';

const performanceId = '12';

const seat = (externalId: string, executedPriceBrutto?: number, more: Partial<SeatReservation> = {}) =>
  ({ externalId, executedPriceBrutto, currency: 'EUR', ...more }) as SeatReservation;
/**
 * Has a promotion, a contact and a holder together, so a row can take away the promotion and see
 * whether the other two go with it.
 */
const named = seat('1', 10, {
  promotionId: 4,
  contact: { id: 3 },
  assignedUser: { userEmail: 'mika@inselpost.example' },
});
const reservation = (seats: SeatReservation[], quotaId?: QuotaId) =>
  ({ performanceId: 12, seatReservations: List(seats), quotaId }) as PerformanceReservation;
/**
 * The same `uuid` as in `simulate` makes the reducer accept this as the answer; another one makes
 * it stale.
 */
const answer = (uuid: string, ...seats: SeatReservation[]): PerformanceReservationState => ({
  selected: reservation(seats),
  alternatives: List(),
  uuid,
});

/**
 * Puts a reservation into the store without a request before it, as `fetchSuccess` sets the entry
 * unconditionally. Rows use it as the starting point for changes of seats, which add nothing to an
 * empty store.
 */
const held = (seats: SeatReservation[], quotaId?: QuotaId) =>
  actions.fetchSuccess({
    performanceId,
    performanceReservation: { selected: reservation(seats, quotaId), alternatives: List() },
    checkForAlternatives: true,
  });
const add = (seatReservations: SeatReservation[], reset?: boolean) =>
  actions.addItem({ performanceId, seatReservations, reset });
const update = (seatReservation: SeatReservation) =>
  actions.updateItem({ performanceId, seatReservation, reserve: false, isBookable: false });
const remove = (seatId: string) =>
  actions.removeItem({ performanceId, seatId, reserve: false, isBookable: false });
const simulate = (uuid: string, ...seats: SeatReservation[]) =>
  actions.simulatePrice({
    performanceId,
    performanceReservation: reservation(seats),
    checkForAlternatives: true,
    uuid,
  });
const priced = (uuid: string, ...seats: SeatReservation[]) =>
  actions.simulatePriceSuccess({
    performanceId,
    performanceReservation: answer(uuid, ...seats),
    checkForAlternatives: true,
  });

const after = (...steps: Action[]) => {
  const state = steps.reduce(performanceReservationReducer, initialPerformanceReservationState);
  // Undefined without an entry, and so is what is read from it below. A row can thus expect
  // `seats: undefined` for a dropped reservation, whereas an empty list of seats would give an
  // empty string.
  const selected = state.reservations.get(performanceId)?.selected;
  const first = selected?.seatReservations.first();
  return {
    seats: selected?.seatReservations.map(({ externalId }) => externalId).join(' '),
    total: selected?.executedPriceBrutto,
    fetching: state.fetching,
    contact: first?.contact?.id,
    holder: first?.assignedUser?.userEmail,
  };
};

// The first row counts 10 + 5 + 0 + 0 = 15: seat 3 has no price yet and seat 4 is a gap seat,
// whose 7 is left out. Where two requests run, the store holds `b`, so the answer to `a` leaves
// both seats and `fetching` in place. A quota of -1 equals a missing one, while 7 against a
// missing one drops the entry.
it.each<{ rule: string; steps: Action[]; leads: Partial<ReturnType<typeof after>> }>([
  {
    rule: 'adds seats and their price, but none for a seat that only stays free',
    steps: [held([seat('1', 10)]), add([seat('2', 5), seat('3'), seat('4', 7, { gapSeat: true })])],
    leads: { seats: '1 2 3 4', total: 15 },
  },
  {
    rule: 'replaces the former block',
    steps: [held([seat('1', 10)]), add([seat('2', 5)], true)],
    leads: { seats: '2', total: 5 },
  },
  {
    rule: 'adds nothing to a missing reservation',
    steps: [add([seat('1', 10)])],
    leads: { seats: undefined },
  },
  {
    rule: 'removes the seat that is meant, and no other',
    steps: [held([seat('1', 10), seat('2', 5)]), remove('1'), remove('9')],
    leads: { seats: '2', total: 5 },
  },
  {
    rule: 'keeps the contact with the promotion',
    steps: [held([seat('1', 10, { contact: { id: 3 } })]), update(seat('1', 8, { promotionId: null }))],
    leads: { total: 8, contact: 3 },
  },
  {
    rule: 'drops the contact and the holder with the promotion that asked for them',
    steps: [held([named]), update({ ...named, executedPriceBrutto: 12, promotionId: null })],
    leads: { total: 12, contact: undefined, holder: undefined },
  },
  {
    rule: 'shows seats before their price has come',
    steps: [simulate('a', seat('1'))],
    leads: { seats: '1', fetching: true },
  },
  {
    rule: 'takes the answer to the latest request',
    steps: [simulate('a', seat('1')), simulate('b', seat('1'), seat('2')), priced('b', seat('1'), seat('2'))],
    leads: { seats: '1 2', fetching: false },
  },
  {
    rule: 'ignores the answer to an earlier one',
    steps: [simulate('a', seat('1')), simulate('b', seat('1'), seat('2')), priced('a', seat('1'))],
    leads: { seats: '1 2', fetching: true },
  },
  {
    rule: 'keeps the seats while the same quota is fetched',
    steps: [held([seat('1')]), actions.fetch({ performanceId, quotaId: -1 })],
    leads: { seats: '1', fetching: true },
  },
  {
    rule: 'drops the seats of another quota',
    steps: [held([seat('1')], 7), actions.fetch({ performanceId })],
    leads: { seats: undefined, fetching: true },
  },
  {
    rule: 'waits for nothing after a reset, as the answer will not count',
    steps: [simulate('a', seat('1')), actions.reset({ performanceId }), priced('a', seat('1'))],
    leads: { seats: undefined, fetching: false },
  },
])('$rule', ({ steps, leads }) => {
  // Compares just the keys a row names, so a row stays silent on what its rule does not touch. A
  // key given as undefined is still checked, as for the dropped contact.
  expect(after(...steps)).toMatchObject(leads);
});
