/*
 * Builds a face from flat shapes, painted from back to front, as one SVG string. Every choice
 * comes from a generator started with the seed.
 */
import { between, pick, seededRandom } from '../season/random.ts';
import { box, disc, ellipse, path, picture } from './shapes.ts';

const size = 240;

/** A face in a few shapes, the same for the same person. */
export function drawPortrait(seed: number): string {
  // The order of the draws below is part of the picture: adding or moving one changes the later
  // choices for every seed.
  const random = seededRandom(seed);
  const ground = pick(random, ['#f2b134', '#1d5c6b', '#ee7b5b', '#cfe4da', '#232046']);
  const skin = pick(random, ['#f3c9a5', '#e0a77d', '#b87a52', '#8a5538']);
  const hair = pick(random, ['#34101f', '#8c1d4f', '#5a3a26', '#d9d2cb']);
  const clothes = pick(random, ['#8c1d4f', '#fff3e2', '#123f4b']);
  const long = random() < 0.5;
  // The fringe's control point lies up to 24 units left or right of the face's middle at 120.
  const parting = between(random, 96, 144);
  return picture(
    size,
    size,
    'Portrait',
    box(0, 0, size, size, ground) +
      (long ? path('M62 112a58 58 0 0 1 116 0v76H62Z', hair) : disc(120, 92, 54, hair)) +
      path('M28 240a92 70 0 0 1 184 0Z', clothes) +
      path('M102 140h36v36a18 18 0 0 1 -36 0Z', skin) +
      ellipse(120, 112, 40, 49, skin) +
      path(`M78 112Q76 62 120 60T162 112Q158 84 ${parting} 82Q92 86 78 112Z`, hair) +
      disc(105, 114, 3.6, '#34101f') +
      disc(135, 114, 3.6, '#34101f') +
      path('M107 134q13 12 26 0q-13 6 -26 0Z', '#8c1d4f'),
  );
}
