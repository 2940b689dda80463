/*
 * Turns a fetch action into a request for the open credits, and its outcome into a success or an
 * error action. The error is caught inside the outer switchMap: it ends only that one request,
 * whereas further out it would end the stream that listens for later fetches.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, of, switchMap } from 'rxjs';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { injectOnDemand } from '@app/store/inject-on-demand';

@Injectable()
export class CreditsEffects {
  private readonly actions$ = inject(Actions);
  /**
   * The dynamic import keeps the provider's code out of the bundle that holds this effect.
   */
  private readonly specialCodeProvider$ = injectOnDemand(
    async () => (await import('./special-code.provider')).SpecialCodeProvider,
  );

  /** A code may have been redeemed since an earlier request, whose answer then lacks the new credit. */
  readonly fetchOpenCredits$ = createEffect(() =>
    this.actions$.pipe(
      ofType(CreditsActions.fetch),
      switchMap(() =>
        this.specialCodeProvider$.pipe(
          switchMap((provider) => provider.fetchOpenCredits()),
          map((credits) => CreditsActions.fetchSuccess({ credits })),
          catchError((error: unknown) => of(CreditsActions.fetchError({ error }))),
        ),
      ),
    ),
  );
}
