/*
 * Checks which of two text colours is picked for backgrounds in several CSS notations.
 */
import { describe, expect, it } from 'vitest';
import { contrastColor } from './contrast-color';

describe('contrastColor', () => {
  // Black at 10% counts as light because it is judged as it looks on a white page.
  it.each([
    ['white', 'black'],
    ['#ffd700', 'black'],
    ['hsl(50 100% 60%)', 'black'],
    ['rgb(0 0 0 / 10%)', 'black'],
    ['black', 'white'],
    ['#8c1d4f', 'white'],
    ['rgb(29, 92, 107)', 'white'],
    ['oklch(40% 0.1 250)', 'white'],
    ['no colour', undefined],
  ])('writes on %s in %s', (background, expected) => {
    expect(contrastColor(background, 'black', 'white')).toBe(expected);
  });
});
