import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, filter, map, of, switchMap, takeUntil } from 'rxjs';
import { forEachKey } from '@app/core/streams';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { pricesKey } from '@app/store/prices/prices-query';
import { PricesActions } from '@app/store/prices/prices.actions';

@Injectable()
export class PricesEffects {
  private readonly actions$ = inject(Actions);
  private readonly pricesProvider$ = injectOnDemand(() =>
    import('./prices.provider').then(({ PricesProvider }) => PricesProvider),
  );

  /**
   * Only the latest answer for the same prices counts, as the one before may be meant for a visitor who has signed in
   * since. Other prices are fetched side by side.
   */
  readonly fetch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PricesActions.fetch),
      forEachKey(
        pricesKey,
        switchMap(({ performanceId, packageId, quotaId }) => {
          const query = { performanceId, packageId, quotaId };
          return this.pricesProvider$.pipe(
            switchMap((provider) => provider.fetchPrices$(query)),
            map(({ items }) => PricesActions.fetchSuccess({ ...query, ticketpriceGroups: items })),
            catchError(() => of(PricesActions.fetchError(query))),
            takeUntil(
              this.actions$.pipe(
                ofType(PricesActions.clear),
                filter((cleared) => pricesKey(cleared) === pricesKey(query)),
              ),
            ),
          );
        }),
      ),
    ),
  );
}
