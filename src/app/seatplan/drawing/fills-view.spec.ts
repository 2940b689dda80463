/*
 * Checks fillsView with sectors inside, across and partly outside one fixed view.
 */
import { expect, it } from 'vitest';
import { fillsView } from './fills-view';

/**
 * It is 300 wide and 400 high, so the margin of 0.2 comes to 60 at the sides and 80 above and
 * below.
 */
const VIEW = { left: 10, top: 100, right: 310, bottom: 500 };

// The first box leaves 70 above and below, less than 80, and so fills the view; the small one
// leaves at least 90 on each side.
it.each([
  { sector: 'almost as high as the view', box: [100, 170, 200, 430], fills: true },
  { sector: 'almost as wide as the view', box: [60, 250, 260, 300], fills: true },
  { sector: 'small', box: [100, 200, 200, 400], fills: false },
  { sector: 'almost as high as the view, but cut off', box: [0, 110, 200, 490], fills: false },
  { sector: 'around the whole view', box: [0, 90, 320, 510], fills: true },
  { sector: 'across the view', box: [0, 200, 320, 300], fills: true },
  { sector: 'from top to bottom', box: [100, 90, 200, 510], fills: true },
  { sector: 'cut off at a corner', box: [0, 90, 300, 490], fills: false },
  { sector: 'cut off on three sides', box: [0, 90, 320, 300], fills: false },
])('wants the seats of a sector that is $sector: $fills', ({ box: [left, top, right, bottom], fills }) => {
  expect(fillsView({ left, top, right, bottom }, VIEW)).toBe(fills);
});
