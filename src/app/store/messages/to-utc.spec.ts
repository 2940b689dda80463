/*
 * Checks that the instant stays the same while its form becomes UTC: 10:00 at +02:00 is 08:00Z.
 */
import { expect, it } from 'vitest';
import { toUtc } from './to-utc';

it.each([
  ['2024-05-01T10:00:00', '2024-05-01T10:00:00.000Z'],
  ['2024-05-01T23:59:59.250Z', '2024-05-01T23:59:59.250Z'],
  ['2024-05-01T10:00:00+02:00', '2024-05-01T08:00:00.000Z'],
  ['recently', undefined],
])('%s is %s', (date, expected) => {
  expect(toUtc(date)).toBe(expected);
});
