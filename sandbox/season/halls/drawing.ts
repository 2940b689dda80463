import { trace } from '../../images/shapes.ts';
import { SEAT_WIDTH, bowOf } from './bow.ts';
import type { Place } from './layout.ts';
import { stageEdges, type LevelLayout } from './layout.ts';

/** Everything but the seats. It takes the colour of the page's text, so that it suits a light page and a dark one. */
export function drawLevel({ level, width, height, origin, runs }: LevelLayout): string {
  const bow = bowOf(level, origin);
  const floors = level.sectors.flatMap(({ rows, behind = 0, blocks }) =>
    blocks.map((block) => `<path d="${bow.area(block, behind - 0.25, behind + rows.length - 0.75)}"/>`),
  );
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">` +
    `<g fill="currentColor" stroke="currentColor" stroke-width="16" stroke-linejoin="round" opacity=".07">${floors.join('')}</g>` +
    drawStage(level, origin) +
    `<g fill="currentColor" fill-opacity=".7" font-size="12" text-anchor="middle">${runs.map(rowLabels).join('')}</g>` +
    '</svg>'
  );
}

function drawStage(level: LevelLayout['level'], [x, y]: LevelLayout['origin']): string {
  const { top, front } = stageEdges(level);
  const half = (level.stage.width / 2) * SEAT_WIDTH;
  const curve = half / 5;
  return (
    `<path fill="currentColor" stroke="currentColor" stroke-width="12" stroke-linejoin="round" opacity=".16" ` +
    `d="${trace`M${x - half} ${y + top}H${x + half}V${y + front - curve}Q${x} ${y + front + curve} ${x - half} ${y + front - curve}Z`}"/>` +
    `<text data-stage="text" x="${x}" y="${Math.round(y + (top + front) / 2 + 8)}" fill="currentColor" font-size="24" font-weight="600" letter-spacing="1" text-anchor="middle">Bühne</text>`
  );
}

function rowLabels(run: Place[]): string {
  if (run.length < 2 || run[0].sector.rowTicketLabelType === 'BOX') return '';
  return [
    [run[0], run[1]],
    [run[run.length - 1], run[run.length - 2]],
  ]
    .map(([outer, inner]) => {
      const [x, y] = [0, 1].map((axis) => outer.point[axis] * 1.9 - inner.point[axis] * 0.9);
      return trace`<text x="${x}" y="${y + 4.2}">` + `${outer.row}</text>`;
    })
    .join('');
}
