import { trace } from '../../images/shapes.ts';
import { loadTypeface } from '../../images/typeface.ts';
import type { Point } from './bow.ts';
import { bowOf, SEAT_WIDTH } from './bow.ts';
import type { LevelLayout, Place } from './layout.ts';
import { categoryOf, stageEdges } from './layout.ts';

const typeface = loadTypeface(800);

/** How the app finds the parts of a sector whose seats come later. */
const partOf = (sectorId: number, type: 'sectorFull' | 'category') =>
  `data-type="${type}" data-sectionid="${sectorId}"`;

/**
 * Everything but the seats, in the colour of the page's text: it suits a light page and a dark one. The colours are
 * those of the price categories, for a hall that shows its sectors first.
 */
export function drawLevel(layout: LevelLayout, colours?: string[]): string {
  const { width, height, runs } = layout;
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">` +
    '<g fill="currentColor" stroke="currentColor" stroke-width="16" stroke-linejoin="round" opacity=".07">' +
    `${drawFloors(layout, !!colours)}</g>${drawStage(layout)}` +
    '<g fill="currentColor" fill-opacity=".7" font-size="12" text-anchor="middle">' +
    `${runs.map(labelRow).join('')}${labelBoxes(layout)}</g>` +
    `${colours ? drawCategories(layout, colours) : ''}</svg>`
  );
}

function drawFloors({ level, origin, sectors }: LevelLayout, isLayered: boolean): string {
  const bow = bowOf(level, origin);
  return sectors
    .flatMap(({ id, sector: { rows, behind = 0, blocks } }) =>
      blocks.map((block) => {
        const area = bow.area(block, behind - 0.25, behind + rows.length - 0.75);
        return `<path ${isLayered ? partOf(id, 'sectorFull') : ''} d="${area}"/>`;
      }),
    )
    .join('');
}

/**
 * Each sector's name, on the colours of its rows. They make way for the seats, and until then cover the rows' numbers,
 * which are too small to read.
 */
function drawCategories({ level, origin, sectors }: LevelLayout, colours: string[]): string {
  const bow = bowOf(level, origin);
  const size = 120;
  return sectors
    .map(({ id, sector: { mark = '', rows, behind = 0, blocks } }) => {
      const [from, to] = bow.widen(blocks[0], 1.1, behind);
      const draw = (fill: string, data: string) =>
        `<path ${partOf(id, 'category')} fill="${fill}" d="${data}"/>`;
      const areas = [...rows.matchAll(/(.)\1*/g)].map(({ 0: alike, 1: letter, index }) => {
        const front = behind + index - 0.5;
        return draw(colours[categoryOf(letter)], bow.area([from, to], front, front + alike.length));
      });
      const [x, y] = bow.pointAt((from + to) / 2, behind + rows.length / 2 - 0.5);
      const name = typeface.outline(mark, x - typeface.width(mark, size) / 2, y + size * 0.35, size);
      return `<g>${areas.join('')}${draw('#fff', name)}</g>`;
    })
    .join('');
}

function drawStage({ level, origin: [x, y], width }: LevelLayout): string {
  const edges = stageEdges(level);
  const [back, front] = [y + edges.back, y + edges.front];
  const half = (level.stage.width / 2) * SEAT_WIDTH;
  const curve = half / 5;
  const backCurve = level.stage.isSurrounded ? curve : 0;
  const outline =
    trace`M${x - half} ${back + backCurve}Q${x} ${back - backCurve} ${x + half} ${back + backCurve}` +
    trace`V${front - curve}Q${x} ${front + curve} ${x - half} ${front - curve}Z`;
  // As large on the screen in each house.
  const size = width / 26;
  return (
    '<path fill="currentColor" stroke="currentColor" stroke-width="12" stroke-linejoin="round" opacity=".16" ' +
    `d="${outline}"/><text data-stage="text" fill="currentColor" font-weight="600" text-anchor="middle" ` +
    trace`font-size="${size}" x="${x}" y="${(back + front) / 2 + size * 0.35}">Bühne</text>`
  );
}

/** Writes a row's name in the gangway at its left end, and at the right end of the last block. */
function labelRow(run: Place[], index: number, runs: Place[][]): string {
  const [first, second] = run;
  if (first.sector.rowTicketLabelType === 'BOX') return '';
  const next = runs[index + 1]?.[0];
  const isLast = next?.sector !== first.sector || next.row !== first.row;
  return [[first, second], ...(isLast ? [run.slice(-2).reverse()] : [])]
    .map(([outer, inner]) => {
      const [x, y] = [0, 1].map((axis) => outer.point[axis] * 2.25 - inner.point[axis] * 1.25);
      return label([x, y], outer.row);
    })
    .join('');
}

/** Writes the number of each box behind its back wall. */
function labelBoxes({ level, origin, sectors }: LevelLayout): string {
  const bow = bowOf(level, origin);
  return sectors
    .filter(({ sector }) => sector.rowTicketLabelType === 'BOX')
    .flatMap(({ sector: { rows, behind = 0, blocks } }) =>
      blocks.map(([from, to], index) =>
        label(bow.pointAt((from + to) / 2, behind + rows.length), String(index + 1)),
      ),
    )
    .join('');
}

const label = ([x, y]: Point, text: string) => trace`<text x="${x}" y="${y + 4.2}">` + `${text}</text>`;
