/*
 * Checks where a week and a month's grid begin and how many days they hold, with weeks that start
 * on Monday (en-GB) and on Sunday (en-US). Each case stubs the global locale before it calls the
 * function, and the stub is removed after each test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { DateTime } from '@app/core/records/date-time';
import { getCalendarDaysFromDate, getWeekDaysFromDate } from './periods';

describe('periods', () => {
  afterEach(() => vi.unstubAllGlobals());

  // August 2026 begins on a Saturday, so 5 days come before it: 36 days need 6 weeks, and the cap
  // leaves no room for another. February 2027 begins on a Monday and fills exactly 4 weeks, so one
  // more makes 35 days.
  it.each([
    ['en-GB', '2026-08-12', '2026-07-27', 42, 'a month over six weeks'],
    ['en-GB', '2026-09-12', '2026-08-31', 42, 'a month over five weeks and one more'],
    ['en-GB', '2027-02-12', '2027-02-01', 35, 'a month of four weeks and one more'],
    ['en-US', '2026-11-12', '2026-11-01', 42, 'a month that begins on a Sunday'],
    ['en-US', '2026-10-12', '2026-09-27', 42, 'a month that begins in the week of a Sunday'],
  ])('shows in %s for %s from %s on %i days: %s', (locale, date, first, count) => {
    vi.stubGlobal('__localeId__', locale);

    const days = getCalendarDaysFromDate(DateTime.fromISO(date, { zone: 'Europe/Vienna' }));
    expect([days[0].toISODate(), days.length]).toEqual([first, count]);
  });

  it.each([
    ['en-GB', '2026-10-25', '2026-10-19'],
    ['en-GB', '2026-10-26', '2026-10-26'],
    ['en-US', '2026-10-25', '2026-10-25'],
    ['en-US', '2026-10-31', '2026-10-25'],
  ])('begins in %s the week of %s with %s, also when the clocks change', (locale, date, first) => {
    vi.stubGlobal('__localeId__', locale);

    // Vienna's clocks go back on 25 October 2026. The comparison includes the offset, so steps of
    // 24 hours instead of calendar days would fail from the 26th on.
    const days = getWeekDaysFromDate(DateTime.fromISO(`${date}T23:30`, { zone: 'Europe/Vienna' }));
    const start = DateTime.fromISO(first, { zone: 'Europe/Vienna' });
    expect(days.map((day) => day.toISO())).toEqual(
      [0, 1, 2, 3, 4, 5, 6].map((count) => start.plus({ days: count }).toISO()),
    );
  });
});
