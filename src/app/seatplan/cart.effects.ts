import { ErrorHandler, inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import type { OperatorFunction } from 'rxjs';
import { catchError, EMPTY, mergeMap, of, shareReplay } from 'rxjs';
import { CartActions } from '@app/store/cart/cart.actions';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { showToast } from '@app/store/overlays/toast.actions';
import type { CartProvider } from './cart.provider';

/** Turns chosen seats into a reservation. */
@Injectable()
export class CartEffects {
  private readonly actions$ = inject(Actions);
  private readonly errorHandler = inject(ErrorHandler);
  /**
   * Once loaded, the service answers at once. So every action is handled in its turn, and sees the seats that the ones
   * before it have left, also when several taps have waited for the download.
   */
  private readonly cartProvider$ = injectOnDemand(() =>
    import('./cart.provider').then(({ CartProvider }) => CartProvider),
  ).pipe(shareReplay(1));

  /** Loads the service before the first seat is tapped. */
  readonly prepare$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(CartActions.setMaxTicketInCart),
        mergeMap(() => this.cartProvider$.pipe(catchError(() => EMPTY))),
      ),
    { dispatch: false },
  );

  readonly updateNumberOfTickets$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.updateNumberOfTickets),
      this.followBy((provider, action) => provider.updateNumberOfTickets(action)),
    ),
  );

  readonly addSeatplan$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.addFromSeatplan),
      this.followBy((provider, action) => provider.addFromSeatplan(action)),
    ),
  );

  readonly addBestseat$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.addFromBestseat),
      this.followBy((provider, action) => provider.addFromBestseat(action)),
    ),
  );

  readonly remove$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.remove),
      this.followBy((provider, action) => provider.remove(action)),
    ),
  );

  readonly update$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CartActions.update),
      this.followBy((provider, action) => provider.update(action)),
    ),
  );

  /** A tap that fails, as when the service can't be downloaded, shows a toast and leaves the next taps alone. */
  private followBy<A extends Action>(
    actionsAfter: (provider: CartProvider, action: A) => Action[],
  ): OperatorFunction<A, Action> {
    return mergeMap((action) =>
      this.cartProvider$.pipe(
        mergeMap((provider) => actionsAfter(provider, action)),
        catchError((error: unknown) => {
          this.errorHandler.handleError(error);
          return of(showToast('loading.failed'));
        }),
      ),
    );
  }
}
