/*
 * Answers two kinds of package request from the store by calling PackageProvider and dispatching a
 * success or an error action with the outcome. mergeMap lets requests run side by side, so a later
 * one doesn't cancel an earlier one. catchError sits inside the inner stream: a failure ends that
 * one request, and the effect keeps listening.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, mergeMap, of, switchMap } from 'rxjs';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { PackageActions } from '@app/store/package/package.actions';

/** Loads what event pages want to know of packages. */
@Injectable()
export class PackageEffects {
  private readonly actions$ = inject(Actions);
  private readonly packageProvider$ = injectOnDemand(() =>
    import('./package.provider').then(({ PackageProvider }) => PackageProvider),
  );

  readonly fetchPerformancesForPackage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PackageActions.fetchPerformanceForPackage),
      mergeMap(({ packageId, eventId, queryData }) => {
        // Taken from the request because both answers carry it, the error included. A null
        // eventItem still counts as success; only a failing stream leads to the error action.
        const { performanceId } = queryData;
        return this.packageProvider$.pipe(
          switchMap((provider) =>
            provider.fetchRelevantPerformancesForPackage$(packageId, eventId, queryData),
          ),
          map((eventItem) => PackageActions.fetchPerformanceForPackageSuccess({ eventItem, performanceId })),
          catchError(() =>
            of(PackageActions.fetchPerformanceForPackageError({ packageId, eventId, performanceId })),
          ),
        );
      }),
    ),
  );

  readonly fetchPackagesForEvent$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PackageActions.fetchPackagesForEvent),
      mergeMap(({ eventId }) =>
        this.packageProvider$.pipe(
          switchMap((provider) => provider.fetchPackagesForEvent$(eventId)),
          map((packages) => PackageActions.fetchPackagesForEventSuccess({ eventId, packages })),
          catchError(() => of(PackageActions.fetchPackagesForEventError())),
        ),
      ),
    ),
  );
}
