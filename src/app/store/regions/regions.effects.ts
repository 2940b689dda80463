/*
 * Turns wishes for a region into accepted changes and passes these on to storage and the back end.
 * A set action is checked against the regions on offer, and only a real change becomes
 * hasBeenChanged, which the reducer and the storing effect act on. A choice made before the user
 * is initialized is also held until loginSuccess and then set again, over the account's region.
 * The regions on offer are stored after each session answer.
 */
import { ErrorHandler, inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, from, map, merge, mergeMap, switchMap, take, tap } from 'rxjs';
import { RegionService } from '@app/core/session/region.service';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { AuthActions } from '../auth/auth.actions';
import { AuthSelectors } from '../auth/auth.selectors';
import { DeepLinkActions } from '../deep-link/deep-link.actions';
import { RegionActions } from './region.actions';
import { RegionsSelectors } from './regions.selectors';

@Injectable()
export class RegionEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly storage = inject(StorageService);
  private readonly regionService = inject(RegionService);
  private readonly errorHandler = inject(ErrorHandler);
  /**
   * Read at the moment of a choice. Once it is true, choices are no longer held, so a later
   * sign-in isn't overridden by them.
   */
  private readonly userInitialized = this.store.selectSignal(AuthSelectors.selectUserInitialized);

  /**
   * Only a region that is on offer and not yet selected counts as a change. A link may name one before the first session
   * has told which there are.
   */
  readonly setSelectedRegion$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RegionActions.set),
      switchMap((choice) =>
        this.store.select(RegionsSelectors.selectRegionState).pipe(
          filter(({ availableRegions }) => availableRegions.length > 0),
          take(1),
          map((state) => ({ ...choice, ...state })),
        ),
      ),
      mergeMap(({ regionId, userChangedRegion, selectedRegion, availableRegions }) => {
        // With 1 selected and 1 and 3 on offer, a wish for 3 passes, while 1 and 99 end here
        // without an action.
        const region = availableRegions.find(({ id }) => id === regionId);
        return region && region.id !== selectedRegion?.id
          ? [RegionActions.hasBeenChanged({ selectedRegion: region, userChangedRegion })]
          : EMPTY;
      }),
    ),
  );

  /**
   * What a link names, or the user chooses, before the first session is there, is newer than the region of the account, which
   * comes with the session.
   */
  readonly keepNewerRegion$ = createEffect(() =>
    merge(
      this.actions$.pipe(
        ofType(DeepLinkActions.performDeepLinkDataActions),
        filter(({ deepLinkData }) => !!deepLinkData.region),
        map(({ deepLinkData }) => Number(deepLinkData.region)),
      ),
      this.actions$.pipe(
        ofType(RegionActions.set),
        filter(({ userChangedRegion }) => userChangedRegion),
        map(({ regionId }) => regionId),
      ),
    ).pipe(
      filter(() => !this.userInitialized()),
      switchMap((regionId) =>
        this.actions$.pipe(
          ofType(AuthActions.loginSuccess),
          take(1),
          map(() => RegionActions.set({ regionId, userChangedRegion: false })),
        ),
      ),
    ),
  );

  /** Every change is stored; of two in quick succession the back end hears only the last. */
  readonly hasBeenChanged$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(RegionActions.hasBeenChanged),
        switchMap(({ selectedRegion }) => {
          // Writing starts at once and isn't undone when a newer change takes over. A failed write
          // is reported and then counts as finished, so it can't keep the back end from being
          // told.
          const stored = this.storage
            .set(StorageKey.KEY_SELECTED_REGION, JSON.stringify(selectedRegion))
            .catch((error: unknown) => this.errorHandler.handleError(error));
          // The service gets the pending write along with the id. An error is caught inside the
          // switchMap, because outside it would end the effect's stream and later changes would go
          // unheard.
          return this.regionService.updateRegion$(selectedRegion.id, from(stored)).pipe(
            take(1),
            catchError(() => EMPTY),
          );
        }),
      ),
    { dispatch: false },
  );

  /**
   * The reducer has already run when an effect sees the action, so this stores the list it settled
   * on, not the raw lists of the answer.
   */
  readonly setAvailableRegions$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.requestCookiesSuccess),
        concatLatestFrom(() => this.store.select(RegionsSelectors.selectAvailableRegions)),
        tap(([, availableRegions]) => {
          void this.storage.set(StorageKey.KEY_AVAILABLE_REGIONS, JSON.stringify(availableRegions));
        }),
      ),
    { dispatch: false },
  );
}
