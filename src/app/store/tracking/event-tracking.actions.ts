import { createAction, props } from '@ngrx/store';
import type { EventItem, PerformanceId } from '@app/core/records';

export const EventTrackingActions = {
  showEvent: createAction(
    '[Tracking] Show Event',
    props<{ eventItem: EventItem; performanceId?: PerformanceId }>(),
  ),
  viewEventDetails: createAction(
    '[Tracking] View Event Details',
    props<{ eventItem: EventItem; performanceId?: PerformanceId }>(),
  ),
  viewPerformanceDetails: createAction(
    '[Tracking] View Performance Details',
    props<{ eventItem: EventItem; performanceId?: PerformanceId }>(),
  ),
  openExternalLink: createAction('[Tracking] Open External Link', props<{ eventItem: EventItem }>()),
  openPlaylist: createAction('[Tracking] Open Playlist', props<{ eventItem: EventItem }>()),
  showVideo: createAction('[Tracking] Show Video', props<{ eventItem: EventItem }>()),
  /** The share sheet of the phone doesn't tell which channel was taken. */
  eventSocialSharing: createAction(
    '[Tracking] Track Event Social Sharing',
    props<{ target?: string; eventItem?: EventItem; advancedSocialSharing: boolean }>(),
  ),
};
