import type { Map } from 'immutable';
import { OrderedMap } from 'immutable';
import type { EventId, EventItem, PerformanceId } from '@app/core/records';
import { parseEventPerformanceKey } from '@app/core/records';

/** An event at one of its dates, or at the first where nobody has chosen one. A date that is not known selects none. */
export function atDate(event: EventItem, performanceId?: PerformanceId | null): EventItem {
  const { relevantPerformances: dates } = event;
  const selectedPerformance = performanceId ? dates?.find(({ id }) => id === performanceId) : dates?.[0];
  return selectedPerformance ? { ...event, selectedPerformance } : event;
}

/**
 * The events of a list, each once and in the order of the list. They stand at the date that the list names, or at their
 * next one once that is gone.
 */
export function eventsAtDates(
  events: Map<EventId, EventItem>,
  keys: Iterable<string>,
): OrderedMap<EventId, EventItem> {
  return OrderedMap<EventId, EventItem>().withMutations((entries) => {
    for (const key of keys) {
      const { eventId, performanceId } = parseEventPerformanceKey(key);
      const event = events.get(eventId);
      if (!event || entries.has(eventId)) continue;
      const entry = atDate(event, performanceId);
      entries.set(eventId, entry.selectedPerformance ? entry : atDate(event));
    }
  });
}
