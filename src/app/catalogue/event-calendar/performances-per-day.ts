import { OrderedMap } from 'immutable';
import type { CalendarEntry, EventItem, Performance } from '@app/core/records';
import { dayInZone, parseInZone } from '@app/core/records';
import type { DayEntry } from '@app/shared/components/calendar/day-marks';

const USUAL_DURATION = 90 * 60 * 1000;

/** The entry of a performance in the calendar of its own event. */
export function convertPerformanceToCalendarItem(
  performance: Performance,
  { basicEventInfo: event }: EventItem,
): CalendarEntry {
  const startTime = parseInZone(performance.date, event.timeZoneId);
  return {
    performance,
    title: event.name,
    eventId: event.id,
    performanceId: performance.id,
    startTime,
    endTime: startTime.plus(performance.durationInMs || USUAL_DURATION),
    seatState: performance.seatState,
    timeZoneId: event.timeZoneId,
  };
}

/** An event at its selected date. */
interface EventEntry<T extends EventItem> {
  eventItem: T;
  performance: T['selectedPerformance'];
  timeZoneId: string;
}
export type EventsPerDay<T extends EventItem = EventItem> = OrderedMap<string, readonly EventEntry<T>[]>;

export function groupEventsByDay<T extends EventItem>(events: readonly T[]): EventsPerDay<T> {
  return groupByDay(
    events.map((eventItem) => ({
      eventItem,
      performance: eventItem.selectedPerformance,
      timeZoneId: eventItem.basicEventInfo.timeZoneId,
    })),
  );
}

/** Days and their entries keep the order in which they come. What has no date is on no day. */
export function groupByDay<T extends DayEntry & { timeZoneId: string }>(
  entries: readonly T[],
): OrderedMap<string, readonly T[]> {
  const days = new Map<string, T[]>();
  for (const entry of entries) {
    const date = entry.performance?.date;
    if (!date) continue;
    const day = dayInZone(date, entry.timeZoneId);
    const dayEntries = days.get(day);
    if (dayEntries) dayEntries.push(entry);
    else days.set(day, [entry]);
  }
  return OrderedMap(days);
}

/**
 * The event whose date a new list opens on: the earliest that is still to come. When the first one has begun already,
 * only one before the given time counts, so that the calendar stays on today.
 */
export function findOpeningEvent(events: readonly EventItem[], shown: number): EventItem | undefined {
  const now = Date.now();
  const startOf = ({ selectedPerformance }: EventItem) => Date.parse(selectedPerformance?.date ?? '');
  let earliest = startOf(events[0]) > now ? Infinity : shown;
  let opening: EventItem | undefined;
  for (const event of events) {
    const start = startOf(event);
    if (start > now && start < earliest) {
      earliest = start;
      opening = event;
    }
  }
  return opening;
}
