import type { Subscription, SubscriptionView } from '@app/core/records';
import { displayDateInZone, isRenewable } from '@app/core/records';
import { canSignUpOthers } from '@app/memberships/sign-up-route';

/** A membership on offer, or the user's own in its place. Only the user's own has the fields of `SubscriptionView`. */
export type MembershipEntry = Subscription & Partial<SubscriptionView>;

export interface StatusLine {
  /** A translation key. */
  text: string;
  params?: Record<string, string>;
  /** How a state is shown; the other lines are plain text. */
  state?: 'active' | 'inactive' | 'text';
}

/** What a member reads about a membership. */
export function statusLines(entry: MembershipEntry, now: number): StatusLine[] {
  const { subscriptionMembership: membership, membershipIsActive, membershipIsInactive } = entry;
  if (!membership) return [];
  const { subscriptionState, renewable, renewableTo, validUntil } = membership;

  if (membershipIsActive && validUntil && (!renewable || Date.parse(validUntil) > now)) {
    return [{ text: 'finished-order.subscription.validity', params: { days: longDate(validUntil) } }];
  }
  const state: StatusLine = {
    text: `user.discounts.state.${subscriptionState}`,
    state: membershipIsActive ? 'active' : membershipIsInactive ? 'inactive' : 'text',
  };
  if (!isRenewable(membership)) return [state];
  return [
    state,
    renewableTo
      ? {
          text: 'subscription.signup.renewable-to.not-valid',
          params: { renewableTo: longDate(renewableTo) },
        }
      : { text: 'subscription.signup.renewable-to.generic' },
  ];
}

/** The text of the button that leads to the sign-up; without one there is nothing to sign up for. */
export function signUpLabel(entry: MembershipEntry): string | undefined {
  if (!entry.activationPossible) return undefined;
  if (isRenewable(entry.subscriptionMembership)) return 'subscription.signup.renew.cta';
  if (!isSettled(entry)) return 'subscription.signup.register.self';
  return canSignUpOthers(entry) ? 'subscription.signup.register.other' : undefined;
}

/** Whether the sign-up is for somebody else, as the members have nothing left to do for themselves. */
export function addExternalUser(entry: MembershipEntry, isRenewable: boolean): boolean {
  return !!entry.signUpOthers && !isRenewable && isSettled(entry);
}

const isSettled = ({ subscriptionMembership, canTryAgain }: MembershipEntry): boolean =>
  !!subscriptionMembership && !canTryAgain;

const longDate = (date: string): string => displayDateInZone({ date, format: 'DDD' });
