import { TestBed } from '@angular/core/testing';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { provideTestApp } from '@testing/app';
import { AppStateEffects } from './app-state.effects';
import { BranchProvider } from './branch.provider';

const REFRESH = ['[Profile] Fetch Profile', '[Subscription] Fetch My Subscriptions', '[PreOrders Page] Init'];

it.each([
  { isActive: true, authenticated: true, links: 1, refreshed: REFRESH },
  { isActive: true, authenticated: false, links: 1, refreshed: [] },
  { isActive: false, authenticated: true, links: 0, refreshed: [] },
])('active: $isActive, signed in: $authenticated', ({ isActive, authenticated, links, refreshed }) => {
  const init = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ effects: [AppStateEffects] }),
      { provide: BranchProvider, useValue: { init } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated } }));
  const types: string[] = [];
  TestBed.inject<Actions<Action>>(Actions).subscribe(({ type }) => types.push(type));

  store.dispatch(NativeShellActions.appStateChange({ appState: { isActive } }));

  expect(init).toHaveBeenCalledTimes(links);
  expect(types.slice(1)).toEqual(refreshed);
});
