import type { BasicEventInfo } from '../event';

/** Stands in for an event without a picture of its own. */
export const DEFAULT_PICTURE = 'assets/images/event/default_event_item.jpg';

/** The address of an event's best picture. */
export function largePicture(event?: Pick<BasicEventInfo, 'full' | 'largeFull'>): string {
  return event?.largeFull?.src || event?.full?.src || DEFAULT_PICTURE;
}
