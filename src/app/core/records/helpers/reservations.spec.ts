/*
 * Checks that the arrays in a reservation answer come out as Immutable lists, and that a combined
 * key splits into a numeric event id and a textual performance id.
 */
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { PerformanceReservation, SeatReservation } from '../../records';
import { parseEventPerformanceKey, toImmutableReservationState } from './reservations';

it('turns the lists of an answer into immutable ones, absent ones included', () => {
  const reservation = (...seats: string[]) =>
    ({
      performanceId: 345,
      seatReservations: seats.map((externalId) => ({ externalId })),
    }) as PerformanceReservation<SeatReservation[]>;

  const state = toImmutableReservationState({
    selected: reservation('a', 'b'),
    alternatives: [reservation('c')],
  });
  // The cast lets through an answer without `alternatives` and `seatReservations`;
  // `List(undefined)` is an empty list, so code that maps over either needs no check.
  const withoutLists = toImmutableReservationState({ previous: { performanceId: 345 } } as never);

  expect(state.selected?.seatReservations.map((seat) => seat.externalId)).toEqual(List(['a', 'b']));
  expect(state.alternatives.first()?.seatReservations.map((seat) => seat.externalId)).toEqual(List(['c']));
  // A reservation that is absent is skipped, and its key must not appear.
  expect(state).not.toHaveProperty('previous');
  expect(withoutLists).toMatchObject({ previous: { seatReservations: List() }, alternatives: List() });
});

it('reads event and performance from their common key', () => {
  expect(parseEventPerformanceKey('12_345')).toEqual({ eventId: 12, performanceId: '345' });
});
