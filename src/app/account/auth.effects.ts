import { ErrorHandler, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { AlertOptions } from '@ionic/angular';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  finalize,
  from,
  map,
  mergeMap,
  of,
  switchMap,
  tap,
  timeout,
} from 'rxjs';
import { BranchProvider } from '@app/community/branch.provider';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { rollbar } from '@app/core/errors/rollbar';
import { injectText } from '@app/core/overlays/inject-text';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { LocalNotificationsPort } from '@app/core/platform/local-notifications.port';
import { OtherWindowsPort } from '@app/core/platform/other-windows.port';
import { PATIENCE_MS } from '@app/core/platform/patience';
import { WebViewPort } from '@app/core/platform/web-view.port';
import type { User } from '@app/core/records';
import { ErrorContext, isSameCustomer } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { OrderProvider } from '@app/orders/order.provider';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { DeepLinkSelectors } from '@app/store/deep-link/deep-link.selectors';
import { keepLink } from '@app/store/deep-link/kept-link';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ErrorActions } from '@app/store/overlays/error.actions';
import { injectSettleRegion } from '@app/store/regions/settle-region';
import { parseStored } from '@app/store/stored-json';
import { afterLogin } from './after-login';
import { AuthProvider } from './auth.provider';
import { signInActions } from './sign-in-actions';

/** A notification that the app has scheduled on the phone. */
interface ScheduledNotification {
  id: number | string;
  extra?: { type?: string };
}

/** Signs customers in and out. `SessionEffects` looks after the session itself. */
@Injectable()
export class AuthEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly storage = inject(StorageService);
  private readonly authProvider = inject(AuthProvider);
  private readonly settleRegion = injectSettleRegion();
  private readonly sessionStatus = inject(SessionStatus);
  private readonly orderProvider = inject(OrderProvider);
  private readonly branchProvider = inject(BranchProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly localNotifications = inject(LocalNotificationsPort);
  private readonly webView = inject(WebViewPort);
  private readonly otherWindows = inject(OtherWindowsPort);
  private readonly router = inject(Router);
  private readonly text = injectText();
  private readonly rollbar = inject(rollbar);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly cookies = this.store.selectSignal(CookiesSelectors.selectCookies);
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly userInitialized = this.store.selectSignal(AuthSelectors.selectUserInitialized);
  private readonly deepLinkData = this.store.selectSignal(DeepLinkSelectors.selectDeepLinkData);

  readonly tokenLogin$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.tokenLogin),
      exhaustMap(({ secureToken, clientToken, userEmail }) =>
        this.whileSigningIn(this.authProvider.tokenLogin$(secureToken, clientToken, userEmail)).pipe(
          mergeMap((user) =>
            signInActions(user, {
              afterReset: [AuthActions.loginExistingUserSuccess({ user }), AuthActions.removeTokenData()],
            }),
          ),
          catchError((error: unknown) =>
            of(ErrorActions.presentErrorAlert({ error, context: ErrorContext.LOGIN })),
          ),
        ),
      ),
    ),
  );

  readonly removeTokenData$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.removeTokenData),
        tap(() => void this.removeTokenData()),
      ),
    { dispatch: false },
  );

  readonly persistLogin$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.persistLogin),
      switchMap(({ user }) =>
        from(this.persist(user)).pipe(
          tap(({ id, email, authenticated }) => {
            this.rollbar.configure({ payload: { person: { id } } });
            if (authenticated) this.otherWindows.tellCustomer({ id, email });
          }),
          mergeMap((persisted) => afterLogin(persisted)),
          catchError((error: unknown) => {
            this.errorHandler.handleError(error);
            return EMPTY;
          }),
        ),
      ),
    ),
  );

  /** One listener serves every sign-in of a run. */
  readonly openEventReminder$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.persistLogin),
        filter(({ user }) => user?.authenticated === true),
        exhaustMap(() => this.localNotifications.opened$),
        tap((notificationId) => void this.openEventReminder(notificationId)),
      ),
    { dispatch: false },
  );

  /** Nothing reacts to the outcome. */
  readonly customerSync$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.customerSync),
      filter(() => this.authenticated() === true),
      exhaustMap(() =>
        this.authProvider.customerSync$().pipe(
          map(() => AuthActions.customerSyncSuccess()),
          catchError((error: unknown) => of(AuthActions.customerSyncError({ error }))),
        ),
      ),
    ),
  );

  /** The app restarts without the session that a login link had opened. */
  readonly registerTokenUser$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.registerTokenUser),
      exhaustMap(({ type, user }) =>
        this.untilRestart(this.authProvider.registerTokenUser$(user)).pipe(
          map(() => AuthActions.logout()),
          catchError((error: unknown) => of(AuthActions.apiError({ action: type, error }))),
        ),
      ),
    ),
  );

  readonly apiError$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.apiError),
        tap(({ action, error }) => {
          this.rollbar.error(action, error);
          this.showAlert({
            header: 'auth.login.error.server-not-available',
            message: 'auth.login.error.try-again-later',
            buttons: ['OK'],
          });
        }),
      ),
    { dispatch: false },
  );

  /**
   * Ignores further sign-outs while one runs, such as those of other requests that get a 409. Works without a network
   * too.
   */
  readonly logout$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.logout),
      exhaustMap(() => {
        void this.loadingProvider.present({}, this);
        // What the back end refuses from now on is no surprise.
        this.sessionStatus.request.set('running');
        // Not awaited, so that Branch can't hold up a sign-out.
        void this.branchProvider.logout$();
        return this.authProvider.deleteCookieOnServer$().pipe(
          timeout(PATIENCE_MS),
          catchError(() => of(null)),
          map(() => AuthActions.resetAndReloadApp()),
        );
      }),
    ),
  );

  /** Another window has signed this one's customer out, or somebody else in. What is stored is theirs by now. */
  readonly restartForOtherCustomer$ = createEffect(
    () =>
      this.otherWindows.customer$.pipe(
        filter((customer) => this.authenticated() === true && !isSameCustomer(this.user(), customer)),
        tap(() => this.restart()),
      ),
    { dispatch: false },
  );

  readonly resetAndReloadApp$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.resetAndReloadApp),
        tap(() => void this.resetAndReloadApp()),
      ),
    { dispatch: false },
  );

  readonly deleteUserAccount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.deleteUserAccount),
      exhaustMap(() =>
        this.untilRestart(this.authProvider.deleteUserAccount$()).pipe(
          map(() => AuthActions.deleteUserAccountSuccess()),
          catchError((error: unknown) => of(AuthActions.deleteUserAccountError({ error }))),
        ),
      ),
    ),
  );

  readonly deleteUserAccountSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.deleteUserAccountSuccess),
      map(() => AuthActions.resetAndReloadApp()),
    ),
  );

  readonly deleteUserAccountError$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.deleteUserAccountError),
        tap(() => {
          const { SUPPORT_MAIL = '' } = this.saleschannelConfig();
          const texts = 'user.user-account.delete.error.';
          const text = (key: string) => this.text(texts + key);
          const mail = `mailto:${SUPPORT_MAIL}?subject=${encodeURIComponent(text('subject'))}`;
          this.showAlert({
            header: `${texts}header`,
            subHeader: `${texts}subHeader`,
            buttons: [
              { text: text('no'), role: 'cancel' },
              { text: text('help'), handler: () => this.webView.load(mail) },
            ],
          });
        }),
      ),
    { dispatch: false },
  );

  /**
   * Keeps the user on the device, with the language that the user chose, else the phone's. Another window may have stored
   * a session of its own, which knows nothing of a sign-in in this one.
   */
  private async persist(user?: User): Promise<User> {
    const locale =
      (await this.storage.get<string>(StorageKey.KEY_LANGUAGE)) ??
      Intl.DateTimeFormat().resolvedOptions().locale;
    // A new customer brings the region of their account. Otherwise this device may have a newer choice.
    const before = parseStored<User>(await this.storage.get(StorageKey.KEY_USER));
    const hasSignedIn = user?.authenticated && this.userInitialized() && !isSameCustomer(before, user);
    const regionId = hasSignedIn ? user.regionId : await this.settleRegion(user);
    const persisted = { ...user, locale, regionId } as User;
    try {
      if (user?.authenticated) {
        await this.storage.set(StorageKey.KEY_COOKIES, JSON.stringify(this.cookies()));
      }
      await this.authProvider.persistUserToStorage(persisted);
    } catch (error) {
      // On a full phone the session ends with the app.
      this.errorHandler.handleError(error);
    }
    return persisted;
  }

  private async openEventReminder(notificationId: number): Promise<void> {
    const scheduled = await this.storage.get<ScheduledNotification[]>(StorageKey.KEY_LOCAL_NOTIFICATION);
    const reminder = scheduled?.find(
      ({ id, extra }) => Number(id) === notificationId && extra?.type === 'event-reminder',
    );
    if (reminder) await this.router.navigate(['ticket-details', reminder.id]);
  }

  /**
   * A session that stays in the storage would sign the user in again, so the app is not reloaded when removing it
   * fails.
   */
  private async resetAndReloadApp(): Promise<void> {
    this.sessionStatus.request.set('running');
    try {
      await this.orderProvider.removeOrderListsFromStorage();
      await this.storage.remove(StorageKey.KEY_COOKIES);
      await this.storage.remove(StorageKey.KEY_USER);
      await this.removeTokenData();
    } catch (error) {
      this.rollbar.error('Removing User, Cookies and Orders from Storage failed.', error);
      this.sessionStatus.request.set('failed');
      await this.loadingProvider.dismiss(this);
      return;
    }
    this.otherWindows.tellCustomer();
    this.restart();
  }

  /**
   * Nothing in the store or on a page outlives a customer: whoever comes next begins with a new app. It follows the link
   * that waits.
   */
  private restart(): void {
    keepLink(this.deepLinkData());
    this.webView.load(globalThis.initialHref ?? 'app/home');
  }

  /** Removes what was stored to recognise a login link, including the user's e-mail address. */
  private async removeTokenData(): Promise<void> {
    await this.storage.remove(StorageKey.KEY_TOKEN_CLIENT_TOKEN);
    await this.storage.remove(StorageKey.KEY_TOKEN_EMAIL);
    await this.storage.remove(StorageKey.KEY_TOKEN_STATE);
  }

  /** Shows the loading overlay for a call that ends with a reload of the app. Only a failure has to close it. */
  private untilRestart<T>(call$: Observable<T>): Observable<T> {
    return defer(() => {
      void this.loadingProvider.present({}, this);
      return call$;
    }).pipe(tap({ error: () => void this.loadingProvider.dismiss(this) }));
  }

  /**
   * The page that a login link leads to opens meanwhile, under the overlay. It waits as it does for a session, instead of
   * asking for another sign-in.
   */
  private whileSigningIn(call$: Observable<User>): Observable<User> {
    const settle = () => this.sessionStatus.request.set('none');
    return defer(() => {
      void this.loadingProvider.present({}, call$);
      this.sessionStatus.request.set('running');
      return call$;
    }).pipe(
      tap({ next: settle, error: settle }),
      finalize(() => void this.loadingProvider.dismiss(call$)),
    );
  }

  private showAlert(options: AlertOptions): void {
    this.store.dispatch(AlertActions.create({ options }));
  }
}
