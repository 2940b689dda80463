import { createReducer } from '@ngrx/store';
import { Map, OrderedMap } from 'immutable';
import type { Subscription, SubscriptionId, UserId, UserSubscription } from '@app/core/records';

export interface SubscriptionsState {
  /** The memberships on offer, the highest priority first. */
  subscriptions: OrderedMap<SubscriptionId, Subscription>;
  /** The memberships of every person asked about, in the same order. */
  subscriptionsWithMemberships: Map<UserId, OrderedMap<SubscriptionId, UserSubscription>>;
  isPolling: Map<SubscriptionId, Map<UserId, boolean>>;
  fetching: boolean;
}

export const initialSubscriptionsState: SubscriptionsState = {
  subscriptions: OrderedMap(),
  subscriptionsWithMemberships: Map(),
  isPolling: Map(),
  fetching: false,
};

export const subscriptionsReducer = createReducer(initialSubscriptionsState);
