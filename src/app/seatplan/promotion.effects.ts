/*
 * Turns each request for promotions into one call to the provider and passes the answer on to the
 * event in a success action. The catchError sits inside the inner stream: a failed request ends
 * just that one, and later fetch actions are still served.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, EMPTY, map, mergeMap, switchMap } from 'rxjs';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { PromotionActions } from '@app/store/prices/promotion.actions';

@Injectable()
export class PromotionEffects {
  private readonly actions$ = inject(Actions);
  /**
   * The import is dynamic, so loading these effects doesn't pull in the provider with them.
   */
  private readonly promotionProvider$ = injectOnDemand(
    async () => (await import('./promotion.provider')).PromotionProvider,
  );

  /** Answers add up, so they may come in any order. Without one the event keeps the promotions that it has. */
  readonly fetch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PromotionActions.fetch),
      mergeMap(({ eventId, performanceId, promotionIds }) =>
        this.promotionProvider$.pipe(
          switchMap((provider) => provider.fetchPromotions$({ performanceId, promotionIds })),
          map((performancePromotion) =>
            EventsActions.fetchPerformancePromotionSuccess({ eventId, performancePromotion }),
          ),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
}
