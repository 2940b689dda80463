import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import type { Action, ActionCreator } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { filter, firstValueFrom, merge, of, switchMap } from 'rxjs';
import { NetworkPort } from '@app/core/platform/network.port';
import { filterNotNull } from '@app/core/streams';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';

/**
 * Emits when a page has to fetch its content: once there are a session and a region, for every other region, after the
 * store has dropped all tiles, and when the network is back.
 */
export function injectTimeToFetch$(): Observable<unknown> {
  const forgotten$ = inject(Actions).pipe(ofType(QueryItemActions.resetToDefaultState));
  const { backOnline$ } = inject(NetworkPort);
  return inject(Store)
    .select(RegionsSelectors.selectSessionRegionId)
    .pipe(
      filterNotNull(),
      switchMap((regionId) => merge(of(regionId), forgotten$, backOnline$)),
    );
}

/**
 * Dispatches a request for tiles and waits for one of its answers, for as long as a spinner should turn. The wait ends in
 * every case: also when the request is dropped with the tiles, or the page is gone. The list of another tile doesn't end
 * it.
 */
export function injectRequest(): (
  request: Action,
  ...answers: ActionCreator[]
) => Promise<Action | undefined> {
  const store = inject(Store);
  const actions$ = inject(Actions);
  const destroyRef = inject(DestroyRef);

  return (request, ...answers) => {
    const end$ = actions$.pipe(
      ofType(...answers, QueryItemActions.resetToDefaultState),
      filter((answer): answer is Action => [undefined, tileOf(request)].includes(tileOf(answer))),
      takeUntilDestroyed(destroyRef),
    );
    const end = firstValueFrom(end$, { defaultValue: undefined });
    store.dispatch(request);
    return end;
  };
}

const tileOf = (action: object) => ('queryItemId' in action ? action.queryItemId : undefined);
