/*
 * Declares the actions for query items, shown as tiles, and for the lists and groups they form.
 * The success action for a list or group repeats the id from the request, because the reducer
 * files the answer under it. The three tab requests have the same props as fetchByGroupId but
 * types of their own; FETCH_GROUP_OF_TAB collects them by tab, and the reducer spreads it to treat
 * them alike.
 */
import { createAction, props } from '@ngrx/store';
import type { QueryItem, QueryItemData, QueryItemId, QueryResult, RegionId } from '@app/core/records';

/** With `resetQueryItemEntitiesList` the answer replaces the ids kept so far. */
export interface GroupQuery {
  queryData: { groupId: number; regionId?: RegionId };
  resetQueryItemEntitiesList?: boolean;
}

/** Asks for the list behind one tile. With `resetQueryItemEntitiesList` the answer replaces the ids kept so far. */
export interface ListQuery {
  /**
   * The tile that owns the list; its id has to come back in fetchSubcategoriesSuccess.
   */
  queryItemId: QueryItemId;
  queryData?: QueryItemData;
  queryUri: string;
  resetQueryItemEntitiesList?: boolean;
}

/**
 * Of the errors here, fetchByGroupIdError alone has props: the reducer records failures per group
 * and needs to know which one. In the query items' state, clicked changes nothing.
 */
export const QueryItemActions = {
  fetch: createAction('[QueryItem] Fetch'),
  fetchSuccess: createAction('[QueryItem] Fetch Success', props<{ queryItems: QueryItem[] }>()),
  fetchError: createAction('[QueryItem] Fetch Error'),

  fetchById: createAction('[QueryItem] Fetch QueryItem By Id', props<{ queryItemId: QueryItemId }>()),
  fetchByIdSuccess: createAction(
    '[QueryItem] Fetch QueryItem By Id Success',
    props<{ queryItem: QueryItem }>(),
  ),
  fetchByIdError: createAction('[QueryItem] Fetch QueryItem By Id Error'),

  fetchSubcategories: createAction('[QueryItem] Fetch QueryItem Category', props<ListQuery>()),
  fetchSubcategoriesSuccess: createAction(
    '[QueryItem] Fetch QueryItems Category Success',
    props<{
      /**
       * The parent tile, not one of the tiles in queryResult.
       */
      queryItemId: QueryItemId;
      queryResult: QueryResult<QueryItem>;
      resetQueryItemEntitiesList?: boolean;
    }>(),
  ),
  fetchSubcategoriesError: createAction('[QueryItem] Fetch QueryItem Category Error'),

  fetchByGroupId: createAction('[QueryItem] Fetch QueryItems By Group Id', props<GroupQuery>()),
  fetchByGroupIdSuccess: createAction(
    '[QueryItem] Fetch QueryItems By Group Id Success',
    props<{ groupId: number; queryResult: QueryResult<QueryItem>; resetQueryItemEntitiesList?: boolean }>(),
  ),
  fetchByGroupIdError: createAction(
    '[QueryItem] Fetch QueryItem By Group Id Error',
    props<{ groupId: number }>(),
  ),
  fetchHomeCategories: createAction('[QueryItem] Fetch QueryItems For Home', props<GroupQuery>()),
  fetchCommunityCategories: createAction('[QueryItem] Fetch QueryItems For Community', props<GroupQuery>()),
  fetchHostCategories: createAction('[QueryItem] Fetch QueryItems For Hosts', props<GroupQuery>()),

  reloadQueryItemGroups: createAction('[QueryItem] Reload QueryItem Groups'),
  resetToDefaultState: createAction('[QueryItem] Reset To Default State'),

  clicked: createAction('[Tracking] Clicked QueryItem', props<{ queryItem: QueryItem }>()),
};

/** The tabs that the back end composes, each from a group of tiles that the edition names. */
export const FETCH_GROUP_OF_TAB = {
  home: QueryItemActions.fetchHomeCategories,
  community: QueryItemActions.fetchCommunityCategories,
  hosts: QueryItemActions.fetchHostCategories,
};
