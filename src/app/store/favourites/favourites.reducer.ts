/*
 * Holds the keys of the wish list in order, with a counter for paging. Answers with performance
 * alerts fill the list, while selecting and deselecting change it at once, without waiting for an
 * answer. Event records aren't kept here; the selectors join the keys with them.
 */
import { createReducer, on } from '@ngrx/store';
import { OrderedSet } from 'immutable';
import type { PagedList } from '@app/core/records';
import { emptyPagedList, parseEventPerformanceKey, toEventPerformanceKey } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { PerformanceAlertsActions } from '../performance-alert/performance-alerts.actions';
import { FavouritesActions } from './favourites.actions';

/** The wish list: events at one of their dates. */
export type FavouritesState = PagedList<string>;

export const initialFavouritesState: FavouritesState = emptyPagedList;

/**
 * Deselecting goes by the event id alone, so the event leaves the list at whichever date it is
 * held.
 */
export const favouritesReducer = createReducer(
  initialFavouritesState,
  // The wish list is the list of the customer's performance alerts.
  on(
    PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess,
    (state, { performanceAlertResponse: entries, reset }) => {
      // Without reset the keys join at the end, and those already held keep their place.
      const keys = entries.map(({ event }) => toEventPerformanceKey(event));
      return {
        ...state,
        fetching: false,
        list: reset ? OrderedSet(keys) : state.list.union(keys),
        loadedItems: (reset ? 0 : state.loadedItems) + entries.length,
      };
    },
  ),
  on(FavouritesActions.selectFavourite, (state, { eventItem }) => ({
    ...state,
    list: state.list.add(toEventPerformanceKey(eventItem)),
    loadedItems: state.loadedItems + 1,
  })),
  on(FavouritesActions.deselectFavourite, (state, { eventItem }) => ({
    ...state,
    list: state.list.filter((key) => parseEventPerformanceKey(key).eventId !== eventItem.id),
    loadedItems: state.loadedItems - 1,
  })),
  on(FavouritesActions.reset, AuthActions.resetAfterAuth, () => initialFavouritesState),
);
