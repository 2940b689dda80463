import type { EventItem, Performance, PerformanceId } from '@app/core/records';

/** All dates that an answer tells of. Lists may tell only of the one that the entry stands for. */
export const datesOf = ({ relevantPerformances = [], selectedPerformance }: EventItem): Performance[] =>
  selectedPerformance ? [...relevantPerformances, selectedPerformance] : relevantPerformances;

/** The dates of an event in order, each once. The newer ones may not say everything: what they leave out stays known. */
export function mergeDates(older: Performance[] = [], newer: Performance[] = []): Performance[] {
  const dates = new Map<PerformanceId, Performance>();
  for (const date of [...older, ...newer]) dates.set(date.id, { ...dates.get(date.id), ...date });
  return [...dates.values()].sort((a, b) => Date.parse(a.date) - Date.parse(b.date));
}
