/*
 * Holds the query items in one map by id and, beside it, the lists that refer to them: children,
 * events and hosts per query item, and tiles per group. The lists hold ids or keys, not records.
 * An answer with children or a group's tiles goes into the map through merge first and then into
 * its list through withTiles, which looks the tiles up to sort them. Events and hosts arrive with
 * the actions of their own slices and leave just their keys here.
 */
import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap, OrderedSet } from 'immutable';
import type { HostId, PagedList, QueryItem, QueryItemId, QueryResult } from '@app/core/records';
import { compareByPriorityOrRandom, emptyPagedList, toEventPerformanceKey } from '@app/core/records';
import { EventsActions } from '../event-items/events.actions';
import { HostsActions } from '../host-items/hosts.actions';
import { withPage } from '../with-page';
import { FETCH_GROUP_OF_TAB, QueryItemActions } from './query-item.actions';

export interface QueryItemsState {
  /**
   * One flag for fetch and fetchById together; a success or error of either clears it. The paged
   * lists have their own.
   */
  fetching: boolean;
  list: OrderedMap<QueryItemId, QueryItem>;
  /** The events of a query item, each as event id and performance id joined by "_". */
  events: Map<QueryItemId, PagedList<string>>;
  /**
   * Children by the id of their parent. Each child's record is in list, since both are written by
   * the same answer and cleared together by the reset.
   */
  queryItems: Map<QueryItemId, PagedList<QueryItemId>>;
  hosts: Map<QueryItemId, PagedList<HostId>>;
  /** By group id. */
  groups: Map<number, PagedList<QueryItemId>>;
  /** How the last request for a group ended. Missing while one is on its way. */
  groupOutcomes: Map<number, 'loaded' | 'failed'>;
}

export const initialQueryItemsState: QueryItemsState = {
  fetching: false,
  list: OrderedMap(),
  events: Map(),
  queryItems: Map(),
  hosts: Map(),
  groups: Map(),
  groupOutcomes: Map(),
};

/**
 * NgRx runs several handlers of one action in the order given, each on the state that the one
 * before returned. So fetchByGroupId first marks its group as fetching and then drops the old
 * outcome, while the requests of the tabs just drop the outcome.
 */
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

  on(QueryItemActions.fetchByGroupId, (state, { queryData: { groupId } }) => ({
    ...state,
    groups: state.groups.update(groupId, emptyPagedList, (group) => ({ ...group, fetching: true })),
  })),
  on(
    QueryItemActions.fetchByGroupId,
    ...Object.values(FETCH_GROUP_OF_TAB),
    (state, { queryData: { groupId } }) => ({
      ...state,
      groupOutcomes: state.groupOutcomes.delete(groupId),
    }),
  ),
  on(QueryItemActions.fetchByGroupIdSuccess, (state, { groupId, queryResult }) => {
    // Merged first, because withTiles needs the new records for sorting. The group then starts
    // from emptyPagedList, so the answer replaces its former tiles.
    const list = merge(state.list, queryResult.items);
    return {
      ...state,
      list,
      groups: state.groups.set(groupId, withTiles(emptyPagedList, queryResult, list)),
      groupOutcomes: state.groupOutcomes.set(groupId, 'loaded'),
    };
  }),
  on(QueryItemActions.fetchByGroupIdError, (state, { groupId }) => ({
    ...state,
    groups: state.groups.update(groupId, emptyPagedList, (group) => ({ ...group, fetching: false })),
    groupOutcomes: state.groupOutcomes.set(groupId, 'failed'),
  })),
  on(
    QueryItemActions.fetchSubcategoriesSuccess,
    (state, { queryItemId, queryResult, resetQueryItemEntitiesList }) => {
      const list = merge(state.list, queryResult.items);
      // With the reset flag the list starts afresh; without it, withTiles gets the children held
      // so far along with the new ones and sorts them together.
      const queryItems = state.queryItems.update(queryItemId, emptyPagedList, (children) =>
        withTiles(resetQueryItemEntitiesList ? emptyPagedList : children, queryResult, list),
      );
      // An empty list doesn't tell what it would hold: the last evening of a list of events may be over.
      const isOver = resetQueryItemEntitiesList && !queryResult.items.length && state.events.has(queryItemId);
      // Keeps outdated events from staying behind after an empty answer to a reset. A tile without
      // an entry in events doesn't get one here, and an empty answer without the reset flag leaves
      // the events alone.
      const events = isOver ? state.events.set(queryItemId, emptyPagedList) : state.events;
      return { ...state, list, queryItems, events };
    },
  ),

  on(EventsActions.fetchByQueryItemId, (state, { queryItemId }) => ({
    ...state,
    events: state.events.update(queryItemId, emptyPagedList, (events) => ({ ...events, fetching: true })),
  })),
  on(
    EventsActions.fetchByQueryItemIdSuccess,
    (state, { queryItemId, eventsResult, resetQueryItemEntitiesList }) => ({
      ...state,
      events: state.events.update(queryItemId, emptyPagedList, (events) =>
        withPage(
          events,
          eventsResult,
          eventsResult.items.map(toEventPerformanceKey),
          resetQueryItemEntitiesList,
        ),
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
  // Held fields come first and the answer's on top: a held { id: 5, label: 'A', appRoute: 'x' }
  // and an answered { id: 5, label: 'B' } give label 'B' and still appRoute 'x'. A field that the
  // answer sets to undefined does overwrite. A known id keeps its place in the OrderedMap.
  return held.withMutations((merged) => {
    for (const item of queryItems) merged.set(item.id, { ...merged.get(item.id), ...item });
  });
}

/** Events and hosts keep the order of the server; tiles are sorted by their priority, anew with every answer. */
function withTiles(
  held: PagedList<QueryItemId>,
  answer: QueryResult<QueryItem>,
  tiles: QueryItemsState['list'],
): PagedList<QueryItemId> {
  const paged = withPage(
    held,
    answer,
    answer.items.map(({ id }) => id),
  );
  // The spread makes an array to sort, so the held list stays untouched. Both lookups need a
  // record: tiles has to be the map with this answer already merged in, and ids from earlier
  // answers keep theirs until the reset.
  const sorted = [...paged.list].sort((a, b) => compareByPriorityOrRandom(tiles.get(a)!, tiles.get(b)!));
  // An OrderedSet iterates in the order of insertion and so preserves the sorting.
  return { ...paged, list: OrderedSet(sorted) };
}
