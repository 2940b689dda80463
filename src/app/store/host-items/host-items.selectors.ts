/*
 * Reads hosts and their event lists from the host state. A single host is put together from both
 * host maps, while the hosts of a query item are looked up in the order that the query item holds.
 * The selectors for the state of an event list build on selectEventListOfHost, which answers with
 * an empty list for a pair that isn't held, so they need no check of their own.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { HostId, QueryItemId } from '@app/core/records';
import { emptyPagedList, memoizeByArgs } from '@app/core/records';
import { entriesInOrder } from '../entries-in-order';
import { QueryItemsSelectors } from '../query-items/query-items.selectors';
import type { HostItemsState } from './host-items.reducer';
import { mergeHost } from './merge-host';

const selectHostState = createFeatureSelector<HostItemsState>('hostItems');
const selectList = createSelector(selectHostState, ({ list }) => list);
const selectOtherHosts = createSelector(selectHostState, ({ otherHosts }) => otherHosts);
const loaded = createSelector(selectHostState, (state) => state.loaded);

/** The page of a host lists events for each of its content tiles. */
export const selectEventListOfHost = memoizeByArgs((hostId: HostId, queryItemId: QueryItemId) =>
  createSelector(selectHostState, ({ events }) => events.get(hostId)?.get(queryItemId) ?? emptyPagedList),
);

/**
 * The hosts of a query item are looked up in the list alone, which is where the reducer puts them
 * when they are fetched for one.
 */
export const HostItemsSelectors = {
  selectHostState,
  selectList,
  selectOtherHosts,
  selectLoadedItems: createSelector(selectHostState, ({ loadedItems }) => loadedItems),
  isFetching: createSelector(selectHostState, ({ fetching }) => fetching),
  loaded,
  selectHostsLoaded: loaded,
  /** The host with all that is known of it: lists tell less than the answer to a request for it alone. */
  select: memoizeByArgs((hostId: HostId) =>
    createSelector(selectList, selectOtherHosts, (list, otherHosts) => {
      const [listed, single] = [list.get(hostId), otherHosts.get(hostId)];
      // The order matters, as mergeHost lets its second argument win: fields of the single record
      // override the listed ones, and fields that it lacks come from the list. Without a single
      // record the listed one is returned as it is, which is undefined when neither is held.
      return single ? mergeHost(listed, single) : listed;
    }),
  ),
  selectHostsForQueryItem: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectList, QueryItemsSelectors.selectHostsByQueryItem(queryItemId), (hosts, pagedList) =>
      entriesInOrder(hosts, (pagedList ?? emptyPagedList).list),
    ),
  ),
  selectEventsForHostFetching: memoizeByArgs((hostId: HostId, queryItemId: QueryItemId) =>
    createSelector(selectEventListOfHost(hostId, queryItemId), ({ fetching }) => fetching),
  ),
  selectEventsForHostLoadedItems: memoizeByArgs((hostId: HostId, queryItemId: QueryItemId) =>
    createSelector(selectEventListOfHost(hostId, queryItemId), ({ loadedItems }) => loadedItems),
  ),
};
