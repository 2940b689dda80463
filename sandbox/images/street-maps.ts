/*
 * Draws an invented quarter around the origin, turns it by a random angle and moves it to the
 * middle of the sheet. The pin stays outside the turned group and so stands upright.
 */
import { between, seededRandom } from '../season/random.ts';
import { box, disc, ellipse, faint, line, path, picture, placed, trace } from './shapes.ts';

const width = 400;
const height = 220;
const block = { width: 74, height: 52 };

/** The streets around a house. The same `seed` always gives the same quarter. */
export function drawStreetMap(address: string, seed: number): string {
  const random = seededRandom(seed);
  let blocks = '';
  for (let row = -3; row <= 3; row++) {
    for (let column = -3; column <= 3; column++) {
      // The middle block spans -33 to 33 and -22 to 22, so the house lies centred on the origin.
      const [x, y] = [(column - 0.5) * block.width + 4, (row - 0.5) * block.height + 4];
      // The middle block is no park and takes no random number.
      const isPark = (row !== 0 || column !== 0) && random() < 0.16;
      blocks += box(x, y, block.width - 8, block.height - 8, isPark ? '#c5dfbf' : '#e9e2d6', 4);
    }
  }
  // Both streets follow gaps between blocks, at y = 26 and x = -111.
  const mainStreets = trace`M-300 ${block.height / 2}H300M${block.width * -1.5}-200V200`;
  const bank = between(random, 120, 150);
  const quarter =
    blocks +
    box(-22, -14, 44, 28, '#d9b8c4', 3) +
    line(mainStreets, '#f7d58b', 9) +
    path(`M${bank + 30}-200C${bank - 70}-60 ${bank + 60} 20 ${bank - 30} 200H300V-200Z`, '#a9d2dc');
  const pin =
    faint(0.2, ellipse(0, 0, 9, 3, '#000')) +
    path('M0 0C-6-12-15-19-15-30a15 15 0 0 1 30 0C15-19 6-12 0 0Z', '#8c1d4f') +
    disc(0, -30, 6, '#fff');
  return picture(
    width,
    height,
    address,
    box(0, 0, width, height, '#fffdf8') +
      placed(
        width / 2,
        height / 2,
        1,
        1,
        `<g transform="rotate(${between(random, -28, 28)})">${quarter}</g>${pin}`,
      ),
  );
}
