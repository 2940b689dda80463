/*
 * Checks the colours derived from a category's colour, including pale, dark, named and unreadable
 * ones.
 */
import { expect, it } from 'vitest';
import { orderColors } from './order-colors';

const black = '#000000';
const white = '#ffffff';

// The field as holds the expected background where it differs from the input. Black lightens to
// 0.265 × 255 = 67.6, rounded to 68, hence #444444.
it.each([
  { color: white, light: white, texts: [black, black], host: black },
  { color: black, light: '#444444', texts: [white, white], host: black },
  { color: '#8c1d4f', light: '#dc5491', texts: [white, black], host: '#8c1d4f' },
  { color: 'rgb(29, 92, 107)', light: '#43b2cc', texts: [white, black], host: 'rgb(29, 92, 107)' },
  { color: 'gold', light: '#ffec87', texts: [black, black], host: black },
  { color: '#00c800', light: '#50ff50', texts: [black, black], host: black },
  { color: 'no colour', as: black, light: '#444444', texts: [white, white], host: black },
])('colours a card by $color', ({ color, as = color, light, texts, host }) => {
  // Compares by position, so the order of properties in orderColors matters.
  expect(Object.values(orderColors(color))).toEqual([as, light, ...texts, host]);
});
