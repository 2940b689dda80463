import { loadTypeface } from '../../images/typeface.ts';
import { trace } from '../../images/shapes.ts';
import { inLanguage } from '../language.ts';
import type { Point } from './bow.ts';
import { bowOf, SEAT_WIDTH } from './bow.ts';
import type { LevelLayout, Place } from './layout.ts';
import { categoryOf, stageEdges } from './layout.ts';

const typeface = loadTypeface(800);

/**
 * Everything but the seats, in the colour of the page's text: it suits a light page and a dark one. Given the colours
 * of the categories, it marks the sectors of a hall whose seats come later.
 */
export function drawLevel(layout: LevelLayout, categories?: string[]): string {
  const { width, height, runs } = layout;
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">` +
    `<g fill="currentColor" stroke="currentColor" stroke-width="16" stroke-linejoin="round" opacity=".07">${drawFloors(layout)}</g>` +
    drawStage(layout) +
    `<g fill="currentColor" fill-opacity=".7" font-size="12" text-anchor="middle">${runs.map(labelRow).join('')}${labelBoxes(layout)}</g>` +
    (categories ? drawCategories(layout, categories) : '') +
    '</svg>'
  );
}

const drawFloors = ({ level, origin, sectors }: LevelLayout) =>
  sectors
    .flatMap(({ id, sector: { rows, behind = 0, blocks } }) =>
      blocks.map((block) => {
        const area = bowOf(level, origin).area(block, behind - 0.25, behind + rows.length - 0.75);
        return `<path data-type="sectorFull" data-sectionid="${id}" d="${area}"/>`;
      }),
    )
    .join('');

/** An area in the colour of each category, and the sector's name. They hide the rows' labels and make way for the seats. */
function drawCategories({ level, origin, sectors }: LevelLayout, colours: string[]): string {
  const bow = bowOf(level, origin);
  const draw = (id: number, fill: string, data: string) =>
    `<path data-type="category" data-sectionid="${id}" fill="${fill}" d="${data}"/>`;
  return sectors
    .map(({ id, sector: { name, rows, behind = 0, blocks } }) => {
      const block = bow.widen(blocks[0], 1.1, behind);
      const areas = [...rows.matchAll(/([A-Z])\1*/g)].map(({ 0: { length }, 1: letter, index }) =>
        draw(
          id,
          colours[categoryOf(letter)],
          bow.area(block, behind + index - 0.5, behind + index + length - 0.5),
        ),
      );
      const [x, y] = bow.pointAt((block[0] + block[1]) / 2, behind + rows.length / 2 - 0.5);
      const title = inLanguage(name, 'de').replace('Block ', '');
      const size = 120;
      const label = typeface.outline(title, x - typeface.width(title, size) / 2, y + size * 0.35, size);
      return `<g>${areas.join('')}${draw(id, '#fff', label)}</g>`;
    })
    .join('');
}

function drawStage({ level, origin: [x, y], width }: LevelLayout): string {
  const { top, front } = stageEdges(level);
  const half = (level.stage.width / 2) * SEAT_WIDTH;
  const curve = half / 5;
  const back = level.stage.isSurrounded ? curve : 0;
  const size = width / 26;
  return (
    `<path fill="currentColor" stroke="currentColor" stroke-width="12" stroke-linejoin="round" opacity=".16" ` +
    `d="${trace`M${x - half} ${y + top + back}Q${x} ${y + top - back} ${x + half} ${y + top + back}V${y + front - curve}Q${x} ${y + front + curve} ${x - half} ${y + front - curve}Z`}"/>` +
    `<text data-stage="text" fill="currentColor" font-weight="600" text-anchor="middle" ` +
    `${trace`font-size="${size}" x="${x}" y="${y + (top + front) / 2 + size * 0.35}"`}>Bühne</text>`
  );
}

/** In the gangway at the row's left end, and at the right end of the last block. */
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

/** Behind its back wall. */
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
