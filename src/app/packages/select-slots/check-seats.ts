import type { PackageItemId, PackageReservationItem } from '@app/core/records';
import { ReservationErrorCode } from '@app/core/records';
import type { SlotStatus } from './slot';

const { CONNECTIONPROBLEM, NOTENOUGHSEATS, PERFORMANCENOTBOOKABLE } = ReservationErrorCode;
const { NO_SEATS_SELECTED, SEATS_NOT_AVAILABLE, RESERVED_MV } = ReservationErrorCode;

const MOST_REQUESTS = 4;

interface SeatCheck {
  statuses: Map<PackageItemId, SlotStatus>;
  /** How many requests for seats there have been in a row, with the one that is due now. 0 when none is. */
  requests: number;
}

/**
 * What each place of the package is waiting for, and whether the box office has to be asked: for seats, or whether the
 * organiser has confirmed them. A place that can't have any makes this pointless for all.
 */
export function checkSeats(
  items: PackageReservationItem[],
  { usesBestSeats, requests }: { usesBestSeats: boolean; requests: number },
): SeatCheck {
  const hasGivenUp = requests >= MOST_REQUESTS;
  const states = items.map((item) => (hasGivenUp ? 'blocked' : stateOf(item, usesBestSeats)));
  const isDue =
    !states.includes('blocked') && states.some((state) => state === 'generating' || state === 'reserving');
  return {
    statuses: new Map(
      items.map(({ packageItem, status }, index) => [
        packageItem.id,
        { isGenerating: states[index] === 'generating', isReserving: states[index] === 'reserving', status },
      ]),
    ),
    requests: isDue ? requests + 1 : 0,
  };
}

function stateOf(
  { seatsWithPrices, status }: PackageReservationItem,
  usesBestSeats: boolean,
): 'generating' | 'reserving' | 'blocked' | 'settled' {
  if (seatsWithPrices && status === RESERVED_MV) return 'reserving';
  switch (status) {
    case CONNECTIONPROBLEM:
    case NOTENOUGHSEATS:
    case PERFORMANCENOTBOOKABLE:
      return 'blocked';
    case NO_SEATS_SELECTED:
    case SEATS_NOT_AVAILABLE:
      return 'settled';
    default:
      return usesBestSeats && !seatsWithPrices?.length ? 'generating' : 'settled';
  }
}
