import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import type { Action, ActionCreator } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { merge, of, switchMap } from 'rxjs';
import { NetworkPort } from '@app/core/platform/network.port';
import { filterNotNull } from '@app/core/streams';
import { injectAsk } from '@app/store/inject-ask';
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
 * Dispatches a request for tiles and waits for one of its answers, for as long as a spinner should turn. The wait also ends
 * when the request is dropped with the tiles. The list of another tile doesn't end it.
 */
export function injectRequest() {
  const ask = injectAsk();
  return <Creator extends ActionCreator>(request: Action, answers: readonly Creator[]) =>
    ask(request, [...answers, QueryItemActions.resetToDefaultState], (answer) =>
      [undefined, tileOf(request)].includes(tileOf(answer)),
    );
}

const tileOf = (action: object) => ('queryItemId' in action ? action.queryItemId : undefined);
