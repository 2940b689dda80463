import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, EventItem, PagedList } from '@app/core/records';
import { emptyPagedList } from '@app/core/records';

export interface EventItemsState {
  fetching: boolean;
  /** The one copy of every event that the app has seen. */
  events: Map<EventId, EventItem>;
  /** The list behind a search result or the event search of a package. */
  otherEvents: PagedList<EventId>;
}

export const initialEventItemsState: EventItemsState = {
  fetching: false,
  events: Map(),
  otherEvents: emptyPagedList,
};

export const eventItemsReducer = createReducer(initialEventItemsState);
