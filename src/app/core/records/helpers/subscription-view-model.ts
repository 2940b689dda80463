/*
 * Derives from a user's subscription the flags that decide how it is shown and whether membership
 * can be requested again.
 */
import { SubscriptionMembershipState } from '../enums';
import type { SubscriptionView, UserSubscription } from '../subscription';

const RETRYABLE_STATES: readonly SubscriptionMembershipState[] = [
  SubscriptionMembershipState.PENDING_MANUAL,
  SubscriptionMembershipState.FAILED,
  SubscriptionMembershipState.CANCELED,
  SubscriptionMembershipState.INACTIVE,
];

export function subscriptionViewModel(userSubscription: UserSubscription): SubscriptionView {
  const membership = userSubscription.subscriptionMembership;
  const state = membership?.subscriptionState;
  const membershipIsActive = state === SubscriptionMembershipState.ACTIVE;
  const membershipIsInactive = state === SubscriptionMembershipState.INACTIVE;

  // The spread comes first so that the computed flags win over fields of the same name. Without a
  // membership both state flags are false, which gives `isText` and, unless requests are
  // exhausted, `canTryAgain`.
  return {
    ...userSubscription,
    membershipIsActive,
    membershipIsInactive,
    isText: !membershipIsActive && !membershipIsInactive,
    canTryAgain:
      !userSubscription.requestAmountExhausted &&
      (!membership || RETRYABLE_STATES.includes(membership.subscriptionState)),
  };
}
