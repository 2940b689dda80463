/*
 * Turns host actions into requests and the answers into success or error actions.
 * `getOrFetchSingle$` sends no request itself; it decides from the store what is lacking and
 * dispatches the actions that the other two effects handle.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, map, mergeMap, of, switchMap } from 'rxjs';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { injectOnDemand } from '@app/store/inject-on-demand';

@Injectable()
export class HostsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  /**
   * The dynamic import keeps the provider out of this module's static dependencies.
   */
  private readonly hostProvider$ = injectOnDemand(async () => (await import('./host.provider')).HostProvider);

  /**
   * Each page brings the whole list so far, hence one `fetchSuccess` per page, each with `reset`.
   * `catchError` sits on the inner stream; on the outer one, a failure would complete the effect
   * and later actions would go unheard.
   */
  readonly fetchHosts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(HostsActions.fetch),
      mergeMap(({ queryOptions }) =>
        this.hostProvider$.pipe(
          switchMap((hostProvider) => hostProvider.fetchHosts$(queryOptions)),
          map(({ items }) =>
            HostsActions.fetchSuccess({
              hosts: items,
              reset: true,
              fetchOther: queryOptions?.fetchOther ?? false,
            }),
          ),
          catchError(() => of(HostsActions.fetchError())),
        ),
      ),
    ),
  );

  /**
   * `mergeMap` lets requests for several hosts run side by side; `switchMap` in its place would
   * drop the one before.
   */
  readonly fetchSingle$ = createEffect(() =>
    this.actions$.pipe(
      ofType(HostsActions.fetchSingle),
      mergeMap(({ hostId }) =>
        this.hostProvider$.pipe(
          switchMap((hostProvider) => hostProvider.fetchSingleEffect$(hostId)),
          map((host) => HostsActions.fetchSingleSucess({ host })),
          catchError(() => of(HostsActions.fetchSingleError())),
        ),
      ),
    ),
  );

  /**
   * The first request for one host also fetches the list of all, because others are usually needed soon. That list may leave
   * out what only the page of a host shows.
   */
  readonly getOrFetchSingle$ = createEffect(() =>
    this.actions$.pipe(
      ofType(HostsActions.getOrFetchSingle),
      concatLatestFrom(({ hostId }) => [
        this.store.select(HostItemsSelectors.loaded),
        this.store.select(HostItemsSelectors.select(hostId)),
      ]),
      mergeMap(([{ hostId }, isListLoaded, host]) => {
        if (!isListLoaded) return [HostsActions.fetch({}), HostsActions.fetchSingle({ hostId })];
        // The description shows whether the details are there: a host known from a list without it
        // is fetched alone, a complete one yields no action.
        return host?.hostDetails?.description ? [] : [HostsActions.fetchSingle({ hostId })];
      }),
    ),
  );
}
