import { trace } from '../../images/shapes.ts';
import type { Block, Bow } from './hall.ts';

/** A seat's radius on the plan. The app draws the seat a little less than twice as wide. */
export const RADIUS = 10;
/** The room that a seat takes in its row. */
export const SEAT_WIDTH = 23;
export const ROW_DEPTH = 27;

export type Point = [x: number, y: number];

const toTenths = (length: number) => Math.round(length * 10) / 10;

/** Finds places on rows that bend alike. `depth` counts rows behind the first one. */
export function bowOf({ radius, bend = Infinity }: Bow, [left, top]: Point = [0, 0]) {
  const onArc = (place: number) => Math.max(-bend, Math.min(bend, place));
  const radiusAt = (depth: number) => radius * SEAT_WIDTH + depth * ROW_DEPTH;
  /** How much wider the arc is than that of the first row. */
  const growth = (depth: number) => radiusAt(depth) / radiusAt(0);

  function pointAt(place: number, depth: number): Point {
    const angle = onArc(place) / radius;
    const straight = (place - onArc(place)) * SEAT_WIDTH;
    return [
      toTenths(left + Math.sin(angle) * radiusAt(depth) + Math.cos(angle) * straight),
      toTenths(top + Math.cos(angle) * radiusAt(depth) - Math.sin(angle) * straight),
    ];
  }

  /** The seats of a row, as many as fit into it between two places of the first row. */
  function seatsBetween([from, to]: Block, depth: number): Point[] {
    const distance = (place: number) => place + onArc(place) * (growth(depth) - 1);
    const placeAt = (length: number) => {
      const bent = onArc(length / growth(depth));
      return bent + (length - bent * growth(depth));
    };
    const start = distance(from);
    const room = distance(to) - start;
    const count = Math.floor(room + 0.01);
    return Array.from({ length: count }, (_, index) =>
      pointAt(placeAt(start + (room * (index + 0.5)) / count), depth),
    );
  }

  /** Path data along a row. It begins with the given command. */
  function along(command: 'M' | 'L', from: number, to: number, depth: number): string {
    const [arcStart, arcEnd] = [onArc(from), onArc(to)];
    const point = (place: number) => trace`${pointAt(place, depth)[0]} ${pointAt(place, depth)[1]}`;
    if (arcStart === arcEnd) return `${command}${point(from)}L${point(to)}`;
    const r = radiusAt(depth);
    const arc = trace`A${r} ${r} 0 0 ${from < to ? 0 : 1} ` + point(arcEnd);
    return `${command}${point(from)}L${point(arcStart)}${arc}L${point(to)}`;
  }

  /** The floor under some rows. */
  const area = ([from, to]: Block, front: number, back: number) =>
    `${along('M', from, to, front)}${along('L', to, from, back)}Z`;

  /** Wider by some seats at each end. */
  const widen = ([from, to]: Block, seats: number, depth: number): Block => [
    from - seats / growth(depth),
    to + seats / growth(depth),
  ];

  return { pointAt, seatsBetween, area, widen };
}
