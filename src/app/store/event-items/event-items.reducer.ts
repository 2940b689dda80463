import { createReducer, on } from '@ngrx/store';
import { List, Map } from 'immutable';
import type { EventId, EventItem, PagedList, Person } from '@app/core/records';
import { emptyPagedList } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { FavouritesActions } from '../favourites/favourites.actions';
import { MessagesActions } from '../messages/messages.actions';
import { PackageActions } from '../package/package.actions';
import { PerformanceAlertsActions } from '../performance-alert/performance-alerts.actions';
import { RecommendationsActions } from '../recommendations/recommendations.actions';
import { SeatplanActions } from '../seatplan/seatplan.actions';
import { ProfileActions } from '../user/profile.actions';
import { withPage } from '../with-page';
import { EventsActions } from './events.actions';
import { mergeDates } from './merge-dates';
import {
  mergePerformancePromotion,
  withoutPromotion,
  withoutPromotionOfPerformance,
} from './performance-promotion';

type Events = Map<EventId, EventItem>;

export interface EventItemsState {
  fetching: boolean;
  /** The one copy of every event that the app has seen. */
  events: Events;
  /** The list behind a search result or the event search of a package. */
  otherEvents: PagedList<EventId>;
}

export const initialEventItemsState: EventItemsState = {
  fetching: false,
  events: Map(),
  otherEvents: emptyPagedList,
};

export const eventItemsReducer = createReducer(
  initialEventItemsState,
  on(EventsActions.fetch, (state) => ({ ...state, fetching: true })),
  on(EventsActions.fetchError, (state) => ({ ...state, fetching: false })),
  on(
    EventsActions.fetchSuccess,
    SeatplanActions.handleError,
    SeatplanActions.refetchPerformanceSuccess,
    PackageActions.fetchPerformanceForPackageSuccess,
    (state, { eventItem }) => ({
      ...state,
      fetching: false,
      events: eventItem ? merge(state.events, [eventItem]) : state.events,
    }),
  ),
  on(MessagesActions.fetchEventsSuccess, RecommendationsActions.fetchEventsSuccess, (state, { events }) => ({
    ...state,
    events: merge(state.events, events),
  })),
  on(PackageActions.fetchSuccess, (state, { packages }) => ({
    ...state,
    events: merge(
      state.events,
      packages.flatMap(({ events }) => events ?? []),
    ),
  })),

  on(
    EventsActions.fetchByQueryItemIdSuccess,
    EventsActions.setEventsFromCalendarList,
    (state, { eventsResult, performancesAsEvents }) => ({
      ...state,
      events: mergePage(state.events, eventsResult.items, performancesAsEvents),
    }),
  ),
  on(EventsActions.fetchEventsForHostSuccess, (state, { eventsResult }) => ({
    ...state,
    events: merge(state.events, eventsResult.items),
  })),

  on(EventsActions.fetchOther, (state) => ({
    ...state,
    otherEvents: { ...state.otherEvents, fetching: true },
  })),
  on(EventsActions.fetchOtherSuccess, (state, { eventsResult, reset }) => ({
    ...state,
    events: merge(state.events, eventsResult.items),
    otherEvents: withPage(
      state.otherEvents,
      eventsResult,
      eventsResult.items.map(({ id }) => id),
      reset,
    ),
  })),
  on(EventsActions.fetchOtherError, (state) => ({
    ...state,
    otherEvents: { ...state.otherEvents, fetching: false },
  })),
  on(EventsActions.clearOther, AuthActions.resetAfterAuth, (state) => ({
    ...state,
    otherEvents: emptyPagedList,
  })),

  // The wish list shows it, even where only a calendar has held it so far.
  on(FavouritesActions.selectFavourite, (state, { eventItem }) => ({
    ...state,
    events: state.events.update(eventItem.id, eventItem, (event) => ({ ...event, favorised: true })),
  })),
  on(FavouritesActions.deselectFavourite, (state, { eventItem }) =>
    change(state, eventItem.id, (event) => ({ ...event, favorised: false })),
  ),
  on(
    PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess,
    (state, { performanceAlertResponse }) => ({
      ...state,
      events: merge(
        state.events,
        performanceAlertResponse.map(({ event, favourite }) => ({ ...event, favorised: favourite })),
      ),
    }),
  ),

  on(ProfileActions.addArtist, (state, { name }) => ({ ...state, events: like(state.events, name, true) })),
  on(ProfileActions.removeArtist, (state, { name }) => ({
    ...state,
    events: like(state.events, name, false),
  })),

  on(EventsActions.fetchPerformancePromotionSuccess, (state, { eventId, performancePromotion }) =>
    change(state, eventId, (event) => ({
      ...event,
      performancePromotion: mergePerformancePromotion(event.performancePromotion, performancePromotion),
    })),
  ),
  on(EventsActions.removePromotionAndTriplets, (state, { eventId, promotionId }) =>
    change(state, eventId, (event) => ({
      ...event,
      performancePromotion: withoutPromotion(event.performancePromotion, promotionId),
    })),
  ),
  on(EventsActions.removePerformancePromotionEventTriplet, (state, { eventId, promotionId, performanceId }) =>
    change(state, eventId, (event) => ({
      ...event,
      performancePromotion: withoutPromotionOfPerformance(
        event.performancePromotion,
        promotionId,
        performanceId,
      ),
    })),
  ),
);

/** An answer may hold only parts of an event; the others stay as they were. */
function merge(events: Events, items: readonly EventItem[]): Events {
  return events.withMutations((merged) => {
    for (const item of items) merged.set(item.id, { ...merged.get(item.id), ...item });
  });
}

/** The same for a page of a list, which also tells of the dates of its events. */
function mergePage(events: Events, page: readonly EventItem[], performancesAsEvents: boolean): Events {
  return events.withMutations((merged) => {
    for (const [id, entries] of List(page).groupBy((event) => event.id)) {
      const [first] = entries as Iterable<EventItem>;
      const held = merged.get(id);
      const relevantPerformances = mergeDates(held?.relevantPerformances, entries);
      // A list of dates has many for one event. Elsewhere it keeps the one that it had.
      const selectedId = performancesAsEvents ? held?.selectedPerformance?.id : undefined;
      const selectedPerformance = relevantPerformances.find((date) => date.id === selectedId);
      merged.set(id, {
        ...held,
        ...first,
        relevantPerformances,
        ...(selectedPerformance && { selectedPerformance }),
      });
    }
  });
}

function change(
  state: EventItemsState,
  eventId: EventId,
  changed: (event: EventItem) => EventItem,
): EventItemsState {
  const event = state.events.get(eventId);
  return event ? { ...state, events: state.events.set(eventId, changed(event)) } : state;
}

/** Some artists play only on some of an event's dates. */
function like(events: Events, artist: string, liked: boolean): Events {
  const isNamed = ({ name }: Person) => name === artist;
  const mark = <Part extends { persons?: Person[] }>(part: Part): Part => ({
    ...part,
    persons: part.persons?.map((person) => (isNamed(person) ? { ...person, liked } : person)),
  });
  return events.map((event) => {
    const { eventDetails, selectedPerformance, relevantPerformances } = event;
    const casts = [eventDetails, selectedPerformance, ...(relevantPerformances ?? [])];
    if (!casts.some((cast) => cast?.persons?.some(isNamed))) return event;
    return {
      ...event,
      eventDetails: eventDetails && mark(eventDetails),
      selectedPerformance: selectedPerformance && mark(selectedPerformance),
      relevantPerformances: relevantPerformances?.map(mark),
    };
  });
}
