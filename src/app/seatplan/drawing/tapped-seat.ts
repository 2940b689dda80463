import type { SeatId } from '@app/core/records';
import { SEAT, TAKEN_SEAT } from './plan-elements';

/** In pixels. Seats are small and stand apart, and a finger hides what it taps. */
const NEAR = 5;
const AROUND = [0, 1, 2, 3, 4, 5, 6, 7].map((eighth) => (eighth / 4) * Math.PI);

/** The shape of the tapped seat, or of the nearest one that was missed by a few pixels, even if it is occupied. */
export function tappedShape({ target, clientX, clientY }: MouseEvent): Element | undefined {
  if (isSeat(target as Element)) return target as Element;
  const distanceTo = (shape: Element) => {
    const { x, y, width, height } = shape.getBoundingClientRect();
    return Math.hypot(x + width / 2 - clientX, y + height / 2 - clientY);
  };
  return AROUND.map((angle) =>
    document.elementFromPoint(clientX + NEAR * Math.cos(angle), clientY + NEAR * Math.sin(angle)),
  )
    .filter(isSeat)
    .sort((a, b) => distanceTo(a) - distanceTo(b))[0];
}

/** Undefined for a seat that can't be taken. */
export const seatIdOf = (shape?: Element): SeatId | undefined =>
  shape?.id.startsWith(SEAT) ? shape.id.slice(SEAT.length) : undefined;

const isSeat = (element: Element | null): element is Element =>
  !!element && (element.id.startsWith(SEAT) || element.id.startsWith(TAKEN_SEAT));
