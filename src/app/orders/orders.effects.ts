import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  catchError,
  EMPTY,
  exhaustMap,
  filter,
  from,
  map,
  merge,
  mergeMap,
  of,
  switchMap,
  tap,
  throttleTime,
} from 'rxjs';
import type { OrderItem, QueryResult } from '@app/core/records';
import { OrderMemoryService } from '@app/payment/order-memory.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { injectRead } from '@app/store/inject-read';
import { endOf, startOf } from '@app/store/orders/order-times';
import { FIRST_PAGE, OrdersActions } from '@app/store/orders/orders.actions';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { OrderProvider } from './order.provider';

/** Pages ask for their list whenever they are entered. Within this time, only the first request is sent. */
const THROTTLE_MS = 5000;

@Injectable()
export class OrdersEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly orderMemory = inject(OrderMemoryService);
  private readonly orderProvider = inject(OrderProvider);
  private readonly router = inject(Router);
  private readonly interruptedOrder$ = injectOnDemand(
    async () => (await import('./interrupted-order.service')).InterruptedOrderService,
  );

  readonly fetchCurrentThrottled$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OrdersActions.fetchCurrentThrottled),
      throttleTime(THROTTLE_MS),
      map(({ offset, limit }) => OrdersActions.fetchCurrent({ offset, limit })),
    ),
  );

  readonly fetchArchiveThrottled$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OrdersActions.fetchArchiveThrottled),
      throttleTime(THROTTLE_MS),
      map(({ offset, limit }) => OrdersActions.fetchArchive({ offset, limit })),
    ),
  );

  /** A newer request for a list wins: two answers side by side would skip a page. */
  readonly fetchCurrent$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OrdersActions.fetchCurrent),
      switchMap(() => this.fetchPage$(false)),
      map((result) =>
        result ? OrdersActions.fetchCurrentSuccess({ result }) : OrdersActions.fetchCurrentError(),
      ),
    ),
  );

  readonly fetchArchive$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OrdersActions.fetchArchive),
      switchMap(() => this.fetchPage$(true)),
      map((result) =>
        result ? OrdersActions.fetchArchiveSuccess({ result }) : OrdersActions.fetchArchiveError(),
      ),
    ),
  );

  /** The archive can take an order out of the current list. */
  readonly keepOnDevice$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(OrdersActions.fetchCurrentSuccess, OrdersActions.fetchArchiveSuccess),
        concatLatestFrom(() => this.store.select(OrdersSelectors.selectOrders(false))),
        tap(([, orderItems]) => void this.orderProvider.writeOrderListToStorage({ orderItems })),
      ),
    { dispatch: false },
  );

  /** An evening that is over stays on the device until the archive lists it. */
  readonly settlePastOrders$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OrdersActions.fetchCurrentSuccess),
      concatLatestFrom(() => this.store.select(OrdersSelectors.selectOrders(false))),
      filter(([, orderItems]) => orderItems.some((orderItem) => endOf(orderItem) < Date.now())),
      map(() => OrdersActions.fetchArchiveThrottled(FIRST_PAGE)),
    ),
  );

  /** The app may have been closed while an order ran. Few starts follow such an order, and only they load the check. */
  readonly checkInterruptedOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OrdersActions.fetchCurrentSuccess),
      exhaustMap(() =>
        from(this.orderMemory.read()).pipe(
          filter(Boolean),
          switchMap(() => this.interruptedOrder$),
          switchMap((interruptedOrder) => interruptedOrder.checkForUnfinishedOrder()),
          mergeMap((steps) => steps),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  /** Some leave the payment while their order is open, or after its e-mail has failed. They are told how it ended. */
  readonly lookAfterPayment$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PaymentActions.clearPaymentInfo),
      switchMap(() => this.orderMemory.read()),
      filter(Boolean),
      map(() => OrdersActions.fetchCurrent(FIRST_PAGE)),
    ),
  );

  readonly tabChange$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OrdersActions.tabChanged),
      concatLatestFrom(() => this.store.select(AuthSelectors.selectInitialized)),
      filter(([, isInitialized]) => isInitialized),
      map(([{ isArchived }]) =>
        isArchived
          ? OrdersActions.fetchArchiveThrottled(FIRST_PAGE)
          : OrdersActions.fetchCurrentThrottled(FIRST_PAGE),
      ),
    ),
  );

  readonly authChange$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.resetAfterAuth),
        tap(() => void this.orderProvider.removeOrderListsFromStorage()),
      ),
    { dispatch: false },
  );

  /** Undefined when the call fails. */
  private fetchPage$(archive: boolean): Observable<QueryResult<OrderItem> | undefined> {
    const { offset, limit, orderList } = this.read(
      archive ? OrdersSelectors.selectArchive : OrdersSelectors.selectCurrent,
    );
    return this.orderProvider.fetchOrderList$({ archive, offset, limit }).pipe(
      catchError(() => of(undefined)),
      switchMap((result) =>
        !result || archive || offset || result.resultsCount < limit
          ? of(result)
          : merge(of(result), this.fetchMoved$(result, orderList)),
      ),
    );
  }

  /**
   * An evening that was put off may have left the first page, and would stay on top as it was. The ticket on the screen may
   * never have been on that page, though a message tells that it has changed. The page itself waits for none of them.
   */
  private fetchMoved$(page: QueryResult<OrderItem>, held: OrderItem[]): Observable<QueryResult<OrderItem>> {
    const end = startOf(page.items.at(-1) ?? {});
    // A link's page opens later, when the app has just started.
    const url = String(this.router.currentNavigation()?.extractedUrl ?? this.router.url);
    const onScreen = url.split(/[/?]/);
    const moved$ = held
      .filter(
        (order) => (startOf(order) < end && endOf(order) > Date.now()) || onScreen.includes(String(order.id)),
      )
      .filter(({ id }) => !page.items.some((item) => item.id === id))
      .map(({ id }) => this.orderProvider.fetchOrderItem$(id).pipe(catchError(() => EMPTY)));
    return merge(...moved$).pipe(map((order) => ({ ...page, items: [order], resultsCount: 0 })));
  }
}
