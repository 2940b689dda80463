/*
 * Reads the ratings state per event: its list, whether it has been fetched and whether the user
 * may add a rating.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { EventId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { RatingsState } from './ratings.reducer';

const selectRatingsState = createFeatureSelector<RatingsState>('ratings');
const selectAllRatings = createSelector(selectRatingsState, ({ ratings }) => ratings);

/**
 * The list of an event is filtered from the sorted array, not built from its ids. That keeps the
 * order newest first and shows a rating once even if its id is listed twice. An event without ids
 * gives an empty list.
 */
export const RatingsSelectors = {
  selectRatings: memoizeByArgs((eventId: EventId) =>
    createSelector(
      selectAllRatings,
      createSelector(selectRatingsState, ({ ratingPerEvent }) => ratingPerEvent.get(eventId)),
      (ratings, ids) => ratings.filter(({ id }) => ids?.includes(id)),
    ),
  ),
  /** Until the ratings have been fetched, an empty list doesn't mean that nobody has rated the event. */
  hasFetched: memoizeByArgs((eventId: EventId) =>
    createSelector(selectRatingsState, ({ addingAllowed }) => addingAllowed.has(eventId)),
  ),
  isFetching: createSelector(selectRatingsState, ({ fetching }) => fetching),
  selectAddingAllowed: memoizeByArgs((eventId: EventId) =>
    createSelector(selectRatingsState, ({ addingAllowed }) => addingAllowed.get(eventId) ?? false),
  ),
};
