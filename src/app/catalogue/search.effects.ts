/*
 * Connects search actions with the storage and with the report of an unsuccessful search.
 * Remembered searches are written one at a time in the order of their actions, and a failed write
 * is caught inside its own inner stream, so the effect lives on for the next.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, concatMap, EMPTY, filter, from, map } from 'rxjs';
import { SearchActions } from '@app/store/search/search.actions';
import { SearchSelectors } from '@app/store/search/search.selectors';
import { GlobalSearchProvider } from './global-search.provider';

@Injectable()
export class SearchEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly globalSearchProvider = inject(GlobalSearchProvider);

  /** When the storage is full, the search is forgotten at the next start. That needs no message. */
  readonly rememberSearch$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(SearchActions.rememberSearch),
        concatMap(() =>
          from(this.globalSearchProvider.persistPreviousSearches()).pipe(catchError(() => EMPTY)),
        ),
      ),
    { dispatch: false },
  );

  /**
   * The flag is read when the action arrives, after the reducers have handled it. If it is false,
   * nothing is dispatched.
   */
  readonly searchCancelled$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SearchActions.searchCancelled),
      concatLatestFrom(() => this.store.select(SearchSelectors.selectSearchSuccessful)),
      filter(([, searchSuccessful]) => searchSuccessful),
      map(() => SearchActions.searchUnsuccessful()),
    ),
  );
}
