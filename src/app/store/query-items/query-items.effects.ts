/*
 * Loads single query items and clears the query items' state after a change of user, subscription
 * or region. The reset waits until 100 ms have passed without another trigger, so a burst of them
 * leads to one reset, and the old state stays until then.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, debounceTime, map, mergeMap, of } from 'rxjs';
import { QueryItemProvider } from '@app/content/query-item.provider';
import { AuthActions } from '../auth/auth.actions';
import { RegionActions } from '../regions/region.actions';
import { SubscriptionActions } from '../subscriptions/subscription.actions';
import { QueryItemActions } from './query-item.actions';

@Injectable()
export class QueryItemEffects {
  private readonly actions$ = inject(Actions);
  private readonly queryItemProvider = inject(QueryItemProvider);

  /**
   * mergeMap lets several ids load side by side. The error is caught in the inner stream, so that
   * one failed request doesn't end the outer one for later requests.
   */
  readonly fetchById$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QueryItemActions.fetchById),
      mergeMap(({ queryItemId }) =>
        this.queryItemProvider.fetchById$(queryItemId).pipe(
          map((queryItem) => QueryItemActions.fetchByIdSuccess({ queryItem })),
          catchError(() => of(QueryItemActions.fetchByIdError())),
        ),
      ),
    ),
  );

  /** Tiles and their lists belong to one region and one user. */
  readonly resetTriggers$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.resetAfterAuth, SubscriptionActions.resetAfterSuccess, RegionActions.hasBeenChanged),
      debounceTime(100),
      map(() => QueryItemActions.resetToDefaultState()),
    ),
  );
}
