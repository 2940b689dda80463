/*
 * Checks how filters turn into queries for events, hosts and single performances, and the range
 * that the calendar starts with. Several results depend on the current day, so the clock is frozen
 * and the zone fixed before each test; a test that needs another day moves the frozen clock.
 */
import { DateTime, Settings } from 'luxon';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import {
  buildEventQuery,
  buildHostQuery,
  defaultCalendarFilter,
  defaultHostFilter,
  singlePerformanceQuery,
} from './queries';

describe('queries', () => {
  beforeEach(() => {
    Settings.defaultZone = 'Europe/Berlin';
    // This is 16:30 in Berlin, which makes 27 March "today" in the rows below.
    vi.useFakeTimers({ now: new Date('2025-03-27T15:30:00Z') });
  });

  afterEach(() => {
    vi.useRealTimers();
  });

  // Midnights count rather than hours: 23:00 to 01:00 is one day. A start in the past is replaced
  // by today, so last month to tomorrow also gives 1, and a range that is over gives 0 instead of
  // a negative number.
  it.each([
    { range: 'yesterday to today', dateFrom: '2025-03-26', dateUntil: '2025-03-27', days: 0 },
    { range: 'a range in the past', dateFrom: '2025-01-01', dateUntil: '2025-02-01', days: 0 },
    {
      range: 'tonight to tomorrow morning',
      dateFrom: '2025-03-27T23:00',
      dateUntil: '2025-03-28T01:00',
      days: 1,
    },
    { range: 'last month to tomorrow', dateFrom: '2025-02-01', dateUntil: '2025-03-28', days: 1 },
    {
      range: 'a range across the change to summer time',
      dateFrom: '2025-03-29',
      dateUntil: '2025-04-01',
      days: 2,
    },
    { range: 'an open end', dateFrom: '2025-03-29', dateUntil: undefined, days: undefined },
    { range: 'an unreadable date', dateFrom: 'soon', dateUntil: '2025-04-01', days: undefined },
  ])('asks for $days days for $range', ({ dateFrom, dateUntil, days }) => {
    expect(buildEventQuery({ offset: 0, limit: 24, dateFrom, dateUntil }).durationDays).toBe(days);
  });

  it('leaves unset and false fields of a filter out of the event query', () => {
    const paging = { offset: 0, limit: 24 };

    // The false of `recommendationImpact` stays in the query, unlike the false fields of the
    // filter. It comes from the second argument, which is left out here.
    expect(
      buildEventQuery({ ...paging, stretchDates: false, additional: false, keywords: [], hostId: 0 }),
    ).toEqual({
      basic: true,
      sortByDate: true,
      recommendationImpact: false,
    });
    expect(
      buildEventQuery(
        { ...paging, allPerformances: true, additional: true, keywords: ['opera'], hostId: 4 },
        true,
      ),
    ).toEqual({
      basic: true,
      sortByDate: true,
      allPerformances: true,
      additional: true,
      keywords: ['opera'],
      hostId: 4,
      recommendationImpact: true,
    });
  });

  it('asks for all hosts unless the filter names one', () => {
    expect(buildHostQuery(defaultHostFilter())).toEqual({ basic: true, additional: true });
    expect(buildHostQuery({ ...defaultHostFilter(), hostId: 9 })).toEqual({
      basic: true,
      additional: true,
      hostId: 9,
    });
  });

  it('shows the calendar up to the last instant of next month, also from the 31st', () => {
    // The 31st is the awkward case, since February has no such day: the end has to fall on 28
    // February and not slip into March.
    vi.setSystemTime(new Date('2025-01-31T12:00:00Z'));

    const { dateFrom, dateUntil } = defaultCalendarFilter();

    expect(dateFrom).toBe('2025-01-31T13:00:00.000+01:00');
    // Luxon's `minus(1)` takes away one millisecond.
    expect(dateUntil).toBe(DateTime.fromISO('2025-03-01').minus(1).toISO());
  });

  it('names a performance only when one is wanted', () => {
    expect(singlePerformanceQuery({ eventId: 12, performanceId: '345', saleschannel: 'lk' })).toMatchObject({
      salesChannelKey: 'lk',
      eventId: 12,
      performanceId: '345',
    });
    // Stricter than `toEqual`, which would also accept a key whose value is undefined.
    expect(singlePerformanceQuery({ eventId: 12, saleschannel: 'lk' })).not.toHaveProperty('performanceId');
  });
});
