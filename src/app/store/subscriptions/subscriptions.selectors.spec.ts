import { Map, OrderedMap } from 'immutable';
import { expect, it } from 'vitest';
import type { Subscription, UserSubscription } from '@app/core/records';
import { initialAuthState } from '../auth/auth.reducer';
import { initialSubscriptionsState } from './subscriptions.reducer';
import { SubscriptionsSelectors } from './subscriptions.selectors';

const ME = 1;
const FRIEND = 2;

const offered: Subscription[] = [
  { id: 30, label: 'Under 30' },
  { id: 10, label: 'Friends of the house' },
];
const held = (id: number, subscriptionState: 'ACTIVE' | 'PENDING'): UserSubscription => ({
  id,
  label: `Membership ${id}`,
  subscriptionMembership: { subscriptionState },
});
const byId = <T extends Subscription>(...subscriptions: T[]) =>
  OrderedMap(subscriptions.map((subscription) => [subscription.id, subscription]));

const slice = {
  ...initialSubscriptionsState,
  subscriptions: byId(...offered),
  subscriptionsWithMemberships: Map([
    [ME, byId(held(10, 'ACTIVE'), held(20, 'PENDING'))],
    [FRIEND, byId(held(30, 'ACTIVE'))],
  ]),
};
const signedIn = { auth: { ...initialAuthState, user: { id: ME } }, subscriptions: slice };
const visitor = { auth: initialAuthState, subscriptions: slice };

it('shows the offered memberships, with the own one in the place of its offer', () => {
  const shown = SubscriptionsSelectors.selectAvailableAndSubscribed(signedIn);

  expect([...shown.keys()]).toEqual([30, 10]);
  expect(shown.get(30)).toBe(offered[0]);
  expect(shown.get(10)).toMatchObject({ label: 'Membership 10', membershipIsActive: true });
  expect(SubscriptionsSelectors.selectAvailableAndSubscribed(visitor).toList().toArray()).toEqual(offered);
});

it('keeps the memberships of different people apart', () => {
  const activeIn = (state: object) =>
    [10, 20, 30].filter((id) => SubscriptionsSelectors.selectMyActiveSubscription(id)(state));

  expect(activeIn(signedIn)).toEqual([10]);
  expect(activeIn(visitor)).toEqual([]);
  expect(SubscriptionsSelectors.selectOtherUserSubscription(FRIEND, 30)(signedIn)?.membershipIsActive).toBe(
    true,
  );
  expect(SubscriptionsSelectors.selectOtherUserSubscription(FRIEND, 10)(signedIn)).toBeUndefined();
});
