/** The colours and patterns that posters and tiles share. */
import type { Random } from '../season/random.ts';
import { between, pick } from '../season/random.ts';
import { box, disc, dome, ellipse, path, polygon } from './shapes.ts';

export interface Palette {
  ground: string;
  /** Light and shade on the ground, quiet enough to write on. */
  haze: string;
  ink: string;
  /** From the strongest to the quietest. */
  shapes: [string, string, string];
}

/**
 * The order matters: drawIllustration takes a palette's position as its seed, wine being 0 and
 * petrol 1. A new palette belongs at the end, or the illustrations of those after it change.
 */
export const palettes = {
  wine: { ground: '#8c1d4f', haze: '#7b1744', ink: '#fff3e2', shapes: ['#f2b134', '#e8694a', '#5b0f31'] },
  petrol: { ground: '#1d5c6b', haze: '#2b6a79', ink: '#fbf3e4', shapes: ['#f2b134', '#f08a6b', '#123f4b'] },
  cream: { ground: '#f4e5d0', haze: '#fbd9a3', ink: '#3b1024', shapes: ['#8c1d4f', '#e8694a', '#f2b134'] },
  night: { ground: '#232046', haze: '#312d5c', ink: '#f8efe2', shapes: ['#f2b134', '#e4576e', '#5a4fb0'] },
  coral: { ground: '#ee7b5b', haze: '#f59270', ink: '#34101f', shapes: ['#8c1d4f', '#fbe3c8', '#f2b134'] },
  mint: { ground: '#cfe4da', haze: '#e2f0e8', ink: '#123f4b', shapes: ['#1d5c6b', '#ee7b5b', '#f2b134'] },
  gold: { ground: '#f2b134', haze: '#f7c35c', ink: '#3b1024', shapes: ['#8c1d4f', '#fbeacb', '#1d5c6b'] },
} satisfies Record<string, Palette>;
export type PaletteName = keyof typeof palettes;

/** The sheet to draw on, and the part of it that is not kept free for words. */
export interface Stage {
  width: number;
  height: number;
  /** Where the part for the motif begins, measured from the top. The words stand above it. */
  top: number;
  palette: Palette;
  random: Random;
}

/**
 * Returns markup for the shapes only; the ground is for the caller to paint first. Chance comes
 * from the stage's random source alone, so the same seed gives the same picture.
 */
export type Motif = (stage: Stage) => string;

/** The tiers of an opera house, seen from the stage. */
export function arches({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  // No larger than the room under the words, as the dome stands on the lower edge and rises by its
  // radius.
  const radius = Math.min(height - top, width * 0.62);
  const x = width * pick(random, [0.36, 0.5, 0.66]);
  const colours = [quiet, warm, palette.ground, strong, quiet, palette.ink];
  // Largest first, so that each dome leaves a ring of the one before. The sixth still has 1 - 5 *
  // 0.165 = 0.175 of the radius; an eighth colour would make it negative.
  return colours.map((colour, ring) => dome(x, height, radius * (1 - ring * 0.165), colour)).join('');
}

/** A rising sun of a finale. */
export function rays({ width, height, top, palette, random }: Stage): string {
  const [strong, warm] = palette.shapes;
  const x = width * pick(random, [0.3, 0.5, 0.7]);
  // Longer than the sheet's diagonal, so the beams end outside it.
  const reach = width + height;
  const count = 13;
  const beams = Array.from({ length: count }, (_, index) => {
    // Beams and gaps are equally wide. Dividing by 12.5 lets the first beam start at π and the
    // last, from step 12 to 12.5, end at 2π. As y grows downwards, that is the upper half of the
    // circle.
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
export function pipes({ width, height, top, palette, random }: Stage): string {
  const count = between(random, 9, 12);
  const step = width / count;
  // Shifts the wave and also picks the colours below, so it has to be a whole number.
  const swell = between(random, 0, 6);
  return Array.from({ length: count }, (_, index) => {
    // The factors add up to 1, so the wave stays between 0.12 and 1 and no pipe rises into the
    // words. The shortest are lifted to 0.16.
    const wave = 0.56 + 0.3 * Math.sin(index * 0.75 + swell) + 0.14 * Math.sin(index * 2.1 + swell);
    const tall = (height - top) * Math.max(0.16, wave);
    const colour = [palette.shapes[0], palette.shapes[1], palette.ink, palette.shapes[2]][
      (index + swell) % 4
    ];
    // With 10 pipes on a width of 400, the step is 40, a pipe 30.4 wide and the gap 9.6. Each runs
    // on below the sheet by one step, so that its lower end is out of sight.
    return box(index * step + step * 0.12, height - tall, step * 0.76, tall + step, colour, step * 0.38);
  }).join('');
}

/** Sound spreading from a corner. */
export function ripples({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  // The centre is a lower corner, so only a quarter of each disc shows.
  const x = pick(random, [0, width]);
  const largest = Math.min(width * 0.95, height - top);
  const colours = [quiet, palette.ground, warm, palette.ground, strong, palette.ground, palette.ink];
  return colours.map((colour, ring) => disc(x, height, largest * (1 - ring * 0.135), colour)).join('');
}

/** Cloth in motion. */
export function ribbons({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const colours = [quiet, warm, palette.ink, strong, palette.ground];
  const room = height - top;
  // One starting point for all layers; each then adds 0.55 of its own, so that the folds do not
  // run in parallel.
  const shift = random() * Math.PI * 2;
  return colours
    .map((colour, layer) => {
      // The layers lie at 0.3 to 0.94 of the room and swing less the lower they are. The first
      // rises to 0.3 - 0.24 = 0.06 at most and so stays below the words.
      const middle = top + room * (0.3 + layer * 0.16);
      const swing = room * (0.24 - layer * 0.02);
      const points = Array.from({ length: 25 }, (_, index): [number, number] => {
        const x = (index / 24) * width;
        return [x, middle + Math.sin((x / width) * Math.PI * 1.9 + shift + layer * 0.55) * swing];
      });
      // Closed through the lower corners: each layer fills everything beneath its edge, and the
      // next one covers part of it.
      return polygon([...points, [width, height], [0, height]], colour);
    })
    .join('');
}

/** A skirt turning, seen from above. */
export function petals({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const x = width * pick(random, [0.34, 0.66]);
  const radius = Math.min(height - top, width * 0.56);
  // A petal reaches 0.62 + 0.36 = 0.98 of the given reach, just inside it. A turn of 0.5 moves a
  // ring of ten by 18 degrees, which puts its petals between those of its neighbours.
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
  // From the outside in, as each ring covers the inner part of the one before. The centre is on
  // the lower edge, so only the upper half shows.
  return (
    ring(10, radius, quiet, 0) +
    ring(10, radius * 0.8, warm, 0.5) +
    ring(10, radius * 0.58, strong, 0) +
    disc(x, height, radius * 0.26, palette.ink)
  );
}

/** Someone alone on a stage. */
export function spotlight({ width, height, top, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const fromRight = random() < 0.5;
  // The figure stands on the side away from the lamp, so that the beam crosses the sheet.
  const x = width * (fromRight ? 0.36 : 0.64);
  const lamp = fromRight ? width * 1.1 : -width * 0.1;
  const room = height - top;
  const floor = height - room * 0.2;
  // Half the width of both the beam's foot and the ellipse on the floor, which therefore meet.
  const pool = Math.min(width * 0.34, room * 0.72);
  // The head's top is 0.98 of this above the floor. With the floor at 0.2 of the room, that makes
  // at most 0.2 + 0.98 * 0.74, or about 0.93, so the figure keeps below the words.
  const size = Math.min(room * 0.74, width * 0.5);
  const head = floor - size * 0.8;
  // From the left hem at -1 to the right one at 1. The path goes down the right side, along the
  // floor and up the left.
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
export function mosaic({ width, height, top, palette, random }: Stage): string {
  const rows = height - top > width * 0.62 ? 3 : 2;
  // The largest block that fits the room. Rounding the columns up then shrinks it until whole
  // blocks fill the width: at 358 wide with a room of 162 there are 2 rows, a side of 81, 5
  // columns and blocks of 71.6.
  const side = Math.min((height - top) / rows, width / 3);
  const columns = Math.ceil(width / side);
  const tile = width / columns;
  const colours = [...palette.shapes, palette.ink];
  let shapes = '';
  for (let index = 0; index < rows * columns; index++) {
    const x = (index % columns) * tile;
    // Counted from the lower edge, so any height left over stays free above the blocks.
    const y = height - (rows - Math.floor(index / columns)) * tile;
    const ground = between(random, 0, 3);
    // Moving on by 1 to 3 places among four colours never leads back to the ground: from 3 by 2 it
    // is 5 % 4 = 1. The shape therefore always has another colour than its block.
    const colour = colours[(ground + between(random, 1, 3)) % 4];
    // A hair too large, so that no line shows between the blocks.
    shapes += box(x - 0.4, y - 0.4, tile + 1, tile + 1, colours[ground]);
    // The choices are functions, so only the one picked is drawn.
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
