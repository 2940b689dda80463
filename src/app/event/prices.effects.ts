import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, concatMap, filter, map, of, switchMap, takeUntil } from 'rxjs';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { PricesActions } from '@app/store/prices/prices.actions';

@Injectable()
export class PricesEffects {
  private readonly actions$ = inject(Actions);
  private readonly pricesProvider$ = injectOnDemand(() =>
    import('./prices.provider').then(({ PricesProvider }) => PricesProvider),
  );

  /**
   * One after another, so that the lists of a performance add up in the order in which they were asked for. What is on
   * its way when they are cleared is dropped, as it may be meant for somebody who has signed in since.
   */
  readonly fetch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PricesActions.fetch),
      concatMap(({ performanceId, packageId, quotaId }) =>
        this.pricesProvider$.pipe(
          switchMap((provider) => provider.fetchPrices$({ performanceId, packageId, quotaId })),
          map(({ items }) => PricesActions.fetchSuccess({ performanceId, ticketpriceGroups: items })),
          catchError(() => of(PricesActions.fetchError({ performanceId }))),
          takeUntil(
            this.actions$.pipe(
              ofType(PricesActions.clear),
              filter((cleared) => cleared.performanceId === performanceId),
            ),
          ),
        ),
      ),
    ),
  );
}
