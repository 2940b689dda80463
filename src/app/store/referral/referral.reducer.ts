/*
 * Keeps the referral click and whether referrals are switched on. The click is restored from
 * storage at the start and replaced or cleared by setReferralLinkClick.
 */
import { createReducer, on } from '@ngrx/store';
import { AuthActions } from '../auth/auth.actions';
import { initAction } from '../init.actions';
import { parseStored } from '../stored-json';
import { ReferralActions } from './referral.actions';

export interface ReferralState {
  /** The click that brought the user here; a registration turns it into a credit. */
  referralLinkClickId?: number;
  /**
   * False until a session's configuration says true; a later answer without the setting turns it
   * off again.
   */
  referralActive: boolean;
}

const initialReferralState: ReferralState = { referralActive: false };

export const referralReducer = createReducer(
  initialReferralState,
  on(initAction, (state, { referralLinkClickId }) => ({
    ...state,
    referralLinkClickId: parseStored<number>(referralLinkClickId),
  })),
  on(ReferralActions.setReferralLinkClick, (state, { referralLinkClickId }) => ({
    ...state,
    referralLinkClickId,
  })),
  on(AuthActions.requestCookiesSuccess, (state, { config }) => ({
    ...state,
    referralActive: config?.referralActive === true,
  })),
);
