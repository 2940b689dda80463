/*
 * Defines the messages for fetching, adding, editing and removing ratings of an event. Each of the
 * four requests has a success and an error action, and the success carries what the ratings
 * reducer needs to update its lists.
 */
import { createAction, props } from '@ngrx/store';
import type { EventId, Rating, RatingList } from '@app/core/records';

/**
 * Of the requests only fetch changes the ratings state, by setting its fetching flag. Adding,
 * editing and removing show up there once their success action arrives, so a failed one leaves
 * nothing to undo.
 */
export const RatingActions = {
  fetch: createAction('[Rating] Fetch Rating', props<{ eventId: EventId }>()),
  fetchSuccess: createAction(
    '[Rating] Fetch Rating Success',
    props<{ ratingResponse: RatingList; eventId: EventId }>(),
  ),
  fetchError: createAction('[Rating] Fetch Rating Error', props<{ eventId: EventId }>()),
  addRating: createAction('[Rating] Add Rating', props<{ rating: Partial<Rating>; eventId: EventId }>()),
  addRatingSuccess: createAction(
    '[Rating] Add Rating Success',
    props<{ rating: Rating; eventId: EventId }>(),
  ),
  addRatingError: createAction('[Rating] Add Rating Error'),
  editRating: createAction('[Rating] Edit Rating', props<{ rating: Rating }>()),
  editRatingSuccess: createAction('[Rating] Edit Rating Success', props<{ rating: Rating }>()),
  editRatingError: createAction('[Rating] Edit Rating Error'),
  removeRating: createAction('[Rating] Remove Rating', props<{ ratingId: Rating['id']; eventId: EventId }>()),
  removeRatingSuccess: createAction(
    '[Rating] Remove Rating Success',
    props<{ ratingId: Rating['id']; eventId: EventId }>(),
  ),
  removeRatingError: createAction('[Rating] Remove Rating Error'),
};
