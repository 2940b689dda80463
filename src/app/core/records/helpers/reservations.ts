import { List } from 'immutable';
import type { EventId, PerformanceId } from '../ids';
import type { PerformanceReservationResponse, PerformanceReservationState } from '../reservation';

/** Turns the lists of a fresh answer into the store's immutable ones. Changes and returns the given record. */
export function toImmutableReservationState(
  response: PerformanceReservationResponse,
): PerformanceReservationState {
  const state = response as unknown as PerformanceReservationState;

  state.alternatives = List(state.alternatives);
  for (const reservation of [state.selected, state.previous, ...state.alternatives]) {
    if (reservation) {
      reservation.seatReservations = List(reservation.seatReservations);
    }
  }
  return state;
}

/** Reads the key under which a list keeps one performance of an event, such as "12_345". */
export function parseEventPerformanceKey(key: string): { eventId: EventId; performanceId: PerformanceId } {
  const [eventId, ...performanceId] = key.split('_');
  return { eventId: Number(eventId), performanceId: performanceId.join('_') };
}
