/*
 * Checks the text for a span of days, a single day and missing or unusable dates, always by the
 * clock of Vienna.
 */
import { Settings } from 'luxon';
import { expect, it } from 'vitest';
import { seasonText } from './season-text';

const MARCH_5 = '2030-03-05T19:30:00+01:00';
/**
 * Half past eleven at night in UTC is 01:30 on May 2 in Vienna, so the rows expect May 2.
 */
const MAY_1 = '2030-05-01T23:30:00Z';

it.each<{ what: string; start?: string; end?: string; locale?: string; text: string }>([
  { what: 'the first and the last day', start: MARCH_5, end: MAY_1, text: 'Mar 5 - May 2' },
  { what: 'them in German', start: MARCH_5, end: MAY_1, locale: 'de-DE', text: '5. März - 2. Mai' },
  { what: 'the only moment', start: MARCH_5, end: MARCH_5, text: 'Mar 5' },
  { what: 'a day with two dates once', start: '2030-03-05T15:00:00+01:00', end: MARCH_5, text: 'Mar 5' },
  { what: 'no end before the start', start: MAY_1, end: MARCH_5, text: 'May 2' },
  { what: 'no end that is none', start: MARCH_5, end: 'soon', text: 'Mar 5' },
  { what: 'nothing without a start', end: MAY_1, text: '' },
])('the season tells $what', ({ start, end, locale = 'en-GB', text }) => {
  // Luxon keeps this setting globally, so every row sets it, lest German leak into the next.
  Settings.defaultLocale = locale;
  const season = { performancesStart: start, performancesEnd: end, timeZoneId: 'Europe/Vienna' };
  expect(seasonText(season)).toBe(text);
});
