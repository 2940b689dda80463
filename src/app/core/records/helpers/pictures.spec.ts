/*
 * Checks the order of the picture fallbacks: an empty address counts as none, and even a missing
 * event gets the default.
 */
import { expect, it } from 'vitest';
import { DEFAULT_PICTURE, largePicture } from './pictures';

it.each([
  [{ largeFull: { src: 'large.jpg' }, full: { src: 'full.jpg' } }, 'large.jpg'],
  [{ largeFull: { src: '' }, full: { src: 'full.jpg' } }, 'full.jpg'],
  [{}, DEFAULT_PICTURE],
  [undefined, DEFAULT_PICTURE],
])('takes from the pictures %j "%s"', (event, address) => {
  expect(largePicture(event)).toBe(address);
});
