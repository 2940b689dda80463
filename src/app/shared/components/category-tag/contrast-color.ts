import { memoizeByArgs } from '@app/core/records';

/** Above this luminance black stands out better than white. */
const LIGHT = 0.179;

/**
 * Picks the text colour for a background: the first on a light one, the second on a dark one, none on a text that is
 * no colour.
 */
export function contrastColor(background: string, onLight: string, onDark: string): string | undefined {
  const luminance = luminanceOf(background);
  if (luminance === undefined) return undefined;
  return luminance > LIGHT ? onLight : onDark;
}

/** One for all colours, and kept in memory: to read it back from the graphics card takes milliseconds. */
const getPainter = memoizeByArgs(() =>
  document.createElement('canvas').getContext('2d', { willReadFrequently: true }),
);

/** How bright a CSS colour looks on the white page, from 0 to 1. */
const luminanceOf = memoizeByArgs((color: string): number | undefined => {
  const context = getPainter();
  if (!context || !CSS.supports('color', color)) return undefined;

  // Painting the colour lets the browser read every notation, and mixes a translucent one with the white below.
  for (const fillStyle of ['white', color]) {
    context.fillStyle = fillStyle;
    context.fillRect(0, 0, 1, 1);
  }
  const [red, green, blue] = [...context.getImageData(0, 0, 1, 1).data].map((value) => linear(value / 255));
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
});

/** Undoes the gamma correction of a colour channel. */
function linear(channel: number): number {
  return channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;
}
