import { memoizeByArgs } from '@app/core/records';

/** One canvas for all colours, kept in main memory: reading a pixel back from the graphics card takes milliseconds. */
const getPainter = memoizeByArgs(() =>
  document.createElement('canvas').getContext('2d', { willReadFrequently: true }),
);

/** Red, green and blue of a CSS colour on the white page, from 0 to 255. Undefined for a text that is no colour. */
export const colorChannels = memoizeByArgs((color: string): readonly number[] | undefined => {
  const context = getPainter();
  if (!context || !CSS.supports('color', color)) return undefined;

  // Painting the colour lets the browser read every notation, and mixes a translucent one with the white below.
  for (const fillStyle of ['white', color]) {
    context.fillStyle = fillStyle;
    context.fillRect(0, 0, 1, 1);
  }
  return [...context.getImageData(0, 0, 1, 1).data.slice(0, 3)];
});
