import { createReducer } from '@ngrx/store';
import type { EventId, PagedList } from '@app/core/records';
import { emptyPagedList } from '@app/core/records';

export type FavouritesState = PagedList<EventId>;

export const initialFavouritesState: FavouritesState = emptyPagedList;

export const favouritesReducer = createReducer(initialFavouritesState);
