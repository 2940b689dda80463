import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, Rating } from '@app/core/records';

export interface RatingsState {
  fetching: boolean;
  /** Of all events, newest first. */
  ratings: Rating[];
  ratingPerEvent: Map<EventId, Rating['id'][]>;
  addingAllowed: Map<EventId, boolean>;
}

export const initialRatingsState: RatingsState = {
  fetching: false,
  ratings: [],
  ratingPerEvent: Map(),
  addingAllowed: Map(),
};

export const ratingsReducer = createReducer(initialRatingsState);
