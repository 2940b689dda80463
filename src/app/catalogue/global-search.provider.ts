/*
 * Sends a search term to the back end and reports progress and outcome as store actions, so
 * callers get no result back. It also writes the previous search terms from the store to storage.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, takeUntil } from 'rxjs';
import { Api, EMPTY_PAGE } from '@app/core/http/api';
import type { QueryResult, SearchResultItem } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { injectRead } from '@app/store/inject-read';
import { SearchActions } from '@app/store/search/search.actions';
import { SearchSelectors } from '@app/store/search/search.selectors';

/** Searches events, hosts and lists at once. */
@Injectable({ providedIn: 'root' })
export class GlobalSearchProvider {
  private readonly api = inject(Api);
  private readonly store = inject<Store>(Store);
  private readonly read = injectRead();
  private readonly storage = inject(StorageService);

  /** The results go to the store. Only the latest term gets any, and none does once the search is cleared. */
  globalSearch(searchTerm: string): void {
    this.store.dispatch(SearchActions.fetch({ searchTerm }));

    // `select` emits the current term at once, so the fetch action above has to reach the store
    // first. Otherwise an older term would still be there and end the request before it starts.
    // Searching "a" and then "ab" cancels a pending request for "a".
    const hasNewerTerm$ = this.store
      .select(SearchSelectors.selectSearchTerm)
      .pipe(filter((latest) => latest !== searchTerm));
    this.api
      .get<QueryResult<SearchResultItem>>('/queryitem/client/globalsearch', {
        params: { searchterm: searchTerm },
        withChannel: true,
        empty: EMPTY_PAGE,
      })
      .pipe(takeUntil(hasNewerTerm$))
      .subscribe({
        next: (results) => {
          this.store.dispatch(SearchActions.fetchSuccess({ results }));
          // An empty result is still a success; this second action comes on top of it.
          if (results.resultsCount === 0) this.store.dispatch(SearchActions.searchUnsuccessful());
        },
        error: () => this.store.dispatch(SearchActions.fetchError()),
      });
  }

  async persistPreviousSearches(): Promise<void> {
    // A snapshot of the terms at the time of the call.
    const searches = this.read(SearchSelectors.selectPreviousSearchTerm);
    await this.storage.set(StorageKey.KEY_SEARCH_RESULTS, JSON.stringify(searches));
  }
}
