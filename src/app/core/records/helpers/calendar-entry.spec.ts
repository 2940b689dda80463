/*
 * Checks how an event becomes a calendar entry: which values are copied, in which zone the start
 * is read and which picture wins. The cases share one partial event cast to the full type, so the
 * compiler won't report a field that is missing from it.
 */
import { expect, it } from 'vitest';
import type { EventItem } from '../event';
import { toCalendarEntry } from './calendar-entry';

const eventItem = {
  id: 12,
  basicEventInfo: { id: 12, name: 'Fidelio', hostName: 'Opera', timeZoneId: 'America/New_York' },
  selectedPerformance: { id: '345', date: '2025-06-07T23:30:00Z', seatState: 'LOW' },
} as EventItem;

it('puts the selected date into the calendar of the venue', () => {
  const entry = toCalendarEntry(eventItem);

  expect(entry).toMatchObject({ title: 'Fidelio', eventId: 12, performanceId: '345', seatState: 'LOW' });
  // New York is four hours behind UTC in June, so 23:30Z reads 19:30 on the same day.
  expect(entry.startTime.toFormat('d.M. HH:mm')).toBe('7.6. 19:30');
  expect(entry.endTime).toEqual(entry.startTime);
});

it.each([
  [{ largeFull: { src: 'large.jpg' }, full: { src: 'full.jpg' } }, 'large.jpg'],
  [{ largeFull: { src: '' }, full: { src: 'full.jpg' } }, ''],
  [{ full: { src: 'full.jpg' } }, 'full.jpg'],
  [{}, 'assets/images/event/default_event_item.jpg'],
])('takes from the images %j "%s"', (images, imgSrc) => {
  const basicEventInfo = { ...eventItem.basicEventInfo, ...images };

  expect(toCalendarEntry({ ...eventItem, basicEventInfo }).imgSrc).toBe(imgSrc);
});
