/*
 * Runs the list and window functions of the calendar on events written as short strings, and
 * compares ids, days or the date part of ISO strings. The clock stands at noon UTC on 1 March 2026
 * and Luxon defaults to Vienna, so results depend neither on the machine's zone nor on the day of
 * the run.
 */
import { Settings } from 'luxon';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { EventItem } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import type { DatedEvent } from './dated-events';
import { addDates, findDay, toDayRows, windowAfter, yearFrom } from './dated-events';

/** "7 2026-03-14T19:30+01:00" is the performance 7 at that time, in Vienna unless a zone follows. */
function at(text: string): DatedEvent {
  // Without a third part the zone falls back to Vienna, whatever offset the date itself is written
  // with.
  const [id, date, timeZoneId = 'Europe/Vienna'] = text.split(' ');
  return { id: 1, basicEventInfo: { timeZoneId }, selectedPerformance: { id, date } } as DatedEvent;
}

const idsOf = (events: readonly EventItem[]) => events.map((event) => event.selectedPerformance?.id);

describe('dates of a season', () => {
  beforeEach(() => {
    vi.useFakeTimers({ now: new Date('2026-03-01T12:00:00Z') });
    Settings.defaultZone = 'Europe/Vienna';
  });

  afterEach(() => {
    vi.useRealTimers();
  });

  it('are listed once, in the order in which they came', () => {
    const known = [at('2 2026-03-14T19:30+01:00')];
    // An event without a selected performance has no date to list, so it must not count as
    // something new either.
    const undated = { ...known[0], selectedPerformance: undefined };
    const answer = [...known, at('1 2026-03-15T19:30+01:00'), undated, at('1 2026-03-15T19:30+01:00')];
    expect(idsOf(addDates(known, answer))).toEqual(['2', '1']);
    // Compares by identity: a copy with equal content would fail.
    expect(addDates(known, [...known, undated])).toBe(known);
  });

  it.each([
    { last: '2026-03-14T19:30+01:00', until: undefined, end: '2026-04-30' },
    { last: '2026-01-31T19:30+01:00', until: undefined, end: '2026-02-28' },
    { last: '2026-03-14T19:30+01:00', until: '2026-06-07', end: '2026-06-07' },
  ])('go on from $last to $end', ({ last, until, end }) => {
    // Luxon clamps 31 January plus a month to 28 February, so the window ends in February and does
    // not slip into March.
    const { dateFrom, dateUntil } = windowAfter(at(`1 ${last}`), until ? DateTime.fromISO(until) : undefined);
    expect(dateFrom).toBe(last);
    expect(dateUntil?.slice(0, 10)).toBe(end);
  });

  it.each([
    { dateFrom: '2026-03-14T19:30+01:00', until: '2027-03-14' },
    { dateFrom: undefined, until: '2027-03-01' },
  ])('end when a year from $dateFrom has none', ({ dateFrom, until }) => {
    // Without a start the year counts from the faked now, 1 March 2026.
    expect(yearFrom({ dateFrom }).dateUntil?.slice(0, 10)).toBe(until);
  });

  it('belong to the day of their venue', () => {
    const rows = toDayRows(
      [
        '1 2026-03-14T23:30Z Europe/London',
        '2 2026-03-14T23:30Z',
        '3 2026-03-14T19:30+01:00',
        '4 2026-03-15T19:30+01:00',
      ].map(at),
    );
    // 23:30Z is still the 14th in London but 00:30 on the 15th in Vienna. Within a day the given
    // order stays, so 1 precedes 3 although it begins later.
    expect(rows.map(({ date, firstEvent, selectedPerformance: { id } }) => [date, id, firstEvent])).toEqual([
      ['2026-03-14', '1', true],
      ['2026-03-14', '3', false],
      ['2026-03-15', '2', true],
      ['2026-03-15', '4', false],
    ]);
  });

  it.each([
    { day: '2026-03-01', index: 0 },
    { day: '2026-03-14', index: 0 },
    { day: '2026-03-15', index: 2 },
    { day: '2026-03-17', index: 2 },
    { day: '2026-03-18', index: -1 },
  ])('are found from $day on at $index', ({ day, index }) => {
    const rows = toDayRows(['1 2026-03-14T10:00Z', '2 2026-03-14T18:00Z', '3 2026-03-17T18:00Z'].map(at));
    // The 15th has no events, so the search lands on row 2, the first of the 17th.
    expect(findDay(rows, day)).toBe(index);
  });
});
