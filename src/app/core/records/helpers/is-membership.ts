import type { EventItem } from '../event';

/** Some memberships are sold like an event. */
export const isMembership = (event?: EventItem): event is EventItem =>
  event?.basicEventInfo?.type === 'SUBSCRIPTION';
