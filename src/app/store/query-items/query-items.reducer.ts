import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap } from 'immutable';
import type { EventItem, HostId, PagedList, QueryItem, QueryItemId } from '@app/core/records';
import { emptyPagedList } from '@app/core/records';
import { EventsActions } from '../event-items/events.actions';
import { HostsActions } from '../host-items/hosts.actions';
import { withPage } from '../with-page';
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
  on(QueryItemActions.resetToDefaultState, () => initialQueryItemsState),
  on(QueryItemActions.fetch, QueryItemActions.fetchById, (state) => ({ ...state, fetching: true })),
  on(QueryItemActions.fetchSuccess, (state, { queryItems }) => ({
    ...state,
    fetching: false,
    list: merge(state.list, queryItems),
  })),
  on(QueryItemActions.fetchByIdSuccess, (state, { queryItem }) => ({
    ...state,
    fetching: false,
    list: state.list.set(queryItem.id, queryItem),
  })),
  on(QueryItemActions.fetchError, QueryItemActions.fetchByIdError, (state) => ({
    ...state,
    fetching: false,
  })),

  on(EventsActions.fetchByQueryItemId, (state, { queryItemId }) => ({
    ...state,
    events: state.events.update(queryItemId, emptyPagedList, (events) => ({ ...events, fetching: true })),
  })),
  on(
    EventsActions.fetchByQueryItemIdSuccess,
    (state, { queryItemId, eventsResult, resetQueryItemEntitiesList }) => ({
      ...state,
      events: state.events.update(queryItemId, emptyPagedList, (events) =>
        withPage(events, eventsResult, eventsResult.items.map(toKey), resetQueryItemEntitiesList),
      ),
    }),
  ),
  on(EventsActions.fetchByQueryItemIdError, (state, { queryItemId }) => ({
    ...state,
    events: state.events.update(queryItemId, emptyPagedList, (events) => ({ ...events, fetching: false })),
  })),
  on(
    HostsActions.fetchByQueryItemIdSuccess,
    (state, { queryItemId, hostsResult, resetQueryItemEntitiesList }) => ({
      ...state,
      hosts: state.hosts.update(queryItemId, emptyPagedList, (hosts) =>
        withPage(
          hosts,
          hostsResult,
          hostsResult.items.map(({ id }) => id),
          resetQueryItemEntitiesList,
        ),
      ),
    }),
  ),
);

/** Some answers tell less about a tile than others: what they leave out stays known. */
function merge(held: QueryItemsState['list'], queryItems: QueryItem[]): QueryItemsState['list'] {
  return held.withMutations((merged) => {
    for (const item of queryItems) merged.set(item.id, { ...merged.get(item.id), ...item });
  });
}

function toKey({ id, selectedPerformance }: EventItem): string {
  return `${id}_${selectedPerformance?.id}`;
}
