import type { SaleschannelConfig } from '@app/core/config/saleschannel-config';
import type { EventItem } from '@app/core/records';
import { toPlainText } from '@app/core/records';

/** Editions that have no event pages of their own. */
const ON_SHARED_SITE = ['mvapp', 'ostwend', 'tarvis'];

/** The page of an event on the web, else the edition's web site. */
export function findDesktopUrl(event: EventItem, channel: string, config: SaleschannelConfig): string {
  const { eventSiteUrl } = config.services;
  const { slug } = event.basicEventInfo;
  if (ON_SHARED_SITE.includes(channel)) return findSharedSiteUrl(event, config);
  if (channel === 'lk' && eventSiteUrl && slug) return `${eventSiteUrl}/event/${slug}/`;
  return `https://${config.websiteUrl ?? ''}`;
}

/** The page of an event on the site that shows those of all editions, else the edition's web site. */
export function findSharedSiteUrl(
  { id, basicEventInfo: { hostName, name } }: EventItem,
  { services: { sharedEventSiteUrl }, websiteUrl = '' }: SaleschannelConfig,
): string {
  return sharedEventSiteUrl
    ? `${sharedEventSiteUrl}/events/${toSlug(hostName)}/${toSlug(toPlainText(name))}-${id}/`
    : `https://${websiteUrl}`;
}

/** "Wer hat Angst vor Virginia Woolf?" must not end the path of its address. */
function toSlug(text: string): string {
  return text
    .replaceAll(' ', '-')
    .toLowerCase()
    .replace(/[%?#/]/g, encodeURIComponent);
}
