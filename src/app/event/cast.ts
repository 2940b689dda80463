import type { EventItem, Performance, Person } from '@app/core/records';

/** Without highlighted persons, as many as this stand for the cast. */
const FIRST_PERSONS = 5;

/** Who plays: on this date, or else in the event. */
export function castOf({ eventDetails }: EventItem, performance?: Performance): Person[] {
  return performance?.persons?.length ? performance.persons : (eventDetails?.persons ?? []);
}

export function highlightsOf(cast: readonly Person[]): Person[] {
  const highlighted = cast.filter((person) => person.highlighted);
  return highlighted.length ? highlighted : cast.slice(0, FIRST_PERSONS);
}
