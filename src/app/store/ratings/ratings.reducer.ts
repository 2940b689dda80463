/*
 * Holds the ratings of all events in one sorted array, with a map that says which ids belong to
 * which event. Answers from the back end are merged into the array by id, so that an edit or a
 * removal has one place to change.
 */
import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, Rating } from '@app/core/records';
import { uniqueBy } from '@app/core/records';
import { RatingActions } from './rating.actions';

export interface RatingsState {
  fetching: boolean;
  /** The ratings of all events, newest first. */
  ratings: Rating[];
  ratingPerEvent: Map<EventId, Rating['id'][]>;
  /**
   * Each successful fetch sets an entry, even to false, so having an entry also tells that the
   * event has been fetched.
   */
  addingAllowed: Map<EventId, boolean>;
}

export const initialRatingsState: RatingsState = {
  fetching: false,
  ratings: [],
  ratingPerEvent: Map(),
  addingAllowed: Map(),
};

/**
 * New ratings go before the held ones in uniqueBy, so that the newer version of an id is kept.
 * Removal filters the id lists of all events, so it needs only the rating's id.
 */
export const ratingsReducer = createReducer(
  initialRatingsState,
  on(RatingActions.fetch, (state) => ({ ...state, fetching: true })),
  on(RatingActions.fetchSuccess, (state, { eventId, ratingResponse: { ratings, addingAllowed } }) => ({
    fetching: false,
    ratings: ratings ? newestFirst(uniqueBy([...ratings, ...state.ratings], 'id')) : state.ratings,
    ratingPerEvent: ratings
      ? state.ratingPerEvent.set(
          eventId,
          ratings.map(({ id }) => id),
        )
      : state.ratingPerEvent,
    addingAllowed: state.addingAllowed.set(eventId, addingAllowed),
  })),
  on(RatingActions.fetchError, (state) => ({ ...state, fetching: false })),
  on(RatingActions.addRatingSuccess, (state, { rating, eventId }) => ({
    ...state,
    // A list that was fetched meanwhile may hold it already.
    ratings: newestFirst(uniqueBy([rating, ...state.ratings], 'id')),
    ratingPerEvent: state.ratingPerEvent.update(eventId, [], (ids) => [...ids, rating.id]),
  })),
  on(RatingActions.editRatingSuccess, (state, { rating }) => ({
    ...state,
    ratings: state.ratings.map((held) => (held.id === rating.id ? rating : held)),
  })),
  on(RatingActions.removeRatingSuccess, (state, { ratingId }) => ({
    ...state,
    ratings: state.ratings.filter(({ id }) => id !== ratingId),
    ratingPerEvent: state.ratingPerEvent.map((ids) => ids.filter((id) => id !== ratingId)),
  })),
);

/**
 * Sorts a copy, as sort works in place. Day 3 minus day 1 is positive, which puts day 3 first.
 */
const newestFirst = (ratings: readonly Rating[]) =>
  [...ratings].sort((a, b) => Date.parse(b.ratingDate ?? '') - Date.parse(a.ratingDate ?? ''));
