import { routeFields } from '@app/community/link-fields';
import { sharedPicture } from '@app/community/shared-event';
import type { LinkedContent } from '@app/core/platform/attribution-links.port';
import type { EventItem, User } from '@app/core/records';
import { toPlainText } from '@app/core/records';

/** What a link sent along with a ticket leads to: the event, and not the ticket itself. */
export function linkedTicket(eventItem: EventItem, channel: string, userId?: User['id']): LinkedContent {
  const { id, basicEventInfo, selectedPerformance } = eventItem;
  const route = `performances/${id}/${selectedPerformance?.id}`;
  return {
    canonicalIdentifier: `${channel}/ticket`,
    title: toPlainText(basicEventInfo.name),
    contentDescription: basicEventInfo.hostName,
    contentImageUrl: sharedPicture(eventItem),
    contentMetadata: { userId, ...routeFields(route) },
  };
}
