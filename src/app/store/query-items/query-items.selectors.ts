/*
 * Reads the query items' state for tiles, groups and the lists behind a tile. The state keeps ids
 * apart from records, so selectSubcategories and selectQueryItemsByGroupId combine a list of ids
 * with the map of all query items, and they follow changes in either. Tiles and groups without an
 * entry fall back to an empty list, whereas events and hosts give undefined.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { PagedList, QueryItemId } from '@app/core/records';
import { emptyPagedList, memoizeByArgs } from '@app/core/records';
import { entriesInOrder } from '../entries-in-order';
import type { QueryItemsState } from './query-items.reducer';

/**
 * The key has to match the one that queryItemsReducer is registered under.
 */
const selectQueryItemsState = createFeatureSelector<QueryItemsState>('queryItems');
const selectQueryItems = createSelector(selectQueryItemsState, ({ list }) => list);

/**
 * Falls back to the one shared emptyPagedList: a new object for each call would look like a change
 * to the selectors built on it.
 */
const selectQueryItemsByQueryItem = memoizeByArgs((queryItemId: QueryItemId) =>
  createSelector(
    selectQueryItemsState,
    ({ queryItems }): PagedList<QueryItemId> => queryItems.get(queryItemId) ?? emptyPagedList,
  ),
);
const selectGroupById = memoizeByArgs((groupId: number) =>
  createSelector(
    selectQueryItemsState,
    ({ groups }): PagedList<QueryItemId> => groups.get(groupId) ?? emptyPagedList,
  ),
);
/**
 * Stays undefined until events of this tile are first asked for or stored, which callers can tell
 * from an empty list.
 */
const selectEventsByQueryItem = memoizeByArgs((queryItemId: QueryItemId) =>
  createSelector(selectQueryItemsState, ({ events }) => events.get(queryItemId)),
);

export const QueryItemsSelectors = {
  isFetching: createSelector(selectQueryItemsState, ({ fetching }) => fetching),
  selectQueryItems,
  hasQueryItem: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectQueryItems, (queryItems) => queryItems.has(queryItemId)),
  ),
  select: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectQueryItems, (queryItems) => queryItems.get(queryItemId)),
  ),
  selectQueryItemByAppRoute: memoizeByArgs((appRoute: string) =>
    createSelector(selectQueryItems, (queryItems) => queryItems.find((item) => item.appRoute === appRoute)),
  ),
  selectQueryItemsByQueryItem,
  /** Whether the list behind a tile has been answered and holds nothing, be it events, hosts or tiles. */
  isEmpty: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectQueryItemsState, ({ events, hosts, queryItems }) => {
      // Collects the entries that exist for this tile, at most three; the empty array makes
      // flatMap skip a missing one.
      const lists = [events, hosts, queryItems].flatMap((held) => held.get(queryItemId) ?? []);
      // The length is checked because every() is true for an empty array: a tile that nothing has
      // been stored for would count as empty. With events answered and empty and no other entry
      // this gives true; with one child tile beside them, false.
      return lists.length > 0 && lists.every(({ fetching, list }) => !fetching && list.isEmpty());
    }),
  ),
  selectSubcategories: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectQueryItems, selectQueryItemsByQueryItem(queryItemId), (queryItems, { list }) =>
      entriesInOrder(queryItems, list),
    ),
  ),
  selectGroupById,
  selectGroupOutcomes: createSelector(selectQueryItemsState, ({ groupOutcomes }) => groupOutcomes),
  selectQueryItemsByGroupId: memoizeByArgs((groupId: number) =>
    createSelector(selectQueryItems, selectGroupById(groupId), (queryItems, { list }) =>
      entriesInOrder(queryItems, list),
    ),
  ),
  selectEventsByQueryItem,
  selectEventsFetching: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectEventsByQueryItem(queryItemId), (events) => events?.fetching ?? false),
  ),
  selectLoadedEventsForQueryItem: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectEventsByQueryItem(queryItemId), (events) => events?.loadedItems ?? 0),
  ),
  selectHostsByQueryItem: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectQueryItemsState, ({ hosts }) => hosts.get(queryItemId)),
  ),
};
