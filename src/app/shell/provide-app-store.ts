import type { EnvironmentProviders } from '@angular/core';
import { makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { AppStateEffects } from '@app/store/app/app-state.effects';
import { MonitoringEffects } from '@app/store/app/monitoring.effects';
import { AppUpdateEffects } from '@app/store/app-update/app-update.effects';
import { AuthEffects } from '@app/store/auth/auth.effects';
import { DeepLinkEffects } from '@app/store/deep-link/deep-link.effects';
import { EventsEffects } from '@app/store/event-items/events.effects';
import { FavouritesEffects } from '@app/store/favourites/favourites.effects';
import { FriendsEffects } from '@app/store/friends/friends.effects';
import { HostsEffects } from '@app/store/host-items/hosts.effects';
import { OrdersEffects } from '@app/store/orders/orders.effects';
import { ErrorEffects } from '@app/store/overlays/error.effects';
import { RouterEffects } from '@app/store/overlays/router.effects';
import { UiEffects } from '@app/store/overlays/ui.effects';
import { PerformanceAlertsEffects } from '@app/store/performance-alert/performance-alerts.effects';
import { QueryItemEffects } from '@app/store/query-items/query-items.effects';
import { ReferralEffects } from '@app/store/referral/referral.effects';
import { RegionEffects } from '@app/store/regions/regions.effects';
import { rootReducers } from '@app/store/root.reducer';
import { SaleschannelEffects } from '@app/store/saleschannel/saleschannel.effects';
import { SearchEffects } from '@app/store/search/search.effects';
import { SubscriptionEffects } from '@app/store/subscriptions/subscriptions.effects';
import { NotificationsEffects } from '@app/store/user/notifications.effects';
import { ProfileEffects } from '@app/store/user/profile.effects';
import { ZendeskEffects } from '@app/store/user/zendesk.effects';

/** The store with every slice, and the effects that work from the start. */
export function provideAppStore(): EnvironmentProviders {
  return makeEnvironmentProviders([
    provideStore(rootReducers, {
      // Immutable collections cache their hash in themselves: frozen ones throw.
      runtimeChecks: {
        strictStateImmutability: false,
        strictActionImmutability: false,
        strictActionTypeUniqueness: true,
      },
    }),
    provideEffects(
      AppStateEffects,
      AppUpdateEffects,
      AuthEffects,
      DeepLinkEffects,
      ErrorEffects,
      EventsEffects,
      FavouritesEffects,
      FriendsEffects,
      HostsEffects,
      MonitoringEffects,
      NotificationsEffects,
      OrdersEffects,
      PerformanceAlertsEffects,
      ProfileEffects,
      QueryItemEffects,
      ReferralEffects,
      RegionEffects,
      RouterEffects,
      SaleschannelEffects,
      SearchEffects,
      SubscriptionEffects,
      UiEffects,
      ZendeskEffects,
    ),
  ]);
}
