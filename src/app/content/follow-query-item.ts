import type { Signal } from '@angular/core';
import { inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { combineLatest, filter, switchMap } from 'rxjs';
import type { QueryItem, QueryItemId } from '@app/core/records';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { injectTimeToFetch$ } from './fetching';
import { QueryItemProvider } from './query-item.provider';

/** The tile that the calling page shows: at once where the store holds it, and fetched in any case. */
export function followQueryItem(queryItemId: Signal<QueryItemId>): Signal<QueryItem | undefined> {
  const queryItemProvider = inject(QueryItemProvider);
  const queryItems = inject(Store).selectSignal(QueryItemsSelectors.selectQueryItems);

  combineLatest([toObservable(queryItemId).pipe(filter(Boolean)), injectTimeToFetch$()])
    .pipe(
      switchMap(([id]) => queryItemProvider.fetchQueryItem$(id)),
      takeUntilDestroyed(),
    )
    .subscribe();

  // The page keeps the tile while the store has dropped it, as after a change of the region.
  return linkedSignal<QueryItem | undefined, QueryItem | undefined>({
    source: () => queryItems().get(queryItemId()),
    computation: (stored, shown) => stored ?? (shown?.value?.id === queryItemId() ? shown.value : undefined),
  });
}
