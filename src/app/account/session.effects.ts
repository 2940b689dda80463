import { Location } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable, ObservableInput, OperatorFunction } from 'rxjs';
import {
  catchError,
  combineLatest,
  defer,
  EMPTY,
  filter,
  first,
  from,
  map,
  merge,
  mergeMap,
  of,
  pipe,
  repeat,
  switchMap,
  tap,
  throttle,
  timeout,
} from 'rxjs';
import { BranchProvider } from '@app/community/branch.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { NetworkPort } from '@app/core/platform/network.port';
import { OtherWindowsPort } from '@app/core/platform/other-windows.port';
import { inTime } from '@app/core/platform/patience';
import type { Cookies, CookieSession } from '@app/core/records';
import { isSameCustomer } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { atMoment$ } from '@app/core/streams/at-moment';
import { pauseAfter$ } from '@app/core/streams/pause-after';
import { isLetIn } from '@app/seatplan/queue-it-state';
import { QueueItService } from '@app/seatplan/queue-it.service';
import { IntroActions } from '@app/store/app/intro.actions';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { DeepLinkSelectors } from '@app/store/deep-link/deep-link.selectors';
import { keepLink } from '@app/store/deep-link/kept-link';
import { injectRead } from '@app/store/inject-read';
import { MessagesActions } from '@app/store/messages/messages.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { RecommendationsActions } from '@app/store/recommendations/recommendations.actions';
import { parseStored } from '@app/store/stored-json';
import { AuthProvider } from './auth.provider';
import { signInActions } from './sign-in-actions';

/** How long a session that has just been asked for is taken to last. */
const SESSION_TRUST_MS = 300_000;

/** Obtains the session at the start, and asks for it again when it may have ended. */
@Injectable()
export class SessionEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly storage = inject(StorageService);
  private readonly authProvider = inject(AuthProvider);
  private readonly sessionStatus = inject(SessionStatus);
  private readonly queueItService = inject(QueueItService);
  private readonly otherWindows = inject(OtherWindowsPort);
  private readonly network = inject(NetworkPort);
  private readonly branchProvider = inject(BranchProvider);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly cookies = this.store.selectSignal(CookiesSelectors.selectCookies);
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly userInitialized = this.store.selectSignal(AuthSelectors.selectUserInitialized);
  private readonly sessionFailure$ = toObservable(this.sessionStatus.hasFailed).pipe(filter(Boolean));

  /** The waiting room that has just let the user in. */
  private passedRoomId?: string;
  /**
   * The waiting room must not open again by itself. Android tells of a return to the app when it closes, too, and calls that
   * run in the background go on being refused. Only another network is worth a try: the room may have failed without one.
   */
  private hasLeftRoom = false;

  /**
   * When the request gets no answer, the stored cookies serve as the session, and the user doesn't count as initialised.
   *
   * Any failed request is repeated after a pause, unless the app is in the background. It goes on counting as failed, so
   * that nobody waits for the repetitions.
   *
   * An answer that was on its way when somebody signed in may still speak of the visitor: it is asked for again.
   */
  readonly requestCookies$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.requestCookies, AuthActions.resetAfterAuth),
      filter(({ type }) => type === AuthActions.requestCookies.type || this.sessionStatus.isRequested()),
      tap(() => {
        this.hasLeftRoom = false;
        this.sessionStatus.request.set('running');
      }),
      switchMap(() =>
        defer(() => this.authProvider.collectContextInfo()).pipe(
          switchMap((contextInfos) => this.authProvider.requestCookies$(contextInfos, this.cookies())),
          timeout(ANSWER_TIMEOUT_MS),
          tap({
            next: () => this.sessionStatus.request.set('none'),
            error: () => this.sessionStatus.request.set('failed'),
          }),
          mergeMap((session) => this.enterSession(session)),
          catchError((error: unknown) =>
            isWithoutAnswer(error) ? of(CookiesActions.setCookies({ cookies: this.cookies() })) : EMPTY,
          ),
          repeat({
            delay: (failures) =>
              this.sessionStatus.hasFailed()
                ? pauseAfter$(failures).pipe(filter(() => this.sessionStatus.hasFailed() && !document.hidden))
                : EMPTY,
          }),
        ),
      ),
    ),
  );

  /**
   * Asks for the session again when the app or the network is back. Refused calls wait for a request that hangs in the
   * old network.
   */
  readonly requestCookiesAgain$ = createEffect(() =>
    merge(
      this.actions$.pipe(
        ofType(NativeShellActions.appStateChange),
        filter(({ appState }) => appState.isActive && this.sessionStatus.hasFailed() && !this.hasLeftRoom),
      ),
      this.network.backOnline$.pipe(filter(() => this.sessionStatus.request() !== 'none')),
    ).pipe(map(() => AuthActions.requestCookies())),
  );

  /**
   * The waiting room opens when the onboarding is over. Whoever leaves it without a pass has no session, and comes back to
   * it by "Try again".
   */
  readonly checkQueueIt$ = createEffect(() =>
    combineLatest([
      this.actions$.pipe(ofType(AuthActions.checkQueueIt)),
      this.actions$.pipe(ofType(IntroActions.introFinished)),
    ]).pipe(
      switchMap(([{ queueItConfig }]) =>
        this.queueItService.retrieveQueueItResult$(queueItConfig).pipe(
          first(isLetIn),
          map(() => {
            this.passedRoomId = queueItConfig.waitingRoomId;
            return AuthActions.requestCookies();
          }),
          catchError(() => {
            this.hasLeftRoom = true;
            this.sessionStatus.request.set('failed');
            return EMPTY;
          }),
        ),
      ),
    ),
  );

  readonly requestCookiesSuccess$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.requestCookiesSuccess),
        tap(({ cookies }) => void this.storage.set(StorageKey.KEY_COOKIES, JSON.stringify(cookies))),
      ),
    { dispatch: false },
  );

  /**
   * Another window has signed somebody in or out, mostly in the session that this visitor has, too. Without asking for
   * it, the visitor would have to sign in again, or go on in a session that has ended.
   */
  readonly followOtherWindow$ = createEffect(() =>
    this.otherWindows.customer$.pipe(
      filter(() => !this.authenticated()),
      this.askWithStoredCookies(),
    ),
  );

  /**
   * A refused call may mean that the session has ended. If it hasn't, later calls may be refused for the same reason,
   * so the session is not asked for again for a while, unless that request itself has failed.
   */
  readonly checkSession$ = createEffect(() =>
    this.sessionStatus.refusedCall$.pipe(
      filter(() => !this.sessionStatus.isRequested() && !this.hasLeftRoom),
      throttle(() => merge(atMoment$(Date.now() + SESSION_TRUST_MS), this.sessionFailure$)),
      this.askWithStoredCookies(),
    ),
  );

  /** Asks for the session as a new start would: another window may have stored a newer one. */
  private askWithStoredCookies(): OperatorFunction<unknown, Action> {
    return pipe(
      // At once, as the calls that were refused together wait for the same answer.
      tap(() => this.sessionStatus.request.set('running')),
      switchMap(() => inTime(this.storage.get<string>(StorageKey.KEY_COOKIES)).catch(() => undefined)),
      mergeMap((stored) => [
        CookiesActions.setCookies({ cookies: parseStored<Cookies>(stored) ?? this.cookies() }),
        AuthActions.requestCookies(),
      ]),
    );
  }

  /**
   * A user who has just passed the waiting room enters even without a lasting pass; otherwise the room would open again
   * and again. Nobody is sent there out of a session that goes on, as when a wrong password had it checked.
   */
  private enterSession(session: CookieSession): ObservableInput<Action> {
    const queueItConfig = session.config?.queueItConfig;
    const goesOn = this.userInitialized() && session.cookies.MARVAL_COOKIE === this.cookies().MARVAL_COOKIE;
    const hasPassed = goesOn || queueItConfig?.waitingRoomId === this.passedRoomId;
    this.passedRoomId = undefined;
    if (queueItConfig && !hasPassed && this.queueItService.checkIfNeedToOpenWaitingRoom(queueItConfig)) {
      return [AuthActions.checkQueueIt({ queueItConfig })];
    }
    const customer = session.user?.authenticated ? session.user : undefined;
    if (this.authenticated() && !isSameCustomer(this.user(), customer)) {
      return this.beginAnew();
    }
    const hasSignedIn = this.userInitialized() && !this.authenticated();
    return [
      AuthActions.requestCookiesSuccess(session),
      ...(hasSignedIn && customer
        ? signInActions(customer)
        : [
            AuthActions.persistLogin({ user: session.user }),
            MessagesActions.startPolling(),
            RecommendationsActions.startPolling(),
          ]),
    ];
  }

  /**
   * The customer of the last run has been signed out elsewhere. The restarted app opens the same page, or the one to which
   * a link is leading, also if the link itself is still on its way.
   */
  private beginAnew(): Observable<Action> {
    this.sessionStatus.request.set('running');
    return from(this.branchProvider.linkIsHere()).pipe(
      map(() => {
        // A link names its page without a fragment.
        const nextUrl = this.router.currentNavigation()?.extractedUrl.toString().split('#')[0];
        const path = this.location.path();
        // The seats have to be chosen anew, so nobody is led on from them to the payment.
        const isOnWayToPayment =
          /^\/(reservation|cart|lottery)\//.test(path) && nextUrl?.startsWith('/payment/checkout/');
        const deeplinkUrl = nextUrl && !isOnWayToPayment ? nextUrl : path;
        // The onboarding comes again by itself.
        if (!deeplinkUrl.startsWith('/intro')) {
          keepLink({ deeplinkUrl, ...(this.hasSeatsAt(deeplinkUrl) && { hasLostSeats: true }) });
        }
        // The restart keeps the link that waits in the store, unless it has been followed meanwhile.
        keepLink(this.read(DeepLinkSelectors.selectDeepLinkData));
        return AuthActions.resetAndReloadApp();
      }),
    );
  }

  /** Whether seats have been chosen on the page at this path. */
  private hasSeatsAt(path: string): boolean {
    const [, performanceId = ''] = /^\/reservation\/\w+\/\d+\/([\w-]+)/.exec(path) ?? [];
    return !!this.read(PerformanceReservationSelectors.selectSeatReservations(performanceId))?.size;
  }
}

/** A request that never reached the back end has the status 0. */
function isWithoutAnswer(error: unknown): boolean {
  return !(error instanceof HttpErrorResponse) || error.status === 0;
}
