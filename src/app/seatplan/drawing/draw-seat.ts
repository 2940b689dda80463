import type { Seat, SeatDrawOptions, SeatId } from '@app/core/records';
import { SeatStatus } from '@app/core/records';
import { SEAT, svgElement, TAKEN_SEAT } from './plan-elements';

const TAKEN_COLOR = 'var(--qz-text-seatplan, lightgrey)';

export const canBeTaken = ({ status }: Seat) => status === SeatStatus.FREE || status === SeatStatus.RESERVED;

/** A circle or an icon, or the two lines of a cross where the seat can't be taken. */
export function drawSeat(seat: Seat, options: SeatDrawOptions, color: string, icon?: string): SVGElement[] {
  const { id, posX, posY, specialSeatType } = seat;
  const { radius, xOffset, yOffset } = options;
  const [cx, cy, r] = [posX + xOffset, posY + yOffset, radius / 1.5];
  if (!canBeTaken(seat)) {
    const line = { x1: cx + r, x2: cx - r, stroke: TAKEN_COLOR, 'stroke-width': 0.8 };
    return [
      svgElement('line', { id: `${TAKEN_SEAT}${id}_1`, y1: cy + r, y2: cy - r, ...line }),
      svgElement('line', { id: `${TAKEN_SEAT}${id}_2`, y1: cy - r, y2: cy + r, ...line }),
    ];
  }
  if (specialSeatType) return [svgElement('image', { id: SEAT + id, href: icon, ...iconBox(seat, options) })];
  const paint = { fill: color, stroke: color, 'stroke-width': radius / 2 };
  return [svgElement('circle', { id: SEAT + id, class: 'cursor-pointer', cx, cy, r, ...paint })];
}

/** Icons stand where the seat is, without the offsets of all other marks. */
export const iconBox = ({ posX, posY }: Seat, { radius }: SeatDrawOptions) => ({
  x: posX - radius,
  y: posY - radius,
  width: 2 * radius,
  height: 2 * radius,
});

/** What `drawSeat` has drawn. */
export function findShapes(plan: SVGSVGElement, id: SeatId): SVGElement[] {
  return [SEAT + id, `${TAKEN_SEAT}${id}_1`, `${TAKEN_SEAT}${id}_2`]
    .map((elementId) => plan.getElementById(elementId) as SVGElement | null)
    .filter((shape) => shape !== null);
}
