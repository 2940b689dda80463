/*
 * Runs the seat plan as a chain of store actions. An initialize either opens a plan or fetches the
 * performance and tries once more, a fetch loads the plan through the loader, and the setup
 * actions put up the drawing and restore the seats the user holds. Taps end in a selection action,
 * checked against the current reservation and the ticket limit. Effects made with draw change the
 * drawing and dispatch nothing, while the others answer with further actions. They share the one
 * plan in the store and run only from enableEffects until disableEffects.
 */
import { inject, Injectable } from '@angular/core';
import type { EffectNotification, OnRunEffects } from '@ngrx/effects';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { ActionCreator } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  catchError,
  concat,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  map,
  merge,
  mergeMap,
  of,
  startWith,
  switchMap,
  take,
  takeUntil,
  tap,
  withLatestFrom,
} from 'rxjs';
import { EventService } from '@app/catalogue/event.service';
import { apiErrorOf } from '@app/core/errors/error.provider';
import type { PerformanceId } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { filterNotNull, tapAsync } from '@app/core/streams';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { injectRead } from '@app/store/inject-read';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import type { SeatplanInitPayload, SeatplanQuery } from '@app/store/seatplan/seatplan.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import { injectRefuseTicket } from './inject-refuse-ticket';
import { restorePackageSeats, takePackageSeats } from './package-seats';
import { giveBackSeat, reservationHasSeat, restoreSeats, toggleSeat } from './seat-choice';
import { SeatplanDrawingService } from './seatplan-drawing.service';
import { followFailedLoad, openSeatplan } from './seatplan-load';
import { SEAT_NOT_AVAILABLE, SeatplanLoaderService } from './seatplan-loader.service';
import { SeatplanProvider } from './seatplan.provider';
import { injectSeatQuestion } from './special-seat-popover/seat-question';

/** Loads the plan of the page that is open, and turns taps on it into seats of the reservation. */
@Injectable()
export class SeatplanEffects implements OnRunEffects {
  /**
   * Has to stand above the effects: fields are initialised from top to bottom, and createEffect
   * runs its callback at once, so each effect reads actions$ while the instance is still being
   * built.
   */
  private readonly actions$ = inject(Actions);
  private readonly read = injectRead();
  /**
   * A call returns a check to be used later. It has to be made when a request starts, and the
   * check applied when the answer comes; made after the wait, it would remember the wrong page.
   */
  private readonly rememberPage = injectStillHere();
  private readonly seatplanProvider = inject(SeatplanProvider);
  private readonly loader = inject(SeatplanLoaderService);
  private readonly drawing = inject(SeatplanDrawingService);
  private readonly eventService = inject(EventService);
  private readonly refuseTicket = injectRefuseTicket();
  private readonly askAboutSeat = injectSeatQuestion();

  /**
   * Answers in one of three ways: with what openSeatplan returns, with a refetch of the
   * performance, or by cancelling. A plan that is already open or on its way is filtered out
   * first, so repeated requests for it don't load it twice.
   */
  readonly initialize$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.initialize),
      filter((payload) => !this.isOpen(payload)),
      mergeMap((payload) => {
        const { eventId, performanceId, refetch } = payload;
        const opening = openSeatplan(payload, this.read(EventItemsSelectors.selectEventItem(eventId)));
        if (opening) return opening;
        // Ends the loop. The payload sent on below carries refetch: true and comes back through
        // refetchPerformanceSuccess$, so if openSeatplan still returns nothing on that second
        // round, the plan is cancelled instead of being fetched over and over.
        if (refetch) return [SeatplanActions.cancelSeatplan()];
        const queryData = this.seatplanProvider.getQueryData(performanceId, eventId);
        return [
          SeatplanActions.refetchPerformance({ queryData, initPayload: { ...payload, refetch: true } }),
        ];
      }),
    ),
  );

  /**
   * A newer refetch replaces one still under way. The error is caught inside the inner stream, so
   * a failed request becomes an action and the effect stays ready for the next one.
   */
  readonly refetchPerformance$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.refetchPerformance),
      switchMap(({ queryData, initPayload }) => {
        const { eventId, performanceId } = initPayload;
        return this.eventService.fetchPerformance$(queryData).pipe(
          map((eventItem) =>
            SeatplanActions.refetchPerformanceSuccess({ eventItem, performanceId, initPayload }),
          ),
          catchError(() => of(SeatplanActions.refetchPerformanceError({ eventId, performanceId }))),
          // Dropped on another page: on the way back, this plan is opened anew.
          filter(this.rememberPage()),
        );
      }),
    ),
  );

  /**
   * Closes the loop back to initialize$ with the payload it was given, in which refetch is already
   * true. Effects see an action after the reducers do, so initialize$ reads the event as this
   * action has left it.
   */
  readonly refetchPerformanceSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.refetchPerformanceSuccess),
      map(({ initPayload }) => SeatplanActions.initialize(initPayload)),
    ),
  );

  readonly refetchPerformanceError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.refetchPerformanceError),
      map(() => SeatplanActions.cancelSeatplan()),
    ),
  );

  /** Only the latest plan counts. While the user's right to a quota is checked, nobody knows yet which one that is. */
  readonly fetchSeatplanEffect$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.fetch),
      switchMap(({ queryData }) =>
        this.awaitsQuota$(queryData).pipe(
          switchMap((awaitsQuota) => (awaitsQuota ? EMPTY : this.loader.load$(queryData))),
          take(1),
        ),
      ),
      mergeMap((actions) => actions),
    ),
  );

  /**
   * The event is fetched again, as it tells which quotas are left. Without it there is only the way back. Nothing happens
   * if the plan has been left meanwhile. Once the network has returned, the plan may load behind the message.
   */
  readonly fetchError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.fetchError),
      withLatestFrom(
        this.actions$.pipe(
          ofType(SeatplanActions.fetch),
          map(() => this.rememberPage()),
        ),
      ),
      switchMap(([{ performanceId, eventId, packageId, error }, isStillHere]) =>
        this.eventService.fetchPerformance$(this.seatplanProvider.getQueryData(performanceId, eventId)).pipe(
          catchError(() => of(undefined)),
          filter(isStillHere),
          tapAsync(() => this.loader.explainFailure(error)),
          map((eventItem) => {
            // Read after the event has been fetched, not when the load failed, so that a quota
            // selected during the wait is the one passed on.
            const selectedQuotaId = this.read(QuotaSelectors.selectSelectedQuotaId(performanceId));
            // The seats of a package are in no quota.
            return eventItem && !packageId
              ? SeatplanActions.handleError({ performanceId, eventItem, selectedQuotaId, error })
              : SeatplanActions.cancelSeatplan();
          }),
          catchError(() => of(SeatplanActions.cancelSeatplan())),
          takeUntil(this.actions$.pipe(ofType(SeatplanActions.fetch))),
        ),
      ),
    ),
  );

  /**
   * The fetched event and the quota come with the action, so followFailedLoad decides on the next
   * action from the same data that fetchError$ has gathered.
   */
  readonly handleError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.handleError),
      map(({ error, performanceId, eventItem, selectedQuotaId }) =>
        followFailedLoad(error, performanceId, eventItem, selectedQuotaId),
      ),
    ),
  );

  /**
   * The drawing is set up before the success action goes out, as setUp runs while that action is
   * being built and supplies its level options. Restoring seats hangs on the success action, so it
   * can't start on a drawing that isn't there.
   */
  readonly setupSVG$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.setupSVG),
      map((setup) =>
        SeatplanActions.setupSVGSuccess({
          ...setup,
          seatplanLevelOptions: this.drawing.setUp(setup, setup.levelId),
        }),
      ),
    ),
  );

  /**
   * Restores the user's seats, unless they belong to another quota. Those of a package are restored on the first tier
   * only: they come from the back end, which doesn't know yet what the user has changed since.
   */
  readonly setupSVGSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.setupSVGSuccess),
      filter(({ performanceId, packageId }) =>
        packageId
          ? this.read(SeatplanSelectors.selectSeatplanLevelOptions).size === 1
          : this.isReservedInQuota(performanceId),
      ),
      map(({ eventId, performanceId, packageId, packageItemId, levelId }) =>
        SeatplanActions.restoreReservation({ eventId, performanceId, packageId, packageItemId, levelId }),
      ),
    ),
  );

  /**
   * The packageItemId is compared with undefined because 0 is falsy but may still be a place:
   * packageId 7 with packageItemId 0 goes to the package branch. SeatplanProvider.getReservation
   * makes the same test, and the two have to agree, or seats would be restored from the wrong
   * reservation.
   */
  readonly restoreReservation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.restoreReservation),
      map(({ eventId, performanceId, packageId, packageItemId, levelId }) =>
        packageId && packageItemId !== undefined
          ? SeatplanActions.restoreReservationPackage({ performanceId, packageId, packageItemId })
          : SeatplanActions.restoreReservationPerformance({ eventId, performanceId, levelId }),
      ),
    ),
  );

  readonly restoreReservationPerformance$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.restoreReservationPerformance),
      switchMap(async ({ performanceId }) => {
        // A function rather than a value, as it is called twice: before the sectors are loaded, to
        // know which ones are needed, and again afterwards, to restore what is reserved by then.
        const reserved = () => this.seatplanProvider.getReservation({ performanceId });
        await this.drawing.loadSectors(reserved()?.seatReservations ?? [], { performanceId });
        // By now the user may have other seats, and another plan be open.
        const plan = this.read(SeatplanSelectors.selectSeatplan);
        // The empty list makes the mergeMap below dispatch nothing. A newer restore also makes
        // switchMap ignore this result, though the loading already begun runs on.
        return plan.performanceId === performanceId ? restoreSeats(performanceId, reserved(), plan) : [];
      }),
      mergeMap((actions) => actions),
    ),
  );

  /**
   * Works in two steps: the seats known from the package are taken into the reservation first,
   * then their sectors are loaded and the seats restored on the plan. A package item that isn't
   * found counts as one without seats.
   */
  readonly restoreReservationPackage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.restoreReservationPackage),
      switchMap(({ performanceId, packageId, packageItemId }) => {
        const place = { performanceId, packageId, packageItemId };
        const item = this.read(PackageReservationSelectors.selectedItem(packageId, packageItemId));
        const taken = item?.seatsWithPrices ?? [];
        const seats = taken.map(({ seat }) => seat);
        const restore = async () => {
          await this.drawing.loadSectors(seats, place);
          // Read after the wait, so that seats chosen or given back while the sectors were loading
          // are taken into account.
          const chosen = this.seatplanProvider.getReservation(place);
          return restorePackageSeats(place, chosen, this.read(SeatplanSelectors.selectSeatplan));
        };
        // The order matters. With defer, restore starts only when concat has passed on the actions
        // of takePackageSeats; calling it directly would begin loading before they went out.
        return concat(takePackageSeats(place, taken), defer(restore).pipe(mergeMap((actions) => actions)));
      }),
    ),
  );

  /**
   * SeatplanProvider.loadSector dispatches showSector right after fetchSectorSuccess, so the seats
   * of the sector have been handed to the store before they are to be drawn.
   */
  readonly updateSectors$ = this.draw(SeatplanActions.showSector, (context) => {
    this.drawing.showSectors(context);
  });

  /** One popover is enough, however often the seat is tapped. */
  readonly confirmSpecialSeatType$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.confirmSpecialSeatType),
      exhaustMap((tap) =>
        reservationHasSeat(this.seatplanProvider.getReservation(tap), tap.seatId)
          ? of(giveBackSeat(tap))
          : defer(() => this.askAboutSeat(tap)).pipe(
              filterNotNull(),
              map((specialSeatType) =>
                SeatplanActions.selectSeatForSinglePerformance({
                  performanceId: tap.performanceId,
                  seatId: tap.seatId,
                  specialSeatType,
                }),
              ),
            ),
      ),
    ),
  );

  /**
   * Serves single performances and packages alike, since getReservation picks the right
   * reservation from the ids in the tap. It is read anew for each tap, so a quick second tap is
   * judged by what the first one has changed in the store.
   */
  readonly selectSeat$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.selectSeatForSinglePerformance, SeatplanActions.selectSeatForPackage),
      map((tap) => {
        const { maxTicketsInCart } = this.read(CartSelectors.selectCartPreferences(tap.performanceId));
        // When toggleSeat returns null or undefined, the tap is turned into a refusal, which is
        // given the same limit.
        return (
          toggleSeat(tap, this.seatplanProvider.getReservation(tap), maxTicketsInCart) ??
          this.refuseTicket(maxTicketsInCart)
        );
      }),
    ),
  );

  readonly markSeatOnSeatplan$ = this.draw(SeatplanActions.markOnSeatplan, ({ seatReservations }) => {
    this.drawing.markSeats(seatReservations);
  });

  readonly unmarkSeatOnSeatplan$ = this.draw(SeatplanActions.unmarkOnSeatplan, (mark) => {
    this.drawing.unmarkSeat(mark);
  });

  readonly filterSeats$ = this.draw(SeatplanActions.filterSeats, ({ performanceId }) => {
    this.drawing.highlightSeats(performanceId);
  });

  /**
   * Goes through filterSeats, so highlights are removed the same way as they are set:
   * highlightSeats gets just the performance, and no word of what to highlight.
   */
  readonly removeHighlightSeats$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.removeHighlightSeats),
      map(({ performanceId }) => SeatplanActions.filterSeats({ performanceId })),
    ),
  );

  /** A reservation that fails as somebody else took a seat shows that the plan is out of date. */
  readonly refreshSeatsAfterError$ = createEffect(() =>
    merge(
      this.actions$.pipe(
        ofType(SeatplanActions.enableErrorReporting),
        exhaustMap(() =>
          this.actions$.pipe(
            ofType(PerformanceReservationActions.fetchError),
            takeUntil(this.actions$.pipe(ofType(SeatplanActions.disableErrorReporting))),
          ),
        ),
      ),
      this.actions$.pipe(ofType(PackageReservationActions.fetchError)),
    ).pipe(
      filter(({ error }) => apiErrorOf(error).errorStatusLabel === SEAT_NOT_AVAILABLE),
      withLatestFrom(this.actions$.pipe(ofType(SeatplanActions.fetch))),
      filter(([failure, { queryData: plan }]) =>
        'packageId' in failure
          ? failure.packageId === plan.packageId
          : failure.performanceId === plan.performanceId && !plan.packageId,
      ),
      exhaustMap(([{ error }, { queryData }]) =>
        this.loader
          .refresh$(queryData, error)
          .pipe(takeUntil(this.actions$.pipe(ofType(SeatplanActions.fetch)))),
      ),
    ),
  );

  readonly redrawSeats$ = this.draw(SeatplanActions.refreshSeats, ({ performanceId, seats }) => {
    this.drawing.redrawSeats(performanceId, seats);
  });

  readonly zoomIn$ = this.draw(SeatplanActions.zoomIn, () => {
    this.drawing.zoom('zoomIn');
  });

  readonly zoomOut$ = this.draw(SeatplanActions.zoomOut, () => {
    this.drawing.zoom('zoomOut');
  });

  readonly resetZoom$ = this.draw(SeatplanActions.resetZoom, () => {
    this.drawing.resetZoom();
  });

  readonly removeAllClickListener$ = this.draw(SeatplanActions.removeAllClickListener, () => {
    this.drawing.close();
  });

  /**
   * The order matters. The click listeners are removed while the effects still run, because
   * removeAllClickListener$ does that work, and reset also ends sector requests still waiting in
   * loadSector. Last comes disableEffects, as it stops all effects here, this one included.
   */
  readonly closeSeatplanPage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SeatplanActions.closeSeatplanPage),
      mergeMap(() => [
        SeatplanActions.removeAllClickListener(),
        SeatplanActions.reset(),
        PerformanceReservationActions.fetchCancel(),
        SeatplanActions.disableErrorReporting(),
        SeatplanActions.disableEffects(),
      ]),
    ),
  );

  /**
   * These effects run only between `enableEffects` and `disableEffects`, so that nothing is left of a plan when another
   * one opens.
   */
  ngrxOnRunEffects(effects$: Observable<EffectNotification>): Observable<EffectNotification> {
    // A second enableEffects is ignored while the effects run. After disableEffects the next one
    // subscribes afresh, so nothing is remembered: fetchError$ and refreshSeatsAfterError$ ignore
    // failures until a new fetch has been seen.
    return this.actions$.pipe(
      ofType(SeatplanActions.enableEffects),
      exhaustMap(() => effects$.pipe(takeUntil(this.actions$.pipe(ofType(SeatplanActions.disableEffects))))),
    );
  }

  /** Changes the drawing, and nothing else. */
  private draw<Creator extends ActionCreator>(
    creator: Creator,
    change: (action: ReturnType<Creator>) => void,
  ) {
    // Without dispatch: false the effect would send the same action to the store again, receive it
    // again, and go on without end.
    return createEffect(() => this.actions$.pipe(ofType(creator), tap(change)), { dispatch: false });
  }

  /** Whether the plan is there already, or on its way. Another performance may have the same quotas. */
  private isOpen({ performanceId, packageId, quotaId }: SeatplanInitPayload): boolean {
    const plan = this.read(SeatplanSelectors.selectSeatplan);
    const isSame =
      plan.performanceId === performanceId && plan.packageId === packageId && plan.quotaId === quotaId;
    // A matching plan that is neither initialized nor being fetched counts as not open, so it can
    // be requested again. Two missing quotas count as equal; a plan open in quota 3 doesn't match
    // a request for quota 5.
    return isSame && (plan.initialized || plan.fetching);
  }

  private isReservedInQuota(performanceId: PerformanceId): boolean {
    const reservation = this.read(PerformanceReservationSelectors.selectSelected(performanceId));
    const quota = this.read(QuotaSelectors.selectSelectedQuota(performanceId));
    // Without a reservation there is nothing to restore. If neither side has a quota, undefined
    // equals undefined and the seats are restored; seats reserved in quota 4 stay off the plan
    // while quota 6 is selected.
    return !!reservation && reservation.quotaId === quota?.id;
  }

  /** True while a quota check runs, and from then on if it ends with another quota: the page then asks for that plan. */
  private awaitsQuota$({ performanceId, quotaId }: SeatplanQuery): Observable<boolean> {
    // Starts with false so that a plan loads at once when no check is running. Take a fetch for
    // quota 5: checkEligibility gives true and fetchSeatplanEffect$ drops the load; success with
    // quota 5 gives false and the load starts again; success with quota 8 stays true, so nothing
    // loads. The failed checks give false too, so the plan of the query is loaded after all.
    return this.actions$.pipe(
      ofType(
        QuotaActions.checkEligibility,
        QuotaActions.checkEligibilitySuccess,
        QuotaActions.checkEligibilityError,
        QuotaActions.checkEligibilityErrorNotLoggedIn,
        QuotaActions.checkEligibilityErrorMissingSubscription,
        QuotaActions.checkEligibilityErrorMissingRequiredSubscription,
      ),
      filter((check) => check.performanceId === performanceId),
      map(
        (check) =>
          check.type === QuotaActions.checkEligibility.type ||
          (check.type === QuotaActions.checkEligibilitySuccess.type && check.quotaId !== quotaId),
      ),
      startWith(false),
    );
  }
}
