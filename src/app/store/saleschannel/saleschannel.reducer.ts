/*
 * Keeps the loaded legal texts and FAQs, with a flag for each that tells whether its last load
 * failed. A request clears the flag and an error sets it; a success stores just the content and
 * relies on the request before it to have cleared the flag.
 */
import { createReducer, on } from '@ngrx/store';
import type { Faq, LegalText, LegalTextType } from '@app/core/records';
import { SaleschannelActions } from './saleschannel.actions';

export interface SaleschannelState {
  termsAndConditions?: LegalText['legalText'];
  privacyPolicy?: LegalText['legalText'];
  faqs?: Faq[];
  /** What did not arrive when it was last asked for. */
  failed?: Partial<Record<LegalTextType | 'FAQ', boolean>>;
}

const initialSaleschannelState: SaleschannelState = {};

export const saleschannelReducer = createReducer(
  initialSaleschannelState,
  on(SaleschannelActions.fetchLegalText, (state, { legalTextType }) => mark(state, legalTextType, false)),
  on(SaleschannelActions.fetchLegalTextError, (state, { legalTextType }) => mark(state, legalTextType, true)),
  on(SaleschannelActions.fetchLegalTextSuccess, (state, { legalTextType, legalText: { legalText = '' } }) =>
    legalTextType === 'PRIVACY_POLICY'
      ? { ...state, privacyPolicy: legalText }
      : { ...state, termsAndConditions: legalText },
  ),
  on(SaleschannelActions.fetchFAQs, (state) => mark(state, 'FAQ', false)),
  on(SaleschannelActions.fetchFAQsError, (state) => mark(state, 'FAQ', true)),
  on(SaleschannelActions.fetchFAQsSuccess, (state, { faqs }) => ({ ...state, faqs })),
);

/**
 * Copies the inner map as well, so the flags of other texts survive. Spreading a missing `failed`
 * adds nothing: marking 'FAQ' as failed in an empty state gives `{ failed: { FAQ: true } }`.
 */
function mark(state: SaleschannelState, text: LegalTextType | 'FAQ', hasFailed: boolean): SaleschannelState {
  return { ...state, failed: { ...state.failed, [text]: hasFailed } };
}
