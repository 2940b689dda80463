import type { Subscription, SubscriptionOption } from '@app/core/records';
import { SubscriptionSignUpType } from '@app/core/records';

/** Where the way to a membership begins, without the tab in front. */
export function signUpRoute({
  id,
  requiredSubscriptions,
  signUpType,
  purchaseableThroughEventId,
}: SubscriptionOption): (string | number)[] {
  if (requiredSubscriptions?.length) return ['subscription-info', id];
  return signUpType === SubscriptionSignUpType.PurchaseableThroughEvent && purchaseableThroughEventId
    ? ['subscription-info', 'event', purchaseableThroughEventId]
    : ['subscription-sign-up', id];
}

/** Only the sign-up page knows other people. On every other way customers get the membership for themselves. */
export function canSignUpOthers(subscription: Subscription): boolean {
  return !!subscription.signUpOthers && signUpRoute(subscription)[0] === 'subscription-sign-up';
}
