/*
 * Puts the NgRx root store and the effects that run from the start into one set of environment
 * providers. Angular accepts such a set for an application or a route, but not in the providers of
 * a component. When the injector is created, NgRx creates every effects class in the list, along
 * with whatever it injects, and subscribes to its streams. From then on an action passes through
 * the reducers first and then reaches the effects, so an effect that selects from the store
 * already sees the changed state.
 */
import type { EnvironmentProviders } from '@angular/core';
import { makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { AuthEffects } from '@app/account/auth.effects';
import { NotificationsEffects } from '@app/account/notifications.effects';
import { ProfileEffects } from '@app/account/profile.effects';
import { SaleschannelEffects } from '@app/account/saleschannel.effects';
import { SessionEffects } from '@app/account/session.effects';
import { ZendeskEffects } from '@app/account/zendesk.effects';
import { EventsEffects } from '@app/catalogue/events.effects';
import { FavouriteArtistsEffects } from '@app/catalogue/favourite-artists.effects';
import { HostsEffects } from '@app/catalogue/hosts.effects';
import { SearchEffects } from '@app/catalogue/search.effects';
import { CreditsEffects } from '@app/checkout/credits.effects';
import { AppStateEffects } from '@app/community/app-state.effects';
import { DeepLinkEffects } from '@app/community/deep-link.effects';
import { FriendsEffects } from '@app/community/friends.effects';
import { MessagesEffects } from '@app/community/messages.effects';
import { PermissionsEffects } from '@app/community/permissions.effects';
import { ReferralEffects } from '@app/community/referral.effects';
import { TrackingEffects } from '@app/community/tracking.effects';
import { UserTrackingEffects } from '@app/community/user-tracking.effects';
import { QueryItemEffects } from '@app/content/query-items.effects';
import { PerformanceAlertsEffects } from '@app/event/performance-alerts.effects';
import { PricesEffects } from '@app/event/prices.effects';
import { QuotaEffects } from '@app/event/quota.effects';
import { RatingEffects } from '@app/event/rating.effects';
import { SubscriptionEffects } from '@app/memberships/subscriptions.effects';
import { OrdersEffects } from '@app/orders/orders.effects';
import { PackageEffects } from '@app/packages/package.effects';
import { PaymentEffects } from '@app/payment/payment.effects';
import { CartEffects } from '@app/seatplan/cart.effects';
import { PerformanceReservationEffects } from '@app/seatplan/performance-reservation.effects';
import { PromotionEffects } from '@app/seatplan/promotion.effects';
import { AppUpdateEffects } from '@app/store/app-update/app-update.effects';
import { MonitoringEffects } from '@app/store/app/monitoring.effects';
import { FavouritesEffects } from '@app/store/favourites/favourites.effects';
import { ErrorEffects } from '@app/store/overlays/error.effects';
import { RouterEffects } from '@app/store/overlays/router.effects';
import { UiEffects } from '@app/store/overlays/ui.effects';
import { provideRootStore } from '@app/store/provide-root-store';
import { RegionEffects } from '@app/store/regions/regions.effects';

/** The store, with the slices and effects that are there from the start. */
export function provideAppStore(): EnvironmentProviders {
  // The effects build on the root store, which therefore has to be provided along with them. The
  // classes stand in alphabetical order, which says nothing about who reacts first, so no effect
  // should count on another one having run. A class starts to listen only when it is registered,
  // here or through provideEffects on a route. Adding one here also puts its imports into the code
  // loaded at the start.
  return makeEnvironmentProviders([
    provideRootStore(),
    provideEffects(
      AppStateEffects,
      AppUpdateEffects,
      AuthEffects,
      CartEffects,
      CreditsEffects,
      DeepLinkEffects,
      ErrorEffects,
      EventsEffects,
      FavouriteArtistsEffects,
      FavouritesEffects,
      FriendsEffects,
      HostsEffects,
      MessagesEffects,
      MonitoringEffects,
      NotificationsEffects,
      OrdersEffects,
      PackageEffects,
      PaymentEffects,
      PerformanceAlertsEffects,
      PerformanceReservationEffects,
      PermissionsEffects,
      PricesEffects,
      ProfileEffects,
      PromotionEffects,
      QueryItemEffects,
      QuotaEffects,
      RatingEffects,
      ReferralEffects,
      RegionEffects,
      RouterEffects,
      SaleschannelEffects,
      SearchEffects,
      SessionEffects,
      SubscriptionEffects,
      TrackingEffects,
      UiEffects,
      UserTrackingEffects,
      ZendeskEffects,
    ),
  ]);
}
