import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap } from 'immutable';
import type { Subscription, SubscriptionId, UserId, UserSubscription } from '@app/core/records';
import { SubscriptionActions } from './subscription.actions';

export interface SubscriptionsState {
  /** The memberships on offer, the highest priority first. */
  subscriptions: OrderedMap<SubscriptionId, Subscription>;
  /** The memberships of every person asked about, the highest priority first. */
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

export const subscriptionsReducer = createReducer(
  initialSubscriptionsState,
  on(SubscriptionActions.fetchList, SubscriptionActions.fetchMy, (state) => ({ ...state, fetching: true })),
  on(SubscriptionActions.fetchListSuccess, (state, { subscriptions }) => ({
    ...state,
    subscriptions: byPriority(subscriptions),
    fetching: false,
  })),
  on(SubscriptionActions.fetchMySuccess, (state, { userId, subscriptions }) => ({
    ...state,
    subscriptionsWithMemberships: state.subscriptionsWithMemberships.set(userId, byPriority(subscriptions)),
    fetching: false,
  })),
  on(SubscriptionActions.fetchListError, SubscriptionActions.fetchMyError, (state) => ({
    ...state,
    fetching: false,
  })),
  on(SubscriptionActions.checkMembershipStateSuccess, (state, { userId, subscription }) => ({
    ...state,
    subscriptionsWithMemberships: state.subscriptionsWithMemberships.update(
      userId,
      OrderedMap<SubscriptionId, UserSubscription>(),
      (memberships) => memberships.set(subscription.id, subscription),
    ),
    fetching: false,
  })),
  on(SubscriptionActions.startPolling, (state, request) => markPolling(state, request, true)),
  on(SubscriptionActions.stopPolling, (state, request) => markPolling(state, request, false)),
);

function markPolling(
  state: SubscriptionsState,
  { subscriptionId, userId }: { subscriptionId: SubscriptionId; userId: UserId },
  isPolling: boolean,
): SubscriptionsState {
  const polls = state.isPolling.get(subscriptionId) ?? Map<UserId, boolean>();
  return { ...state, isPolling: state.isPolling.set(subscriptionId, polls.set(userId, isPolling)) };
}

function byPriority<T extends Subscription>(subscriptions: readonly T[]): OrderedMap<SubscriptionId, T> {
  return OrderedMap(
    [...subscriptions]
      .sort((a, b) => (b.priority ?? 0) - (a.priority ?? 0))
      .map((subscription) => [subscription.id, subscription]),
  );
}
