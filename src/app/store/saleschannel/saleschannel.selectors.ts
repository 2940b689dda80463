import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { LegalTextType } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { SaleschannelState } from './saleschannel.reducer';

const selectSaleschannelState = createFeatureSelector<SaleschannelState>('saleschannel');

export const SaleschannelSelectors = {
  selectLegalText: memoizeByArgs((type: LegalTextType) =>
    createSelector(selectSaleschannelState, ({ privacyPolicy, termsAndConditions }) =>
      type === 'PRIVACY_POLICY' ? privacyPolicy : termsAndConditions,
    ),
  ),
  selectFAQs: createSelector(selectSaleschannelState, ({ faqs }) => faqs),
};
