/*
 * Reads the stored cards and the card check from the payone slice. `selectShouldCheck` is true
 * from `check` until `checkSuccess` or `clear`, and the response is undefined before the first
 * answer.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { PayoneState } from './payone.reducer';

const selectPayoneState = createFeatureSelector<PayoneState>('payone');
const selectPayoneResponse = createSelector(selectPayoneState, ({ payoneResponse }) => payoneResponse);

export const PayoneSelectors = {
  selectCreditCards: createSelector(selectPayoneState, ({ creditCards }) => creditCards),
  selectShouldCheck: createSelector(selectPayoneResponse, ({ checking }) => checking),
  selectCreditCardObserver: createSelector(selectPayoneResponse, ({ response }) => response),
};
