/*
 * Checks what `AppStateEffects` dispatches when the native shell reports that the app has gone
 * away or come back. The first test sends a single state change per case, while the second plays a
 * series of absences against one store, where a failure reported before a return decides what that
 * return asks for. Both replace `BranchProvider` with a mocked `init` and compare the action types
 * in the order they were recorded.
 */
import { TestBed } from '@angular/core/testing';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { AppStateEffects } from './app-state.effects';
import { BranchProvider } from './branch.provider';

const REFRESH = ['[Profile] Fetch Profile', '[Subscription] Fetch My Subscriptions', '[PreOrders Page] Init'];

// A guest's return still calls `init` once, because the effect does that before it looks at the
// login.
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
  // The first recorded type is the state change itself. A single change forms no pair, so no list
  // renewals can appear here.
  expect(types.slice(1)).toEqual(refreshed);
});

describe('the lists of the tabs', () => {
  afterEach(() => void vi.useRealTimers());

  it('are renewed after an hour away, and one that fails again with the next return', () => {
    // With nothing but `Date` faked, the clock stands still between calls, so 60 minutes are
    // exactly 3,600,000 ms and meet the limit, while 59 fall short.
    vi.useFakeTimers({ toFake: ['Date'] });
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [AppStateEffects] }),
        { provide: BranchProvider, useValue: { init: vi.fn() } },
      ],
    });
    const store = TestBed.inject<Store>(Store);
    store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
    const actions = recordActions();
    const comeBackAfter = (minutes: number) => {
      actions.length = 0;
      store.dispatch(NativeShellActions.appStateChange({ appState: { isActive: false } }));
      vi.setSystemTime(Date.now() + minutes * 60_000);
      store.dispatch(NativeShellActions.appStateChange({ appState: { isActive: true } }));
      // What every return of a signed-in customer brings is filtered out, then the two state
      // changes at the front are cut off. The renewals remain.
      return actions
        .map(({ type }) => type)
        .filter((type) => !REFRESH.includes(type))
        .slice(2);
    };
    const renewals = [
      '[NativeShell] Renew Lists',
      '[QueryItem] Reload QueryItem Groups',
      '[Performance Alerts] Fetch Performance Alert Customer',
      '[Orders] Fetch Current',
    ];

    // Nothing has been renewed yet, so no retry listens for this failure and the next short
    // absence stays without a request.
    store.dispatch(OrdersActions.fetchCurrentError());
    expect(comeBackAfter(59)).toEqual([]);
    expect(comeBackAfter(60)).toEqual(renewals);
    expect(comeBackAfter(1)).toEqual([]);

    store.dispatch(OrdersActions.fetchCurrentError());
    expect(comeBackAfter(1)).toEqual(['[Orders] Fetch Current']);
    // This leaves a retry waiting. The long absence that follows replaces it, so the lists are
    // asked for once and not twice.
    store.dispatch(NativeShellActions.renewListsError());
    expect(comeBackAfter(600)).toEqual(renewals);
    expect(comeBackAfter(1)).toEqual([]);
  });
});
