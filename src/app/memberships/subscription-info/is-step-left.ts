import type { Subscription, UserSubscription } from '@app/core/records';
import { SubscriptionMembershipState } from '@app/core/records';
import type { Collection } from '@app/shared/pipes/values-of';
import { valuesOf } from '@app/shared/pipes/values-of';

/**
 * Whether one of the memberships can still be got in the app. Those that are missing in the user's list are not counted,
 * unless the list is empty: then nothing is known of the user.
 */
export function isStepLeft(
  steps: readonly Subscription[],
  userSubscriptions: Collection<UserSubscription> | null | undefined,
): boolean {
  const known = valuesOf(userSubscriptions);
  const isLeft = ({ id }: Subscription) => {
    const own = known.find((subscription) => subscription.id === id);
    return own
      ? own.subscriptionMembership?.subscriptionState !== SubscriptionMembershipState.ACTIVE
      : !known.length;
  };
  return steps.some((step) => !!step.activationPossible && isLeft(step));
}
