/*
 * Declares the actions that load hosts as a list, one by one or for a query item, and one for
 * tracking clicks.
 */
import { createAction, props } from '@ngrx/store';
import type { Host, HostId, QueryItemId, QueryOptions, QueryResult } from '@app/core/records';

/**
 * In fetchSuccess, fetchOther sends the hosts to otherHosts instead of the list. The reducer reads
 * reset only in that case, to count the loaded items from zero.
 */
export const HostsActions = {
  fetch: createAction('[Hosts] Fetch', props<{ queryOptions?: QueryOptions }>()),
  fetchSuccess: createAction(
    '[Hosts] Fetch Success',
    props<{ hosts: Host[]; reset: boolean; fetchOther: boolean }>(),
  ),
  fetchError: createAction('[Hosts] Fetch Error'),

  fetchSingle: createAction('[Hosts] Fetch Single', props<{ hostId: HostId }>()),
  fetchSingleSucess: createAction('[Hosts] Fetch Single Success', props<{ host: Host }>()),
  fetchSingleError: createAction('[Hosts] Fetch Single Error'),
  getOrFetchSingle: createAction('[Hosts] Get or Fetch Single Host', props<{ hostId: HostId }>()),

  fetchByQueryItemId: createAction('[Hosts] Fetch By QueryItem Id', props<{ queryItemId: QueryItemId }>()),
  fetchByQueryItemIdSuccess: createAction(
    '[Hosts] Fetch By QueryItem Id Success',
    props<{
      /**
       * The host reducer merges the items without looking at this id, which tells whose list the
       * answer belongs to.
       */
      queryItemId: QueryItemId;
      hostsResult: QueryResult<Host>;
      resetQueryItemEntitiesList?: boolean;
    }>(),
  ),
  fetchByQueryItemIdError: createAction(
    '[Hosts] Fetch By QueryItem Id Error',
    props<{ queryItemId: QueryItemId }>(),
  ),

  clicked: createAction('[Tracking] Clicked Host', props<{ host: Host }>()),
};
