import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  catchError,
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  filter,
  first,
  from,
  map,
  merge,
  mergeMap,
  of,
  startWith,
  switchMap,
  take,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { isLost } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { closeOverlays } from '@app/core/overlays/close-overlays';
import { injectText } from '@app/core/overlays/inject-text';
import type { DeepLinkData, User } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { SessionStatus } from '@app/core/session/session-status';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { AppSelectors } from '@app/store/app/app.selectors';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { keepLink } from '@app/store/deep-link/kept-link';
import { injectRead } from '@app/store/inject-read';
import { FIRST_PAGE, OrdersActions } from '@app/store/orders/orders.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { DeepLinkProvider } from './deep-link.provider';
import { linkActions, needsSession, openPage } from './link-actions';
import type { RequestedLink } from './login-link';
import { judgeLoginLink } from './login-link';

/** How long an invitation waits for an answer before it asks once more. The first one may still come. */
const RETRY_MS = 5000;
/** A browser has six connections at a time, and calls that hang would take them from all others. */
const TRIES = 4;
/** How long a login link waits to hear whether the customer is still signed in. */
const SESSION_PATIENCE_MS = 5000;

@Injectable()
export class DeepLinkEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly sessionStatus = inject(SessionStatus);
  private readonly storage = inject(StorageService);
  private readonly text = injectText();
  private readonly deepLinkProvider = inject(DeepLinkProvider);
  private readonly router = inject(Router);
  private readonly rememberPage = injectStillHere();
  private readonly hasSession = this.store.selectSignal(AuthSelectors.selectInitialized);

  /** Whether the user is still on the page on which the latest link has found them. */
  private isStillHere = () => true;

  /** A start and the onboarding lead to the home page, which would take the place of one that a link has opened before. */
  private readonly homeIsOpen$ = combineLatest([
    this.store.select(AppSelectors.selectIntroFinished),
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(undefined),
    ),
  ]).pipe(
    first(([isFinished]) => isFinished && this.router.navigated && !this.router.url.startsWith('/intro')),
  );

  /**
   * Makes room as soon as a link comes, and remembers where it has found the user. What is opened while it waits to be
   * followed stays, with all that has been typed. This effect stands before the next one, which may follow the link at the
   * same moment.
   */
  readonly receiveLink$ = createEffect(
    () =>
      this.actions$.pipe(
        // The button of a message is followed without being saved.
        ofType(DeepLinkActions.saveDeepLinkData, DeepLinkActions.handleDeepLinkData),
        map(({ deepLinkData }) => deepLinkData),
        distinctUntilChanged(),
        tap(({ deeplinkUrl, secureToken }) => {
          // A login link may come while the login is open, and ends it by itself.
          if (deeplinkUrl && !secureToken) closeOverlays({ keepAlerts: true });
        }),
        switchMap(() => this.homeIsOpen$),
        tap(() => (this.isStillHere = this.rememberPage())),
      ),
    { dispatch: false },
  );

  /** A newer link takes the place of one whose click is still being registered. */
  readonly handleDeepLinkData$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DeepLinkActions.handleDeepLinkData),
      map(({ deepLinkData }) => deepLinkData),
      // Until a link is acted on, reloaded content and a return to the foreground ask for it again.
      distinctUntilChanged(),
      switchMap((link) => this.homeIsOpen$.pipe(map(() => link))),
      switchMap((link) => (link.secureToken ? this.checkCustomer$().pipe(map(() => link)) : of(link))),
      concatLatestFrom(() => this.store.select(AuthSelectors.selectUser)),
      switchMap(([link, user]) =>
        link.isBranchLink && user && needsSession(link) ? this.registerClick$(link, user) : of(link),
      ),
      mergeMap((link) => this.follow(link)),
    ),
  );

  readonly performDeepLinkDataActions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DeepLinkActions.performDeepLinkDataActions),
      mergeMap(({ deepLinkData }) => [
        ...linkActions(deepLinkData),
        // The evening may have been moved, or cancelled. Until the customer is signed in, nothing is fetched: the
        // orders come right after that.
        ...(this.hasSession() && /\b(myticket|ticket-details)\//.test(deepLinkData.deeplinkUrl ?? '')
          ? [OrdersActions.fetchCurrent(FIRST_PAGE)]
          : []),
      ]),
    ),
  );

  /** Who is signed in is known once there is a session: the stored user may have been signed out elsewhere. */
  readonly followLoginLink$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DeepLinkActions.performDeepLinkDataActions),
      map(({ deepLinkData }) => deepLinkData),
      filter(({ secureToken }) => !!secureToken),
      switchMap((link) =>
        this.store.select(AuthSelectors.selectUserInitialized).pipe(
          filter(Boolean),
          take(1),
          switchMap(() => from(this.readRequestedLink()).pipe(catchError(() => of({})))),
          concatLatestFrom(() => this.store.select(AuthSelectors.selectUser)),
          mergeMap(([requested, user]) => this.followLoginLink(link, requested, user)),
        ),
      ),
    ),
  );

  /**
   * Most links open their page at once, and their click is left to be registered. Those that had to wait open none once the
   * user has gone elsewhere. A login link still signs them in.
   */
  private follow(link: DeepLinkData): Action[] {
    const { performDeepLinkDataActions, saveDeepLinkData } = DeepLinkActions;
    const click = { ...link, deeplinkUrl: undefined, region: undefined };
    if (!needsSession(link)) {
      return [
        performDeepLinkDataActions({ deepLinkData: link }),
        ...(link.isBranchLink ? [saveDeepLinkData({ deepLinkData: click })] : []),
      ];
    }
    return [performDeepLinkDataActions({ deepLinkData: this.isStillHere() ? link : click })];
  }

  /** A customer who has been signed out elsewhere needs the login link: the app restarts, and follows it anew. */
  private checkCustomer$(): Observable<unknown> {
    if (this.read(AuthSelectors.authenticated)) this.sessionStatus.refusedCall$.next();
    return merge(this.sessionStatus.settled$, timer(SESSION_PATIENCE_MS)).pipe(take(1));
  }

  /**
   * The link with the id of its click; without one when that fails, for the user wants to get on. Only an invitation tries
   * again, as it earns nothing without its click.
   */
  private registerClick$(link: DeepLinkData, user: User): Observable<DeepLinkData> {
    return timer(0, RETRY_MS).pipe(
      take(link.feature === 'referral' ? TRIES : 1),
      mergeMap(() => this.deepLinkProvider.createLinkClick(link, user)),
      mergeMap((click) =>
        this.deepLinkProvider
          .registerLinkClick$(click)
          .pipe(catchError((error: unknown) => (isLost(error) ? EMPTY : throwError(() => error)))),
      ),
      first(),
      timeout(ANSWER_TIMEOUT_MS),
      map(({ id }) => ({ ...link, linkClickId: id })),
      catchError(() => of(link)),
    );
  }

  private followLoginLink(link: DeepLinkData, requested: RequestedLink, user?: User): Action[] {
    const { secureToken = '', clientToken = '', email = '' } = link;
    const signIn = AuthActions.tokenLogin({ secureToken, clientToken, userEmail: email });
    const verdict = judgeLoginLink(link, requested, user);
    switch (verdict) {
      case 'follow':
        return [...openPage(link), signIn];
      case 'ignore':
        return openPage(link);
      case 'unrequested':
        return [this.askBefore(link, verdict, () => [...openPage(link), signIn])];
      case 'other-account':
        return [this.askBefore(link, verdict, () => changeCustomer(link))];
    }
  }

  /** The address comes from outside: the sub-header shows it as plain text, where the message would read HTML. */
  private askBefore(link: DeepLinkData, message: string, signIn: () => Action[]): Action {
    const goOn = (actions: Action[]) => actions.forEach((action) => this.store.dispatch(action));
    return AlertActions.create({
      options: {
        header: 'auth.login-link.title',
        subHeader: link.email,
        message: `auth.login-link.${message}`,
        buttons: [
          // Ionic also runs this handler when the alert is closed by a tap on the backdrop.
          { text: this.text('button.cancel'), role: 'cancel', handler: () => goOn(openPage(link)) },
          { text: this.text('button.login'), handler: () => goOn(signIn()) },
        ],
      },
    });
  }

  private async readRequestedLink(): Promise<RequestedLink> {
    const [clientToken, email] = await Promise.all([
      this.storage.get<string>(StorageKey.KEY_TOKEN_CLIENT_TOKEN),
      this.storage.get<string>(StorageKey.KEY_TOKEN_EMAIL),
    ]);
    return { clientToken, email };
  }
}

/** Signs out. The restarted app then follows the link without asking again. */
function changeCustomer(link: DeepLinkData): Action[] {
  keepLink({ ...link, isBranchLink: false, isAgreed: true });
  return [AuthActions.logout()];
}
