/*
 * Checks against a fixed noon when an entry is drawn next, with repeated draws and without.
 */
import { expect, it } from 'vitest';
import { nextDraw } from './next-draw';

const now = Date.parse('2031-03-01T12:00:00Z');

// With 15 minutes between draws, one at 11:45 gives 12:15 and not 12:00, as a draw due right now
// counts as past.
it.each([
  { processingDate: '2031-03-01T12:30:00Z', next: '12:30' },
  { processingDate: '2031-03-01T11:55:00Z', minutesBetweenProcessing: 15, next: '12:10' },
  { processingDate: '2031-03-01T11:05:00Z', minutesBetweenProcessing: 15, next: '12:05' },
  { processingDate: '2031-03-01T11:45:00Z', minutesBetweenProcessing: 15, next: '12:15' },
  { processingDate: '2031-03-01T11:55:00Z', minutesBetweenProcessing: 0 },
  { minutesBetweenProcessing: 15 },
])('comes at $next for %o', ({ next, ...preOrder }) => {
  const draw = nextDraw(preOrder, now);
  expect(draw && new Date(draw).toISOString().slice(11, 16)).toBe(next);
});
