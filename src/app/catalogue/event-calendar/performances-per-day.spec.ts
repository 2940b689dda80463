/*
 * Checks on which day a performance is filed, when it ends and which event a new list opens on.
 * One helper builds bare events whose date is also their id, so results can be compared as dates.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { EventItem, Performance } from '@app/core/records';
import { convertPerformanceToCalendarItem, findOpeningEvent, groupEventsByDay } from './performances-per-day';

const at = (date?: string, timeZoneId = 'Europe/Vienna') =>
  ({
    id: 1,
    basicEventInfo: { id: 1, name: 'Tosca', timeZoneId },
    selectedPerformance: date && { id: date, date },
  }) as EventItem;

it('files each date under the day at its venue', () => {
  // Vienna is two hours ahead of UTC, so 23:30Z on 31 August falls on 1 September, while 01:30Z in
  // New York is still 21:30 the day before.
  const days = groupEventsByDay([
    at('2026-08-31T23:30:00Z'),
    at('2026-09-01T01:30:00Z', 'America/New_York'),
    at('2026-09-01T18:00:00Z'),
    at(),
  ]);

  expect(days.map((entries) => entries.map(({ performance }) => performance?.id)).toJS()).toEqual({
    '2026-09-01': ['2026-08-31T23:30:00Z', '2026-09-01T18:00:00Z'],
    '2026-08-31': ['2026-09-01T01:30:00Z'],
  });
});

it.each([
  [undefined, '21:00'],
  [0, '21:00'],
  [2 * 60 * 60 * 1000, '21:30'],
])('lets a performance of %s ms that begins at 19:30 end at %s', (durationInMs, end) => {
  // A duration of 0 counts as unknown, so it also gets 90 minutes.
  const performance = { date: '2026-09-01T19:30:00+02:00', durationInMs } as Performance;
  expect(convertPerformanceToCalendarItem(performance, at()).endTime.toFormat('HH:mm')).toBe(end);
});

describe('findOpeningEvent', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date('2026-09-10T12:00:00Z'), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  // The clock stands at 12:00Z on the 10th, so that day's event at 10:00Z has begun. The shown
  // time is then the limit, and with the 10th shown no start fits between.
  it.each([
    ['the first date', ['11', '12'], '10', '11'],
    ['an earlier one further down', ['12', '11', '13'], '10', '11'],
    ['none when one has begun today', ['10', '11'], '10', undefined],
    ['one before the day on show, though the first has begun', ['10', '11'], '20', '11'],
  ])('finds %s', (_, days, shown, expected) => {
    const events = days.map((day) => at(`2026-09-${day}T10:00:00Z`));
    const opening = findOpeningEvent(events, Date.parse(`2026-09-${shown}T12:00:00Z`));
    expect(opening?.selectedPerformance?.id).toBe(expected && `2026-09-${expected}T10:00:00Z`);
  });
});
