import type { EventItem, Performance } from '@app/core/records';

/**
 * All dates of an event, in order: those that are known, and those that come with the entries of a list. Lists tell only
 * of some, but what they tell is the latest.
 */
export function mergeDates(
  known: readonly Performance[] | undefined,
  entries: Iterable<EventItem>,
): Performance[] {
  const dates = new Map<string, Performance>();
  for (const date of known ?? []) dates.set(date.id, date);
  for (const { relevantPerformances, selectedPerformance } of entries) {
    for (const date of relevantPerformances ?? []) dates.set(date.id, date);
    if (selectedPerformance) dates.set(selectedPerformance.id, selectedPerformance);
  }
  return [...dates.values()].sort((a, b) => Date.parse(a.date) - Date.parse(b.date));
}
