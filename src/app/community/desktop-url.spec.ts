/*
 * Checks which address `findDesktopUrl` picks for an event, depending on the edition and the
 * event's name or slug.
 */
import { expect, it } from 'vitest';
import type { SaleschannelConfig } from '@app/core/config/saleschannel-config';
import type { EventItem } from '@app/core/records';
import { findDesktopUrl } from './desktop-url';

const config = {
  websiteUrl: 'www.example.test',
  services: { eventSiteUrl: 'https://own.test', sharedEventSiteUrl: 'https://shared.test' },
} as SaleschannelConfig;

// "Wer hat Angst?" is lowercased before "?" is encoded, so "%3F" keeps its capital.
it.each([
  ['mvapp', { name: '<i>Winter</i> Gala' }, 'https://shared.test/events/great-hall/winter-gala-42/'],
  ['tarvis', { name: 'Wer hat Angst?' }, 'https://shared.test/events/great-hall/wer-hat-angst%3F-42/'],
  ['lk', { slug: 'gala' }, 'https://own.test/event/gala/'],
  ['lk', {}, 'https://www.example.test'],
  ['glimmer', { slug: 'gala' }, 'https://www.example.test'],
])('finds the page of an event of "%s": %j', (channel, info, address) => {
  // `info` is spread last, so a case's name replaces the empty one.
  const eventItem = { id: 42, basicEventInfo: { hostName: 'Great Hall', name: '', ...info } } as EventItem;
  expect(findDesktopUrl(eventItem, channel, config)).toBe(address);
});
