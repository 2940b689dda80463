import type { SeatReservation } from '@app/core/records';

type Marked = Pick<SeatReservation, 'externalId' | 'gapSeat'>;

/**
 * The seats that lose their mark on the plan, and those that get one. A seat that becomes a gap seat, or ceases to be one,
 * does both.
 */
export function changedMarks<Reservation extends Marked>(
  previous: Iterable<Reservation>,
  current: Iterable<Reservation>,
) {
  const [before, now] = [[...previous], [...current]];
  const isMissingIn = (list: Reservation[]) => {
    const marks = new Map(list.map(({ externalId, gapSeat = false }) => [externalId, gapSeat]));
    return ({ externalId, gapSeat = false }: Reservation) => marks.get(externalId) !== gapSeat;
  };
  return { lost: before.filter(isMissingIn(now)), gained: now.filter(isMissingIn(before)) };
}
