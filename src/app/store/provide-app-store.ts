/*
 * Assembles the app's NgRx store from the root reducers, the runtime checks and the effect
 * classes, as one bundle of environment providers. A dispatched action runs through the reducers
 * before it reaches the effects, so effects that read the store see the state after that action;
 * the actions they emit go back into the store. The bundle belongs in the providers of an
 * environment injector, not of a component.
 */
import type { EnvironmentProviders } from '@angular/core';
import { makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { AppStateEffects } from './app/app-state.effects';
import { MonitoringEffects } from './app/monitoring.effects';
import { AppUpdateEffects } from './app-update/app-update.effects';
import { AuthEffects } from './auth/auth.effects';
import { DeepLinkEffects } from './deep-link/deep-link.effects';
import { EventsEffects } from './event-items/events.effects';
import { FavouritesEffects } from './favourites/favourites.effects';
import { FriendsEffects } from './friends/friends.effects';
import { HostsEffects } from './host-items/hosts.effects';
import { OrdersEffects } from './orders/orders.effects';
import { ErrorEffects } from './overlays/error.effects';
import { RouterEffects } from './overlays/router.effects';
import { UiEffects } from './overlays/ui.effects';
import { PerformanceAlertsEffects } from './performance-alert/performance-alerts.effects';
import { QueryItemEffects } from './query-items/query-items.effects';
import { ReferralEffects } from './referral/referral.effects';
import { RegionEffects } from './regions/regions.effects';
import { rootReducers } from './root.reducer';
import { SaleschannelEffects } from './saleschannel/saleschannel.effects';
import { SearchEffects } from './search/search.effects';
import { SubscriptionEffects } from './subscriptions/subscriptions.effects';
import { NotificationsEffects } from './user/notifications.effects';
import { ProfileEffects } from './user/profile.effects';
import { ZendeskEffects } from './user/zendesk.effects';

/** The store with every slice, and the effects that work from the start. */
export function provideAppStore(): EnvironmentProviders {
  // provideEffects creates the listed classes and subscribes to their effects while the injector
  // is being initialised, so whatever they inject has to be available by then. An effects class
  // that is not registered, here or elsewhere, does nothing. With strictActionTypeUniqueness NgRx
  // throws in development when two actions are created with the same type string, so a new type
  // must differ from those of all slices.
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
