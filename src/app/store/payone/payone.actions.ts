/*
 * Actions for checking a credit card and for storing fetched cards: `check` starts a check,
 * `checkSuccess` ends it with the response, and `clear` discards both.
 */
import { createAction, props } from '@ngrx/store';
import type { CreditCard, CreditCardCheckResponse } from '@app/core/records';

export const PayoneActions = {
  check: createAction('[Payone] Check'),
  checkSuccess: createAction(
    '[Payone] Check Success',
    props<{ creditCardCheckResponse: CreditCardCheckResponse }>(),
  ),
  clear: createAction('[Payone] Clear'),
  fetchCreditCardInfosSuccess: createAction(
    '[Payone] Fetch Credit Card Info Success',
    props<{ creditCards: CreditCard[] }>(),
  ),
};
