import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, takeUntil } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { buildHttpParams } from '@app/core/http/http-params';
import type { QueryResult, SearchResultItem } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { selectSnapshot } from '@app/core/streams';
import { SearchActions } from '@app/store/search/search.actions';
import { SearchSelectors } from '@app/store/search/search.selectors';

/** Searches events, hosts and lists at once. */
@Injectable({ providedIn: 'root' })
export class GlobalSearchProvider {
  private readonly http = inject(HttpClient);
  private readonly store = inject<Store>(Store);
  private readonly storage = inject(StorageService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** The results go to the store. Only the latest term gets any, and none does once the search is cleared. */
  globalSearch(searchTerm: string): void {
    this.store.dispatch(SearchActions.fetch({ searchTerm }));

    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    const hasNewerTerm$ = this.store
      .select(SearchSelectors.selectSearchTerm)
      .pipe(filter((latest) => latest !== searchTerm));
    this.http
      .get<QueryResult<SearchResultItem>>(`${BASE_API_URL}/queryitem/client/globalsearch`, {
        params: buildHttpParams({ searchterm: searchTerm, salesChannelKey: SALESCHANNEL }),
      })
      .pipe(takeUntil(hasNewerTerm$))
      .subscribe({
        next: (results) => {
          this.store.dispatch(SearchActions.fetchSuccess({ results }));
          if (results.resultsCount === 0) this.store.dispatch(SearchActions.searchUnsuccessful());
        },
        error: () => this.store.dispatch(SearchActions.fetchError()),
      });
  }

  async persistPreviousSearches(): Promise<void> {
    const searches = selectSnapshot(this.store.select(SearchSelectors.selectPreviousSearchTerm));
    await this.storage.set(StorageKey.KEY_SEARCH_RESULTS, JSON.stringify(searches));
  }
}
