/*
 * Drives the update effects through a real store, with fakes for the native updater, the loading
 * overlay and the error reports. The fakes write their calls into one `log`, so a test can compare
 * the order of updater and overlay steps, while `actions` holds what was dispatched. By default an
 * update is found, downloaded and extracted, but the reload is refused. Single tests replace one
 * answer to reach the failures.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { rollbar } from '@app/core/errors/rollbar';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { DownloadedBundle, ProgressListener } from '@app/core/platform/live-update.port';
import { LiveUpdatePort } from '@app/core/platform/live-update.port';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import type { ToastActions } from '../overlays/toast.actions';
import { PaymentSelectors } from '../payment/payment.selectors';
import { AppUpdateActions } from './app-update.actions';
import { AppUpdateEffects } from './app-update.effects';

/**
 * The integrity that the bundle's only file declares. The default answer of `readFile` matches it,
 * and the tests that answer with 'x' rely on the mismatch.
 */
const EMPTY_FILE = 'sha256-47DEQpj8HBSa+/TImW+5JCeuQeRkm5NMpJWZG3hSuFU=';

describe('AppUpdateEffects', () => {
  /** Everything that happens, in order. */
  let log: string[];
  let actions: Action[];
  let store: Store;
  let liveUpdate: Record<keyof LiveUpdatePort, ReturnType<typeof vi.fn>>;
  const warning = vi.fn();

  beforeEach(() => {
    // What an earlier test has left running writes into its own.
    const calls: string[] = (log = []);
    // The mock is made once for all tests, so its calls would add up.
    warning.mockClear();
    const bundle: DownloadedBundle = {
      folder: '/new',
      files: [{ href: 'index.html', size: 0, integrity: EMPTY_FILE }],
    };
    // Builds a fake that logs its name, reports 50 percent if it was given a listener, and
    // resolves with `answer`.
    const step =
      <T>(name: string, answer: T) =>
      (onProgress?: ProgressListener) => {
        calls.push(name);
        // `configure` is handed a config instead of a listener, hence the check.
        if (typeof onProgress === 'function') onProgress(50);
        return Promise.resolve(answer);
      };
    // `reload` answers false, as when the old version has to run on. That is what brings the
    // second 'close' into the log.
    liveUpdate = {
      configure: vi.fn(step('configure', undefined)),
      checkForUpdate: vi.fn(step('check', { available: true })),
      download: vi.fn(step('download', bundle)),
      discard: vi.fn(step('discard', undefined)),
      extract: vi.fn(step('extract', true)),
      reload: vi.fn(step('reload', false)),
      readFile: vi.fn(() => Promise.resolve(new Response(''))),
    };
    const loading = {
      // The overlay before the reload has no message, and `trim` makes its entry a plain 'open'.
      present: ({ message = '' } = {}) => Promise.resolve(calls.push(`open ${message}`.trim())),
      updateMesssage: (key: string, { progress }: { progress: number }) => calls.push(`${key} ${progress}`),
      dismiss: () => Promise.resolve(calls.push('close')),
    };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [AppUpdateEffects] }),
        { provide: LiveUpdatePort, useValue: liveUpdate },
        { provide: LoadingProvider, useValue: loading },
        { provide: rollbar, useValue: { warning } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    actions = recordActions();
  });

  afterEach(() => {
    vi.useRealTimers();
    // `setResult` overrides the selector for the whole module, beyond the TestBed, so it has to be
    // undone here.
    PaymentSelectors.selectOnPaymentPage.clearResult();
  });

  // Finds the first action of that type, even one recorded before the call. It can't be used to
  // wait for a second one.
  const next = (type: string) => waitUntil(() => actions.find((action) => action.type === type));
  const toast = () =>
    actions.find(({ type }) => type === '[Toast] Show') as ReturnType<typeof ToastActions.create> | undefined;

  // A found update is offered whether or not the user asked. That there is none is said only on
  // request, and a payment silences even an answer that was asked for.
  it.each([
    { manually: true, available: true, paying: false, message: 'update.toast.available.message' },
    { manually: undefined, available: true, paying: false, message: 'update.toast.available.message' },
    { manually: true, available: true, paying: true, message: undefined },
    { manually: true, available: false, paying: false, message: 'update.toast.not-available.message' },
    { manually: undefined, available: false, paying: false, message: undefined },
  ])(
    'says $message with an update: $available, asked for: $manually, while paying: $paying',
    async ({ manually, available, paying, message }) => {
      PaymentSelectors.selectOnPaymentPage.setResult(paying);
      liveUpdate.checkForUpdate.mockResolvedValue({ available });
      store.dispatch(AppUpdateActions.checkForUpdate({ manually }));
      await next(AppUpdateActions.checkForUpdateSuccess.type);
      expect(toast()?.options.message).toBe(message);
    },
  );

  it.each([
    { manually: true, url: '/user', said: ['loading.failed'] },
    { manually: true, url: '/payment', said: [] },
    { manually: undefined, url: '/user', said: [] },
  ])('says $said at $url when a check fails, asked for: $manually', async ({ manually, url, said }) => {
    // The page is '/user' when the check starts and becomes `url` while it runs. In the '/payment'
    // row the user has therefore left before the failure, and gets no toast.
    const page = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/user');
    liveUpdate.checkForUpdate.mockImplementation(() => {
      page.mockReturnValue(url);
      return Promise.reject(new Error('offline'));
    });
    store.dispatch(AppUpdateActions.checkForUpdate({ manually }));
    await next(AppUpdateActions.updateAppError.type);
    expect([toast()?.options.message].filter(Boolean)).toEqual(said);
  });

  it('installs now or prepares the next start, as the user answers', async () => {
    // Starts from the answer of a check, so the log is still empty when the toast is offered.
    store.dispatch(AppUpdateActions.checkForUpdateSuccess({ response: { available: true } }));
    const { cancel, timeout, install } = toast()!.onDidDismiss!;
    cancel();
    await waitUntil(() => log.length === 3);
    // `splice(0)` empties the array in place. The fakes hold the same array, so assigning a new
    // one would lose their later entries.
    expect(log.splice(0)).toEqual(['check', 'download', 'extract']);
    timeout();
    // Both are dispatched without waiting, so that the background sync and the installation
    // compete for the updater.
    install();
    expect(actions.slice(-2)).toEqual([AppUpdateActions.sync(), AppUpdateActions.updateApp()]);
    await next(AppUpdateActions.reloadApp.type);
    const steps = log.filter((entry) => ['download', 'extract'].includes(entry));
    // Without the queue in `inTurn` both downloads would start before the first extraction.
    expect(steps, 'one bundle after the other').toEqual(['download', 'extract', 'download', 'extract']);
  });

  it('installs once, shows how far it is, and runs on when the new version does not start', async () => {
    store.dispatch(AppUpdateActions.updateApp());
    // Ignored, because the first installation is still running. The log below has one download
    // only.
    store.dispatch(AppUpdateActions.updateApp());
    // The first 'close' ends the installation, the second follows the refused reload.
    await waitUntil(() => log.filter((entry) => entry === 'close').length === 2);
    expect(log).toEqual([
      'open update.loading.started',
      'download',
      'update.loading.progress.download 50',
      'extract',
      'update.loading.progress.extract 50',
      'close',
      'open',
      'reload',
      'close',
    ]);
  });

  // An altered bundle and a failed extraction both end as a result of false, and share the default
  // text. A lost connection rejects, and its own error is passed on.
  it.each([
    { what: 'an altered bundle', arrange: () => liveUpdate.readFile.mockResolvedValue(new Response('x')) },
    { what: 'a failed extraction', arrange: () => liveUpdate.extract.mockResolvedValue(false) },
    {
      what: 'a lost connection',
      arrange: () => liveUpdate.download.mockRejectedValue('offline'),
      error: 'offline',
    },
  ])('closes the overlay, says so and reports $what', async ({ arrange, error = 'Extraction failed' }) => {
    arrange();
    store.dispatch(AppUpdateActions.updateApp());
    await next(AppUpdateActions.updateAppError.type);
    expect(warning).toHaveBeenCalledExactlyOnceWith('LiveUpdate', error);
    expect(log.at(-1)).toBe('close');
    expect(toast()?.options.message).toBe('loading.failed');
    expect(liveUpdate.reload).not.toHaveBeenCalled();
  });

  it('lets the user go on when a download stalls', async () => {
    // RxJS runs its `timeout` on `setInterval`. The other timers stay real, so that waiting for
    // promises still works.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    liveUpdate.download.mockImplementation((onProgress: ProgressListener) => {
      onProgress(50);
      // Never settles: after one report of progress only the time limit can end the installation.
      return new Promise(() => undefined);
    });
    store.dispatch(AppUpdateActions.updateApp());
    await waitUntil(() => log.includes('update.loading.progress.download 50'));
    // As long as `STALL_MS` in the effects, counted from the last progress.
    vi.advanceTimersByTime(60_000);
    await next(AppUpdateActions.updateAppError.type);
    expect(log.at(-1)).toBe('close');
  });

  it('never extracts what is not as the manifest says', async () => {
    liveUpdate.readFile.mockResolvedValue(new Response('x'));
    store.dispatch(AppUpdateActions.sync());
    await next(AppUpdateActions.updateAppError.type);
    // The bundle is thrown away where 'extract' would have followed.
    expect(log).toEqual(['check', 'download', 'discard']);
    // A sync runs in the background, so its failure is reported but not shown.
    expect(toast()).toBeUndefined();
  });
});
