import { createFeatureSelector, createSelector } from '@ngrx/store';
import { OrderedMap } from 'immutable';
import type {
  Subscription,
  SubscriptionId,
  SubscriptionView,
  UserId,
  UserSubscription,
} from '@app/core/records';
import { memoizeByArgs, subscriptionViewModel } from '@app/core/records';
import { AuthSelectors } from '../auth/auth.selectors';
import type { SubscriptionsState } from './subscriptions.reducer';

const selectSubscriptions = createFeatureSelector<SubscriptionsState>('subscriptions');
const selectOffered = createSelector(selectSubscriptions, ({ subscriptions }) => subscriptions);
const selectMemberships = createSelector(
  selectSubscriptions,
  ({ subscriptionsWithMemberships }) => subscriptionsWithMemberships,
);

const selectSubscriptionsWithMembershipsFoUserId = memoizeByArgs((userId: UserId) =>
  createSelector(
    createSelector(selectMemberships, (memberships) => memberships.get(userId)),
    asViews,
  ),
);
const selectMySubscriptions = createSelector(
  createSelector(selectMemberships, AuthSelectors.selectUserId, (memberships, userId) =>
    userId === undefined ? undefined : memberships.get(userId),
  ),
  asViews,
);

export const SubscriptionsSelectors = {
  selectSubscriptions,
  isFetching: createSelector(selectSubscriptions, ({ fetching }) => fetching),
  selectSubscription: memoizeByArgs((subscriptionId: SubscriptionId) =>
    createSelector(selectOffered, (subscriptions) => subscriptions.get(subscriptionId)),
  ),
  selectMySubscriptions,
  selectMySubscription: memoizeByArgs((subscriptionId: SubscriptionId) =>
    createSelector(selectMySubscriptions, (subscriptions) => subscriptions.get(subscriptionId)),
  ),
  selectMyFilteredSubscriptions: memoizeByArgs((subscriptionIds: SubscriptionId[]) =>
    createSelector(selectMySubscriptions, (subscriptions) =>
      subscriptions.filter((_, id) => subscriptionIds.includes(id)),
    ),
  ),
  selectMyActiveSubscription: memoizeByArgs((subscriptionId: SubscriptionId) =>
    createSelector(selectMySubscriptions, (subscriptions) => {
      const subscription = subscriptions.get(subscriptionId);
      return subscription?.membershipIsActive ? subscription : undefined;
    }),
  ),
  selectAvailableAndSubscribed: createSelector(selectOffered, selectMySubscriptions, (offered, mine) =>
    offered.map((subscription, id): Subscription | SubscriptionView => mine.get(id) ?? subscription),
  ),
  selectSubscriptionsWithMembershipsFoUserId,
  selectOtherUserSubscriptions: selectSubscriptionsWithMembershipsFoUserId,
  selectOtherUserSubscription: memoizeByArgs((userId: UserId, subscriptionId: SubscriptionId) =>
    createSelector(selectSubscriptionsWithMembershipsFoUserId(userId), (subscriptions) =>
      subscriptions.get(subscriptionId),
    ),
  ),
  subscriptionIsPolling: memoizeByArgs((subscriptionId: SubscriptionId, userId: UserId) =>
    createSelector(
      selectSubscriptions,
      ({ isPolling }) => isPolling.get(subscriptionId)?.get(userId) ?? false,
    ),
  ),
};

function asViews(subscriptions = OrderedMap<SubscriptionId, UserSubscription>()) {
  return subscriptions.map((subscription) => subscriptionViewModel(subscription));
}
