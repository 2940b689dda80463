/*
 * Builds the entry that a calendar draws from an event: texts and picture come from the basic
 * information, start and seat state from the selected performance. Start and end are the same
 * instant.
 */
import { DateTime } from '../date-time';
import type { CalendarEntry, EventItem } from '../event';
import { DEFAULT_PICTURE } from './pictures';

/** The calendars show an event at its selected date, in the time of its venue. */
export function toCalendarEntry(eventItem: EventItem): CalendarEntry {
  const { basicEventInfo: event, selectedPerformance: performance } = eventItem;
  // The zone option also converts dates that carry an offset: 23:30Z becomes 19:30 in New York.
  const startTime = DateTime.fromISO(performance?.date ?? '', { zone: event.timeZoneId });

  return {
    eventItem,
    performance,
    title: event.name,
    imgSrc: (event.largeFull ?? event.full)?.src ?? DEFAULT_PICTURE,
    hostName: event.hostName,
    regionName: event.regionName,
    eventId: event.id,
    performanceId: performance?.id,
    startTime,
    endTime: startTime,
    seatState: performance?.seatState,
    timeZoneId: event.timeZoneId,
  };
}
