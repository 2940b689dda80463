import type { EnvironmentProviders } from '@angular/core';
import { ErrorHandler, inject, makeEnvironmentProviders } from '@angular/core';
import type { MetaReducer } from '@ngrx/store';
import { META_REDUCERS, provideStore } from '@ngrx/store';
import type { RootState } from './root.reducer';
import { rootReducers } from './root.reducer';

/** The store without effects, and without the lottery's slice. Slices that `initialState` lacks begin with their own. */
export function provideRootStore(initialState?: Partial<RootState>): EnvironmentProviders {
  return makeEnvironmentProviders([
    provideStore(rootReducers, {
      initialState,
      // Immutable collections cache their hash in themselves: frozen ones throw.
      runtimeChecks: {
        strictStateImmutability: false,
        strictActionImmutability: false,
        strictActionTypeUniqueness: true,
      },
    }),
    { provide: META_REDUCERS, useFactory: keepStateOnError, multi: true },
  ]);
}

/** An error in a reducer, as over an unexpected answer, would end NgRx's stream of states and freeze the whole app. */
function keepStateOnError(): MetaReducer<unknown> {
  const errorHandler = inject(ErrorHandler);
  return (reduce) => (state, action) => {
    try {
      return reduce(state, action);
    } catch (error) {
      errorHandler.handleError(error);
      return state;
    }
  };
}
