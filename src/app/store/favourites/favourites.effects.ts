/*
 * Turns each action that may change the wish list into a request for the customer's performance
 * alerts, whose success fills the favourites state. The request asks for a reset, so that the
 * answer can replace the held keys instead of joining them.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map } from 'rxjs';
import { AuthActions } from '../auth/auth.actions';
import { PerformanceAlertsActions } from '../performance-alert/performance-alerts.actions';
import { FavouritesActions } from './favourites.actions';

@Injectable()
export class FavouritesEffects {
  /**
   * Has to stand before the effect: createEffect calls its function at once, and that reads this
   * field.
   */
  private readonly actions$ = inject(Actions);

  /** Fetches the wish list anew, as the back end keeps its order and its counters. */
  readonly resetFavourites$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        FavouritesActions.selectFavourite,
        FavouritesActions.deselectFavourite,
        AuthActions.resetAfterAuth,
        PerformanceAlertsActions.setPerformanceAlertSuccess,
      ),
      map(() => PerformanceAlertsActions.fetchPerformanceAlertCustomer({ reset: true })),
    ),
  );
}
