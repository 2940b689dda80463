import type { AdditionalEventInfo, EventItem } from '@app/core/records';
import { LinkType, PerformanceComponents } from '@app/core/records';

/** The sections of an event's page that have something to show, from top to bottom. */
export function sectionsOf(event: EventItem): PerformanceComponents[] {
  const { basicEventInfo, additionalEventInfo, eventDetails, relevantPerformances } = event;
  const sections: [PerformanceComponents, hasContent: boolean][] = [
    [PerformanceComponents.IMAGES, true],
    [PerformanceComponents.OVERVIEW, true],
    [PerformanceComponents.CAST, !!eventDetails?.persons?.length],
    [PerformanceComponents.SHARE, !!relevantPerformances?.length],
    [PerformanceComponents.PRESSREVIEW, !!eventDetails?.description],
    [PerformanceComponents.PLAYLIST, hasPlaylist(additionalEventInfo)],
    [PerformanceComponents.RATING, true],
    [PerformanceComponents.LINKED_EVENTS, !!additionalEventInfo?.linkedEvents?.length],
    [PerformanceComponents.MAP, true],
  ];
  return sections
    .filter(([section, hasContent]) => hasContent && !basicEventInfo.hiddenComponents?.includes(section))
    .map(([section]) => section);
}

/** A playlist is a page on the web, or belongs to a player that knows it by its id. */
function hasPlaylist({ playlistType, playlistUrl, playlistExternalId }: AdditionalEventInfo = {}): boolean {
  return !!(playlistType === LinkType.URL ? playlistUrl : playlistExternalId);
}
