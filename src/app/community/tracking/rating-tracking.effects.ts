/*
 * Tells all three services of a rating that was added, together with the event it belongs to.
 * Facebook also gets the rating as its value to sum.
 */
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { SocialAnalyticsEventName } from '@app/store/tracking/social-analytics-event-name';
import { toBoth, toFacebook } from './tracking-events';
import { eventTrackingParams, facebookContentParams } from './tracking-records';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

export const RatingTrackingEffects: TrackingRow[] = [
  track(RatingActions.addRatingSuccess, async ({ rating: { rating }, eventId }, { read, fetchEvent }) => {
    // The store may not hold the event. It is then fetched, so the builder is asynchronous and the
    // messages wait for the answer.
    const eventItem = read(EventItemsSelectors.selectEventAtDate(eventId)) ?? (await fetchEvent(eventId));
    return [
      ...toBoth('Rate Event', { ...eventTrackingParams(eventItem), rating }),
      toFacebook(SocialAnalyticsEventName.EVENT_NAME_RATED, facebookContentParams([eventItem]), rating),
    ];
  }),
];
