import { renderSVG } from 'uqr';
import type { Poster } from './posters.ts';
import { drawPoster } from './posters.ts';
import { box, path, picture } from './shapes.ts';
import { loadTypeface } from './typeface.ts';

interface PrintedTicket {
  poster: Poster;
  /** When and where. */
  lines: string[];
  ticketId: string;
}

const WIDTH = 400;
const MARGIN = 32;
const LINE_HEIGHT = 28;
const CODE_SIZE = 240;
const typeface = loadTypeface(500);

/** The ticket's number as a QR code, with the white edge that scanners need. */
export const drawCode = (ticketId: string) => renderSVG(ticketId, { border: 4 });

/** A ticket to send to somebody: the poster, and what the entrance asks for. */
export function drawTicket({ poster, lines, ticketId }: PrintedTicket): string {
  const room = WIDTH - MARGIN * 2;
  const text = [...lines, ticketId].map((line, index) => {
    const size = Math.min(18, (18 * room) / typeface.width(line, 18));
    return typeface.outline(line, MARGIN, WIDTH + LINE_HEIGHT * (index + 1.5), size);
  });
  const codeAt = WIDTH + LINE_HEIGHT * (text.length + 1);
  const height = codeAt + CODE_SIZE + MARGIN;
  return picture(
    WIDTH,
    height,
    `${poster.title}, ${ticketId}`,
    box(0, 0, WIDTH, height, '#fff') +
      drawPoster(poster, 'large') +
      path(text.join(''), '#000') +
      `<svg x="${(WIDTH - CODE_SIZE) / 2}" y="${codeAt}" width="${CODE_SIZE}" height="${CODE_SIZE}">${drawCode(ticketId)}</svg>`,
  );
}
