import { createFeatureSelector, createSelector } from '@ngrx/store';
import { EventItemsSelectors } from '../event-items/event-items.selectors';
import { entriesInOrder } from '../entries-in-order';
import type { FavouritesState } from './favourites.reducer';

const selectFavouritesState = createFeatureSelector<FavouritesState>('favourites');
const selectIds = createSelector(selectFavouritesState, ({ list }) => list);

export const FavouritesSelectors = {
  selectFavourites: createSelector(EventItemsSelectors.selectEvents, selectIds, (events, ids) =>
    entriesInOrder(events, ids).toList(),
  ),
  isFetching: createSelector(selectFavouritesState, ({ fetching }) => fetching),
};
