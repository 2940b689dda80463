/*
 * Turns reservation actions into back-end requests and their answers into further actions, so
 * control travels through the store rather than from effect to effect. A seat change becomes a
 * request to price or to hold the seats, marked with a fresh uuid; it waits out a pause and is
 * sent only if the store still carries that uuid. The success and failure actions are picked up by
 * further effects, which hand them to services loaded on demand. Two things are shared: the store,
 * read through signals at the moment of need, and the loading overlay, which has to be dismissed
 * wherever a path leads nowhere.
 */
import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { MonoTypeOperatorFunction, Observable, ObservableInput } from 'rxjs';
import {
  catchError,
  concat,
  concatMap,
  defaultIfEmpty,
  defer,
  exhaustMap,
  filter,
  from,
  ignoreElements,
  map,
  mergeMap,
  of,
  switchMap,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { rollbar } from '@app/core/errors/rollbar';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { PaymentInfo, PerformanceId, PerformanceReservationState } from '@app/core/records';
import { createUuid, NO_QUOTA } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { filterNotNull, forEachKey } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { isSameReservation } from '@app/store/performance-reservation/is-same-reservation';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import type { BookabilityService } from './bookability.service';
import type { ReservationProvider } from './reservation.provider';

const actions = PerformanceReservationActions;

/** Changes that follow each other within this time are sent once. */
const CHANGE_PAUSE_MS = 1000;
/** How long a second tap is ignored. The loading overlay covers the button by then. */
const OVERLAY_MS = 1000;

/**
 * The part of a seat action that priceOrReserve reads. Both flags count as false when they are
 * left out.
 */
interface Change {
  performanceId: PerformanceId;
  /** Holds the seats at once; otherwise only their price is asked for. */
  reserve?: boolean;
  /**
   * Counts only together with reserve, because a price request doesn't carry it on. It marks a
   * reservation that is meant to lead to the payment.
   */
  isBookable?: boolean;
}

type PriceRequest = ReturnType<typeof actions.simulatePrice | typeof actions.reserve>;
type PriceAnswer = ReturnType<typeof actions.simulatePriceSuccess | typeof actions.reserveSuccess>;

/**
 * These are the action creators, not the actions, because edit$ hands them to ofType.
 */
type ReservationEdit =
  | typeof actions.addContact
  | typeof actions.removeContact
  | typeof actions.addUser
  | typeof actions.removeUser;

/**
 * The purchase is set only by the simple purchase flow. It travels along unused until a refusal,
 * where isBookableError carries it on.
 */
type PaymentRequest = Omit<ReturnType<typeof PaymentActions.isBookable>, 'type'> & { purchase?: Action };

/**
 * Keeps the reservation of a performance in step with the back end, from the first seat to the payment page. Every change
 * shows at once. Its price follows, and counts only as long as no newer change has come.
 */
@Injectable()
export class PerformanceReservationEffects {
  /**
   * The injected fields have to stay above the effects. Fields are set in the order they are
   * written, and createEffect calls its function at once, so an effect placed higher up would find
   * actions$ undefined.
   */
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly rememberPage = injectStillHere();
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly rollbar = inject(rollbar);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly reservations = this.store.selectSignal(PerformanceReservationSelectors.selectReservations);
  /**
   * Asked without a performance, so a fetch under way for one performance also holds back a
   * throttled fetch for another.
   */
  private readonly isFetching = this.store.selectSignal(PerformanceReservationSelectors.isFetching);

  /**
   * The services are imported at the top as types only, which leaves nothing behind at run time.
   * The dynamic import is therefore what brings in the code, and a plain import of the class would
   * pull it into this chunk.
   */
  private readonly provider$ = injectOnDemand(
    async () => (await import('./reservation.provider')).ReservationProvider,
  );
  private readonly hooks$ = injectOnDemand(
    async () => (await import('./reservation-hooks.service')).ReservationHooksService,
  );
  private readonly answers$ = injectOnDemand(
    async () => (await import('./reservation-answers.service')).ReservationAnswersService,
  );
  private readonly bookability$ = injectOnDemand(
    async () => (await import('./bookability.service')).BookabilityService,
  );
  /**
   * A plain module with functions, so nothing has to be injected. The defer puts the import off
   * until the first edit subscribes.
   */
  private readonly edits$ = defer(() => import('./reservation-edits'));

  /** A second tap may come before the loading overlay covers the button, so it is ignored for a while. */
  readonly continueWithReservation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.continueWithReservationHooks),
      exhaustMap((start) => {
        // Noted at the tap, before the hooks load and run, as both may take long enough for the
        // user to leave.
        const isStillHere = this.rememberPage();
        // The exhaustMap ignores taps until this stream completes. With actions to dispatch, the
        // timer keeps it open for another 1000 ms, and ignoreElements stops the timer's own value
        // from being dispatched as an action. With none, or on another page, it completes at once
        // and the next tap counts.
        return this.follow$(this.hooks$, (hooks) =>
          from(hooks.run(start)).pipe(
            mergeMap((next) =>
              next.length && isStillHere()
                ? concat(next, timer(OVERLAY_MS).pipe(ignoreElements()))
                : this.freeScreen(),
            ),
          ),
        );
      }),
    ),
  );

  /**
   * Lets a fetch through only if it can bring something new. The quota is passed on as it came, so
   * the NO_QUOTA default serves the comparison alone.
   */
  readonly fetchReservationThrottled$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.fetchThrottled),
      filter(({ performanceId, quotaId = NO_QUOTA, forceRefresh }) => {
        const selected = this.reservation(performanceId)?.selected;
        // A missing quota on either side counts as NO_QUOTA, so undefined against undefined is the
        // same quota, and the seats already there are kept unless forceRefresh is set. Undefined
        // against a real quota differs.
        const isOtherQuota = !!selected && (selected.quotaId ?? NO_QUOTA) !== quotaId;
        // Another quota passes even during a fetch, since the running one may be for the old
        // quota. Everything else waits for no one: it is dropped while a fetch runs, not queued.
        return isOtherQuota || ((!selected || !!forceRefresh) && !this.isFetching());
      }),
      map(({ performanceId, bestSeat, quotaId }) => actions.fetch({ performanceId, bestSeat, quotaId })),
    ),
  );

  /** An answer that is older than the latest change would take it back. */
  readonly fetchReservation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.fetch),
      forEachKey(
        ({ performanceId }) => performanceId,
        switchMap(({ performanceId, bestSeat, quotaId, afterFailure }) =>
          this.provider$.pipe(
            switchMap((provider) => provider.fetchReservation$({ performanceId, bestSeat, quotaId })),
            map((performanceReservation) =>
              actions.fetchSuccess({ performanceId, performanceReservation, checkForAlternatives: true }),
            ),
            catchError((error: unknown) => [
              actions.fetchError({ performanceId, error }),
              ...(afterFailure ? [] : [actions.handleError({ error, performanceReservation: null })]),
            ]),
            takeUntil(
              this.actions$.pipe(
                ofType(actions.fetchCancel, actions.reset, actions.simulatePrice, actions.reserve),
                filter(
                  (later) =>
                    later.type === actions.fetchCancel.type ||
                    (later.performanceId ?? performanceId) === performanceId,
                ),
              ),
            ),
          ),
        ),
      ),
    ),
  );

  /**
   * The answers are checked one after the other, so a second one can't cut off the check of the
   * first.
   */
  readonly fetchSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.fetchSuccess),
      concatMap((answer) => this.follow$(this.answers$, (answers) => answers.checkForAlternatives(answer))),
    ),
  );

  readonly addItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.addItem, actions.removeAllSeats),
      map((change) => this.priceOrReserve(change, true)),
    ),
  );

  /**
   * Passes false for the alternatives, which matters only when the change reserves: a mere price
   * request asks for them anyway.
   */
  readonly updateItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.updateItem),
      tap(({ performanceId }) => {
        const reservations = this.reservations();
        if (reservations.get(performanceId)?.selected) return;
        // This only reports. The action still goes on to priceOrReserve, which then fetches the
        // missing reservation.
        this.rollbar.error('No reservation found', { performanceId, reservations });
      }),
      map((change) => this.priceOrReserve(change, false)),
    ),
  );

  readonly removeItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.removeItem),
      map((change) => this.priceOrReserve(change, true)),
    ),
  );

  /**
   * A newer price request for the same performance replaces the one that is waiting or under way.
   * A reserve action runs in a stream of its own and doesn't cancel it, so the answer is compared
   * with the store again in simulatePriceSuccess$.
   */
  readonly simulatePrice$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.simulatePrice),
      forEachKey(
        ({ performanceId }) => performanceId,
        switchMap((request) =>
          this.send$(
            request,
            (provider, state) => provider.calculateSimulatedPrice$(state),
            (performanceReservation) => {
              const { performanceId, checkForAlternatives } = request;
              return actions.simulatePriceSuccess({
                performanceId,
                performanceReservation,
                checkForAlternatives,
              });
            },
          ),
        ),
      ),
    ),
  );

  /**
   * The comparison with the store sits inside the callback, so it runs after the queue and the
   * download of the service. A change made in the meantime still makes the answer void.
   */
  readonly simulatePriceSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.simulatePriceSuccess),
      concatMap((answer) =>
        this.follow$(this.answers$, (answers) =>
          this.isLatest(answer) ? answers.checkForAlternatives(answer, { simulate: true }) : [],
        ),
      ),
    ),
  );

  /** A reservation that a later change has overtaken leads nowhere, so the user has to get the screen back. */
  readonly reserve$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.reserve),
      map((request) => ({ ...request, isStillHere: this.rememberPage() })),
      forEachKey(
        ({ performanceId }) => performanceId,
        switchMap((request) =>
          this.send$(
            request,
            (provider, state) => provider.reserve$(state),
            (performanceReservation) => {
              const { performanceId, checkForAlternatives, isBookable, navigation, isStillHere } = request;
              return actions.reserveSuccess({
                performanceId,
                performanceReservation,
                checkForAlternatives,
                // The payment opens only if the user is still here.
                isBookable: isBookable && isStillHere(),
                navigation,
              });
            },
            // The seats are still held as they were before the change, and the screen must not say anything else.
            ({ selected }) => {
              // The reload is marked afterFailure, so if it fails too, fetchReservation$ reports
              // no second error on top of the one from send$. A request that was to open the
              // payment adds no reload.
              const { performanceId, isBookable } = request;
              const fetch = actions.fetch({ performanceId, quotaId: selected?.quotaId, afterFailure: true });
              return isBookable ? [] : [fetch];
            },
          ).pipe(this.freeScreenOnLeaving(request.isBookable), defaultIfEmpty(undefined)),
        ),
      ),
      mergeMap((answer) => (answer ? [answer] : this.freeScreen())),
    ),
  );

  /**
   * A newer answer ends the follow-up of the older one, whichever performance it belongs to. An
   * overtaken answer yields no action and only dismisses the overlay.
   */
  readonly reserveSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.reserveSuccess),
      switchMap((answer) =>
        this.follow$(this.answers$, (answers) =>
          this.isLatest(answer) ? answers.afterReserve(answer) : this.freeScreen(),
        ),
      ),
    ),
  );

  /**
   * The overlay goes as soon as the failure arrives, while the explanations queue up behind each
   * other.
   */
  readonly handleError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.handleError),
      tap(() => this.freeScreen()),
      concatMap((failure) => this.follow$(this.answers$, (answers) => answers.explainFailure(failure))),
    ),
  );

  readonly isBookable$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PaymentActions.isBookable),
      switchMap((request) =>
        this.askForPayment$(request, (bookability) => bookability.isBookable$(request.performanceId)),
      ),
    ),
  );

  /**
   * Further purchases are dropped while one is being checked, for other performances too. The
   * whole action is added to its own fields, so that a refusal can carry it along.
   */
  readonly simplePurchaseFlow$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.startSimplePurchaseFlow),
      exhaustMap((purchase) =>
        this.askForPayment$({ ...purchase, purchase }, (bookability) =>
          bookability.buyWithoutSeats$(purchase.performanceId),
        ),
      ),
    ),
  );

  readonly isBookableSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PaymentActions.isBookableSuccess),
      switchMap((answer) =>
        this.follow$(this.bookability$, (bookability) => bookability.preparePayment(answer)),
      ),
    ),
  );

  readonly isBookableError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PaymentActions.isBookableError),
      concatMap((refusal) =>
        this.follow$(this.bookability$, (bookability) => [bookability.explainRefusal(refusal)]),
      ),
    ),
  );

  /**
   * Each of the four has its own queue, so adding a contact doesn't wait for the removal of
   * another.
   */
  readonly addContact$ = createEffect(() => this.edit$(actions.addContact));
  readonly removeContact$ = createEffect(() => this.edit$(actions.removeContact));
  readonly addUser$ = createEffect(() => this.edit$(actions.addUser));
  readonly removeUser$ = createEffect(() => this.edit$(actions.removeUser));

  /** Asked once, however often the seats are loaded meanwhile. */
  readonly askUserForTicketAmount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.askUserForTicketAmount),
      exhaustMap(({ performanceId }) =>
        this.follow$(this.answers$, (answers) => answers.askForTicketAmount(performanceId)),
      ),
    ),
  );

  /** What has been paid is no reservation any more. A voucher or a donation never was one. */
  readonly resetReservation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PaymentActions.finished),
      map(({ paymentInfo }) => paymentInfo.eventInfo?.selectedPerformance?.id),
      filterNotNull(),
      map((performanceId) => actions.reset({ performanceId })),
    ),
  );

  private reservation(performanceId: PerformanceId): PerformanceReservationState | undefined {
    return this.reservations().get(performanceId);
  }

  /**
   * Compares with what the store holds at the time of the call, so ask as late as possible and
   * don't keep the result.
   */
  private isLatest({ performanceId, performanceReservation }: PriceAnswer): boolean {
    return isSameReservation(this.reservation(performanceId), performanceReservation);
  }

  /** Without a reservation there is nothing to change, so it is asked for instead. */
  private priceOrReserve(
    { performanceId, reserve = false, isBookable = false }: Change,
    checkForAlternatives: boolean,
  ): Action {
    const performanceReservation = this.reservation(performanceId)?.selected;
    // Covers both an unknown performance and one with nothing selected. The change itself is not
    // sent.
    if (!performanceReservation) return actions.fetch({ performanceId });
    // The fresh uuid is what send$ later looks for in the store to tell this request from a newer
    // one.
    const request = { performanceId, performanceReservation, uuid: createUuid() };
    return reserve
      ? actions.reserve({
          ...request,
          checkForAlternatives,
          isBookable,
          navigation: { redirectUrl: null },
        })
      : actions.simulatePrice({ ...request, checkForAlternatives: true });
  }

  /** Waits a moment, and sends what the store holds then. A request that a later change overtakes gets no answer. */
  private send$(
    { performanceId, uuid }: PriceRequest,
    ask: (
      provider: ReservationProvider,
      state: PerformanceReservationState,
    ) => Observable<PerformanceReservationState>,
    toSuccess: (answer: PerformanceReservationState) => Action,
    afterFailure: (reservation: PerformanceReservationState) => Action[] = () => [],
  ): Observable<Action> {
    // Asked twice: after the pause, to decide whether to send at all, and again on an error, so
    // that the failure of an overtaken request stays silent.
    const latest = () => {
      const reservation = this.reservation(performanceId);
      return reservation?.uuid === uuid ? reservation : undefined;
    };
    // The callers wrap this in a switchMap, so changes at 0 and 400 ms lead to one request at 1400
    // ms. If the second is of the other kind, the first timer still fires at 1000 ms, finds a
    // different uuid and completes without a value. reserve$ takes such an empty end as its sign
    // to free the screen.
    return timer(CHANGE_PAUSE_MS).pipe(
      map(latest),
      filterNotNull(),
      switchMap((performanceReservation) =>
        this.provider$.pipe(
          switchMap((provider) => ask(provider, performanceReservation)),
          map(toSuccess),
          catchError((error: unknown) =>
            latest()
              ? [
                  actions.handleError({ error, performanceReservation }),
                  actions.fetchError({ performanceId, error }),
                  ...afterFailure(performanceReservation),
                ]
              : [],
          ),
        ),
      ),
    );
  }

  /** Leads on to the payment, unless the user has gone elsewhere by then. */
  private askForPayment$(
    { navigation, eventId, performanceId, partnerId, purchase }: PaymentRequest,
    ask: (bookability: BookabilityService) => Observable<PaymentInfo>,
  ): Observable<Action> {
    const isStillHere = this.rememberPage();
    // Both null and an empty redirectUrl mean that no page follows, so no overlay is shown.
    const leadsOn = !!navigation.redirectUrl?.length;
    // The overlay would lie on top of the login that the payment page asks visitors for.
    if (leadsOn && this.authenticated()) void this.loadingProvider.present();
    // The error is caught here, inside the request, so the effect stays alive for the next one. If
    // the user has moved on, the success is still dispatched, but with its redirectUrl set to
    // null.
    const answer$ = this.bookability$.pipe(
      switchMap(ask),
      map((paymentInfo) =>
        PaymentActions.isBookableSuccess({
          paymentInfo,
          navigation: isStillHere() ? navigation : { redirectUrl: null },
        }),
      ),
      catchError((error: unknown) =>
        of(PaymentActions.isBookableError({ error, eventId, performanceId, partnerId, purchase })),
      ),
    );
    return answer$.pipe(this.freeScreenOnLeaving(leadsOn));
  }

  /** The browser's back button and links work under the overlay, which the next page doesn't need. */
  private freeScreenOnLeaving<T>(leadsOn: boolean): MonoTypeOperatorFunction<T> {
    return (answer$) =>
      defer(() => {
        // Subscribed inside the defer, so each request watches the router only while it runs
        // itself. Without leadsOn no event passes the filter.
        const leaving = this.router.events
          .pipe(filter((event) => leadsOn && event instanceof NavigationStart))
          .subscribe(() => this.freeScreen());
        const stop = () => leaving.unsubscribe();
        // The watch ends before the first value is handed on, so a navigation which that answer
        // sets off is not mistaken for the user leaving. The finalize covers an end without a
        // value, an error and a request that is replaced.
        return answer$.pipe(tap({ next: stop, finalize: stop }));
      });
  }

  /**
   * The reservation is read when the edit's turn comes and the module is loaded, not when the
   * action arrives, so an edit sees what earlier ones have left in the store. It is undefined if
   * nothing is selected.
   */
  private edit$(edit: ReservationEdit): Observable<Action> {
    return this.actions$.pipe(
      ofType(edit),
      concatMap((change) =>
        this.follow$(this.edits$, ({ editReservation }) =>
          editReservation(this.reservation(change.performanceId)?.selected, change),
        ),
      ),
    );
  }

  /** Goes on in a service that may still have to be downloaded. Whatever fails there, the user gets the screen back. */
  private follow$<T>(
    service$: Observable<T>,
    goOn: (service: T) => ObservableInput<Action>,
  ): Observable<Action> {
    // Catches a failed download as well as an error thrown or emitted by goOn. Because this
    // happens within the inner stream, the calling effect goes on listening.
    return service$.pipe(
      switchMap(goOn),
      catchError(() => [...this.freeScreen(), showToast('loading.failed')]),
    );
  }

  /**
   * Returns an empty list so that it can stand wherever a stream of actions is expected and
   * dispatch nothing. The dismissal is not waited for.
   */
  private freeScreen(): never[] {
    void this.loadingProvider.dismiss();
    return [];
  }
}
