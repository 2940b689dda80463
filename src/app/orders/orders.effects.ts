import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, map, of, switchMap, tap } from 'rxjs';
import { AuthActions } from '@app/store/auth/auth.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { OrderProvider } from './order.provider';

@Injectable()
export class OrdersEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly orderProvider = inject(OrderProvider);

  /** A newer request wins: the running one may still be asking for another user. */
  readonly fetchCurrent$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OrdersActions.fetchCurrent),
      concatLatestFrom(() => this.store.select(OrdersSelectors.selectCurrent)),
      switchMap(([, { offset, limit }]) =>
        this.orderProvider.fetchOrderList$({ archive: false, offset, limit }).pipe(
          map((result) => OrdersActions.fetchCurrentSuccess({ result })),
          catchError(() => of(OrdersActions.fetchCurrentError())),
        ),
      ),
    ),
  );

  readonly fetchCurrentSuccess$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(OrdersActions.fetchCurrentSuccess),
        concatLatestFrom(() => this.store.select(OrdersSelectors.selectOrders(false))),
        tap(([, orderItems]) => void this.orderProvider.writeOrderListToStorage({ orderItems })),
      ),
    { dispatch: false },
  );

  readonly authChange$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.resetAfterAuth),
        tap(() => void this.orderProvider.removeOrderListsFromStorage()),
      ),
    { dispatch: false },
  );
}
