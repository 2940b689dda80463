import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable, OperatorFunction } from 'rxjs';
import {
  catchError,
  concat,
  defaultIfEmpty,
  exhaustMap,
  filter,
  first,
  from,
  map,
  mergeMap,
  of,
  pipe,
  retry,
  switchMap,
  takeUntil,
  tap,
  timeout,
} from 'rxjs';
import { LoginService } from '@app/account/login.service';
import { apiErrorOf } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { PerformanceId, Quota, QuotaId } from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { SessionStatus } from '@app/core/session/session-status';
import { filterNotNull, forEachKey } from '@app/core/streams';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';

type QuotaCheck = ReturnType<typeof QuotaActions.checkEligibility>;

/** A request that also says whether the page that has sent it is still on top. */
type FromPage<Request> = Request & { isStillHere: () => boolean };

interface LoginAnswer {
  authenticated: boolean;
  hasJustSignedIn: boolean;
  hasDeclinedLogin: boolean;
}

/** Keeps the quotas of a performance, and lets the user choose one that they may book from. */
@Injectable()
export class QuotaEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly rememberPage = injectStillHere();
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly loginService = inject(LoginService);
  private readonly sessionStatus = inject(SessionStatus);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly quotas = this.store.selectSignal(QuotaSelectors.selectQuotas);
  private readonly quotasPerPerformance = this.store.selectSignal(
    QuotaSelectors.selectQuotasPerPerformanceMap,
  );
  private readonly quotaService$ = injectOnDemand(async () => (await import('./quota.service')).QuotaService);

  /** Only the latest answer for a performance counts. A failure is only told on the page that has asked. */
  readonly fetchQuotas$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QuotaActions.fetch),
      this.forEachPerformance(
        switchMap(({ eventId, performanceId, isStillHere }) =>
          this.load$(performanceId).pipe(
            map((quotas) => QuotaActions.fetchSuccess({ eventId, performanceId, quotas })),
            catchError(() =>
              of(
                isStillHere()
                  ? QuotaActions.fetchError({ performanceId })
                  : QuotaActions.refreshError({ performanceId }),
              ),
            ),
          ),
        ),
      ),
    ),
  );

  readonly fetchError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QuotaActions.fetchError),
      map(() =>
        AlertActions.create({
          options: { header: 'quotas.error.header', message: 'quotas.error.message', buttons: ['OK'] },
        }),
      ),
    ),
  );

  /** After a sign-in every known performance is refreshed, all of them side by side. */
  readonly refresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QuotaActions.refresh),
      mergeMap(({ eventId, performanceId }) =>
        this.load$(performanceId).pipe(
          map((quotas) => QuotaActions.refreshSuccess({ eventId, performanceId, quotas })),
          catchError(() => of(QuotaActions.refreshError({ performanceId }))),
        ),
      ),
    ),
  );

  /** After a sign-in or with a new membership, the customer may book from other quotas. */
  readonly refreshOnLogin$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.loginSuccess, SubscriptionActions.resetAfterSuccess),
      mergeMap(() =>
        [...this.quotasPerPerformance().values()].flatMap(({ eventId, performanceId }) =>
          eventId && performanceId ? QuotaActions.refresh({ eventId, performanceId }) : [],
        ),
      ),
    ),
  );

  /** One sheet is enough, however often it is asked for. */
  readonly showQuotas$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QuotaActions.showQuotaSelection),
      map((request) => ({ ...request, isStillHere: this.rememberPage() })),
      exhaustMap(({ eventId, performanceId, availableQuotas, isStillHere }) =>
        this.quotaService$.pipe(
          filter(isStillHere),
          switchMap((quotaService) => quotaService.chooseQuota(eventId, performanceId, availableQuotas)),
          filterNotNull(),
          // The way back closes the sheet as well.
          filter(isStillHere),
          map((quotaId) =>
            QuotaActions.checkEligibility({
              eventId,
              performanceId,
              quotaId,
              forceQuotaSelection: true,
              fetchQuotas: false,
            }),
          ),
          catchError(() => of(showToast('loading.failed'))),
        ),
      ),
    ),
  );

  /**
   * While the user is asked to sign in, further checks of the performance are ignored. After that the latest one counts.
   */
  readonly checkEligibility$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QuotaActions.checkEligibility),
      this.forEachPerformance(
        pipe(
          exhaustMap((check) =>
            this.askForLogin$(check.quotaId).pipe(map((login) => ({ ...check, ...login }))),
          ),
          switchMap((check) => this.judge$(check)),
        ),
      ),
    ),
  );

  readonly checkEligibilitySuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QuotaActions.checkEligibilitySuccess),
      map(({ eventId, performanceId, quotaId }) => QuotaActions.select({ eventId, performanceId, quotaId })),
    ),
  );

  readonly checkEligibilityErrorNotLoggedIn$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QuotaActions.checkEligibilityErrorNotLoggedIn),
      map(({ eventId, performanceId, quotas }) =>
        QuotaActions.showQuotaSelection({ eventId, performanceId, availableQuotas: quotas }),
      ),
    ),
  );

  readonly checkEligibilityErrorMissingSubscription$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        QuotaActions.checkEligibilityErrorMissingRequiredSubscription,
        QuotaActions.checkEligibilityErrorMissingSubscription,
      ),
      map(({ navigation: { commands, extras } }) => RouterActions.navigate(commands, extras)),
    ),
  );

  /** The back end refuses seats of a quota that the user has lost. The regular ones are still theirs to book. */
  readonly seatplanError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.handleError),
      filter(
        ({ error, selectedQuotaId }) =>
          !!selectedQuotaId && apiErrorOf(error).errorStatusLabel === 'ACCESS_DENIED',
      ),
      map(({ performanceId }) => QuotaActions.resetSelectedQuota({ performanceId })),
    ),
  );

  /** Remembers the page that asks. A slow answer for one performance holds up no other. */
  private forEachPerformance<Request extends { performanceId: PerformanceId }, Result>(
    handle: OperatorFunction<FromPage<Request>, Result>,
  ): OperatorFunction<Request, Result> {
    return pipe(
      map((request) => ({ ...request, isStillHere: this.rememberPage() })),
      forEachKey(({ performanceId }) => performanceId, handle),
    );
  }

  /** Ends without a result when the performance's quota is chosen in another way meanwhile. */
  private judge$(check: FromPage<QuotaCheck & LoginAnswer>): Observable<Action> {
    const { performanceId, isStillHere } = check;
    const noResult = QuotaActions.checkEligibilityError({ performanceId });
    return this.quotaService$.pipe(
      switchMap((quotaService) =>
        this.quotasToJudge$(check).pipe(
          map(
            (quotas) => this.askAgain(check, quotas) ?? quotaService.judgeQuotaChoice({ ...check, quotas }),
          ),
        ),
      ),
      switchMap((result) =>
        // On another page the check ends without a result. That follows when the user comes back.
        isStillHere()
          ? of(result)
          : concat(
              of(noResult),
              this.router.events.pipe(
                first(isStillHere),
                map(() => result),
              ),
            ),
      ),
      catchError(() => (isStillHere() ? of(noResult, showToast('loading.failed')) : of(noResult))),
      tap(() => {
        if (isStillHere()) void this.loadingProvider.dismiss();
      }),
      takeUntil(
        this.actions$.pipe(
          ofType(QuotaActions.select, QuotaActions.resetSelectedQuota),
          filter((choice) => choice.performanceId === performanceId),
        ),
      ),
      defaultIfEmpty(noResult),
    );
  }

  private load$(performanceId: PerformanceId): Observable<Quota[]> {
    return this.quotaService$.pipe(switchMap((quotaService) => quotaService.fetchQuotas$(performanceId)));
  }

  /** Only the quota of a membership is worth a sign-in. */
  private askForLogin$(quotaId: QuotaId = NO_QUOTA): Observable<LoginAnswer> {
    const authenticated = !!this.authenticated();
    if (authenticated || !this.quotas().get(quotaId)?.subscription) {
      return of({ authenticated, hasJustSignedIn: false, hasDeclinedLogin: false });
    }
    // The please-wait overlay would lie on top of the login.
    return from(this.loadingProvider.dismiss()).pipe(
      switchMap(() => this.loginService.loginWithModal()),
      map((hasSignedIn) => ({
        authenticated: hasSignedIn,
        hasJustSignedIn: hasSignedIn,
        hasDeclinedLogin: !hasSignedIn,
      })),
    );
  }

  /** Repeats a check that couldn't ask for a sign-in, as the app didn't know yet that the quota is for members. */
  private askAgain(check: QuotaCheck & LoginAnswer, quotas: Quota[]): Action | undefined {
    const { eventId, performanceId, quotaId } = check;
    const wasAsked = !check.fetchQuotas || check.authenticated || check.hasDeclinedLogin;
    return !wasAsked && quotas.some(({ id, subscription }) => id === quotaId && subscription)
      ? QuotaActions.checkEligibility({ eventId, performanceId, quotaId, quotas, fetchQuotas: false })
      : undefined;
  }

  /** The known list may be old, and after a sign-in it still says what a visitor may book. */
  private quotasToJudge$({
    eventId,
    performanceId,
    quotas,
    fetchQuotas,
    hasJustSignedIn,
  }: QuotaCheck & LoginAnswer): Observable<Quota[]> {
    if (!fetchQuotas && !hasJustSignedIn) {
      const known = this.store.selectSignal(QuotaSelectors.selectQuotasPerPerformance(performanceId));
      return of(quotas?.length ? quotas : known());
    }
    const latest$ = this.load$(performanceId).pipe(
      retry({ count: 2, delay: 1000 }),
      timeout(ANSWER_TIMEOUT_MS),
      tap((latest) =>
        this.store.dispatch(QuotaActions.fetchSuccess({ eventId, performanceId, quotas: latest })),
      ),
      // Only the regular seats are left then.
      catchError(() => of([])),
    );
    // The app may have started with a link to the quota. Only the session says whether somebody is signed in.
    return this.sessionStatus.settled$.pipe(switchMap(() => latest$));
  }
}
