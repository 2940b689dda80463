import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap } from 'immutable';
import type { HostId, PagedList, QueryItem, QueryItemId } from '@app/core/records';
import { QueryItemActions } from './query-item.actions';

export interface QueryItemsState {
  fetching: boolean;
  list: OrderedMap<QueryItemId, QueryItem>;
  /** The events of a query item, each as event id and performance id joined by "_". */
  events: Map<QueryItemId, PagedList<string>>;
  queryItems: Map<QueryItemId, PagedList<QueryItemId>>;
  hosts: Map<QueryItemId, PagedList<HostId>>;
  /** By group id. */
  groups: Map<number, PagedList<QueryItemId>>;
}

export const initialQueryItemsState: QueryItemsState = {
  fetching: false,
  list: OrderedMap(),
  events: Map(),
  queryItems: Map(),
  hosts: Map(),
  groups: Map(),
};

export const queryItemsReducer = createReducer(
  initialQueryItemsState,
  on(QueryItemActions.fetchByIdSuccess, (state, { queryItem }) => ({
    ...state,
    list: state.list.set(queryItem.id, queryItem),
  })),
);
