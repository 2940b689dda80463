import type { BasicEventInfo } from '../event';
import type { Host } from '../host';

/** Stands in for an event without a picture of its own. */
export const DEFAULT_PICTURE = 'assets/images/event/default_event_item.jpg';

/** The address of an event's best picture. */
export function largePicture(event?: Pick<BasicEventInfo, 'full' | 'largeFull'>): string {
  return event?.largeFull?.src || event?.full?.src || DEFAULT_PICTURE;
}

/** The address of the picture on a host's card. */
export function hostPicture({ hostBasicInfo }: Host): string {
  return hostBasicInfo.full?.src || 'assets/images/host/default_host_item.jpg';
}
