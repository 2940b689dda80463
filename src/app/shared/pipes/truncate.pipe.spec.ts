/*
 * Checks where a text is cut and what happens to the markup around the cut.
 */
import { expect, it } from 'vitest';
import { TruncatePipe } from './truncate.pipe';

const ALPHABET = 'abcdefghijklmnopqrstuvwxyz';

// The limit may be a string. 'all' becomes NaN, and no length is greater than NaN, so the alphabet
// stays whole; without options, 20 letters remain.
it.each<[string | undefined, Parameters<TruncatePipe['transform']>[1], string]>([
  ['<p>Hello world</p><p>again</p>', ['5'], '<p>Hello ...</p>'],
  ['<p>Hello<b> world</b></p>again', [5], '<p>Hello<b> ...</b></p>'],
  ['<ul><li>One</li><li>Two</li><li>Three</li></ul>', [4, '…'], '<ul><li>One</li><li>T…</li></ul>'],
  ['<p>Hello<!-- the end --> world</p>', [5], '<p>Hello<!-- the end --></p>'],
  ['<p>Hi', [5], '<p>Hi</p>'],
  [ALPHABET, undefined, 'abcdefghijklmnopqrst ...'],
  [ALPHABET, ['all'], ALPHABET],
  [undefined, undefined, ''],
])('cuts %s at %j', (html, options, expected) => {
  expect(new TruncatePipe().transform(html, options)).toBe(expected);
});
