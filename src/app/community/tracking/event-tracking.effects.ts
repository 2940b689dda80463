/*
 * Turns what somebody does with an event, such as opening, sharing or favouring it, into messages
 * for the analytics services. Each row pairs an action type with a builder, and the builder
 * returns a list, where an empty list means that nothing is told. Two helpers below serve rows
 * that describe an event: one addresses Branch and CleverTap, the other adds Facebook. The rows
 * build messages and send nothing themselves.
 */
import type { EventItem, PerformanceId } from '@app/core/records';
import { FavouritesActions } from '@app/store/favourites/favourites.actions';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import { SocialAnalyticsEventName } from '@app/store/tracking/social-analytics-event-name';
import { toBoth, toCleverTap, toFacebook } from './tracking-events';
import { eventTrackingParams, facebookContentParams } from './tracking-records';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

const { EVENT_NAME_VIEWED_CONTENT, EVENT_NAME_ADDED_TO_WISHLIST } = SocialAnalyticsEventName;

export const EventTrackingEffects: TrackingRow[] = [
  track(EventTrackingActions.showEvent, ({ eventItem, performanceId }) =>
    toAllAbout(eventItem, 'Show Event', EVENT_NAME_VIEWED_CONTENT, performanceId),
  ),
  track(EventTrackingActions.viewEventDetails, ({ eventItem, performanceId }) =>
    toBothAbout(eventItem, 'View Event Details', performanceId),
  ),
  track(EventTrackingActions.viewPerformanceDetails, ({ eventItem, performanceId }) =>
    toBothAbout(eventItem, 'View Performance Details', performanceId),
  ),
  track(EventTrackingActions.showVideo, ({ eventItem }) => [
    toCleverTap('Show Video', eventTrackingParams(eventItem)),
  ]),
  track(EventTrackingActions.openPlaylist, ({ eventItem }) => [
    toCleverTap('Show Playlist', eventTrackingParams(eventItem)),
  ]),
  track(EventTrackingActions.openExternalLink, ({ eventItem }) =>
    eventItem
      ? toBoth('Open External Link', {
          ...eventTrackingParams(eventItem),
          externalLink: eventItem.additionalEventInfo?.externalLink,
        })
      : [],
  ),
  track(EventTrackingActions.eventSocialSharing, ({ target, eventItem, advancedSocialSharing }) =>
    toBoth('Social Sharing Event', {
      channel: target,
      ...eventTrackingParams(eventItem),
      advancedSocialSharing,
    }),
  ),
  track(FavouritesActions.selectFavourite, ({ eventItem }) =>
    toAllAbout(eventItem, 'Add to Wishlist', EVENT_NAME_ADDED_TO_WISHLIST),
  ),
  track(FavouritesActions.deselectFavourite, ({ eventItem }) =>
    toBothAbout(eventItem, 'Remove from Wishlist'),
  ),
];

/**
 * A missing event gives an empty list rather than a message without an event. The performanceId
 * picks one of the event's relevant performances; left out or unknown, the selected performance is
 * described.
 */
function toBothAbout(eventItem: EventItem | undefined, name: string, performanceId?: PerformanceId) {
  return eventItem ? toBoth(name, eventTrackingParams(eventItem, performanceId)) : [];
}

function toAllAbout(
  eventItem: EventItem | undefined,
  name: string,
  facebookName: string,
  performanceId?: PerformanceId,
) {
  if (!eventItem) return [];
  // One record serves all three services. Facebook gets a copy with its content keys added, so the
  // object that Branch and CleverTap receive stays as it is.
  const parameters = eventTrackingParams(eventItem, performanceId);
  return [
    ...toBoth(name, parameters),
    toFacebook(facebookName, { ...parameters, ...facebookContentParams([eventItem]) }),
  ];
}
