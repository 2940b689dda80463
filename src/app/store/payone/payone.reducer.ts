/*
 * Keeps the state of a card check beside the stored cards. The two don't touch each other: `clear`
 * resets the check and leaves the cards.
 */
import { createReducer, on } from '@ngrx/store';
import type { CreditCard, PayoneResponse } from '@app/core/records';
import { PayoneActions } from './payone.actions';

export interface PayoneState {
  payoneResponse: PayoneResponse;
  /** The stored cards as last fetched. */
  creditCards?: CreditCard[];
}

const initialPayoneState: PayoneState = { payoneResponse: { checking: false } };

/**
 * During a repeated check the former response stays readable, because `check` changes only the
 * flag. `checkSuccess` then replaces the whole object.
 */
export const payoneReducer = createReducer(
  initialPayoneState,
  on(PayoneActions.check, (state) => ({
    ...state,
    payoneResponse: { ...state.payoneResponse, checking: true },
  })),
  on(PayoneActions.checkSuccess, (state, { creditCardCheckResponse: response }) => ({
    ...state,
    payoneResponse: { checking: false, response },
  })),
  on(PayoneActions.clear, (state) => ({ ...state, payoneResponse: initialPayoneState.payoneResponse })),
  on(PayoneActions.fetchCreditCardInfosSuccess, (state, { creditCards }) => ({ ...state, creditCards })),
);
