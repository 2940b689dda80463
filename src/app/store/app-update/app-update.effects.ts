/*
 * Turns the update actions into calls of the native updater. A check leads to a toast, whose
 * answer either installs at once behind a loading overlay or prepares the update in the
 * background. Both ways go through the queue in `inTurn`, since they share the updater's one
 * bundle. Failures become `updateAppError`, which is passed on to Rollbar, and those of something
 * the user asked for show a toast as well.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import {
  catchError,
  concatMap,
  EMPTY,
  exhaustMap,
  firstValueFrom,
  from,
  ignoreElements,
  map,
  merge,
  mergeMap,
  of,
  Subject,
  tap,
  timeout,
} from 'rxjs';
import { downloadUpdate, syncInBackground } from '@app/core/device/live-update';
import { rollbar } from '@app/core/errors/rollbar';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { LiveUpdatePort } from '@app/core/platform/live-update.port';
import { inTime } from '@app/core/platform/patience';
import { injectStillHere } from '@app/core/routing/still-here';
import { filterNotNull } from '@app/core/streams';
import { showToast, ToastActions, toastOptions } from '../overlays/toast.actions';
import { PaymentSelectors } from '../payment/payment.selectors';
import { AppUpdateActions } from './app-update.actions';

/** How long an update, or the search for one, may go on without any progress. */
const STALL_MS = 60_000;

/**
 * For work in the background: the failure is logged through `updateAppError$`, and the user sees
 * nothing.
 */
const reportFailure = (error: unknown) => of(AppUpdateActions.updateAppError({ error }));

/** For what the user has asked for. */
const tellFailure = (error: unknown) =>
  of(AppUpdateActions.updateAppError({ error }), showToast('loading.failed'));

/** Brings a newer version of the app's pages and texts onto the device, without the store. */
@Injectable()
export class AppUpdateEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly liveUpdate = inject(LiveUpdatePort);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly rollbar = inject(rollbar);
  private readonly rememberPage = injectStillHere();

  /**
   * The end of the queue that `inTurn` builds. It starts out resolved, so the first work need not
   * wait, and it never rejects.
   */
  private lastWork: Promise<unknown> = Promise.resolve();

  /**
   * A sync requested while one is running is dropped. The error is caught inside the inner stream,
   * because one that reached the outer stream would end it.
   */
  readonly sync$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppUpdateActions.sync),
      exhaustMap(() =>
        from(this.inTurn(() => syncInBackground(this.liveUpdate))).pipe(
          ignoreElements(),
          catchError(reportFailure),
        ),
      ),
    ),
  );

  readonly checkForUpdate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppUpdateActions.checkForUpdate),
      exhaustMap(({ manually }) => {
        // Taken before the request. A user who has moved to another page by the time it fails is
        // not bothered with a toast.
        const isStillHere = this.rememberPage();
        return from(inTime(this.liveUpdate.checkForUpdate(), STALL_MS)).pipe(
          map((response) => AppUpdateActions.checkForUpdateSuccess({ manually, response })),
          catchError((error) => (manually && isStillHere() ? tellFailure(error) : reportFailure(error))),
        );
      }),
    ),
  );

  /** Says nothing during a payment. */
  readonly checkUpdateSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppUpdateActions.checkForUpdateSuccess),
      concatLatestFrom(() => this.store.select(PaymentSelectors.selectOnPaymentPage)),
      mergeMap(([{ manually, response }, onPaymentPage]) => {
        if (onPaymentPage) return EMPTY;
        // Offered even if nobody asked, unlike the message that there is nothing new.
        if (response.available) return [this.offerUpdate()];
        return manually ? [sayUpToDate()] : EMPTY;
      }),
    ),
  );

  /**
   * Configurations are applied one after the other, in the order they came. An installation
   * follows only where `configure` succeeded, so that it runs with the new settings.
   */
  readonly updateConfig$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppUpdateActions.updateConfig),
      concatMap(({ config }) =>
        from(this.liveUpdate.configure(config)).pipe(
          map(() => AppUpdateActions.updateApp()),
          catchError(reportFailure),
        ),
      ),
    ),
  );

  /**
   * Further requests are dropped while an installation runs. It can fail in two ways, by answering
   * false or by rejecting, and both tell the user.
   */
  readonly updateApp$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppUpdateActions.updateApp),
      exhaustMap(() =>
        from(this.installUpdate()).pipe(
          mergeMap((isInstalled) =>
            isInstalled ? of(AppUpdateActions.reloadApp()) : tellFailure('Extraction failed'),
          ),
          catchError(tellFailure),
        ),
      ),
    ),
  );

  readonly reloadApp$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AppUpdateActions.reloadApp),
        tap(() => void this.reloadApp()),
      ),
    { dispatch: false },
  );

  /**
   * Without `dispatch: false` the action that passes through `tap` would be dispatched again,
   * without end. The same holds for `reloadApp$`.
   */
  readonly updateAppError$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AppUpdateActions.updateAppError),
        tap(({ error }) => this.rollbar.warning('LiveUpdate', error)),
      ),
    { dispatch: false },
  );

  private offerUpdate(): Action {
    const sync = () => this.store.dispatch(AppUpdateActions.sync());
    return ToastActions.create({
      options: toastOptions('update.toast.available.message', {
        duration: 15_000,
        buttons: [
          { text: 'update.toast.available.later', role: 'cancel' },
          { text: 'update.toast.available.install', role: 'install' },
        ],
      }),
      onDidDismiss: {
        cancel: sync,
        timeout: sync,
        // Closing the toast or letting it run out also fetches the update, but without an overlay
        // and without a reload.
        install: () => this.store.dispatch(AppUpdateActions.updateApp()),
      },
    });
  }

  /**
   * Resolves with true once the bundle is extracted and with false if the download or the
   * extraction says no. It rejects on an error or a stall.
   */
  private async installUpdate(): Promise<boolean> {
    const progress$ = new Subject<{ step: 'download' | 'extract'; progress: number }>();
    const report = (step: 'download' | 'extract') => (progress: number) => progress$.next({ step, progress });
    // Each report turns into undefined. As a value it restarts the time limit below, and
    // `filterNotNull` keeps it from being taken for the result.
    const shown$ = progress$.pipe(
      tap(({ step, progress }) =>
        this.loadingProvider.updateMesssage(`update.loading.progress.${step}`, { progress }),
      ),
      map(() => undefined),
    );
    try {
      await this.loadingProvider.present({ message: 'update.loading.started' }, this);
      // The work starts in a later microtask at the earliest. By then `merge` has subscribed to
      // `progress$`, which would lose earlier reports. If the download answers false, `extract` is
      // not called.
      const installation = this.inTurn(
        async () =>
          (await downloadUpdate(this.liveUpdate, report('download'))) &&
          (await this.liveUpdate.extract(report('extract'))),
      );
      // A download can stall for good, and nobody can close the overlay.
      return await firstValueFrom(
        merge(shown$, installation).pipe(timeout({ each: STALL_MS }), filterNotNull()),
      );
    } finally {
      // Runs after success, failure and stall alike. After a success `reloadApp` opens the overlay
      // anew.
      await this.loadingProvider.dismiss(this);
    }
  }

  /**
   * The native shell holds only one new bundle. With two updates at a time, one could install what the other has not
   * checked.
   */
  private inTurn<T>(work: () => Promise<T>): Promise<T> {
    // `lastWork` never rejects, so `work` also runs after a failed predecessor.
    const result = this.lastWork.then(work);
    // Only the queue forgets the error. The caller gets `result` and has to handle it.
    this.lastWork = result.catch(() => undefined);
    return result;
  }

  /** The loading overlay stays until the app restarts, and closes when the old version has to run on. */
  private async reloadApp(): Promise<void> {
    await this.loadingProvider.present({}, this);
    // A reload that fails counts like one that was refused: the old version runs on and needs its
    // overlay closed.
    const isReloading = await inTime(this.liveUpdate.reload()).catch(() => false);
    if (!isReloading) await this.loadingProvider.dismiss(this);
  }
}

/**
 * Can stand below the class, because the effect reads it only when an action arrives.
 */
const sayUpToDate = () => showToast('update.toast.not-available.message');
