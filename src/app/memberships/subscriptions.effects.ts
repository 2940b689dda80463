/*
 * Turns membership actions into back end requests, and their answers into further actions. The
 * core is a loop of two effects: startPolling sets off a tick each second, a tick dispatches
 * checkMembershipState, and the answer is split into actions that store it and, once it is
 * decided, stop the ticks. The loop remembers its last answer in the store, not in the class,
 * which is how a repeated cancellation is recognised. The class itself keeps only isOnPage, which
 * decides whether a failed check is shown. The other effects fetch lists, renew data after a
 * purchase, activate legacy memberships and lead to the sign-up.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  catchError,
  EMPTY,
  exhaustMap,
  filter,
  finalize,
  interval,
  map,
  mergeMap,
  of,
  startWith,
  switchMap,
  takeUntil,
  throttleTime,
} from 'rxjs';
import { ErrorProvider } from '@app/core/errors/error.provider';
import type { SubscriptionId, UserId, UserSubscription } from '@app/core/records';
import { ErrorContext, isMembership, SubscriptionMembershipState } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { forEachKey } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { injectRead } from '@app/store/inject-read';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { SubscriptionProvider } from './subscription.provider';

/** What somebody has asked for: a membership for one person. */
interface MembershipRequest {
  subscriptionId: SubscriptionId;
  userId: UserId;
}

const POLL_MS = 1000;
/** At first, the back end may still tell of an earlier request that was cancelled. */
const CHECKS_OF_CANCELLED = 10;

const { ACTIVE, CANCELED, PENDING } = SubscriptionMembershipState;

@Injectable()
export class SubscriptionEffects {
  private readonly actions$ = inject(Actions);
  private readonly read = injectRead();
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly errorProvider = inject(ErrorProvider);
  /**
   * A signal, so that an effect sees who is signed in at the moment it handles an action or an
   * answer.
   */
  private readonly user = inject(Store).selectSignal(AuthSelectors.selectUser);
  private readonly rememberPage = injectStillHere();
  /**
   * Behind a dynamic import, so that the service's module is not loaded along with this one.
   */
  private readonly legacyMembership$ = injectOnDemand(
    async () => (await import('./legacy-membership.service')).LegacyMembershipService,
  );
  /** False while a request is watched whose page has been left. */
  private isOnPage = () => true;

  /**
   * The error is caught inside mergeMap, so a failed request becomes fetchListError and the outer
   * stream goes on listening for fetchList.
   */
  readonly fetchSubscriptions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.fetchList),
      mergeMap(() =>
        this.subscriptionProvider.fetchSubcriptions$().pipe(
          map((subscriptions) => SubscriptionActions.fetchListSuccess({ subscriptions })),
          catchError((error: unknown) => of(SubscriptionActions.fetchListError({ error }))),
        ),
      ),
    ),
  );

  /** The answer is stored for the user who was signed in when it was requested. */
  readonly fetchMySubscriptions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.fetchMy),
      mergeMap(() => {
        // Read once, before the request, and kept for the answer: a change of user in between must
        // not put the list under the wrong id.
        const user = this.user();
        // A visitor gets an answer without a request, so whoever waits for the fetch to end is not
        // left waiting.
        if (!user?.authenticated) return of(SubscriptionActions.fetchMyError({}));
        return this.subscriptionProvider.fetchMySubscriptions$().pipe(
          map((subscriptions) => SubscriptionActions.fetchMySuccess({ userId: user.id, subscriptions })),
          catchError((error: unknown) => of(SubscriptionActions.fetchMyError({ error }))),
        );
      }),
    ),
  );

  /**
   * The first call passes at once and calls within the next second are dropped, not postponed.
   * Calls at 0, 300 and 900 ms give one fetch; another at 1100 ms gives a second.
   */
  readonly refreshMy$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.refreshMy),
      throttleTime(1000),
      map(() => SubscriptionActions.fetchMy()),
    ),
  );

  /**
   * One request is watched at a time, until the back end has decided it or somebody stops waiting. Whoever leaves the
   * page before becomes a member all the same.
   */
  readonly pollSubscriptionMembership$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.startPolling),
      switchMap(({ subscriptionId, userId }) => {
        const request = { subscriptionId, userId };
        // switchMap ends the previous watch before it gets here, so the finalize of that watch
        // cannot overwrite the page noted for this one.
        this.isOnPage = this.rememberPage();
        // startWith supplies a 0 at once and interval then counts from 0 itself, so the tick after
        // t seconds carries t - 1. If all answers are CANCELED, checks leave at 0 to 10 seconds
        // and the tick at 11 seconds, carrying 10, stops the polling. Ticks are counted, not
        // answers, and a request last known as PENDING is checked on without this limit.
        return interval(POLL_MS).pipe(
          startWith(0),
          map((checks) =>
            checks >= CHECKS_OF_CANCELLED && this.isCancelled(request)
              ? SubscriptionActions.stopPolling(request)
              : SubscriptionActions.checkMembershipState(request),
          ),
          takeUntil(this.actions$.pipe(ofType(SubscriptionActions.stopPolling))),
          finalize(() => (this.isOnPage = () => true)),
        );
      }),
    ),
  );

  /** An answer may take longer than the pause between two checks: the next one then waits for it. */
  readonly checkSubscriptionMembershipState$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.checkMembershipState),
      forEachKey(
        ({ subscriptionId, userId }) => `${subscriptionId} ${userId}`,
        exhaustMap((request) => this.check$(request)),
      ),
    ),
  );

  /**
   * Joins the path of membershipBought$: a membership that was approved and one that was bought
   * both end in resetAfterSuccess.
   */
  readonly subscriptionSuccessful$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.subscribeSuccess),
      map(() => SubscriptionActions.resetAfterSuccess()),
    ),
  );

  /** Some memberships are sold like an event. */
  readonly membershipBought$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PaymentActions.finished),
      filter(
        ({ paymentInfo: { eventInfo } }) =>
          !!eventInfo?.additionalEventInfo?.addSubscriptionAction || isMembership(eventInfo),
      ),
      map(() => SubscriptionActions.resetAfterSuccess()),
    ),
  );

  /**
   * While one activation is running, further requests for one are dropped. The service answers
   * with a list of actions, which mergeMap dispatches one by one, and a failure on the way becomes
   * a toast.
   */
  readonly checkLegacyLKSubscription$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.checkLKLegacySubscription),
      exhaustMap((request) =>
        this.legacyMembership$.pipe(
          switchMap((legacyMembership) => legacyMembership.activate(request)),
          mergeMap((actions) => actions),
          catchError(() => of(showToast('loading.failed'))),
        ),
      ),
    ),
  );

  /**
   * The user travels in the navigation state, apart from the route chosen for the subscription.
   */
  readonly signUpUser$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.signUpUser),
      map(({ subscription, user }) =>
        RouterActions.navigate(this.subscriptionProvider.getSignUpRoute(subscription), { state: { user } }),
      ),
    ),
  );

  /** Once another request is watched, this one's answer is no longer of interest. */
  private check$(request: MembershipRequest): Observable<Action> {
    // A difference in either id counts as another request. An open check for membership 11 and
    // user 9 survives a new startPolling for the same pair, but is dropped by one for membership
    // 12.
    const other$ = this.actions$.pipe(
      ofType(SubscriptionActions.startPolling),
      filter(
        ({ subscriptionId, userId }) =>
          subscriptionId !== request.subscriptionId || userId !== request.userId,
      ),
    );
    // wasCancelled is read before the new answer is dispatched, so it still reflects the answer
    // before. Were it read later, the first cancellation would already look like a repeated one.
    return this.subscriptionProvider.checkSubscriptionMembershipStatus$(request).pipe(
      mergeMap((subscription) =>
        stepsAfterCheck(request, subscription, {
          isAuthUser: request.userId === this.user()?.id,
          wasCancelled: this.isCancelled(request),
        }),
      ),
      catchError((error: HttpErrorResponse) => {
        // On the page, a failure is shown and ends the watch. After leaving, status 0 dispatches
        // nothing, so the next tick tries again, while another status stops the watch silently. A
        // check without a watch counts as on the page.
        if (this.isOnPage()) void this.errorProvider.presentErrorAlert(error, ErrorContext.SUBSCRIPTION);
        // Nobody is there to try again when the network has been lost for a moment.
        else if (error.status === 0) return EMPTY;
        return of(SubscriptionActions.stopPolling(request));
      }),
      takeUntil(other$),
    );
  }

  /**
   * Looks at the last stored answer for this person. As long as none is stored, the result is
   * false.
   */
  private isCancelled({ subscriptionId, userId }: MembershipRequest): boolean {
    const known = this.read(SubscriptionsSelectors.selectOtherUserSubscription(userId, subscriptionId));
    return known?.subscriptionMembership?.subscriptionState === CANCELED;
  }
}

/** Keeps what the back end says, and ends the waiting once it has decided. */
function stepsAfterCheck(
  { subscriptionId, userId }: MembershipRequest,
  subscription: UserSubscription,
  { isAuthUser, wasCancelled }: { isAuthUser: boolean; wasCancelled: boolean },
): Action[] {
  const answer = SubscriptionActions.checkMembershipStateSuccess({ userId, subscription, isAuthUser });
  const { id, subscriptionMembership, requestAmountExhausted } = subscription;
  // An answer about another membership, or without any state, is still stored but decides nothing,
  // so the waiting goes on.
  if (id !== subscriptionId || !subscriptionMembership) return [answer];

  const { subscriptionState: state, failReason } = subscriptionMembership;
  // PENDING is never decided. CANCELED is decided only when requestAmountExhausted is set, since
  // it may otherwise belong to an earlier request. ACTIVE and REJECTED are decided at once.
  const isDecided = state !== PENDING && (state !== CANCELED || requestAmountExhausted);
  const isOldNews = state === CANCELED && wasCancelled;
  // The order counts: the answer is stored first, and the polling stops before success or error is
  // told. REJECTED with a failReason gives all three. CANCELED with failReason NONE gives the
  // answer and an error, since NONE is a non-empty string too, but the polling goes on and a
  // repetition gives the answer alone.
  return [
    answer,
    ...(isDecided ? [SubscriptionActions.stopPolling({ subscriptionId, userId })] : []),
    ...(state === ACTIVE ? [SubscriptionActions.subscribeSuccess({ subscription })] : []),
    ...(state !== ACTIVE && state !== PENDING && failReason && !isOldNews
      ? [SubscriptionActions.subscribeError({ subscription })]
      : []),
  ];
}
