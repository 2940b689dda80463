import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import type { Production } from '../season/production.ts';
import { seededRandom } from '../season/random.ts';
import type { Genre } from '../season/works/index.ts';
import type { Motif, PaletteName } from './motifs.ts';
import { arches, mosaic, palettes, petals, pipes, rays, ribbons, ripples, spotlight } from './motifs.ts';
import { box, path, picture } from './shapes.ts';
import { loadTypeface } from './typeface.ts';

export interface Poster {
  title: string;
  /** The author or composer. */
  byline: string;
  genre: Genre;
  /** The same number always gives the same picture. */
  seed: number;
}

/** Every format is laid out by itself, so that no title is cut off. */
export const posterFormats = {
  /** Cards in a row, 190 px high. */
  card: { width: 280, height: 224 },
  /** The gallery of an event's page. */
  large: { width: 400, height: 400 },
  /** Tiles that are all picture. */
  tall: { width: 220, height: 372 },
  /** Without words, for places where they would be too small to read, or where the title stands beside the picture. */
  plain: { width: 240, height: 240 },
} as const;
export type PosterFormat = keyof typeof posterFormats;

const compositions: Record<Genre, { draw: Motif[]; palettes: PaletteName[] }> = {
  OPERA: { draw: [arches, rays], palettes: ['wine', 'gold', 'night', 'cream', 'petrol'] },
  CONCERT: { draw: [pipes, ripples], palettes: ['petrol', 'cream', 'gold', 'mint', 'night'] },
  BALLET: { draw: [ribbons, petals], palettes: ['coral', 'night', 'mint', 'wine', 'cream'] },
  THEATRE: { draw: [spotlight, mosaic], palettes: ['cream', 'petrol', 'coral', 'wine', 'mint'] },
};

export const posterOf = ({ id, genre, work }: Production, language: Language): Poster => ({
  title: inLanguage(work.title, language),
  byline: inLanguage(work.author, language),
  genre,
  seed: id,
});

export function drawPoster({ title, byline, genre, seed }: Poster, format: PosterFormat): string {
  const { width, height } = posterFormats[format];
  const random = seededRandom(seed);
  const style = compositions[genre];
  // Neighbours in a list have seeds in a row: they never look alike.
  const palette = palettes[style.palettes[seed % style.palettes.length]];
  const draw = style.draw[seed % style.draw.length];
  const lettering =
    format === 'plain'
      ? { shapes: '', bottom: height * 0.12 }
      : setLettering(title, byline, width, height, palette.ink);
  return picture(
    width,
    height,
    `${title}, ${byline}`,
    box(0, 0, width, height, palette.ground) +
      draw({ width, height, top: lettering.bottom, palette, random }) +
      lettering.shapes,
  );
}

const heavy = loadTypeface(800);
const medium = loadTypeface(500);

/** The title as large as it fits into the upper part, and the author below. */
function setLettering(title: string, byline: string, width: number, height: number, ink: string) {
  const margin = width * 0.08;
  // The buttons of an event's page lie on the upper edge of a square poster.
  const above = height * (width === height ? 0.2 : 0.11);
  const room = width - margin * 2;
  const tallest = height * 0.42;

  let size = Math.min(width * 0.17, height * 0.17);
  let lines = breakLines(title, size, room);
  while (lines.length * size > tallest || lines.some((line) => heavy.width(line, size) > room)) {
    size *= 0.95;
    lines = breakLines(title, size, room);
  }

  let bylineSize = Math.max(size * 0.42, Math.min(width, height) * 0.064);
  bylineSize = Math.min(bylineSize, (bylineSize * room) / medium.width(byline, bylineSize));
  const lastLine = above + size * (0.72 + (lines.length - 1) * 0.98);
  const bylineAt = lastLine + bylineSize * 1.55;
  const shapes = lines.map((line, index) =>
    heavy.outline(line, margin, above + size * (0.72 + index * 0.98), size),
  );
  return {
    shapes: path(shapes.join(''), ink) + path(medium.outline(byline, margin, bylineAt, bylineSize), ink),
    bottom: bylineAt + bylineSize * 0.9,
  };
}

function breakLines(text: string, size: number, room: number): string[] {
  const lines: string[] = [];
  for (const word of text.split(' ')) {
    const longer = `${lines.at(-1)} ${word}`;
    if (lines.length > 0 && heavy.width(longer, size) <= room) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines;
}
