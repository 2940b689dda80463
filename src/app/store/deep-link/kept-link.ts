import type { DeepLinkData } from '@app/core/records';
import { parseStored } from '@app/store/stored-json';

const KEY = 'keptLink';

/**
 * Keeps a link over a restart of the app, but not beyond the end of its window. One that names no page leaves the page that
 * is kept already.
 */
export function keepLink(link?: DeepLinkData): void {
  if (!link) return;
  const deeplinkUrl = link.deeplinkUrl ?? takeKeptLink()?.deeplinkUrl;
  sessionStorage.setItem(KEY, JSON.stringify({ ...link, deeplinkUrl }));
}

/** Hands a kept link out once. */
export function takeKeptLink(): DeepLinkData | undefined {
  const link = parseStored<DeepLinkData>(sessionStorage.getItem(KEY));
  sessionStorage.removeItem(KEY);
  return link;
}
