/*
 * Holds the current search and the results opened earlier. A fetch records the term and clears the
 * failure flag, and its outcome ends `fetching`; the old results stay until new ones arrive or the
 * search is cleared. Clearing, a change of user or a change of region empties the current search
 * but leaves the remembered results in place.
 */
import { createReducer, on } from '@ngrx/store';
import { List } from 'immutable';
import type { SearchResultItem } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { initAction } from '../init.actions';
import { RegionActions } from '../regions/region.actions';
import { parseStoredList } from '../stored-json';
import { SearchActions } from './search.actions';

/**
 * `takeLast` drops from the old end: with 20 remembered, a new result pushes out the oldest, while
 * one that is opened again moves to the end and the count stays at 20.
 */
const MAX_REMEMBERED = 20;

export interface SearchState {
  results: SearchResultItem[];
  fetching: boolean;
  /** The last search got no answer, so nothing is known about its term. */
  hasFailed: boolean;
  /**
   * Set when the fetch starts, so it may be ahead of `results`, which still belong to the term
   * before.
   */
  searchTerm: string;
  /** The results that the user opened, oldest first. */
  previousSearchTerms: List<SearchResultItem>;
  showSearch: boolean;
  userHasSearched: boolean;
  searchSuccessful: boolean;
}

const initialSearchState: SearchState = {
  results: [],
  fetching: false,
  hasFailed: false,
  searchTerm: '',
  previousSearchTerms: List(),
  showSearch: false,
  userHasSearched: false,
  searchSuccessful: true,
};

export const searchReducer = createReducer(
  initialSearchState,
  on(initAction, (state, { searchResults }) => withStoredSearches(state, searchResults)),
  on(SearchActions.showSearch, (state) => ({ ...state, showSearch: true })),
  on(SearchActions.hideSearch, (state) => ({ ...state, showSearch: false })),
  on(SearchActions.fetch, (state, { searchTerm }) => ({
    ...state,
    searchTerm,
    fetching: true,
    hasFailed: false,
    userHasSearched: true,
  })),
  on(SearchActions.fetchSuccess, (state, { results }) => ({
    ...state,
    results: results.items,
    fetching: false,
    searchSuccessful: true,
  })),
  on(SearchActions.fetchError, (state) => ({ ...state, fetching: false, hasFailed: true })),
  // What is found may depend on who looks, and where.
  on(SearchActions.clearSearch, AuthActions.resetAfterAuth, RegionActions.hasBeenChanged, (state) => ({
    ...state,
    fetching: false,
    hasFailed: false,
    results: [],
    searchTerm: '',
    userHasSearched: false,
  })),
  on(SearchActions.rememberSearch, (state, { searchItem }) => ({
    ...state,
    previousSearchTerms: state.previousSearchTerms
      .filter(({ id }) => id !== searchItem.id)
      .push(searchItem)
      .takeLast(MAX_REMEMBERED),
  })),
  on(SearchActions.searchSuccessful, (state) => ({ ...state, searchSuccessful: true })),
);

function withStoredSearches(state: SearchState, stored: unknown): SearchState {
  const searches = parseStoredList<SearchResultItem>(stored);
  // A readable list, even an empty one, puts the slice back to its start values plus the stored
  // searches. Without a list the same object is returned, so nothing that watches the slice is
  // notified.
  return searches ? { ...initialSearchState, previousSearchTerms: List(searches) } : state;
}
