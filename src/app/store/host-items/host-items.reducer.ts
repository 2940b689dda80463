import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, Host, HostId, PagedList, QueryItemId } from '@app/core/records';

export interface HostItemsState {
  fetching: boolean;
  list: Map<HostId, Host>;
  /** Hosts fetched singly or for a search result. */
  otherHosts: Map<HostId, Host>;
  /** How many of the other hosts came with lists. */
  loadedItems: number;
  /** The host list has been fetched. */
  loaded: boolean;
  /** The event lists of each host page, by query item. */
  events: Map<HostId, Map<QueryItemId, PagedList<EventId>>>;
}

export const initialHostItemsState: HostItemsState = {
  fetching: false,
  list: Map(),
  otherHosts: Map(),
  loadedItems: 0,
  loaded: false,
  events: Map(),
};

export const hostItemsReducer = createReducer(initialHostItemsState);
