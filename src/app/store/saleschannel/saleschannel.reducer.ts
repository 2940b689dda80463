import { createReducer, on } from '@ngrx/store';
import type { Faq, LegalText } from '@app/core/records';
import { SaleschannelActions } from './saleschannel.actions';

export interface SaleschannelState {
  termsAndConditions?: LegalText['legalText'];
  privacyPolicy?: LegalText['legalText'];
  faqs?: Faq[];
}

export const initialSaleschannelState: SaleschannelState = {};

export const saleschannelReducer = createReducer(
  initialSaleschannelState,
  on(SaleschannelActions.fetchLegalTextSuccess, (state, { legalTextType, legalText: { legalText } }) =>
    legalTextType === 'PRIVACY_POLICY'
      ? { ...state, privacyPolicy: legalText }
      : { ...state, termsAndConditions: legalText },
  ),
  on(SaleschannelActions.fetchFAQsSuccess, (state, { faqs }) => ({ ...state, faqs })),
);
