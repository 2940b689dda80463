import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap, Set } from 'immutable';
import type { Credit, CreditId } from '@app/core/records';
import { CreditsActions } from './credits.actions';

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

export const creditsReducer = createReducer(
  initialCreditsState,
  on(CreditsActions.fetchSuccess, (state, { credits }) => ({
    ...state,
    fetching: false,
    // In the order in which they are spent.
    credits: OrderedMap(credits.map((credit) => [credit.id, credit])),
  })),
  on(CreditsActions.select, (state, { id }) => ({
    ...state,
    selectedCredits: state.selectedCredits.add(id),
  })),
);
