/*
 * Runs the session and sign-in effects in a test app whose device, storage, router and overlays
 * are doubles. `setUpSession` creates the doubles once and registers a `beforeEach` that empties
 * them and configures a new `TestBed`, so it belongs in a describe block or at the top of a spec,
 * not inside a test. A test then dispatches an action or emits on a subject, takes the resulting
 * request with `call`, answers it, and looks at `actions`, the store or the doubles.
 */
import { Location } from '@angular/common';
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Navigation } from '@angular/router';
import { Router } from '@angular/router';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { beforeEach, vi } from 'vitest';
import { AuthEffects } from '@app/account/auth.effects';
import { SessionEffects } from '@app/account/session.effects';
import { BranchProvider } from '@app/community/branch.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { DevicePort } from '@app/core/platform/device.port';
import { LocalNotificationsPort } from '@app/core/platform/local-notifications.port';
import { NetworkPort } from '@app/core/platform/network.port';
import { OtherWindowsPort } from '@app/core/platform/other-windows.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { WaitingRoomReport } from '@app/core/platform/waiting-room.port';
import { WaitingRoomPort } from '@app/core/platform/waiting-room.port';
import { WebViewPort } from '@app/core/platform/web-view.port';
import type { Customer, User } from '@app/core/records';
import { StorageService } from '@app/core/storage/storage.service';
import { provideTestApp } from './app';
import { waitUntil } from './wait';

const API = 'https://api.example.test/rest';

export const VISITOR: User = { id: 1, authenticated: false };

export const CUSTOMER: User = {
  id: 2,
  authenticated: true,
  regionId: 3,
  privacySettings: {},
  locale: 'de-AT',
};

/**
 * The effects of the session and of sign-ins, on a phone that a spec can look into. Each test begins with a new app and an
 * empty storage.
 */
export function setUpSession() {
  // Backs the storage double. A spec can fill or read it directly without adding to the recorded
  // calls of `storage`; a missing key resolves to undefined.
  const stored = new Map<string, unknown>();
  const storage = {
    get: vi.fn((key: string) => Promise.resolve(stored.get(key))),
    set: vi.fn((key: string, value: unknown) => Promise.resolve(void stored.set(key, value))),
    remove: vi.fn((key: string) => Promise.resolve(void stored.delete(key))),
  };
  const loading = { present: vi.fn(() => Promise.resolve()), dismiss: vi.fn(() => Promise.resolve()) };
  const reporting = { configure: vi.fn(), error: vi.fn() };
  const errorHandler = { handleError: vi.fn() };
  const webView = { load: vi.fn() };
  const router = {
    navigate: vi.fn(() => Promise.resolve(true)),
    currentNavigation: vi.fn((): Partial<Navigation> | null => null),
  };
  const branch = { logout$: vi.fn(() => Promise.resolve()), linkIsHere: vi.fn(() => Promise.resolve()) };
  // These subjects outlive a single test and replay nothing: a value emitted before an effect
  // subscribes is lost, and one that a test completes or errors stays dead for the tests after it.
  const otherWindows = { customer$: new Subject<Customer | undefined>(), tellCustomer: vi.fn() };
  const backOnline$ = new Subject<void>();
  const waitingRoom = new Subject<WaitingRoomReport>();
  const reminders = new Subject<number>();
  const actions: Action[] = [];

  beforeEach(() => {
    // Forgets the recorded calls but keeps the implementations given to `vi.fn`, so the promises
    // above still resolve.
    vi.clearAllMocks();
    stored.clear();
    sessionStorage.clear();
    // Empties the array in place, because specs hold this very one from the returned object.
    actions.length = 0;
    // Where two entries provide the same token the later one wins, so the doubles stand after
    // `provideTestApp`.
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: { SUPPORT_MAIL: 'help@example.test' },
          effects: [AuthEffects, SessionEffects],
        }),
        { provide: RUNTIME, useValue: { isNative: true, platform: 'ios', isTablet: false } },
        {
          provide: DevicePort,
          useValue: { getInfo: () => Promise.resolve({}), getId: () => Promise.resolve('phone') },
        },
        { provide: WaitingRoomPort, useValue: { isAvailable: () => true, run$: () => waitingRoom } },
        { provide: LocalNotificationsPort, useValue: { opened$: reminders } },
        { provide: WebViewPort, useValue: webView },
        { provide: NetworkPort, useValue: { backOnline$ } },
        { provide: OtherWindowsPort, useValue: otherWindows },
        { provide: StorageService, useValue: storage },
        { provide: LoadingProvider, useValue: loading },
        { provide: rollbar, useValue: reporting },
        { provide: ErrorHandler, useValue: errorHandler },
        { provide: Router, useValue: router },
        { provide: Location, useValue: { path: () => '/app/user/profile' } },
        { provide: BranchProvider, useValue: branch },
      ],
    });
    // Injecting creates the app, so a test can no longer configure the module afterwards.
    // `Actions` emits once the reducers have run: a recorded action is already reflected in the
    // store.
    TestBed.inject<Actions<Action>>(Actions).subscribe((action) => actions.push(action));
  });

  /** The calls to an address, such as "GET /logout", that are new since the last look. */
  const calls = (path: string) =>
    TestBed.inject(HttpTestingController).match(
      ({ url, method }) => `${method} ${url}` === path.replace(' ', ` ${API}`),
    );

  return {
    stored,
    storage,
    loading,
    reporting,
    errorHandler,
    webView,
    router,
    branch,
    otherWindows,
    backOnline$,
    waitingRoom,
    reminders,
    actions,
    calls,
    /** The next call to an address; earlier ones are answered by then. */
    call: (path: string) => waitUntil(() => calls(path)[0]),
    types: () => actions.map(({ type }) => type),
    dispatch: (action: Action) => TestBed.inject<Store>(Store).dispatch(action),
    // Reads the value of this moment; call it again after a dispatch.
    read: <T>(selector: (state: object) => T) => TestBed.inject<Store>(Store).selectSignal(selector)(),
  };
}

/** Lets promises that are kept already take effect. */
export const settled = () => new Promise((resolve) => setTimeout(resolve));

/**
 * Fails the request with status 0, as when no response arrives at all.
 */
export const noNetwork = (request: TestRequest) => request.error(new ProgressEvent('error'));

/**
 * Needs a status outside 200 to 299 to reach the caller as an error: `refuse(request, 401)` does,
 * 204 would succeed. Angular demands a `statusText` with such a status.
 */
export const refuse = (request: TestRequest, status = 500) =>
  request.flush(null, { status, statusText: 'failed' });
