import type { SaleschannelConfig } from '@app/core/config/saleschannel-config';
import type { EventItem } from '@app/core/records';

/** These editions have no event pages of their own. */
const ON_SHARED_SITE = ['mvapp', 'ostwend', 'tarvis'];

/** The page of an event on the web, else the edition's web site. */
export function findDesktopUrl(
  { id, basicEventInfo: { hostName, name, slug } }: EventItem,
  channel: string,
  { services: { eventSiteUrl, sharedEventSiteUrl }, websiteUrl = '' }: SaleschannelConfig,
): string {
  if (ON_SHARED_SITE.includes(channel) && sharedEventSiteUrl) {
    return `${sharedEventSiteUrl}/events/${toSlug(hostName)}/${toSlug(name)}-${id}/`;
  }
  if (channel === 'lk' && eventSiteUrl && slug) return `${eventSiteUrl}/event/${slug}/`;
  return `https://${websiteUrl}`;
}

/** "Wer hat Angst vor Virginia Woolf?" must not end the path of its address. */
function toSlug(text: string): string {
  return text
    .replaceAll(' ', '-')
    .toLowerCase()
    .replace(/[%?#/]/g, encodeURIComponent);
}
