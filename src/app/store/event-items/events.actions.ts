/*
 * Declares the actions by which the app asks for events and learns of the outcome. Most requests
 * have a success and an error action beside them, and the effects or reducers that listen are
 * bound to the creators, not to the texts. Outcomes repeat the ids of their request, as several
 * may be under way at once and a listener has to know which one has ended. The requests for other
 * events carry no id, since the state holds just one such list.
 */
import { createAction, props } from '@ngrx/store';
import type {
  EventId,
  EventItem,
  HostId,
  PerformanceId,
  PerformancePromotion,
  PerformanceQuery,
  PromotionId,
  QueryItemId,
  QueryResult,
} from '@app/core/records';

/**
 * The text of each action is its type, by which NgRx tells actions apart, so no two may share one.
 * The favourite actions here stand for the request to the back end; the heart on a stored event
 * changes through FavouritesActions instead.
 */
export const EventsActions = {
  fetch: createAction('[Events] Fetch Single Performance', props<{ queryData: PerformanceQuery }>()),
  fetchSuccess: createAction(
    '[Events] Fetch Single Performance Success',
    /** `formerId` is the one that was asked for, if the event has another by now. */
    props<{ eventItem: EventItem; performanceId?: PerformanceId; formerId?: EventId }>(),
  ),
  fetchError: createAction(
    '[Events] Fetch Single Performance Error',
    props<{ eventId?: EventId; performanceId?: PerformanceId }>(),
  ),

  fetchByQueryItemId: createAction('[Events] Fetch By QueryItem Id', props<{ queryItemId: QueryItemId }>()),
  fetchByQueryItemIdSuccess: createAction(
    '[Events] Fetch By QueryItem Id Success',
    props<{
      queryItemId: QueryItemId;
      /**
       * The event reducer merges these items into what it holds, so a page with only some dates of
       * an event removes none.
       */
      eventsResult: QueryResult<EventItem>;
      /**
       * The events are merged in the same way whether or not this is set; it makes no difference
       * to the stored copies.
       */
      performancesAsEvents: boolean;
      resetQueryItemEntitiesList?: boolean;
    }>(),
  ),
  fetchByQueryItemIdError: createAction(
    '[Events] Fetch By QueryItem Id Error',
    props<{ queryItemId: QueryItemId }>(),
  ),

  fetchEventsForHost: createAction(
    '[Events] Fetch For Host',
    props<{ hostId: HostId; queryItemId: QueryItemId }>(),
  ),
  fetchEventsForHostSuccess: createAction(
    '[Events] Fetch For Host Success',
    props<{
      /**
       * Merged into the same store of events as every other answer, so a host's page and a tile
       * share one copy of an event.
       */
      eventsResult: QueryResult<EventItem>;
      reset: boolean;
      /**
       * Only together with the query item does the host identify a list, as one host may have
       * several.
       */
      hostId: HostId;
      queryItemId: QueryItemId;
    }>(),
  ),
  fetchEventsForHostError: createAction(
    '[Events] Fetch For Host Error',
    props<{ hostId: HostId; queryItemId: QueryItemId }>(),
  ),

  fetchOther: createAction('[Events] Fetch Other'),
  fetchOtherSuccess: createAction(
    '[Events] Fetch Other Success',
    props<{ eventsResult: QueryResult<EventItem>; reset: boolean }>(),
  ),
  fetchOtherError: createAction('[Events] Fetch Other Error'),
  clearOther: createAction('[Events] Clear Other'),

  setEventsFromCalendarList: createAction(
    '[Events] Set Events From Calendar List',
    props<{ eventsResult: QueryResult<EventItem>; performancesAsEvents: boolean }>(),
  ),

  addFavourite: createAction('[Events] Add Favourite', props<{ eventItem: EventItem }>()),
  addFavouriteSuccess: createAction('[Events] Add Favourite Success', props<{ eventItem: EventItem }>()),
  addFavouriteError: createAction('[Events] Add Favourite Error', props<{ eventItem: EventItem }>()),
  removeFavourite: createAction('[Events] Remove Favourite', props<{ eventItem: EventItem }>()),
  removeFavouriteSuccess: createAction(
    '[Events] Remove Favourite Success',
    props<{ eventItem: EventItem }>(),
  ),
  removeFavouriteError: createAction('[Events] Remove Favourite Error', props<{ eventItem: EventItem }>()),

  openPlaylist: createAction('[Events] Open Playlist', props<{ eventItem: EventItem }>()),

  fetchPerformancePromotionSuccess: createAction(
    '[Events] Fetch Performance Promotion Success',
    props<{ eventId: EventId; performancePromotion: PerformancePromotion }>(),
  ),
  removePromotionAndTriplets: createAction(
    '[Events] Remove Promotion And Triplets',
    props<{ eventId: EventId; promotionId: PromotionId }>(),
  ),
  removePerformancePromotionEventTriplet: createAction(
    '[Events] Remove Performance-Promotion Event Triplet',
    props<{ eventId: EventId; promotionId: PromotionId; performanceId: PerformanceId }>(),
  ),
};
