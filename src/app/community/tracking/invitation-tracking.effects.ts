/*
 * Tells Branch and CleverTap that an invitation was accepted, declined or sent. A sent one carries
 * the channel it was shared through.
 */
import { ReferralActions } from '@app/store/referral/referral.actions';
import { toBoth } from './tracking-events';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

export const InvitationTrackingEffects: TrackingRow[] = [
  track(ReferralActions.register, () => toBoth('Accept Invitation')),
  track(ReferralActions.skip, () => toBoth('Decline Invitation')),
  track(ReferralActions.sendInvite, ({ shareChannel }) => toBoth('Send Invite', { channel: shareChannel })),
];
