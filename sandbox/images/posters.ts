import type { Random } from '../season/random.ts';
import { between, pick, seededRandom } from '../season/random.ts';
import type { Genre } from '../season/works/index.ts';
import { box, disc, dome, ellipse, path, picture, polygon } from './shapes.ts';
import { loadTypeface } from './typeface.ts';

export interface Poster {
  title: string;
  /** Who wrote it. */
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
  /** Without a word, for places that are too small to read or bear the title beside it. */
  plain: { width: 240, height: 240 },
} as const;
export type PosterFormat = keyof typeof posterFormats;

interface Palette {
  ground: string;
  /** Light and shade on the ground, quiet enough to write on. */
  haze: string;
  ink: string;
  /** From the strongest to the quietest. */
  shapes: [string, string, string];
}

const palettes: Record<string, Palette> = {
  wine: { ground: '#8c1d4f', haze: '#7b1744', ink: '#fff3e2', shapes: ['#f2b134', '#e8694a', '#5b0f31'] },
  petrol: { ground: '#1d5c6b', haze: '#2b6a79', ink: '#fbf3e4', shapes: ['#f2b134', '#f08a6b', '#123f4b'] },
  cream: { ground: '#f4e5d0', haze: '#fbd9a3', ink: '#3b1024', shapes: ['#8c1d4f', '#e8694a', '#f2b134'] },
  night: { ground: '#232046', haze: '#312d5c', ink: '#f8efe2', shapes: ['#f2b134', '#e4576e', '#5a4fb0'] },
  coral: { ground: '#ee7b5b', haze: '#f59270', ink: '#34101f', shapes: ['#8c1d4f', '#fbe3c8', '#f2b134'] },
  mint: { ground: '#cfe4da', haze: '#e2f0e8', ink: '#123f4b', shapes: ['#1d5c6b', '#ee7b5b', '#f2b134'] },
  gold: { ground: '#f2b134', haze: '#f7c35c', ink: '#3b1024', shapes: ['#8c1d4f', '#fbeacb', '#1d5c6b'] },
};

/** The part of the sheet that the lettering leaves free. */
interface Stage {
  width: number;
  height: number;
  /** Where the free part begins. */
  top: number;
  palette: Palette;
  random: Random;
}

const compositions: Record<Genre, { draw: ((stage: Stage) => string)[]; palettes: string[] }> = {
  OPERA: { draw: [arches, rays], palettes: ['wine', 'gold', 'night', 'cream', 'petrol'] },
  CONCERT: { draw: [pipes, ripples], palettes: ['petrol', 'cream', 'gold', 'mint', 'night'] },
  BALLET: { draw: [ribbons, petals], palettes: ['coral', 'night', 'mint', 'wine', 'cream'] },
  THEATRE: { draw: [spotlight, mosaic], palettes: ['cream', 'petrol', 'coral', 'wine', 'mint'] },
};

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
  const above = height * 0.11;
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

/** The tiers of an opera house, seen from the stage. */
function arches({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const radius = Math.min(height - top, width * 0.62);
  const x = width * pick(random, [0.36, 0.5, 0.66]);
  const colours = [quiet, warm, palette.ground, strong, quiet, palette.ink];
  return colours.map((colour, ring) => dome(x, height, radius * (1 - ring * 0.165), colour)).join('');
}

/** A rising sun of a finale. */
function rays({ width, height, top, palette, random }: Stage): string {
  const [strong, warm] = palette.shapes;
  const x = width * pick(random, [0.3, 0.5, 0.7]);
  const reach = width + height;
  const count = 13;
  const beams = Array.from({ length: count }, (_, index) => {
    const [from, to] = [index, index + 0.5].map((step) => Math.PI * (1 + step / (count - 0.5)));
    const edge = (angle: number): [number, number] => [
      x + Math.cos(angle) * reach,
      height + Math.sin(angle) * reach,
    ];
    return polygon([[x, height], edge(from), edge(to)], palette.haze);
  });
  const radius = Math.min(height - top, width * 0.5) * 0.92;
  return (
    beams.join('') +
    dome(x, height, radius, warm) +
    dome(x, height, radius * 0.72, strong) +
    dome(x, height, radius * 0.4, palette.ground)
  );
}

/** Organ pipes, or the bars of a sound. */
function pipes({ width, height, top, palette, random }: Stage): string {
  const count = between(random, 9, 12);
  const step = width / count;
  const swell = between(random, 0, 6);
  return Array.from({ length: count }, (_, index) => {
    const wave = 0.56 + 0.3 * Math.sin(index * 0.75 + swell) + 0.14 * Math.sin(index * 2.1 + swell);
    const tall = (height - top) * Math.max(0.16, wave);
    const colour = [palette.shapes[0], palette.shapes[1], palette.ink, palette.shapes[2]][
      (index + swell) % 4
    ];
    return box(index * step + step * 0.12, height - tall, step * 0.76, tall + step, colour, step * 0.38);
  }).join('');
}

/** Sound spreading from a corner. */
function ripples({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const x = pick(random, [0, width]);
  const largest = Math.min(width * 0.95, height - top);
  const colours = [quiet, palette.ground, warm, palette.ground, strong, palette.ground, palette.ink];
  return colours.map((colour, ring) => disc(x, height, largest * (1 - ring * 0.135), colour)).join('');
}

/** Cloth in motion. */
function ribbons({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const colours = [quiet, warm, palette.ink, strong, palette.ground];
  const room = height - top;
  const shift = random() * Math.PI * 2;
  return colours
    .map((colour, layer) => {
      const middle = top + room * (0.3 + layer * 0.16);
      const swing = room * (0.24 - layer * 0.02);
      const points = Array.from({ length: 25 }, (_, index): [number, number] => {
        const x = (index / 24) * width;
        return [x, middle + Math.sin((x / width) * Math.PI * 1.9 + shift + layer * 0.55) * swing];
      });
      return polygon([...points, [width, height], [0, height]], colour);
    })
    .join('');
}

/** A skirt turning, seen from above. */
function petals({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const x = width * pick(random, [0.34, 0.66]);
  const radius = Math.min(height - top, width * 0.56);
  const ring = (count: number, reach: number, colour: string, turn: number) =>
    Array.from({ length: count }, (_, index) => {
      const angle = ((index + turn) / count) * Math.PI * 2;
      return disc(
        x + Math.cos(angle) * reach * 0.62,
        height + Math.sin(angle) * reach * 0.62,
        reach * 0.36,
        colour,
      );
    }).join('');
  return (
    ring(10, radius, quiet, 0) +
    ring(10, radius * 0.8, warm, 0.5) +
    ring(10, radius * 0.58, strong, 0) +
    disc(x, height, radius * 0.26, palette.ink)
  );
}

/** Someone alone on a stage. */
function spotlight({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const fromRight = random() < 0.5;
  const x = width * (fromRight ? 0.36 : 0.64);
  const lamp = fromRight ? width * 1.1 : -width * 0.1;
  const room = height - top;
  const floor = height - room * 0.2;
  const pool = Math.min(width * 0.34, room * 0.72);
  const size = Math.min(room * 0.74, width * 0.5);
  const head = floor - size * 0.8;
  const cape = (side: number) => x + side * size * 0.34;
  return (
    polygon(
      [
        [lamp, -height * 0.12],
        [x - pool, floor],
        [x + pool, floor],
      ],
      palette.haze,
    ) +
    box(0, floor, width, height - floor, quiet) +
    ellipse(x, floor, pool, room * 0.11, palette.haze) +
    path(
      `M${x} ${head}C${x + size * 0.16} ${head} ${cape(0.5)} ${floor - size * 0.3} ${cape(1)} ${floor}` +
        `H${cape(-1)}C${cape(-0.5)} ${floor - size * 0.3} ${x - size * 0.16} ${head} ${x} ${head}Z`,
      strong,
    ) +
    disc(x, head - size * 0.03, size * 0.15, warm)
  );
}

/** Stage sets from a box of building blocks. */
function mosaic({ width, height, top, palette, random }: Stage): string {
  const rows = height - top > width * 0.62 ? 3 : 2;
  const side = Math.min((height - top) / rows, width / 3);
  const columns = Math.ceil(width / side);
  const tile = width / columns;
  const colours = [...palette.shapes, palette.ink];
  let shapes = '';
  for (let index = 0; index < rows * columns; index++) {
    const x = (index % columns) * tile;
    const y = height - (rows - Math.floor(index / columns)) * tile;
    const ground = between(random, 0, 3);
    const colour = colours[(ground + between(random, 1, 3)) % 4];
    // A hair too large, so that no line shows between the blocks.
    shapes += box(x - 0.4, y - 0.4, tile + 1, tile + 1, colours[ground]);
    shapes += pick(random, [
      () => disc(x + tile / 2, y + tile / 2, tile * 0.32, colour),
      () => dome(x + tile / 2, y + tile, tile / 2, colour),
      () =>
        polygon(
          [
            [x - 0.4, y - 0.4],
            [x + tile + 0.4, y + tile + 0.4],
            [x - 0.4, y + tile + 0.4],
          ],
          colour,
        ),
      () => path(`M${x} ${y - 0.4}h${tile}v.4a${tile} ${tile} 0 0 1 ${-tile} ${tile}Z`, colour),
    ])();
  }
  return shapes;
}
