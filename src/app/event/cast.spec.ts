/*
 * Runs castOf and then highlightsOf over one table of casts and compares the joined names with
 * strings, so the order of the persons counts as well as who is in the list.
 */
import { expect, it } from 'vitest';
import type { EventItem, Performance, Person } from '@app/core/records';
import { castOf, highlightsOf } from './cast';

/**
 * Each letter is one person: people('ab', 'b') gives a and b, of whom b is highlighted.
 */
const people = (names: string, highlighted = ''): Person[] =>
  [...names].map((name) => ({ name, highlighted: highlighted.includes(name) }));

// An empty list for the date falls back to the event just as a missing one does.
it.each([
  { what: 'the first five', event: people('abcdefg'), cast: 'abcdefg', highlights: 'abcde' },
  { what: 'those who stand out', event: people('abcdefg', 'cf'), cast: 'abcdefg', highlights: 'cf' },
  { what: "the date's own", event: people('ab'), date: people('xyz', 'y'), cast: 'xyz', highlights: 'y' },
  { what: "the event's for a date without", event: people('ab'), date: [], cast: 'ab', highlights: 'ab' },
  { what: 'nobody', cast: '', highlights: '' },
])('the cast is represented by $what', ({ event, date, cast, highlights }) => {
  const persons = castOf({ eventDetails: { persons: event } } as EventItem, { persons: date } as Performance);
  const names = (list: Person[]) => list.map(({ name }) => name).join('');
  expect(names(persons)).toBe(cast);
  expect(names(highlightsOf(persons))).toBe(highlights);
});
