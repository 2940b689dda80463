import type { Action } from '@ngrx/store';
import type { EventItem, Host, QueryItem, QueryResult } from '@app/core/records';
import { isEventItem, isHostItem } from '@app/core/records';
import { EventsActions } from '@app/store/event-items/events.actions';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import type { ListQuery } from '@app/store/query-items/query-item.actions';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';

/** The first entry of a tile's list tells where all of them belong: to the events, the hosts or the tiles. */
export function listAnswer(
  { queryItemId, queryData, resetQueryItemEntitiesList }: ListQuery,
  result: QueryResult<QueryItem | EventItem | Host>,
): Action {
  const list = { queryItemId, resetQueryItemEntitiesList };
  const [first] = result.items;
  if (isEventItem(first)) {
    return EventsActions.fetchByQueryItemIdSuccess({
      ...list,
      eventsResult: result as QueryResult<EventItem>,
      performancesAsEvents: !!queryData?.allPerformances,
    });
  }
  return isHostItem(first)
    ? HostsActions.fetchByQueryItemIdSuccess({ ...list, hostsResult: result as QueryResult<Host> })
    : QueryItemActions.fetchSubcategoriesSuccess({ ...list, queryResult: result as QueryResult<QueryItem> });
}
