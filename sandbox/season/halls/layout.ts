import type { SeatId, SectorId, SpecialSeatType } from '../../../src/app/core/records/index.ts';
import type { Point } from './bow.ts';
import { bowOf, ROW_DEPTH, SEAT_WIDTH } from './bow.ts';
import type { Hall, Level, Sector } from './hall.ts';

/** A seat of a hall, whatever is played there. */
export interface Place {
  /** Its sector, and two digits each for its row and its number: 10203 is the third seat of the second row. */
  id: SeatId;
  sectorId: SectorId;
  sector: Sector;
  row: string;
  number: number;
  category: number;
  special?: SpecialSeatType;
  point: Point;
}

export interface LevelLayout {
  level: Level;
  width: number;
  height: number;
  /** The point at which the first row looks. */
  origin: Point;
  sectors: { id: SectorId; sector: Sector }[];
  /** Seats side by side in one row, without a gangway between them. */
  runs: Place[][];
}

const MARGIN = 26;
const known = new WeakMap<Hall, LevelLayout[]>();

/** Where every seat stands. */
export function layoutOf(hall: Hall): LevelLayout[] {
  const layout = known.get(hall) ?? layOut(hall);
  known.set(hall, layout);
  return layout;
}

function layOut({ levels }: Hall): LevelLayout[] {
  let sectorId = 0;
  return levels.map((level) => {
    const sectors = level.sectors.map((sector) => ({ id: ++sectorId, sector }));
    const seatsAround = (origin: Point) =>
      sectors.flatMap(({ id, sector }) => placesOf(id, sector, level, origin));
    const points = seatsAround([0, 0])
      .flat()
      .map(({ point }) => point);
    const half = Math.max(...points.map(([x]) => Math.abs(x)), (level.stage.width / 2) * SEAT_WIDTH);
    const top = Math.min(...points.map(([, y]) => y - SEAT_WIDTH), stageEdges(level).back);
    const bottom = Math.max(...points.map(([, y]) => y));
    const origin: Point = [half + SEAT_WIDTH + MARGIN, MARGIN - top];
    return {
      level,
      width: Math.round(origin[0] * 2),
      height: Math.round(bottom - top + ROW_DEPTH + MARGIN * 2),
      origin,
      sectors,
      runs: seatsAround(origin),
    };
  });
}

/** How far below the point at which the rows look the stage begins and ends. */
export function stageEdges({ radius, stage }: Level) {
  const front = radius * SEAT_WIDTH - (stage.ahead ?? 1.6) * ROW_DEPTH;
  return { back: front - stage.depth * ROW_DEPTH, front };
}

/** The place of a row's letter among the house's prices: 0 for "A". */
export const categoryOf = (letter: string) => letter.charCodeAt(0) - 'A'.charCodeAt(0);

function placesOf(sectorId: SectorId, sector: Sector, level: Level, origin: Point): Place[][] {
  const { rows, behind = 0, blocks, rowTicketLabelType } = sector;
  const bow = bowOf(level, origin);
  const numbers = new Map<string, number>();
  return [...rows].flatMap((letter, index) =>
    blocks.map((block, blockIndex) => {
      const row = String((rowTicketLabelType === 'BOX' ? blockIndex : index) + 1);
      return bow.seatsBetween(block, behind + index).map((point) => {
        const number = (numbers.get(row) ?? 0) + 1;
        numbers.set(row, number);
        return {
          id: String(sectorId * 10_000 + Number(row) * 100 + number),
          sectorId,
          sector,
          row,
          number,
          category: categoryOf(letter),
          special: sector.special?.[`${row}/${number}`],
          point,
        };
      });
    }),
  );
}
