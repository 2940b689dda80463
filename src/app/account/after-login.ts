/*
 * Turns a persisted user into the actions that `persistLogin$` emits one after the other. Privacy
 * settings and region are passed on when the user carries them, and a member's orders,
 * subscriptions and favourites are fetched only for an authenticated user. The other four actions
 * go out for visitors too.
 */
import type { Action } from '@ngrx/store';
import type { User } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { FIRST_PAGE, OrdersActions } from '@app/store/orders/orders.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { ProfileActions } from '@app/store/user/profile.actions';

/** What follows once the session's user is stored, in this order. */
export function afterLogin(user: User): Action[] {
  const { privacySettings, regionId, authenticated } = user;
  // Only `undefined` skips the region, so an id of 0 would still be set.
  return [
    ...(privacySettings ? [ProfileActions.fetchPrivacySettingsSuccess({ privacySettings })] : []),
    ...(regionId === undefined ? [] : [RegionActions.set({ regionId, userChangedRegion: false })]),
    ...(authenticated
      ? [
          OrdersActions.fetchCurrent(FIRST_PAGE),
          SubscriptionActions.fetchMy(),
          ProfileActions.fetchFavouriteArtists(),
        ]
      : []),
    ProfileActions.fetchDevice(),
    AuthActions.loginSuccess(),
    AuthActions.customerSync(),
    ProfileActions.updateLanguage({ user }),
  ];
}
