/*
 * Runs sequences of actions through the real reducer and reads the outcome through the real
 * selectors, so both are tested together. Comments stand in for whole ratings in the expectations,
 * since by default a rating's comment is its id.
 */
import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { Rating } from '@app/core/records';
import { RatingActions } from './rating.actions';
import { initialRatingsState, ratingsReducer } from './ratings.reducer';
import { RatingsSelectors } from './ratings.selectors';

/**
 * The day must have one digit, as a zero is put before it. By default a higher id means a later
 * date.
 */
const rating = (id: number, day = id, comment = `${id}`): Rating => ({
  id,
  eventId: 5,
  rating: 4,
  comment,
  ratingDate: `2030-05-0${day}T19:00:00Z`,
});

const fetched = (eventId: number, ratings?: Rating[], addingAllowed = false) =>
  RatingActions.fetchSuccess({ eventId, ratingResponse: { ratings, addingAllowed } });

/**
 * Starts from the initial state on each call, so no expectation depends on an earlier one. The
 * state is wrapped under the key that the feature selector reads.
 */
function after(...actions: Action[]) {
  const state = { ratings: actions.reduce(ratingsReducer, initialRatingsState) };
  return {
    comments: (eventId: number) =>
      RatingsSelectors.selectRatings(eventId)(state).map(({ comment }) => comment),
    mayAdd: (eventId: number) => RatingsSelectors.selectAddingAllowed(eventId)(state),
    hasFetched: (eventId: number) => RatingsSelectors.hasFetched(eventId)(state),
    isFetching: RatingsSelectors.isFetching(state),
  };
}

describe('the ratings', () => {
  it('are those of the last answer, newest first', () => {
    const first = fetched(5, [rating(1), rating(3), rating(2)], true);
    // An answer for event 6 leaves the list of event 5 alone, though both are held in one array.
    expect(after(first, fetched(6, [rating(4)])).comments(5)).toEqual(['3', '2', '1']);
    // The second answer names only 1 and 4, so 2 and 3 drop out, and the newer text of rating 1
    // wins.
    expect(after(first, fetched(5, [rating(1, 1, 'new'), rating(4)])).comments(5)).toEqual(['4', 'new']);

    // An answer without a list keeps the known ratings but still updates whether adding is
    // allowed.
    const { comments, mayAdd } = after(first, fetched(5, undefined));
    expect(comments(5)).toEqual(['3', '2', '1']);
    expect(mayAdd(5)).toBe(false);
  });

  it('follow what the user writes, changes and removes', () => {
    const list = fetched(5, [rating(1), rating(3)]);
    const added = RatingActions.addRatingSuccess({ eventId: 5, rating: rating(2) });
    expect(after(list, added).comments(5)).toEqual(['3', '2', '1']);
    expect(after(added).comments(5)).toEqual(['2']);
    // The id is now listed twice for the event, yet the rating shows once.
    expect(after(fetched(5, [rating(2)]), added).comments(5)).toEqual(['2']);

    const edited = RatingActions.editRatingSuccess({ rating: rating(1, 9, 'better') });
    // The edited rating is dated day 9 but stays behind day 3, because an edit replaces it in
    // place without sorting again.
    expect(after(list, edited).comments(5)).toEqual(['3', 'better']);
    const removed = RatingActions.removeRatingSuccess({ ratingId: 3, eventId: 5 });
    expect(after(list, removed).comments(5)).toEqual(['1']);
  });

  it('are not known to be none before an answer', () => {
    const fetch = RatingActions.fetch({ eventId: 5 });
    expect(after(fetch).isFetching).toBe(true);
    const failed = after(fetch, RatingActions.fetchError({ eventId: 5 }));
    expect([failed.isFetching, failed.hasFetched(5)]).toEqual([false, false]);
    const { isFetching, hasFetched } = after(fetch, fetched(5, []));
    // An empty list is an answer too, but only for its own event.
    expect([isFetching, hasFetched(5), hasFetched(6)]).toEqual([false, true, false]);
  });
});
