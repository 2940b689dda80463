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
  /** Whether a text did not arrive when it was last asked for. An earlier one stays in the store all the same. */
  hasFailed: memoizeByArgs((text: LegalTextType | 'FAQ') =>
    createSelector(selectSaleschannelState, ({ failed }) => !!failed?.[text]),
  ),
};
