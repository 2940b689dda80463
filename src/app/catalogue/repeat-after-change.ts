import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import type { Observable } from 'rxjs';
import { renewOn } from '@app/core/streams';
import { AuthActions } from '@app/store/auth/auth.actions';
import { FavouritesActions } from '@app/store/favourites/favourites.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';

/**
 * An answer that is on its way when somebody signs in still speaks of the visitor. One that is on its way when a heart is
 * tapped, or a lottery entered or left, would take that back. So the back end is asked again.
 */
export function injectRepeatAfterChange(): <Answer>(call$: Observable<Answer>) => Observable<Answer> {
  const { selectFavourite, deselectFavourite } = FavouritesActions;
  const { createPreOrderSuccess, deletePreOrderSuccess } = PreOrdersActions;
  const change$ = inject(Actions).pipe(
    ofType(
      AuthActions.resetAfterAuth,
      selectFavourite,
      deselectFavourite,
      createPreOrderSuccess,
      deletePreOrderSuccess,
    ),
  );
  return (call$) => call$.pipe(renewOn(change$));
}
