import { createReducer } from '@ngrx/store';
import { Map, Set } from 'immutable';
import type { Credit, CreditId } from '@app/core/records';

export interface CreditsState {
  fetching: boolean;
  credits: Map<CreditId, Credit>;
  /** What the user wants to spend on this purchase; may name credits that are gone. */
  selectedCredits: Set<CreditId>;
}

export const initialCreditsState: CreditsState = {
  fetching: false,
  credits: Map(),
  selectedCredits: Set(),
};

export const creditsReducer = createReducer(initialCreditsState);
