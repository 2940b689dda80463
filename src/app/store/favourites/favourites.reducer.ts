import { createReducer, on } from '@ngrx/store';
import { OrderedSet } from 'immutable';
import type { EventId, PagedList } from '@app/core/records';
import { emptyPagedList } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { PerformanceAlertsActions } from '../performance-alert/performance-alerts.actions';
import { FavouritesActions } from './favourites.actions';

export type FavouritesState = PagedList<EventId>;

export const initialFavouritesState: FavouritesState = emptyPagedList;

export const favouritesReducer = createReducer(
  initialFavouritesState,
  // The wish list is the list of the customer's performance alerts.
  on(
    PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess,
    (state, { performanceAlertResponse: entries, reset }) => {
      const ids = entries.map(({ event }) => event.id);
      return {
        ...state,
        fetching: false,
        list: reset ? OrderedSet(ids) : state.list.union(ids),
        loadedItems: (reset ? 0 : state.loadedItems) + entries.length,
      };
    },
  ),
  on(FavouritesActions.selectFavourite, (state, { eventItem }) => ({
    ...state,
    list: state.list.add(eventItem.id),
    loadedItems: state.loadedItems + 1,
  })),
  on(FavouritesActions.deselectFavourite, (state, { eventItem }) => ({
    ...state,
    list: state.list.remove(eventItem.id),
    loadedItems: state.loadedItems - 1,
  })),
  on(FavouritesActions.reset, AuthActions.resetAfterAuth, () => initialFavouritesState),
);
