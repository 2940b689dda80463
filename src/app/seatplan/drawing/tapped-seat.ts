import type { SeatId } from '@app/core/records';
import { SEAT } from './plan-elements';

/** In pixels. Seats are small and stand apart, and a finger hides what it taps. */
const NEAR = 5;
const AROUND = [0, 1, 2, 3, 4, 5, 6, 7].map((eighth) => (eighth / 4) * Math.PI);

/** The seat that was tapped, or missed by a few pixels. */
export function tappedSeat({ target, clientX, clientY }: MouseEvent): SeatId | undefined {
  let seatId = seatIdOf(target as Element);
  for (const angle of AROUND) {
    if (seatId !== undefined) break;
    const [x, y] = [clientX + NEAR * Math.cos(angle), clientY + NEAR * Math.sin(angle)];
    seatId = seatIdOf(document.elementFromPoint(x, y));
  }
  return seatId;
}

const seatIdOf = (element: Element | null): SeatId | undefined =>
  element?.id.startsWith(SEAT) ? element.id.slice(SEAT.length) : undefined;
