import { trace } from '../../images/shapes.ts';
import type { Block, Bow } from './hall.ts';

/** The plan's measure for its seats: the app draws them a little narrower than twice as wide. */
export const RADIUS = 10;
/** The room that a seat takes. */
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

  /** Between two places of the first row, as many seats as fit into this one. */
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

  /** Path data along a row, from one place to another; `command` says how to get to its beginning. */
  function along(command: 'M' | 'L', from: number, to: number, depth: number): string {
    const isBent = Math.abs(onArc(from) - onArc(to)) > 0;
    const stops = [onArc(from), onArc(to)].map((place) => pointAt(place, depth));
    const r = radiusAt(depth);
    const start = pointAt(from, depth);
    const end = pointAt(to, depth);
    const arc = isBent ? trace`A${r} ${r} 0 0 ${from < to ? 0 : 1} ${stops[1][0]} ${stops[1][1]}` : '';
    return (
      command +
      trace`${start[0]} ${start[1]}L${stops[0][0]} ${stops[0][1]}` +
      arc +
      trace`L${end[0]} ${end[1]}`
    );
  }

  /** The floor under some rows. */
  const area = ([from, to]: Block, front: number, back: number) =>
    `${along('M', from, to, front)}${along('L', to, from, back)}Z`;

  return { pointAt, seatsBetween, along, area };
}
