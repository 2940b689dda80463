import type { EnvironmentProviders } from '@angular/core';
import { provideStore } from '@ngrx/store';
import type { RootState } from './root.reducer';
import { rootReducers } from './root.reducer';

/** The store with every slice and no effects. Slices that `initialState` lacks begin with their own. */
export function provideRootStore(initialState?: Partial<RootState>): EnvironmentProviders {
  return provideStore(rootReducers, {
    initialState,
    // Immutable collections cache their hash in themselves: frozen ones throw.
    runtimeChecks: {
      strictStateImmutability: false,
      strictActionImmutability: false,
      strictActionTypeUniqueness: true,
    },
  });
}
