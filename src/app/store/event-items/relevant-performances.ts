import type { EventId, EventItem, Performance } from '@app/core/records';
import { uniqueBy } from '@app/core/records';

/** In a list with one entry for each date, every entry learns of the other dates of its event. */
export function withRelevantPerformances(eventItems: readonly EventItem[]): EventItem[] {
  const performances = new Map<EventId, Performance[]>();
  for (const { id, selectedPerformance } of eventItems) {
    if (!selectedPerformance) continue;
    const ofEvent = performances.get(id);
    if (ofEvent) ofEvent.push(selectedPerformance);
    else performances.set(id, [selectedPerformance]);
  }
  for (const [id, ofEvent] of performances) {
    performances.set(id, uniqueBy(ofEvent, 'id').sort(byDate));
  }
  return eventItems.map((item) => ({ ...item, relevantPerformances: performances.get(item.id) ?? [] }));
}

/** With `reset` the incoming list replaces the held one. */
export function mergeRelevantPerformances(
  held: readonly Performance[],
  incoming: readonly Performance[],
  reset: boolean,
): Performance[] {
  return reset ? [...incoming] : uniqueBy([...held, ...incoming], 'id');
}

function byDate(a: Performance, b: Performance): number {
  return Date.parse(a.date) - Date.parse(b.date);
}
