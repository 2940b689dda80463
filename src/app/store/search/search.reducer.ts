import { createReducer, on } from '@ngrx/store';
import { List } from 'immutable';
import type { SearchResultItem } from '@app/core/records';
import { initAction } from '../init.actions';
import { parseStoredList } from '../stored-json';

export interface SearchState {
  results: SearchResultItem[];
  fetching: boolean;
  searchTerm: string;
  /** The results that the user opened, oldest first. */
  previousSearchTerms: List<SearchResultItem>;
  showSearch: boolean;
  userHasSearched: boolean;
  searchSuccessful: boolean;
}

export const initialSearchState: SearchState = {
  results: [],
  fetching: false,
  searchTerm: '',
  previousSearchTerms: List(),
  showSearch: false,
  userHasSearched: false,
  searchSuccessful: true,
};

export const searchReducer = createReducer(
  initialSearchState,
  on(initAction, (state, { searchResults }) => withStoredSearches(state, searchResults)),
);

function withStoredSearches(state: SearchState, stored: unknown): SearchState {
  const searches = parseStoredList<SearchResultItem>(stored);
  return searches ? { ...initialSearchState, previousSearchTerms: List(searches) } : state;
}
