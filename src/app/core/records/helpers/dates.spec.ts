/*
 * Checks the display of dates across zones, the fallback from Intl to Luxon and the first day of
 * the week. Zone and locale are Luxon's global settings, so they are fixed before each test and
 * the results don't depend on the machine.
 */
import { DateTime, Settings } from 'luxon';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { FirstWeekday } from '../enums';
import { displayDateInZone, formatIntlDate, getFirstWeekday } from './dates';

describe('dates', () => {
  beforeEach(() => {
    Settings.defaultZone = 'Europe/Vienna';
    // The short zone name depends on the locale: British English writes BST.
    Settings.defaultLocale = 'en-GB';
  });

  afterEach(() => {
    vi.unstubAllGlobals();
  });

  it.each([
    { timeZoneId: 'Europe/Berlin', expected: '19:30' },
    { timeZoneId: 'Europe/London', expected: '18:30 BST' },
  ])('shows a date in $timeZoneId to someone in Vienna as "$expected"', ({ timeZoneId, expected }) => {
    const date = '2025-06-07T17:30:00Z';

    expect(displayDateInZone({ date, timeZoneId, format: 'HH:mm' })).toBe(expected);
    expect(displayDateInZone({ date: DateTime.fromISO(date, { zone: timeZoneId }), format: 'HH:mm' })).toBe(
      expected,
    );
  });

  it('formats with Intl, and with Luxon where that fails', () => {
    const date = DateTime.fromISO('2025-06-07T17:30:00Z', { locale: 'de-DE' });

    expect(formatIntlDate(date, { month: 'long', timeZone: 'UTC' })).toBe('Juni');
    // Intl throws a RangeError for an unknown zone, which leads to the Luxon format.
    expect(formatIntlDate(date, { timeZone: 'Nowhere' })).toBe(date.toFormat('ff'));
  });

  it.each([
    ['en-US', FirstWeekday.SUNDAY],
    ['en-GB', FirstWeekday.MONDAY],
    [undefined, FirstWeekday.MONDAY],
  ])('begins the week of locale %s on day %i', (locale, weekday) => {
    // The helper reads this global at each call, so stubbing it after the import is enough.
    vi.stubGlobal('__localeId__', locale);

    expect(getFirstWeekday()).toBe(weekday);
  });
});
