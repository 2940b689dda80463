/*
 * Tells Branch and CleverTap whether a subscription succeeded or failed, with its membership
 * state. The label travels as SubscriptionName on success but as SubscriptionLabel on an error, so
 * a search across both events needs both keys.
 */
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { toBoth } from './tracking-events';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

export const SubscriptionTrackingEffects: TrackingRow[] = [
  track(SubscriptionActions.subscribeSuccess, ({ subscription }) =>
    toBoth('Add Subscription', {
      SubscriptionId: subscription?.id,
      SubscriptionName: subscription?.label,
      SubscriptionMembershipState: subscription?.subscriptionMembership?.subscriptionState,
    }),
  ),
  track(SubscriptionActions.subscribeError, ({ subscription }) =>
    toBoth('Subscription Error', {
      SubscriptionId: subscription?.id,
      SubscriptionLabel: subscription?.label,
      SubscriptionMembershipState: subscription?.subscriptionMembership?.subscriptionState,
    }),
  ),
];
