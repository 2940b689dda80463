/*
 * Picks an event's picture; one without an address counts as missing.
 */
import type { EventItem } from '@app/core/records';

export function sharedPicture({ basicEventInfo: { largeFull, full } }: EventItem): string | undefined {
  return largeFull?.src || full?.src || undefined;
}
