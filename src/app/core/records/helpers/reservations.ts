import { List } from 'immutable';
import type { EventItem } from '../event';
import type { EventId, PerformanceId } from '../ids';
import type {
  PerformanceReservation,
  PerformanceReservationResponse,
  PerformanceReservationState,
} from '../reservation';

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

/** Whether single tickets can be removed: not where parties sit apart in blocks of one size. */
export const losesSingleTickets = ({ seatGapConfiguration }: Partial<PerformanceReservation> = {}): boolean =>
  !seatGapConfiguration || !!seatGapConfiguration.userDecidesTicketAmount;

/** The key under which a list keeps an event and the date that it shows, such as "12_345". */
export function toEventPerformanceKey({ id, selectedPerformance }: EventItem): string {
  return `${id}_${selectedPerformance?.id}`;
}

export function parseEventPerformanceKey(key: string): { eventId: EventId; performanceId: PerformanceId } {
  const [eventId, ...performanceId] = key.split('_');
  return { eventId: Number(eventId), performanceId: performanceId.join('_') };
}
