import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import type { EnvironmentProviders, Provider, Type } from '@angular/core';
import { DestroyRef, inject, provideEnvironmentInitializer } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { ScannedActionsSubject } from '@ngrx/store';
import type { MockStoreConfig } from '@ngrx/store/testing';
import { MockStore, provideMockStore } from '@ngrx/store/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideRootStore } from '@app/store/provide-root-store';
import type { RootState } from '@app/store/root.reducer';
import { endLateRequests } from './late-requests';
import type { TestConfig } from './saleschannel-config';
import { provideTestConfig } from './saleschannel-config';

interface TestApp {
  config?: TestConfig;
  /** Slices that don't begin empty. */
  state?: Partial<RootState>;
  effects?: Type<unknown>[];
  /** Fixed answers of selectors. The store is then NgRx's `MockStore`, which runs no reducer. */
  selectors?: MockStoreConfig<unknown>['selectors'];
  lang?: string;
}

/**
 * What a service or component finds around it in the app: an edition, the store, an HTTP client whose requests wait in
 * `HttpTestingController`, and texts that show their keys.
 */
export function provideTestApp({ config, state, effects, selectors, lang }: TestApp = {}): (
  Provider | EnvironmentProviders
)[] {
  return [
    provideTestConfig(config),
    provideHttpClient(withInterceptors([endLateRequests])),
    provideHttpClientTesting(),
    provideTranslateService({ lang }),
    selectors
      ? [provideMockStore({ selectors }), provideEnvironmentInitializer(resetSelectorsAfterwards)]
      : provideRootStore(state),
    effects ? provideEffects(effects) : [],
  ];
}

/** The actions that are dispatched from now on. The list grows. */
export function recordActions(): Action[] {
  const actions: Action[] = [];
  TestBed.inject(ScannedActionsSubject).subscribe((action) => actions.push(action));
  return actions;
}

/** A selector keeps its fixed answer in itself, where the next spec would meet it. */
function resetSelectorsAfterwards(): void {
  const store = inject(MockStore);
  inject(DestroyRef).onDestroy(() => store.resetSelectors());
}
