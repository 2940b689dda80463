/** Motifs that show a place. They fill a sheet of any shape, and most of them want a deep ground. */
import { between } from '../season/random.ts';
import { house } from './buildings.ts';
import type { Palette, Stage } from './motifs.ts';
import {
  archway,
  box,
  disc,
  dome,
  ellipse,
  fade,
  faint,
  line,
  path,
  placed,
  spread,
  trace,
} from './shapes.ts';

const SHADOW = '#120a1c';

/** The opera house on the shore, under the moon. */
export function lake(stage: Stage): string {
  const { width, height, palette, random } = stage;
  const [strong, warm, quiet] = palette.shapes;
  // A sheet higher than one and a half times its width gets a higher shore: 220 by 372 puts it at
  // about 201, while 240 by 240 puts it at 168.
  const shore = height * (height > width * 1.5 ? 0.54 : 0.7);
  const size = Math.min(width / 420, height / 540);
  const opera = house('temple', { wall: warm, shade: palette.ground, window: strong });
  // The spread runs downwards here, so its position serves as a height. Each streak takes two
  // random numbers, and all of them are taken before the stars take theirs; building the glitter
  // later would move both.
  const glitter = spread(9, shore + 4, shore + 170 * size, (y, row) => {
    const length = between(random, 30, 110) * size;
    const x = width / 2 + between(random, -130, 130) * size;
    return box(x - length / 2, y, length, 2, row % 2 ? quiet : strong, 1);
  });
  // Later shapes cover earlier ones. The ground hides the feet of the hills, and the second opera
  // house, flipped about the shore line, has to follow the ground to show as a reflection.
  return (
    fade(width, 0, shore, warm, 0.5) +
    stars(stage, shore * 0.7) +
    moon(width / 2 + 140 * size, shore - 175 * size, 34 * size, palette.ink) +
    faint(0.6, ridge(stage, shore - 70 * size, 40 * size, quiet)) +
    ridge(stage, shore - 30 * size, -24 * size, palette.haze) +
    box(0, shore, width, height - shore, palette.ground) +
    placed(width / 2, shore, size, size, opera) +
    faint(0.25, placed(width / 2, shore, size, size * -0.7, opera)) +
    faint(0.6, glitter) +
    fade(width, shore, height, SHADOW, 0.5)
  );
}

/** The town among its hills, at sunset. */
export function hills(stage: Stage): string {
  const { width, height, palette } = stage;
  const [strong, warm, quiet] = palette.shapes;
  const ground = height * (height > width * 1.5 ? 0.58 : 0.76);
  const size = Math.min(width / 440, height / 580);
  // The ellipse's centre lies 8 units lower than its own radius, so each tree reaches 8 units
  // below the ground line. The ground is painted after the town and hides that end.
  const poplar = (x: number, high: number) => ellipse(x, 8 - high, high * 0.24, high, quiet);
  const town =
    house('arcade', { wall: palette.ink, shade: warm, window: strong }) +
    poplar(-205, 46) +
    poplar(-170, 64) +
    poplar(168, 52) +
    poplar(200, 72);
  // The sign of a ridge's swing picks the side that rises: 44 lifts the left half and lowers the
  // right, -50 does the reverse. The ground starts one pixel early, so that no seam shows under
  // the town.
  return (
    fade(width, 0, ground - 80 * size, warm, 0.7) +
    stars(stage, ground * 0.45) +
    moon(width / 2 - 120 * size, ground - 170 * size, 50 * size, strong) +
    ridge(stage, ground - 135 * size, -50 * size, palette.haze) +
    ridge(stage, ground - 75 * size, 44 * size, palette.ground) +
    placed(width / 2, ground, size, size, town) +
    box(0, ground - 1, width, height - ground + 1, quiet) +
    faint(0.5, ridge(stage, ground + 60 * size, -30 * size, palette.ground)) +
    fade(width, ground, height, SHADOW, 0.45)
  );
}

/** The curtain, open by a crack. */
export function curtain({ width, height, palette }: Stage): string {
  const [strong, warm] = palette.shapes;
  const floor = height * 0.84;
  const x = width * 0.7;
  const gap = height * 0.2;
  // The folds start 9 above the sheet, which keeps their rounded upper corners out of sight, and
  // end at the floor.
  const folds = spread(15, 0, width, (fold, index) =>
    box(fold - 5, -9, 8 + (index % 3) * 3, floor + 9, SHADOW, 5),
  );
  // Both edges bend towards a point straight below the tip, so the slit stays narrow for long and
  // opens near the floor. `wide` is half its width there.
  const opening = (wide: number, colour: string) =>
    path(
      trace`M${x} 0Q${x} ${floor * 0.7} ${x + wide} ${floor}H${x - wide}Q${x} ${floor * 0.7} ${x} 0Z`,
      colour,
    );
  // The openings go from widest to narrowest, each leaving a rim of the one before. The light on
  // the floor starts exactly as wide as the widest, 1.5 gaps to either side.
  return (
    faint(0.22, folds) +
    box(0, floor, width, height - floor, palette.shapes[2]) +
    opening(gap * 1.5, warm) +
    opening(gap, strong) +
    opening(gap * 0.4, palette.ink) +
    path(
      trace`M${x - gap * 1.5} ${floor}h${gap * 3}L${x + gap * 2.4} ${height}H${x - gap * 3}Z`,
      strong,
      0.35,
    )
  );
}

/** The stage, seen over the heads of the audience. */
export function hall({ width, height, palette, random }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const [x, floor] = [width / 2, height * 0.56];
  const radius = Math.min(height * 0.42, width * 0.32);
  // Colours and radii are matched by position, so both lists need the same length. The largest
  // dome comes first, or it would cover the others.
  const portal = [palette.haze, palette.ground, quiet, warm, strong].map((colour, ring) =>
    dome(x, floor, radius * [2, 1.6, 1.2, 1, 0.82][ring], colour),
  );
  // The spread runs over angles here. The lamps sit at 1.4 radii, in the middle of the band
  // between the domes of 1.6 and 1.2.
  const lamps = spread(13, 0, Math.PI, (angle) =>
    disc(x + Math.cos(angle) * radius * 1.4, floor - Math.sin(angle) * radius * 1.4, radius * 0.03, strong),
  );
  // Rows further down the sheet are larger and more opaque, and are painted over those behind. The
  // middle row is spread over a wider range, which shifts its heads against the other rows.
  const audience = [0.68, 0.82, 1].map((depth, row) => {
    const size = height * (0.036 + row * 0.014);
    // Shoulders are 3 sizes wide, so dividing by 3.4 leaves a small gap between neighbours.
    const heads = spread(Math.round(width / size / 3.4), -size, width + size * (row % 2) * 3, (seat) =>
      person(seat, height * depth + random() * size * 0.4, size, SHADOW, SHADOW),
    );
    return faint(0.45 + row * 0.2, heads + box(0, height * depth, width, height, SHADOW));
  });
  return (
    portal.join('') +
    lamps +
    placed(x, floor, radius / 100, radius / 100, dancer(palette)) +
    box(0, floor, width, height - floor, quiet) +
    audience.join('')
  );
}

/** Tall windows and a chandelier. */
export function foyer({ width, height, palette }: Stage): string {
  const [strong, warm, quiet] = palette.shapes;
  const floor = height * 0.8;
  const wide = height * 0.24;
  // An even count keeps the middle free for the chandelier: at 400 by 400, `wide` is 96 and two
  // windows stand at 100 and 300.
  const count = 2 * Math.round(width / wide / 3);
  const windows = spread(
    count,
    0,
    width,
    (x) =>
      archway(x, floor, wide * 1.12, floor * 0.66, palette.haze) +
      archway(x, floor, wide * 0.84, floor * 0.62, warm) +
      line(
        trace`M${x} ${floor}v${floor * -0.62}m${wide * -0.45} ${wide * 0.45}h${wide * 0.9}`,
        palette.haze,
        3,
      ),
  );
  // The curve sinks by 0.55 of its reach, half as far as its control point. The widest arm, 48 at
  // height 46, thus meets the rod at about 72, just above its end at 78.
  const arm = (reach: number, y: number) =>
    line(trace`M${-reach} ${y}Q0 ${y + reach * 1.1} ${reach} ${y}`, strong, 2) +
    disc(-reach, y - 5, 4, palette.ink) +
    disc(reach, y - 5, 4, palette.ink);
  const chandelier =
    faint(0.12, disc(0, 52, 62, strong)) +
    line('M0 0V78', strong, 2) +
    arm(48, 46) +
    arm(31, 41) +
    arm(14, 36) +
    disc(0, 82, 4, strong);
  // The flipped copy sends a height y to 1.4 floor - 0.4 y, so the floor line stays in place and
  // the reflections join the windows at their feet.
  return (
    box(0, floor, width, height - floor, quiet) +
    windows +
    faint(0.25, placed(0, floor * 1.4, 1, -0.4, windows)) +
    placed(width / 2, 0, height / 260, height / 260, chandelier)
  );
}

/** Strings of lights on a summer night. */
export function lanterns(stage: Stage): string {
  const { width, height, palette } = stage;
  const [strong, warm, quiet] = palette.shapes;
  const size = Math.min(width, height) * 0.04;
  const garland = (left: number, right: number, turn: number) => {
    const sag = height * 0.32;
    const lights = spread(Math.round(width / size / 6), 0, 1, (way, index) => {
      // This is the height of the string's own curve at the same place, so the lights hang on it.
      // At the middle both lie half of `sag` below the straight line between the ends. Change the
      // two formulas together.
      const y = left + (right - left) * way + 2 * sag * way * (1 - way);
      return moon(way * width, y + size, size, [strong, warm, palette.ink][(index + turn) % 3]);
    });
    return (
      line(trace`M0 ${left}Q${width / 2} ${(left + right) / 2 + sag} ${width} ${right}`, quiet, 1.5) + lights
    );
  };
  return (
    fade(width, 0, height * 0.9, warm, 0.4) +
    stars(stage, height * 0.6) +
    ridge(stage, height * 0.78, height * 0.1, palette.haze) +
    ridge(stage, height * 0.9, height * -0.08, palette.ground) +
    garland(height * 0.02, height * 0.16, 0) +
    garland(height * 0.44, height * 0.28, 1)
  );
}

/**
 * Draws balloons at alternating heights, with strings that meet under the middle of the sheet,
 * below its lower edge. Each string is painted before its balloon, which covers the upper end.
 */
export function balloons({ width, height, palette, random }: Stage): string {
  const colours = [...palette.shapes, palette.ink];
  const size = height * 0.15;
  const bunch = spread(Math.round(width / size / 1.6), size * 0.4, width - size * 0.4, (x, index) => {
    const y = height * (0.26 + (index % 2) * 0.24 + random() * 0.1);
    const [colour, knot] = [colours[index % colours.length], y + size * 1.15];
    return (
      line(trace`M${x} ${knot}Q${x} ${height * 0.9} ${width / 2} ${height * 1.2}`, palette.ink, 1) +
      ellipse(x, y, size, size * 1.2, colour) +
      path(trace`M${x} ${knot - 2}l4 8h-8Z`, colour) +
      faint(0.35, ellipse(x - size * 0.4, y - size * 0.5, size * 0.16, size * 0.26, '#fff'))
    );
  });
  return disc(width / 2, height, height * 0.8, palette.haze) + bunch;
}

/** People side by side, as in a row of seats. */
export function friends({ width, height, palette, random }: Stage): string {
  const colours = [...palette.shapes, palette.ink];
  const skins = ['#f3c9a5', '#8a5a3c', '#e0a579', '#5d3a28', '#c98d62'];
  const size = height * 0.17;
  // Shoulders are 3 sizes wide but stand about 2.9 apart, so neighbours overlap a little.
  const row = spread(Math.round(width / size / 2.9), 0, width, (x, index) => {
    const seat = height - random() * size * 1.1;
    const coat = colours[index % colours.length];
    // The box starts one pixel inside the shoulders to hide the seam. A seat is raised by less
    // than 1.1 sizes, so 2 sizes of coat always reach the lower edge.
    return (
      box(x - size * 1.5, seat - 1, size * 3, size * 2, coat) +
      person(x, seat, size, skins[index % skins.length], coat)
    );
  });
  return dome(width / 2, height, width * 0.4, palette.haze) + row;
}

/** Head and shoulders. */
const person = (x: number, seat: number, size: number, head: string, coat: string) =>
  dome(x, seat, size * 1.5, coat) + disc(x, seat - size * 2.3, size * 0.9, head);

/** A dancer on her toes, some 60 units high, standing on the origin. */
const dancer = ({ ground }: Palette) =>
  disc(0, -54, 4.5, ground) +
  line('M0-47V0M0-27 24-22M0-45Q-14-50-11-65M0-45Q12-44 21-52', ground, 3) +
  path('M-4-47h8L2-36l15 7q-17 7-34 0l15-7Z', ground);

/** A light with its halo. */
const moon = (x: number, y: number, radius: number, colour: string) =>
  faint(0.1, disc(x, y, radius * 2.2, colour)) +
  faint(0.14, disc(x, y, radius * 1.55, colour)) +
  disc(x, y, radius, colour);

/** A line of hills, and all the land before it. */
const ridge = ({ width, height }: Stage, level: number, swing: number, colour: string) =>
  path(trace`M0 ${height}V${level}q${width / 4} ${-swing} ${width / 2} 0t${width / 2} 0V${height}Z`, colour);

/**
 * Scatters about one star per 2400 square units above `lowest`: 400 by 196 gives 33. Each is a
 * stroke of no length, visible only because `line` gives its strokes round ends.
 */
function stars({ width, palette, random }: Stage, lowest: number): string {
  const dots = spread(
    Math.round((width * lowest) / 2400),
    0,
    width,
    (x) => trace`M${x} ${random() * lowest}h0`,
  );
  return faint(0.5, line(dots, palette.ink, 1.8));
}
