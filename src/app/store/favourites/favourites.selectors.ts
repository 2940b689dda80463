/*
 * Joins the keys of the wish list with the held events, and tells whether the list is being
 * fetched.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { EventItemsSelectors } from '../event-items/event-items.selectors';
import { eventsAtDates } from '../event-items/events-at-dates';
import type { FavouritesState } from './favourites.reducer';

const selectFavouritesState = createFeatureSelector<FavouritesState>('favourites');
/**
 * Picked out on its own, so that a change of the counter or of fetching alone doesn't run the join
 * again.
 */
const selectKeys = createSelector(selectFavouritesState, ({ list }) => list);

export const FavouritesSelectors = {
  selectFavourites: createSelector(EventItemsSelectors.selectEvents, selectKeys, (events, keys) =>
    eventsAtDates(events, keys).toList(),
  ),
  isFetching: createSelector(selectFavouritesState, ({ fetching }) => fetching),
};
