/*
 * Defines the referral messages. The referral reducer handles only setReferralLinkClick; the
 * others leave its state as it is.
 */
import { createAction, props } from '@ngrx/store';
import type { ShareChannel } from '@app/core/records';

export const ReferralActions = {
  register: createAction('[Referral] Register'),
  skip: createAction('[Referral] Skip'),
  /** Without an id the held click is forgotten. */
  setReferralLinkClick: createAction(
    '[Referral] Set Referral Link Click',
    props<{ referralLinkClickId?: number }>(),
  ),
  sendInvite: createAction('[Referral] Send Invite', props<{ shareChannel: ShareChannel }>()),
};
