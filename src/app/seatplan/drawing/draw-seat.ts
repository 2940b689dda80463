import type { Seat, SeatDrawOptions, SeatId } from '@app/core/records';
import { SeatStatus } from '@app/core/records';
import { copy, SEAT, svgElement, TAKEN_SEAT } from './plan-elements';

const TAKEN_COLOR = 'var(--qz-text-seatplan, lightgrey)';

export const canBeTaken = ({ status }: Seat) => status === SeatStatus.FREE || status === SeatStatus.RESERVED;

/**
 * Draws a seat as a circle or an icon, or as the two lines of a cross where it can't be taken. What all seats have in
 * common is copied: with thousands of them, that is quicker than setting it for each.
 */
export function seatPen(options: SeatDrawOptions) {
  const { radius, xOffset, yOffset } = options;
  const r = radius / 1.5;
  const circle = svgElement('circle', { class: 'cursor-pointer', r, 'stroke-width': radius / 2 });
  // A tap between the two lines is one on the cross.
  const line = svgElement('line', {
    stroke: TAKEN_COLOR,
    'stroke-width': 0.8,
    'pointer-events': 'bounding-box',
  });

  return (seat: Seat, color: string, icon?: string): SVGElement[] => {
    const { id } = seat;
    const cx = seat.posX + xOffset;
    const cy = seat.posY + yOffset;
    if (!canBeTaken(seat)) {
      const [x1, x2, top, bottom] = [cx + r, cx - r, cy - r, cy + r];
      return [
        copy(line, { id: `${TAKEN_SEAT}${id}_1`, x1, y1: bottom, x2, y2: top }),
        copy(line, { id: `${TAKEN_SEAT}${id}_2`, x1, y1: top, x2, y2: bottom }),
      ];
    }
    return seat.specialSeatType
      ? [svgElement('image', { id: SEAT + id, href: icon, ...iconBox(seat, options) })]
      : [copy(circle, { id: SEAT + id, cx, cy, fill: color, stroke: color })];
  };
}

/** Icons stand where the seat is, without the offsets of all other marks. */
export const iconBox = ({ posX, posY }: Seat, { radius }: SeatDrawOptions) => ({
  x: posX - radius,
  y: posY - radius,
  width: 2 * radius,
  height: 2 * radius,
});

/** What a `seatPen` has drawn. */
export function findShapes(plan: SVGSVGElement, id: SeatId): SVGElement[] {
  return [SEAT + id, `${TAKEN_SEAT}${id}_1`, `${TAKEN_SEAT}${id}_2`]
    .map((elementId) => plan.getElementById(elementId) as SVGElement | null)
    .filter((shape) => shape !== null);
}
