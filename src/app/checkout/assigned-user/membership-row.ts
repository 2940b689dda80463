import type { UserSubscription } from '@app/core/records';
import { SubscriptionFailReason, SubscriptionMembershipState } from '@app/core/records';

/** What there is to say about one membership of a ticket's holder. Texts are translation keys. */
export interface MembershipRow {
  state?: { text: string; look: 'active' | 'inactive' | 'text' };
  failReason?: string;
  /** The holder lacks it, and has to sign up alone. */
  isMissing: boolean;
  /** The answer may have come meanwhile. */
  isPending: boolean;
  signUp?: { text: string; isKey: boolean };
}

const { ACTIVE, FAILED, INACTIVE, PENDING, PENDING_MANUAL } = SubscriptionMembershipState;
const BUTTONS = 'package.select-people.button';

/** `isCustomer`: the ticket is for the customer, and not for somebody else. */
export function membershipRow(
  { subscriptionMembership, activationPossible, signUpOthers, ctaLabel }: UserSubscription,
  isCustomer: boolean,
): MembershipRow {
  const { subscriptionState, failReason } = subscriptionMembership ?? {};
  const canSignUp = activationPossible && (isCustomer || signUpOthers);
  return {
    state:
      subscriptionState && subscriptionState !== FAILED
        ? {
            text: `user.discounts.state.${subscriptionState}`,
            look:
              subscriptionState === ACTIVE ? 'active' : subscriptionState === INACTIVE ? 'inactive' : 'text',
          }
        : undefined,
    failReason:
      failReason && failReason !== SubscriptionFailReason.NONE
        ? `subscription.failReason.${failReason}`
        : undefined,
    isMissing: !!activationPossible && !canSignUp && !subscriptionMembership,
    isPending: subscriptionState === PENDING || subscriptionState === PENDING_MANUAL,
    signUp: canSignUp ? signUpLabel(subscriptionState, ctaLabel) : undefined,
  };
}

function signUpLabel(state: SubscriptionMembershipState | undefined, ctaLabel?: string) {
  if (!state)
    return ctaLabel ? { text: ctaLabel, isKey: false } : { text: `${BUTTONS}.sign-up`, isKey: true };
  if (state === PENDING_MANUAL) return { text: `${BUTTONS}.or-sign-up-again`, isKey: true };
  return state === INACTIVE || state === FAILED
    ? { text: `${BUTTONS}.sign-up-again`, isKey: true }
    : undefined;
}
