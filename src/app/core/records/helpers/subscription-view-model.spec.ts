/*
 * Runs one subscription through the view model for each membership state, and once without a
 * membership, and compares the flags that come out true.
 */
import { expect, it } from 'vitest';
import type { SubscriptionMembershipState } from '../enums';
import { subscriptionViewModel } from './subscription-view-model';

it.each<[SubscriptionMembershipState | 'none', string]>([
  ['none', 'isText canTryAgain'],
  ['ACTIVE', 'membershipIsActive'],
  ['INACTIVE', 'membershipIsInactive canTryAgain'],
  ['PENDING', 'isText'],
  ['PENDING_MANUAL', 'isText canTryAgain'],
  ['FAILED', 'isText canTryAgain'],
  ['CANCELED', 'isText canTryAgain'],
  ['REJECTED', 'isText'],
])('a membership in state %s is: %s', (state, expected) => {
  const subscription = {
    id: 7,
    label: 'Under 30',
    ...(state !== 'none' && { subscriptionMembership: { subscriptionState: state } }),
  };
  // Joins the names of the fields that are exactly `true`, in the order in which the view model
  // sets them, so reordering its properties breaks the expected strings.
  const flagsOf = (view: object) =>
    Object.entries(view)
      .filter(([, value]) => value === true)
      .map(([name]) => name)
      .join(' ');

  expect(flagsOf(subscriptionViewModel(subscription))).toBe(expected);
  // Used-up requests rule out another try, whatever the state.
  expect(subscriptionViewModel({ ...subscription, requestAmountExhausted: true }).canTryAgain).toBe(false);
});
