import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Observable } from 'rxjs';
import { catchError, delayWhen, exhaustMap, map, mergeMap, of, switchMap, tap } from 'rxjs';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { forEachKey } from '@app/core/streams';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { showToast } from '@app/store/overlays/toast.actions';
import { RatingActions } from '@app/store/ratings/rating.actions';
import type { RatingProvider } from './rating.provider';

/** Ratings of events. One change of a kind goes out at a time, however often its button is tapped. */
@Injectable()
export class RatingEffects {
  private readonly actions$ = inject(Actions);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly ratingProvider$ = injectOnDemand(() =>
    import('./rating.provider').then(({ RatingProvider }) => RatingProvider),
  );

  /** After each change the list is fetched again, and an older one must not take the change back. */
  readonly fetch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RatingActions.fetch),
      forEachKey(
        ({ eventId }) => eventId,
        switchMap(({ eventId }) =>
          this.ratingProvider$.pipe(
            switchMap((provider) => provider.fetchRatings$(eventId)),
            map((ratingResponse) => RatingActions.fetchSuccess({ ratingResponse, eventId })),
            catchError(() => of(RatingActions.fetchError({ eventId }))),
          ),
        ),
      ),
    ),
  );

  readonly addRating$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RatingActions.addRating),
      exhaustMap(({ rating, eventId }) =>
        this.change$((provider) => provider.addRating$(rating)).pipe(
          map((stored) => RatingActions.addRatingSuccess({ rating: stored, eventId })),
          catchError(() => of(RatingActions.addRatingError())),
        ),
      ),
    ),
  );

  readonly editRating$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RatingActions.editRating),
      exhaustMap(({ rating }) =>
        this.change$((provider) => provider.editRating$(rating)).pipe(
          map((stored) => RatingActions.editRatingSuccess({ rating: stored })),
          catchError(() => of(RatingActions.editRatingError())),
        ),
      ),
    ),
  );

  readonly removeRating$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RatingActions.removeRating),
      exhaustMap(({ ratingId, eventId }) =>
        this.change$((provider) => provider.removeRating$(ratingId, eventId)).pipe(
          map(() => RatingActions.removeRatingSuccess({ ratingId, eventId })),
          catchError(() => of(RatingActions.removeRatingError())),
        ),
      ),
    ),
  );

  /** Without the removed one, the user may rate the event again. */
  readonly removeRatingSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RatingActions.removeRatingSuccess),
      mergeMap(({ eventId }) => [
        showToast('performance.rating.toast.removed', { duration: 2000 }),
        RatingActions.fetch({ eventId }),
      ]),
    ),
  );

  readonly removeRatingError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RatingActions.removeRatingError),
      map(() => showToast('performance.rating.toast.error', { duration: 2000 })),
    ),
  );

  /**
   * One change is sent at a time, so the loading overlay stays for whoever leaves the page, too. The answer is passed
   * on once the overlay has gone: if it closed together with a modal, Ionic would keep the page below hidden from
   * screen readers.
   */
  private change$<Answer>(call: (provider: RatingProvider) => Observable<Answer>): Observable<Answer> {
    void this.loadingProvider.present({}, this);
    return this.ratingProvider$.pipe(
      switchMap(call),
      tap({ error: () => void this.loadingProvider.dismiss(this) }),
      delayWhen(() => this.loadingProvider.dismiss(this)),
    );
  }
}
