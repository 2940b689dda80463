/*
 * Exposes the two fields of the referral state, the held click being undefined when there is none.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { ReferralState } from './referral.reducer';

const selectReferralState = createFeatureSelector<ReferralState>('referral');

export const ReferralSelectors = {
  isReferralActive: createSelector(selectReferralState, ({ referralActive }) => referralActive),
  selectReferralLinkClickId: createSelector(
    selectReferralState,
    ({ referralLinkClickId }) => referralLinkClickId,
  ),
};
