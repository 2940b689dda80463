import type { List, OrderedMap } from 'immutable';
import type { SeatplanSector, SectorId } from '@app/core/records';
import { MAX_SECTORS } from '@app/core/records';
import { allHaveReservations } from './all-have-reservations';

/** Which sectors make room for another one: the longest on show first. A sector with the user's seats always stays. */
export function sectorsToHide(
  visible: List<SectorId>,
  sectors: OrderedMap<SectorId, SeatplanSector>,
): SectorId[] {
  if (visible.size < MAX_SECTORS || allHaveReservations(sectors)) return [];
  return visible
    .filter((id) => !sectors.get(id)?.reservations.length)
    .take(visible.size - MAX_SECTORS + 1)
    .toArray();
}
