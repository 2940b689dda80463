import type { Signal } from '@angular/core';
import { inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { combineLatest, filter, merge, Subject, switchMap, tap } from 'rxjs';
import type { QueryItem, QueryItemId } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { injectTimeToFetch$ } from './fetching';
import { QueryItemProvider } from './query-item.provider';

/** The tile that the calling page shows: at once where the store holds it, and fetched in any case. */
export function followQueryItem(queryItemId: Signal<QueryItemId>) {
  const queryItemProvider = inject(QueryItemProvider);
  const queryItems = inject(Store).selectSignal(QueryItemsSelectors.selectQueryItems);
  const state = signal<ContentState>('loading');
  const retry$ = new Subject<void>();

  combineLatest([toObservable(queryItemId).pipe(filter(Boolean)), merge(injectTimeToFetch$(), retry$)])
    .pipe(
      tap(() => state.set('loading')),
      switchMap(([id]) => queryItemProvider.fetchQueryItem$(id)),
      filter((queryItem) => !queryItem),
      takeUntilDestroyed(),
    )
    .subscribe(() => state.set('failed'));

  return {
    /** The page keeps the tile while the store has dropped it, as after a change of the region. */
    queryItem: linkedSignal<QueryItem | undefined, QueryItem | undefined>({
      source: () => queryItems().get(queryItemId()),
      computation: (stored, shown) =>
        stored ?? (shown?.value?.id === queryItemId() ? shown.value : undefined),
    }),
    /** Why there is no tile, as long as there is none. */
    state: state.asReadonly(),
    retry: () => retry$.next(),
  };
}
