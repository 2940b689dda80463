import type { EnvironmentProviders } from '@angular/core';
import { makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { AuthEffects } from './auth/auth.effects';
import { RegionEffects } from './regions/regions.effects';
import { rootReducers } from './root.reducer';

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
    provideEffects(AuthEffects, RegionEffects),
  ]);
}
