/*
 * Reads the search slice for the views, each selector handing out one part so that a view is told
 * just about changes to that part.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { SearchState } from './search.reducer';

const selectSearchState = createFeatureSelector<SearchState>('search');
/**
 * Kept as a step of its own because `filter` builds a new array on each run. Hung on the whole
 * slice, `selectResults` would emit a new list even when `showSearch` alone changes.
 */
const selectAllResults = createSelector(selectSearchState, ({ results }) => results);

export const SearchSelectors = {
  isFetching: createSelector(selectSearchState, ({ fetching }) => fetching),
  hasFailed: createSelector(selectSearchState, ({ hasFailed }) => hasFailed),
  /** A result without a route leads nowhere, so it is not shown. */
  selectResults: createSelector(selectAllResults, (results) => results.filter(({ appRoute }) => appRoute)),
  selectSearchTerm: createSelector(selectSearchState, ({ searchTerm }) => searchTerm),
  selectPreviousSearchTerm: createSelector(
    selectSearchState,
    ({ previousSearchTerms }) => previousSearchTerms,
  ),
  isSearchShown: createSelector(selectSearchState, ({ showSearch }) => showSearch),
  selectUserHasSearched: createSelector(selectSearchState, ({ userHasSearched }) => userHasSearched),
  selectSearchSuccessful: createSelector(selectSearchState, ({ searchSuccessful }) => searchSuccessful),
};
