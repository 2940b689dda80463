import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, EventItem, PagedList, Performance, Person } from '@app/core/records';
import { emptyPagedList, toEventPerformanceKey } from '@app/core/records';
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
import { datesOf, mergeDates } from './merge-dates';
import {
  mergePerformancePromotion,
  withoutPromotion,
  withoutPromotionOfPerformance,
} from './performance-promotion';

type Events = Map<EventId, EventItem>;

export interface EventItemsState {
  fetching: boolean;
  /** The one copy of every event that the app has seen, with all its known dates. None of them is selected. */
  events: Events;
  /** The list behind a search result or the event search of a package, by event and date. */
  otherEvents: PagedList<string>;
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
    (state, { eventItem }) => ({
      ...state,
      fetching: false,
      events: eventItem ? mergeWhole(state.events, eventItem) : state.events,
    }),
  ),
  on(PackageActions.fetchPerformanceForPackageSuccess, (state, { eventItem }) => ({
    ...state,
    fetching: false,
    events: merge(state.events, eventItem ? [eventItem] : [], { areOffers: true }),
  })),
  on(MessagesActions.fetchEventsSuccess, RecommendationsActions.fetchEventsSuccess, (state, { events }) => ({
    ...state,
    events: merge(state.events, events),
  })),
  on(PackageActions.fetchSuccess, (state, { packages }) => ({
    ...state,
    events: merge(
      state.events,
      packages.flatMap(({ events }) => events ?? []),
      { areOffers: true },
    ),
  })),
  on(PackageActions.fetchEventsSuccess, (state, { events }) => ({
    ...state,
    events: merge(state.events, events, { areOffers: true }),
  })),

  on(
    EventsActions.fetchByQueryItemIdSuccess,
    EventsActions.setEventsFromCalendarList,
    EventsActions.fetchEventsForHostSuccess,
    (state, { eventsResult }) => ({ ...state, events: merge(state.events, eventsResult.items) }),
  ),

  on(EventsActions.fetchOther, (state) => ({
    ...state,
    otherEvents: { ...state.otherEvents, fetching: true },
  })),
  on(EventsActions.fetchOtherSuccess, (state, { eventsResult, reset }) => ({
    ...state,
    // Among them may be what was searched for a package.
    events: merge(state.events, eventsResult.items, { areOffers: true }),
    otherEvents: withPage(
      state.otherEvents,
      eventsResult,
      eventsResult.items.map(toEventPerformanceKey),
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

  on(FavouritesActions.selectFavourite, (state, { eventItem }) => ({
    ...state,
    events: markAsFavourite(state.events, eventItem, true),
  })),
  on(FavouritesActions.deselectFavourite, (state, { eventItem }) => ({
    ...state,
    events: markAsFavourite(state.events, eventItem, false),
  })),
  on(
    PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess,
    (state, { performanceAlertResponse, reset }) => ({
      ...state,
      events: merge(
        // The whole wish list. What else has a heart got it from a visitor, or lost it on another device.
        reset ? withoutHearts(state.events) : state.events,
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

/**
 * An answer may hold only parts of an event and some of its dates; the others stay as they were. Which date is the chosen
 * one is for each page and list to say.
 */
function merge(events: Events, items: readonly EventItem[], { areOffers = false } = {}): Events {
  return events.withMutations((merged) => {
    for (const { selectedPerformance, ...event } of items) {
      const held = merged.get(event.id);
      const [known, told] = [held?.relevantPerformances, datesOf({ ...event, selectedPerformance })];
      // A package counts fewer seats, so it says nothing new about a date that is known.
      const relevantPerformances = areOffers ? mergeDates(told, known) : mergeDates(known, told);
      merged.set(event.id, { ...held, ...event, relevantPerformances });
    }
  });
}

/**
 * The answer to a request for one event tells its dates as they are: what it leaves out no longer holds, and the dates that
 * its list leaves out are over or cancelled. A date that is on no list, as it is only for some or sold in packages, stays for
 * whoever has asked for it, until it is over.
 */
function mergeWhole(events: Events, eventItem: EventItem): Events {
  const { id: eventId, relevantPerformances: named, selectedPerformance: asked } = eventItem;
  const isOver = ({ date }: Performance) => Date.parse(date) <= Date.now();
  const onOffer = new Set(named?.map(({ id }) => id));
  if (asked && (!named || !isOver(asked))) onOffer.add(asked.id);
  const told = mergeDates([], datesOf(eventItem)).filter(({ id }) => onOffer.has(id));
  const others = events
    .get(eventId)
    ?.relevantPerformances?.filter(
      (date) => !onOffer.has(date.id) && (!named || (date.packageOnlySale && !isOver(date))),
    );
  return merge(events, [eventItem]).update(eventId, eventItem, (event) => ({
    ...event,
    relevantPerformances: mergeDates(others, told),
  }));
}

/** Adds the event if the store lacks it, as the page whose heart is tapped may be the only one that holds it. */
const markAsFavourite = (events: Events, eventItem: EventItem, favorised: boolean): Events =>
  merge(events, [{ ...events.get(eventItem.id, eventItem), favorised }]);

const withoutHearts = (events: Events): Events =>
  events.map((event) => (event.favorised ? { ...event, favorised: false } : event));

function change(
  state: EventItemsState,
  eventId: EventId,
  changed: (event: EventItem) => EventItem,
): EventItemsState {
  const event = state.events.get(eventId);
  return event ? { ...state, events: state.events.set(eventId, changed(event)) } : state;
}

/** Marks the artist in each event and at each of its dates, as some artists play only on some of them. */
function like(events: Events, artist: string, liked: boolean): Events {
  const isNamed = ({ name }: Person) => name === artist;
  const mark = <Part extends { persons?: Person[] }>(part: Part): Part => ({
    ...part,
    persons: part.persons?.map((person) => (isNamed(person) ? { ...person, liked } : person)),
  });
  return events.map((event) => {
    const { eventDetails, relevantPerformances } = event;
    const casts = [eventDetails, ...(relevantPerformances ?? [])];
    if (!casts.some((cast) => cast?.persons?.some(isNamed))) return event;
    return {
      ...event,
      eventDetails: eventDetails && mark(eventDetails),
      relevantPerformances: relevantPerformances?.map(mark),
    };
  });
}
