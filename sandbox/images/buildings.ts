/*
 * Draws a building by a lake as an SVG picture, with sky, sun, hills, house, reflection and waves
 * laid over each other in that order. The seed decides the colours, the side of the sun and the
 * waves, while the style picks the function that draws the house. Those functions share one fixed
 * sheet of 400 by 340, and each returns markup without any randomness, so the same house can be
 * used twice here and also be placed in other pictures.
 */
import { between, pick, seededRandom } from '../season/random.ts';
import { archway, box, disc, dome, ellipse, path, picture, polygon, spread } from './shapes.ts';

export interface Building {
  name: string;
  style: BuildingStyle;
  /** The same number always gives the same picture. */
  seed: number;
}

const width = 400;
const height = 340;
/** Where the houses stand; below it they are mirrored in the lake. */
const shore = 262;
const middle = width / 2;

/**
 * What a house needs to be drawn. A Light has these colours too, so drawBuilding can pass its
 * light on as it is.
 */
interface Paint {
  wall: string;
  shade: string;
  window: string;
}

interface Light extends Paint {
  sky: string;
  glow: string;
  sun: string;
  water: string;
}

const lights: Light[] = [
  {
    sky: '#232046',
    glow: '#3a3470',
    sun: '#fbeacb',
    wall: '#e4576e',
    shade: '#8c1d4f',
    window: '#f2b134',
    water: '#18163a',
  },
  {
    sky: '#f4c9a0',
    glow: '#f9dfc0',
    sun: '#ee7b5b',
    wall: '#8c1d4f',
    shade: '#5b0f31',
    window: '#f2b134',
    water: '#1d5c6b',
  },
  {
    sky: '#cfe4da',
    glow: '#e6f2ec',
    sun: '#f2b134',
    wall: '#fff7ea',
    shade: '#1d5c6b',
    window: '#ee7b5b',
    water: '#2b7383',
  },
  {
    sky: '#f2b134',
    glow: '#f8cd72',
    sun: '#fff3dc',
    wall: '#1d5c6b',
    shade: '#123f4b',
    window: '#fbe3b0',
    water: '#8c1d4f',
  },
  {
    sky: '#1d5c6b',
    glow: '#2f7383',
    sun: '#f2b134',
    wall: '#fbe3c8',
    shade: '#ee7b5b',
    window: '#8c1d4f',
    water: '#123f4b',
  },
];

/**
 * Every style has its foot at y 262, the shore, because the reflection is mirrored there and house
 * moves that point to the origin. The functions stand further down and can be named here only
 * because function declarations are hoisted; as constants they would fail on loading. With
 * satisfies the keys stay literal, which BuildingStyle relies on.
 */
const styles = { temple, pavilion, factory, arcade, meadow, chapel } satisfies Record<
  string,
  (paint: Paint) => string
>;
export type BuildingStyle = keyof typeof styles;

export function drawBuilding({ name, style, seed }: Building): string {
  const random = seededRandom(seed);
  // Seed 7 gives 7 % 5 = 2, the third light. The seed has to be a whole number from 0 up, or no
  // light is found.
  const light = lights[seed % lights.length];
  // At 80 or 320, to the side of the house. This is the first draw from the random source; another
  // one before it would change the sun and waves of every picture.
  const sunAt = pick(random, [0.2, 0.8]) * width;
  const front = styles[style](light);
  // Seven rows from y 274 to 334. The waves may run over either edge, where the picture ends them.
  const waves = Array.from({ length: 7 }, (_, row) =>
    box(
      between(random, -20, width - 90),
      shore + 12 + row * 10,
      between(random, 60, 170),
      2.4,
      light.glow,
      1.2,
    ),
  );
  // Later shapes cover earlier ones. The matrix maps y to 393 - y / 2: the shore stays at 262, the
  // reflection is half as high as the house, and whatever stands above y 106 would land below the
  // sheet's 340.
  return picture(
    width,
    height,
    name,
    box(0, 0, width, height, light.sky) +
      disc(sunAt, 92, 78, light.glow) +
      disc(sunAt, 92, 40, light.sun) +
      path(`M0 ${shore}V226Q70 196 150 222T300 212T${width} 222V${shore}Z`, light.glow) +
      front +
      box(0, shore, width, height - shore, light.water) +
      `<g opacity=".28" transform="matrix(1 0 0 -.5 0 ${shore * 1.5})">${front}</g>` +
      `<g opacity=".55">${waves.join('')}</g>`,
  );
}

/** A house for another picture: it stands on the origin, some 300 wide and 200 high. */
export const house = (style: BuildingStyle, paint: Paint) =>
  `<g transform="translate(${-middle} ${-shore})">${styles[style](paint)}</g>`;

function temple({ wall, shade, window }: Paint): string {
  return (
    box(70, 152, 260, 110, shade) +
    spread(5, 92, 308, (x) => archway(x, 250, 24, 74, window)) +
    spread(6, 70, 330, (x) => box(x - 8, 150, 16, 104, wall)) +
    polygon(
      [
        [54, 150],
        [middle, 84],
        [346, 150],
      ],
      wall,
    ) +
    polygon(
      [
        [108, 140],
        [middle, 102],
        [292, 140],
      ],
      shade,
    ) +
    disc(middle, 126, 9, window) +
    box(54, 144, 292, 10, wall) +
    box(58, 246, 284, 8, wall) +
    box(46, 254, 308, 8, shade)
  );
}

/** A hall of glass under a roof like a wave. */
function pavilion({ wall, shade, window }: Paint): string {
  const roofAt = (x: number) => {
    // Runs from 0 at x 40 to 1 at x 360. The curve below is level at both ends: the roof is at 184
    // on the left, 141 in the middle and 98 on the right.
    const way = (x - 40) / 320;
    return 184 - 86 * way * way * (3 - 2 * way);
  };
  // Follows the roof in 16 equal steps, hence 17 points. With from greater than to it runs
  // backwards, so two calls make the outline of a band: out along the top and back along the
  // underside.
  const along = (from: number, to: number, below: number) =>
    Array.from({ length: 17 }, (_, index): [number, number] => {
      const x = from + ((to - from) * index) / 16;
      return [x, roofAt(x) + below];
    });
  // The glass starts 8 below the roof line, hidden by the roof. Of the shade band, 20 thick, the
  // wall band of 12 leaves the lowest 8 to be seen.
  return (
    polygon([...along(78, 322, 8), [322, 256], [78, 256]], window) +
    spread(12, 78, 322, (x) => box(x - 1.5, roofAt(x), 3, 256 - roofAt(x), wall)) +
    polygon([...along(40, 360, 0), ...along(360, 40, 20)], shade) +
    polygon([...along(40, 360, 0), ...along(360, 40, 12)], wall) +
    box(60, 252, 280, 10, shade)
  );
}

function factory({ wall, shade, window }: Paint): string {
  // The four teeth of the roof, each 70 wide, add up to the 280 of the hall. They reach down to
  // 172, and the wall drawn after them from 170 hides the seam. Of the seven openings, the middle
  // one is the door.
  return (
    box(300, 82, 20, 110, shade) +
    box(296, 78, 28, 9, wall) +
    spread(4, 60, 340, (x) =>
      polygon(
        [
          [x - 35, 172],
          [x + 35, 130],
          [x + 35, 172],
        ],
        shade,
      ),
    ) +
    spread(4, 60, 340, (x) =>
      polygon(
        [
          [x + 5, 166],
          [x + 29, 151],
          [x + 29, 166],
        ],
        window,
      ),
    ) +
    box(60, 170, 280, 92, wall) +
    spread(7, 72, 328, (x, index) =>
      index === 3
        ? archway(x, 262, 30, 66, shade)
        : archway(x, 246, 24, 56, window) + box(x - 1, 190, 2, 56, wall),
    )
  );
}

function arcade({ wall, shade, window }: Paint): string {
  return (
    box(middle - 24, 96, 48, 100, shade) +
    polygon(
      [
        [middle - 32, 98],
        [middle, 54],
        [middle + 32, 98],
      ],
      wall,
    ) +
    disc(middle, 122, 13, window) +
    box(58, 168, 284, 94, wall) +
    box(50, 162, 300, 9, shade) +
    spread(9, 66, 334, (x) => archway(x, 204, 15, 24, shade)) +
    box(58, 210, 284, 4, shade) +
    spread(7, 66, 334, (x) => archway(x, 262, 28, 42, window))
  );
}

function meadow({ wall, shade, window }: Paint): string {
  // The trunk ends at 262 whatever the size: for 34 it starts at 216 and is 46 high.
  const tree = (x: number, size: number) =>
    box(x - 2, 250 - size, 4, size + 12, shade) + disc(x, 240 - size, size * 0.62, shade);
  // Each smaller dome covers the middle of the one before, which leaves rings.
  return (
    tree(52, 34) +
    tree(84, 46) +
    tree(322, 48) +
    tree(356, 32) +
    dome(middle, 254, 104, wall) +
    dome(middle, 254, 86, shade) +
    dome(middle, 254, 68, wall) +
    dome(middle, 254, 50, window) +
    box(88, 248, 224, 14, shade) +
    ellipse(middle, 249, 44, 4, wall)
  );
}

function chapel({ wall, shade, window }: Paint): string {
  return (
    box(112, 172, 202, 90, wall) +
    polygon(
      [
        [100, 174],
        [140, 122],
        [286, 122],
        [326, 174],
      ],
      shade,
    ) +
    spread(4, 166, 306, (x) => archway(x, 244, 18, 50, window)) +
    box(92, 118, 56, 144, wall) +
    polygon(
      [
        [86, 120],
        [120, 40],
        [154, 120],
      ],
      shade,
    ) +
    disc(120, 148, 13, window) +
    archway(120, 262, 26, 52, shade)
  );
}
