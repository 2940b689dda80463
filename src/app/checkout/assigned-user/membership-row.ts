import type { UserSubscription } from '@app/core/records';
import { SubscriptionFailReason, SubscriptionMembershipState } from '@app/core/records';
import { canSignUpOthers } from '@app/memberships/sign-up-route';

/** What there is to say about one membership of a ticket's holder. Texts are translation keys. */
export interface MembershipRow {
  state?: { text: string; look: 'active' | 'inactive' | 'text' };
  failReason?: string;
  /** The holder lacks it, and has to sign up alone. */
  isMissing: boolean;
  /** The membership has yet to be confirmed, which may have happened meanwhile. */
  isPending: boolean;
  signUp?: { text: string; isKey: boolean };
}

const { ACTIVE, FAILED, INACTIVE, PENDING, PENDING_MANUAL } = SubscriptionMembershipState;
/** What the button says for each state in which there is something to sign up for. */
const SIGN_UP: Partial<Record<SubscriptionMembershipState | 'NONE', string>> = {
  NONE: 'sign-up',
  [PENDING_MANUAL]: 'or-sign-up-again',
  [INACTIVE]: 'sign-up-again',
  [FAILED]: 'sign-up-again',
};

/** `isCustomer`: the ticket is for the customer, and not for somebody else. */
export function membershipRow(subscription: UserSubscription, isCustomer: boolean): MembershipRow {
  const { subscriptionMembership, activationPossible, ctaLabel } = subscription;
  const { subscriptionState, failReason } = subscriptionMembership ?? {};
  const canSignUp = activationPossible && (isCustomer || canSignUpOthers(subscription));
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
  if (!state && ctaLabel) return { text: ctaLabel, isKey: false };
  const name = SIGN_UP[state ?? 'NONE'];
  return name ? { text: `package.select-people.button.${name}`, isKey: true } : undefined;
}
