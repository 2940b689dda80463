/*
 * Runs sectionsOf on a table of events, from a full one to one known only from its card, and
 * compares the sections with the expected ones.
 */
import { expect, it } from 'vitest';
import type { EventItem } from '@app/core/records';
import { sectionsOf } from './sections-of';

/**
 * Leaves out the optional parts altogether, where the case of empty lists has them without
 * entries.
 */
const bare = { id: 1, basicEventInfo: { id: 1 } } as EventItem;
const full = {
  ...bare,
  additionalEventInfo: { playlistExternalId: 'x', linkedEvents: [{ id: 2, name: 'Tosca' }] },
  eventDetails: { persons: [{ name: 'Mia Berg' }], description: 'Bravo!' },
  relevantPerformances: [{ id: '7' }],
} as EventItem;
/**
 * Starts from the full event, so a section can be absent only because it is hidden.
 */
const hiding = (...hiddenComponents: string[]) =>
  ({ ...full, basicEventInfo: { ...full.basicEventInfo, hiddenComponents } }) as EventItem;

it.each<[string, EventItem, string]>([
  ['everything', full, 'IMAGES OVERVIEW CAST SHARE PRESSREVIEW PLAYLIST RATING LINKED_EVENTS MAP'],
  ['no more than its card', bare, 'IMAGES OVERVIEW RATING MAP'],
  [
    'a playlist on the web',
    { ...bare, additionalEventInfo: { playlistType: 'URL', playlistUrl: 'https://music.example.test/1' } },
    'IMAGES OVERVIEW PLAYLIST RATING MAP',
  ],
  [
    'empty lists',
    {
      ...full,
      additionalEventInfo: { linkedEvents: [] },
      eventDetails: { persons: [] },
      relevantPerformances: [],
    },
    'IMAGES OVERVIEW RATING MAP',
  ],
  [
    'what its editors hide',
    hiding('IMAGES', 'CAST', 'RATING', 'MAP', 'PRICELIST'),
    'OVERVIEW SHARE PRESSREVIEW PLAYLIST LINKED_EVENTS',
  ],
])('an event with %s shows its sections in order', (_, event, sections) => {
  // Joining the names checks their order and that there are no others. PRICELIST is hidden above
  // without being a listed section, and changes nothing.
  expect(sectionsOf(event).join(' ')).toBe(sections);
});
