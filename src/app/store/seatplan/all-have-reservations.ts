import type { Collection } from 'immutable';
import type { SeatplanSector } from '@app/core/records';

/** Whether the user has seats in each of the sectors, so that none of them may be hidden. */
export function allHaveReservations(
  sectors: Collection<unknown, Pick<SeatplanSector, 'reservations'>>,
): boolean {
  return sectors.every(({ reservations }) => reservations.length > 0);
}
