import { createAction, props } from '@ngrx/store';
import type {
  EventItem,
  Subscription,
  SubscriptionId,
  User,
  UserId,
  UserSubscription,
} from '@app/core/records';

export const SubscriptionActions = {
  fetchList: createAction('[Subscription] Fetch List'),
  fetchListSuccess: createAction(
    '[Subscription] Fetch List Success',
    props<{ subscriptions: Subscription[] }>(),
  ),
  fetchListError: createAction('[Subscription] Fetch List Error', props<{ error: unknown }>()),

  fetchMy: createAction('[Subscription] Fetch My Subscriptions'),
  fetchMySuccess: createAction(
    '[Subscription] Fetch My Subscriptions Success',
    props<{ userId: UserId; subscriptions: UserSubscription[] }>(),
  ),
  /** `error` is missing when nobody is signed in. */
  fetchMyError: createAction('[Subscription] Fetch My Subscriptions Error', props<{ error?: unknown }>()),
  refreshMy: createAction('[Subscription] Refresh My Subscriptions'),

  startPolling: createAction(
    '[Subscription] Start Polling',
    props<{ subscriptionId: SubscriptionId; userId: UserId }>(),
  ),
  stopPolling: createAction(
    '[Subscription] Stop Polling',
    props<{ subscriptionId: SubscriptionId; userId: UserId }>(),
  ),
  checkMembershipState: createAction(
    '[Subscription] Check Membership State',
    props<{ subscriptionId: SubscriptionId; userId: UserId }>(),
  ),
  checkMembershipStateSuccess: createAction(
    '[Subscription] Check Membership State Success',
    props<{ userId: UserId; subscription: UserSubscription; isAuthUser: boolean }>(),
  ),

  subscribeSuccess: createAction(
    '[Subscription] Subscribe Success',
    props<{ subscription: UserSubscription }>(),
  ),
  subscribeError: createAction('[Subscription] Subscribe Error', props<{ subscription: UserSubscription }>()),
  resetAfterSuccess: createAction('[Subscription] Reset After Subscribe Success'),

  checkLKLegacySubscription: createAction(
    '[Subscription] Check LK Legacy Subscription',
    props<{ eventItem: EventItem; userId: UserId; fromSignUp?: boolean }>(),
  ),
  signUpUser: createAction(
    '[Subscription] Sign Up User',
    props<{ subscription: Subscription; user: User }>(),
  ),
};
