/*
 * Plays a network that comes and goes, and counts the toasts shown and taken back and the reloads
 * of the page. `watch` builds the injector and starts the service with a first status. `go` then
 * sends further statuses or moves the faked clock, and lets the toast settle after each step. The
 * stubs are shared between tests, so their calls are cleared before each one, and a test that
 * changes `router.navigated` has to set it back.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { NetworkPort } from '@app/core/platform/network.port';
import { WebViewPort } from '@app/core/platform/web-view.port';
import { provideTestApp } from '@testing/app';
import { ConnectionService } from './connection.service';

describe('ConnectionService', () => {
  const create = vi.fn();
  const present = vi.fn(() => Promise.resolve());
  const dismiss = vi.fn(() => Promise.resolve(true));
  const router = { navigated: true };
  const webView = { reload: vi.fn() };
  let statusChanges$: Subject<{ connected: boolean }>;

  beforeEach(() => {
    // Only these two are faked, because `settle` waits for a real animation frame and would hang
    // if that were faked as well.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    vi.clearAllMocks();
    create.mockResolvedValue({ present, dismiss });
    statusChanges$ = new Subject();
  });
  afterEach(() => vi.useRealTimers());

  async function watch(connected: boolean): Promise<void> {
    // The class is the injection token, so it has to be loaded before the providers can name it.
    const { ToastController } = await loadToasts();
    const getStatus = () => Promise.resolve({ connected });
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: NetworkPort, useValue: { statusChanges$, getStatus } },
        { provide: ToastController, useValue: { create } },
        { provide: Router, useValue: router },
        { provide: WebViewPort, useValue: webView },
      ],
    });
    await TestBed.inject(ConnectionService).watch();
    await settle();
  }

  const loadToasts = () => import('@ionic/angular/toast-controller');

  /**
   * Lets a toast come or go. The service imports the toast controller lazily, and this import resolves after that one.
   */
  async function settle(): Promise<void> {
    await loadToasts();
    await new Promise((resolve) => requestAnimationFrame(resolve));
  }

  /** Each step is the new state of the network, or milliseconds to wait. */
  async function go(...steps: (boolean | number)[]): Promise<void> {
    for (const step of steps) {
      // The service waits 3000 ms after a reconnection before it acts, so a smaller number leaves
      // that timer pending.
      if (typeof step === 'number') vi.advanceTimersByTime(step);
      else statusChanges$.next({ connected: step });
      await settle();
    }
  }

  // In "goes again", the second `false` comes 2000 ms after `true` and clears the 3000 ms timer,
  // so the 9000 ms that follow hide nothing. In "another network", the second `true` finds the
  // service already connected and starts no new timer. The first one therefore fires at 1000 +
  // 2000 ms and hides the toast once.
  it.each([
    { name: 'starts offline', start: false, steps: [], shown: 1, hidden: 0 },
    { name: 'starts offline, comes back', start: false, steps: [true, 3000], shown: 1, hidden: 1 },
    { name: 'goes, and is reported twice', start: true, steps: [false, 5000, false], shown: 1, hidden: 0 },
    {
      name: 'goes again before the notice is taken back',
      start: true,
      steps: [false, true, 2000, false, 9000],
      shown: 1,
      hidden: 0,
    },
    {
      name: 'comes back over another network',
      start: true,
      steps: [false, true, 1000, true, 2000],
      shown: 1,
      hidden: 1,
    },
    { name: 'goes twice', start: true, steps: [false, true, 3000, false], shown: 2, hidden: 1 },
  ])('a network that $name', async ({ start, steps, shown, hidden }) => {
    await watch(start);
    await go(...steps);

    expect(present).toHaveBeenCalledTimes(shown);
    expect(dismiss).toHaveBeenCalledTimes(hidden);
    expect(create).toHaveBeenLastCalledWith({ message: 'toast.offline', position: 'top', duration: 4000 });
  });

  it('starts again when not even the first page has arrived', async () => {
    router.navigated = false;
    await watch(false);
    await go(true, 3000);
    // Set back before the expectation, so that a failure here doesn't carry over into the next
    // tests.
    router.navigated = true;
    expect(webView.reload).toHaveBeenCalledOnce();
  });

  it('does not start again while the first page waits for a login', async () => {
    router.navigated = false;
    // An empty element will do, as the service only looks for an `ion-modal` in the document
    // before it reloads.
    const login = document.body.appendChild(document.createElement('ion-modal'));
    await watch(false);
    await go(true, 3000);
    login.remove();
    router.navigated = true;
    expect(webView.reload).not.toHaveBeenCalled();
  });

  it('goes without the notice when its code is missing, until the next time', async () => {
    // Rejects the first call only. The service keeps the failed attempt as an empty toast until
    // the network has been back for 3000 ms, and the next `false` then creates a new one.
    create.mockRejectedValueOnce(new TypeError('Failed to fetch dynamically imported module'));
    await watch(false);
    expect(present).not.toHaveBeenCalled();
    await go(true, 3000, false);
    expect(present).toHaveBeenCalledOnce();
  });
});
