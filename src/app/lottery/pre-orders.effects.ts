import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  asapScheduler,
  catchError,
  concatMap,
  exhaustMap,
  filter,
  from,
  map,
  mergeMap,
  observeOn,
  of,
  retry,
  switchMap,
  takeUntil,
  tap,
  throttleTime,
  throwError,
  timer,
} from 'rxjs';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { EventItem, LotteryCart } from '@app/core/records';
import { displayDateInZone, ErrorStatusLabel, hidesDates, toPlainText } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { DOUBLE_TAP_MS, forEachKey } from '@app/core/streams';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { noopAction } from '@app/store/init.actions';
import { injectRead } from '@app/store/inject-read';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { AutomaticPaymentService } from './automatic-payment.service';
import { PreOrderService } from './pre-order.service';
import { PushPromptService } from './push-prompt.service';

const actions = PreOrdersActions;

/** Starts with the first page of the lottery. */
@Injectable()
export class PreOrdersEffects {
  private readonly actions$ = inject(Actions);
  private readonly preOrderService = inject(PreOrderService);
  private readonly automaticPayment = inject(AutomaticPaymentService);
  private readonly pushPrompt = inject(PushPromptService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly routerService = inject(RouterService);
  private readonly read = injectRead();
  private readonly fetchEvent = injectFetchEvent();

  /** An answer from before an entry was left would bring it back, so it is dropped. A new list is then asked for. */
  private readonly deletions$ = this.actions$.pipe(ofType(actions.deletePreOrderSuccess));

  readonly init$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.initPreOrders),
      mergeMap(() =>
        this.preOrderService.fetchPreOrderList().pipe(
          map((preOrderListResponse) => actions.loadPreOrdersSuccess({ preOrderListResponse })),
          catchError((error: unknown) => of(actions.loadPreOrdersFailure({ error }))),
          takeUntil(this.deletions$),
        ),
      ),
    ),
  );

  readonly loadPreOrdersSuccess$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(actions.loadPreOrdersSuccess),
        tap(() =>
          this.preOrderService.setPreOrderTriggers({
            activeSuccessfulPreOrders: this.read(PreOrdersSelectors.getActiveSuccessfulPreOrders),
            activeUpcomingPreOrders: this.read(PreOrdersSelectors.getActiveUpcomingPreOrders),
          }),
        ),
      ),
    { dispatch: false },
  );

  /**
   * An entry whose call hangs doesn't hold up the others. A call that has got no answer in time isn't repeated: a winner
   * waits for it, and what is asked for next would wait behind it.
   */
  readonly fetchPreOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.fetchPreOrder),
      forEachKey(
        ({ id }) => id,
        concatMap(({ id }) => {
          const start = Date.now();
          return this.preOrderService.fetchPreOrderById(id).pipe(
            retry({
              count: 3,
              delay: (error: unknown) =>
                Date.now() - start < ANSWER_TIMEOUT_MS ? timer(2000) : throwError(() => error),
            }),
            map((preOrder) =>
              preOrder
                ? actions.fetchPreOrderSuccess({ preOrder })
                : actions.fetchPreOrderFailure({ id, error: 'ENTITYNOTFOUND' }),
            ),
            catchError((error: unknown) => of(actions.fetchPreOrderFailure({ id, error }))),
            takeUntil(this.deletions$.pipe(filter(({ preOrder }) => preOrder.id === id))),
          );
        }),
      ),
    ),
  );

  readonly createPreOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.createPreOrder),
      forEachKey(
        ({ preOrder }) => preOrder.performanceId,
        exhaustMap(({ preOrder }) =>
          this.preOrderService.create(preOrder).pipe(
            map((created) => {
              const { eventId, performanceId } = preOrder;
              // The answer is for that date, even if it doesn't name it.
              const event = created.event ?? this.eventOf(preOrder);
              return actions.createPreOrderSuccess({
                preOrder: { ...created, event, eventId, performanceId },
              });
            }),
            catchError((error: unknown) => of(actions.createPreOrderFailure({ preOrder, error }))),
          ),
        ),
      ),
    ),
  );

  /** Leads on to the entry, or tells of it in a toast if the user has gone to another page. */
  readonly createPreOrderSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.createPreOrderSuccess),
      // The event in the store still offers its lottery.
      tap(({ preOrder }) => this.fetchEvent(preOrder)),
      map(({ preOrder }) => {
        const { id, eventId, performanceId } = preOrder;
        if (!this.isOnPage('payment', eventId, performanceId)) {
          return showToast('lottery-confirmation.you-are-in', { header: this.titleOf(preOrder) });
        }
        // The entry doesn't depend on push messages, so a failure is ignored.
        this.pushPrompt.offer().catch(() => undefined);
        return RouterActions.navigate([`lottery/confirmation/${id}`], {
          queryParams: { eventId, performanceId, create: true },
        });
      }),
    ),
  );

  readonly createPreOrderFailure$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.createPreOrderFailure),
      forEachKey(({ preOrder }) => preOrder.performanceId, throttleTime(DOUBLE_TAP_MS)),
      mergeMap(({ preOrder, error }) => {
        const { eventId, performanceId } = preOrder;
        const event = this.read(EventItemsSelectors.selectEventItem(eventId));
        const isHere = this.isOnPage('payment', eventId, performanceId);
        // The entry may have been made although its answer got lost.
        this.fetchEvent(preOrder);
        const title = isHere ? undefined : this.titleOf(preOrder);
        return this.explain(error, isHere && event, actions.createPreOrder({ preOrder }), title);
      }),
    ),
  );

  readonly deleteOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.deletePreOrder),
      forEachKey(
        ({ preOrder }) => preOrder.id,
        exhaustMap(({ preOrder }) =>
          this.preOrderService.delete(preOrder.id).pipe(
            map(() => actions.deletePreOrderSuccess({ preOrder })),
            catchError((error: unknown) => of(actions.deletePreOrderFailure({ id: preOrder.id, error }))),
          ),
        ),
      ),
    ),
  );

  readonly deleteOrderSuccess$ = createEffect(() => this.deletions$.pipe(map(() => actions.initPreOrders())));

  readonly reserve$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.reserve),
      switchMap(({ preOrder }) =>
        this.preOrderService.reserve$(preOrder.performanceReservation).pipe(
          map((performanceReservationWrapper) =>
            actions.reserveSuccess({ preOrder, performanceReservationWrapper }),
          ),
          catchError((error: unknown) => of(actions.reserveFailure({ error }))),
        ),
      ),
    ),
  );

  readonly reserveSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.reserveSuccess),
      map(({ preOrder, performanceReservationWrapper }) =>
        actions.isBookable({ preOrder, performanceReservationWrapper }),
      ),
    ),
  );

  readonly reserveFailure$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(actions.reserveFailure),
        throttleTime(DOUBLE_TAP_MS),
        tap(({ error }) => void this.errorProvider.presentErrorAlert(error)),
      ),
    { dispatch: false },
  );

  readonly isBookable$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.isBookable),
      switchMap(({ preOrder, performanceReservationWrapper }) => {
        const performanceReservation = {
          ...preOrder.performanceReservation!,
          ...performanceReservationWrapper.selected,
        };
        const { performanceId = preOrder.performanceId, id: reservationId } = performanceReservation;
        return this.preOrderService.isBookable$({ performanceId: String(performanceId), reservationId }).pipe(
          map((paymentInfo) => {
            // The answer may name less of the entry than is known, and the payment asks for these seats again.
            const won = { ...preOrder, ...paymentInfo.preOrder, performanceReservation };
            const cart = { ...paymentInfo, preOrder: won };
            return actions.isBookableSuccess({ preOrder, paymentInfo: cart });
          }),
          catchError((error: unknown) =>
            of(actions.isBookableFailure({ preOrder, performanceReservationWrapper, error })),
          ),
        );
      }),
    ),
  );

  /** Leads on to the payment, unless the user has left the page of the seats meanwhile. */
  readonly isBookableSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.isBookableSuccess),
      filter(({ preOrder }) => this.isOnPage('cart', preOrder.id)),
      map(({ preOrder: { eventId, performanceId }, paymentInfo }) =>
        PaymentActions.isBookableSuccess({
          paymentInfo,
          navigation: { redirectUrl: ['payment', 'checkout', eventId, performanceId] },
        }),
      ),
    ),
  );

  readonly isBookableFailure$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.isBookableFailure),
      mergeMap(({ preOrder, performanceReservationWrapper, error }) => {
        const event = this.isOnPage('cart', preOrder.id) && preOrder.event;
        return this.explain(error, event, actions.isBookable({ preOrder, performanceReservationWrapper }));
      }),
    ),
  );

  readonly changeCreditCard$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.changeCreditCard),
      forEachKey(
        ({ performanceId }) => performanceId,
        exhaustMap((request) => this.talk$(this.automaticPayment.changeCard(request))),
      ),
      mergeMap((steps) => steps),
    ),
  );

  readonly handleAutomaticPayment$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.handleAutomaticPayment),
      forEachKey(
        ({ preOrder }) => preOrder.performanceId,
        exhaustMap((request) => this.talk$(this.automaticPayment.switchOn(request))),
      ),
      // A dialogue that begins anew would be ignored before this one has ended.
      observeOn(asapScheduler),
      mergeMap((steps) => steps),
    ),
  );

  readonly addAutoPayment$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.addAutoPayment),
      forEachKey(
        ({ preOrderId }) => preOrderId,
        exhaustMap(({ preOrderId, autoPaymentInfo }) =>
          this.whileLoading(this.preOrderService.addAutoPayment$(preOrderId, autoPaymentInfo)).pipe(
            map((preOrder) => actions.addAutoPaymentSuccess({ preOrder })),
            catchError((error: unknown) => of(actions.addAutoPaymentError({ preOrderId, error }))),
          ),
        ),
      ),
    ),
  );

  readonly removeAutoPayment$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.removeAutoPayment),
      forEachKey(
        ({ preOrderId }) => preOrderId,
        exhaustMap(({ preOrderId }) =>
          this.whileLoading(this.preOrderService.removeAutoPayment$(preOrderId)).pipe(
            map((preOrder) => actions.removeAutoPaymentSuccess({ preOrder })),
            catchError((error: unknown) => of(actions.removeAutoPaymentError({ preOrderId, error }))),
          ),
        ),
      ),
    ),
  );

  /** The change may have been made although its answer got lost, so the back end is asked how the entry stands. */
  readonly autoPaymentError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.addAutoPaymentError, actions.removeAutoPaymentError),
      tap(({ error }) => void this.errorProvider.presentErrorAlert(error)),
      map(({ preOrderId }) => actions.fetchPreOrder({ id: preOrderId })),
    ),
  );

  /** The user may have gone elsewhere before an answer came. */
  private isOnPage(...step: (string | number)[]): boolean {
    const { currentPath: path } = this.routerService;
    return path.endsWith(`/lottery/${step.join('/')}`);
  }

  /** Names the date in a message on another page, where another lottery may be under way. */
  private titleOf(preOrder: LotteryCart): string | undefined {
    const { basicEventInfo, selectedPerformance } = this.eventOf(preOrder) ?? {};
    if (!basicEventInfo || !selectedPerformance) return undefined;
    const { name, timeZoneId } = basicEventInfo;
    const title = toPlainText(name);
    if (hidesDates(basicEventInfo)) return title;
    return `${title}, ${displayDateInZone({ date: selectedPerformance.date, timeZoneId })}`;
  }

  private eventOf({ eventId, performanceId }: LotteryCart): EventItem | undefined {
    return this.read(EventItemsSelectors.selectEventAtDate(eventId, performanceId));
  }

  /**
   * Tells of a failure. If the organiser wants to know more about the customer, a form asks for it, and `continueAction` is
   * tried again. On another page, where `event` is false, there is no form.
   */
  private async explain(
    error: unknown,
    event: EventItem | false | undefined,
    continueAction: Action,
    title?: string,
  ): Promise<Action> {
    const { errorStatusLabel } = apiErrorOf(error);
    if (event && errorStatusLabel === ErrorStatusLabel.MISSING_REQUIRED_CUSTOMER_VALUES) {
      const { partnerId } = event.basicEventInfo;
      // Until the form is there. What would be changed on the page now wouldn't be in what is sent again.
      void this.loadingProvider.present();
      return ProfileActions.updateRequiredCustomerValues({ partnerId, continueAction });
    }
    await this.errorProvider.presentErrorAlert(error, undefined, title);
    return noopAction();
  }

  /** Whatever fails in a dialogue, the user gets the screen back. */
  private talk$(dialogue: Promise<Action[]>): Observable<Action[]> {
    return from(dialogue).pipe(
      catchError(() => {
        void this.loadingProvider.dismiss();
        return of([showToast('loading.failed')]);
      }),
    );
  }
}
