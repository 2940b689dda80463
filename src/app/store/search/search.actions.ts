/*
 * Names what can happen in a search: a fetch with its two outcomes, showing, hiding and clearing,
 * and remembering a result. `rememberSearch` carries the whole item, because the reducer stores it
 * and uses its id to drop an earlier copy.
 */
import { createAction, props } from '@ngrx/store';
import type { QueryResult, SearchResultItem } from '@app/core/records';

export const SearchActions = {
  fetch: createAction('[Search] Fetch', props<{ searchTerm: string }>()),
  fetchSuccess: createAction('[Search] Fetch Success', props<{ results: QueryResult<SearchResultItem> }>()),
  fetchError: createAction('[Search] Fetch Error'),
  clearSearch: createAction('[Search] Clear'),
  showSearch: createAction('[Search] Show'),
  hideSearch: createAction('[Search] Hide'),
  rememberSearch: createAction('[Search] Remember', props<{ searchItem: SearchResultItem }>()),
  searchSuccessful: createAction('[Search] Successful', props<{ resultItem: SearchResultItem }>()),
  searchUnsuccessful: createAction('[Search] Unsuccessful'),
  searchCancelled: createAction('[Search] Cancelled'),
};
