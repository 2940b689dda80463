/*
 * Declares the actions of the wish list; selecting and deselecting carry the whole event item,
 * from which the reducer takes its key or id.
 */
import { createAction, props } from '@ngrx/store';
import type { EventItem } from '@app/core/records';

export const FavouritesActions = {
  selectFavourite: createAction('[Favourites] Select', props<{ eventItem: EventItem }>()),
  deselectFavourite: createAction('[Favourites] Deselect', props<{ eventItem: EventItem }>()),
  reset: createAction('[Favourites] Reset'),
};
