/*
 * Holds the known hosts and the event lists shown on their pages. Hosts from the host list and
 * from query items are merged into one map; those fetched singly or for a search go into another,
 * and the selectors join the two. Event lists are filed by host and then by query item, and hold
 * keys instead of records. All event actions reach them through changeEvents.
 */
import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { Host, HostId, PagedList, QueryItemId } from '@app/core/records';
import { emptyPagedList, toEventPerformanceKey } from '@app/core/records';
import { EventsActions } from '../event-items/events.actions';
import { withPage } from '../with-page';
import { HostsActions } from './hosts.actions';
import { mergeHost } from './merge-host';

export interface HostItemsState {
  /**
   * Covers the host list and single hosts. Each event list has a flag of its own.
   */
  fetching: boolean;
  list: Map<HostId, Host>;
  /** Hosts fetched singly or for a search result. */
  otherHosts: Map<HostId, Host>;
  /** How many of the other hosts came with lists. */
  loadedItems: number;
  /** The host list has been fetched. */
  loaded: boolean;
  /** The event lists of each host page, by query item. Their entries are events at one of their dates. */
  events: Map<HostId, Map<QueryItemId, PagedList<string>>>;
}

const initialHostItemsState: HostItemsState = {
  fetching: false,
  list: Map(),
  otherHosts: Map(),
  loadedItems: 0,
  loaded: false,
  events: Map(),
};

/**
 * In fetchSuccess, fetchOther decides where the hosts go. Only the branch without it sets loaded,
 * as a search result must not make the host list look fetched. A failed list fetch takes loaded
 * back, whereas a failed single fetch leaves it alone.
 */
export const hostItemsReducer = createReducer(
  initialHostItemsState,
  on(HostsActions.fetch, HostsActions.fetchSingle, (state) => ({ ...state, fetching: true })),
  on(HostsActions.fetchSuccess, (state, { hosts, reset, fetchOther }) =>
    fetchOther
      ? {
          ...state,
          fetching: false,
          otherHosts: Map(hosts.map((host) => [host.id, host])),
          loadedItems: (reset ? 0 : state.loadedItems) + hosts.length,
        }
      : { ...state, fetching: false, loaded: true, list: merge(state.list, hosts) },
  ),
  on(HostsActions.fetchError, (state) => ({ ...state, fetching: false, loaded: false })),
  on(HostsActions.fetchSingleSucess, (state, { host }) => ({
    ...state,
    fetching: false,
    otherHosts: state.otherHosts.set(host.id, host),
  })),
  on(HostsActions.fetchSingleError, (state) => ({ ...state, fetching: false })),
  on(HostsActions.fetchByQueryItemIdSuccess, (state, { hostsResult }) => ({
    ...state,
    list: merge(state.list, hostsResult.items),
  })),

  on(EventsActions.fetchEventsForHost, (state, { hostId, queryItemId }) =>
    changeEvents(state, hostId, queryItemId, (events) => ({ ...events, fetching: true })),
  ),
  on(EventsActions.fetchEventsForHostSuccess, (state, { hostId, queryItemId, eventsResult, reset }) =>
    changeEvents(state, hostId, queryItemId, (events) =>
      withPage(events, eventsResult, eventsResult.items.map(toEventPerformanceKey), reset),
    ),
  ),
  on(EventsActions.fetchEventsForHostError, (state, { hostId, queryItemId }) =>
    changeEvents(state, hostId, queryItemId, (events) => ({ ...events, fetching: false })),
  ),
);

/** Adds hosts to those that are held. What a list leaves out about a host stays known. */
function merge(held: HostItemsState['list'], hosts: Host[]): HostItemsState['list'] {
  // The batch makes one new map instead of one for each host. The held record is looked up within
  // the loop, so a host that comes twice is merged with its first copy, too.
  return held.withMutations((merged) => {
    for (const host of hosts) merged.set(host.id, mergeHost(merged.get(host.id), host));
  });
}

/**
 * Changes one event list and puts it back. The first action for a host or a query item finds
 * nothing held, so the change starts from an empty map and from emptyPagedList. Lists of other
 * hosts and query items keep their references.
 */
function changeEvents(
  state: HostItemsState,
  hostId: HostId,
  queryItemId: QueryItemId,
  changed: (events: PagedList<string>) => PagedList<string>,
): HostItemsState {
  const lists = state.events.get(hostId, Map<QueryItemId, PagedList<string>>());
  return {
    ...state,
    events: state.events.set(
      hostId,
      lists.set(queryItemId, changed(lists.get(queryItemId) ?? emptyPagedList)),
    ),
  };
}
