/*
 * Goes through combinations of membership state, offer and ticket holder, and checks what the row
 * says about each. A row lists only what differs from a silent result, so an empty `says` means
 * that nothing at all is shown.
 */
import { expect, it } from 'vitest';
import type { SubscriptionMembershipState, UserSubscription } from '@app/core/records';
import { membershipRow } from './membership-row';

const BUTTONS = 'package.select-people.button';
/**
 * An offer sold through an event. Customers can still sign up for it themselves, but for another
 * holder it counts as missing even when signing up others is allowed.
 */
const SOLD = { signUpType: 'PURCHASEABLE_THROUGH_EVENT', purchaseableThroughEventId: 3 } as const;

it.each<{
  state?: SubscriptionMembershipState;
  offer?: Partial<UserSubscription>;
  isCustomer?: boolean;
  /**
   * Here `state` is the look and not the translated text, and `signUp` is the button's text
   * without its `isKey` flag.
   */
  says: { state?: string; signUp?: string; isMissing?: true; isPending?: true };
}>([
  { isCustomer: true, says: { signUp: `${BUTTONS}.sign-up` } },
  { isCustomer: true, offer: { ctaLabel: 'Join' }, says: { signUp: 'Join' } },
  { offer: { signUpOthers: true }, says: { signUp: `${BUTTONS}.sign-up` } },
  { says: { isMissing: true } },
  { offer: { signUpOthers: true, ...SOLD }, says: { isMissing: true } },
  { offer: { signUpOthers: true, requiredSubscriptions: [{ id: 2, label: '' }] }, says: { isMissing: true } },
  { isCustomer: true, offer: SOLD, says: { signUp: `${BUTTONS}.sign-up` } },
  { offer: { activationPossible: false }, says: {} },
  { state: 'ACTIVE', isCustomer: true, says: { state: 'active' } },
  { state: 'INACTIVE', isCustomer: true, says: { state: 'inactive', signUp: `${BUTTONS}.sign-up-again` } },
  { state: 'INACTIVE', says: { state: 'inactive' } },
  { state: 'FAILED', isCustomer: true, says: { signUp: `${BUTTONS}.sign-up-again` } },
  { state: 'PENDING', isCustomer: true, says: { state: 'text', isPending: true } },
  {
    state: 'PENDING_MANUAL',
    isCustomer: true,
    says: { state: 'text', isPending: true, signUp: `${BUTTONS}.or-sign-up-again` },
  },
])('of $state, with $offer, for the customer: $isCustomer, says $says', (row) => {
  // Without a state there is no membership object at all, which differs from an inactive one: only
  // a holder with no membership can be missing it. The offer is spread last below, so it can
  // override `activationPossible`.
  const subscriptionMembership = row.state && { subscriptionState: row.state, failReason: 'NONE' as const };
  const subscription = { id: 1, label: '', activationPossible: true, subscriptionMembership, ...row.offer };
  const { state, signUp, isMissing, isPending, failReason } = membershipRow(subscription, !!row.isCustomer);
  const nothing = { isMissing: false, isPending: false, state: undefined, signUp: undefined };
  expect({ isMissing, isPending, state: state?.look, signUp: signUp?.text }).toEqual({
    ...nothing,
    ...row.says,
  });
  // NONE is a value of its own and has to be turned into undefined, or the view would show it as a
  // reason.
  expect(failReason).toBeUndefined();
});
