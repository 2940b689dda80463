/*
 * Checks which days can be chosen under each rule, and how a search moves from a date to the
 * nearest day that fits. The rules are tried on four days in August, the searches on a short
 * sorted season with gaps between its days. Dates carry a time and a zone here, while the days are
 * plain texts, so the tests also cover the way from one to the other and back.
 */
import { describe, expect, it } from 'vitest';
import { DateTime } from '@app/core/records/date-time';
import type { DayRules } from './selectable-days';
import {
  findNextDay,
  findPreviousDay,
  findSelectableDays,
  findValidDateInFuture,
  findValidDateInPast,
} from './selectable-days';

const at = (iso: string) => DateTime.fromISO(iso, { zone: 'Europe/Vienna' });

// Limits work by whole days: a bound at 14:00 on the 10th leaves the 10th itself open from either
// side. An available date without a performance, like the 20th, adds nothing.
it.each<[string, DayRules, string[]]>([
  ['nothing', {}, ['09', '10', '11', '12']],
  ['everything', { disabled: true }, []],
  ['all but some dates', { availableDates: [at('2026-08-10T20:00'), at('2026-08-20')] }, ['10']],
  ['some dates', { disabledDates: [at('2026-08-10T20:00')] }, ['09', '11', '12']],
  ['some days of the month', { disabledDays: [9, 31] }, ['10', '11', '12']],
  ['what comes before a time', { disabledBeforeDate: at('2026-08-10T14:00') }, ['10', '11', '12']],
  ['what comes before a midnight', { disabledBeforeDate: at('2026-08-10') }, ['10', '11', '12']],
  ['what comes after a time', { disabledAfterDate: at('2026-08-10T14:00') }, ['09', '10']],
])('rules out %s', (_, rules, expected) => {
  // Out of order on purpose, as the result has to come back sorted.
  const days = ['2026-08-10', '2026-08-09', '2026-08-11', '2026-08-12'];

  expect(findSelectableDays(days, rules).map((day) => day.slice(-2))).toEqual(expected);
});

describe('the search for a day', () => {
  const season = ['2026-08-03', '2026-08-24', '2026-08-28', '2026-10-05', '2026-10-30'];

  // The period of the date wins over the direction of the search. From 27 August the forward
  // search goes back to the 24th, although the 28th is closer, and from 1 October the backward
  // search goes on to the 5th. When the period has nothing on that side, the direction decides: 18
  // August leads to the 24th.
  it.each([
    ['earlier in the month', findValidDateInFuture, '2026-08-27', 'month', '2026-08-24'],
    ['earlier in the week', findValidDateInFuture, '2026-08-27', 'week', '2026-08-24'],
    ['in a later month', findValidDateInFuture, '2026-09-24', 'month', '2026-10-05'],
    ['in a later week', findValidDateInFuture, '2026-08-18', 'week', '2026-08-24'],
    ['on the last day', findValidDateInFuture, '2026-10-30', 'week', '2026-10-30'],
    ['not after the last day', findValidDateInFuture, '2026-11-02', 'week', undefined],
    ['later in the month', findValidDateInPast, '2026-10-01', 'month', '2026-10-05'],
    ['in an earlier month', findValidDateInPast, '2026-09-01', 'month', '2026-08-28'],
    ['on the first day', findValidDateInPast, '2026-08-17', 'week', '2026-08-03'],
    ['not before the first day', findValidDateInPast, '2026-07-27', 'week', undefined],
  ] as const)('finds it %s', (_, find, from, view, expected) => {
    // Late in the day, when the last performance has long begun.
    expect(find(season, at(`${from}T23:00`), view)?.toISO()).toBe(
      expected && at(`${expected}T23:00`).toISO(),
    );
  });

  it('goes day by day, and no further than a year and a bit', () => {
    // The 24th is in the season itself, but a step has to leave the day it starts from.
    expect(findNextDay(season, at('2026-08-24T23:00'))?.toISODate()).toBe('2026-08-28');
    expect(findPreviousDay(season, at('2026-08-24'))?.toISODate()).toBe('2026-08-03');
    // 400 days from 1 June 2025 end on 6 July 2026, before the season's first day. Back from 31
    // December 2027 they end on 26 November 2026, after its last.
    expect(findNextDay(season, at('2025-06-01'))).toBeUndefined();
    expect(findPreviousDay(season, at('2027-12-31'))).toBeUndefined();
  });
});
