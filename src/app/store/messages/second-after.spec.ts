/*
 * Covers a date without an offset, a step over midnight, an offset of two hours and a text that is
 * no date.
 */
import { expect, it } from 'vitest';
import { secondAfter } from './second-after';

it.each([
  ['2024-05-01T10:00:00', '2024-05-01T10:00:01.000Z'],
  ['2024-05-01T23:59:59.250Z', '2024-05-02T00:00:00.250Z'],
  ['2024-05-01T10:00:00+02:00', '2024-05-01T08:00:01.000Z'],
  ['recently', undefined],
])('%s is followed by %s', (date, expected) => {
  expect(secondAfter(date)).toBe(expected);
});
