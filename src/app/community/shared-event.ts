import type { EventItem, Html } from '@app/core/records';

/** Outside the app nobody reads markup. */
export function toPlainText(html: Html): string {
  return new DOMParser().parseFromString(html, 'text/html').body.textContent;
}

export function sharedPicture({ basicEventInfo: { largeFull, full } }: EventItem): string | undefined {
  return largeFull?.src || full?.src || undefined;
}
