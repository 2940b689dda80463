/*
 * Runs the search provider, the effects and the store together, with only the HTTP back end and
 * the storage replaced. Tests start a search or dispatch an action, answer the captured request by
 * hand, and then read the outcome through selectors. Flushing an answer updates the store at once,
 * so only the write to storage has to be waited for.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { SearchResultItem } from '@app/core/records';
import { StorageService } from '@app/core/storage/storage.service';
import { SearchActions } from '@app/store/search/search.actions';
import { SearchSelectors } from '@app/store/search/search.selectors';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { GlobalSearchProvider } from './global-search.provider';
import { SearchEffects } from './search.effects';

const result = (id: number): SearchResultItem => ({ id, subLabels: [`Treffer ${id}`], appRoute: 'events' });

describe('the search', () => {
  const storage = { set: vi.fn<(key: string, value: string) => Promise<void>>() };
  let store: Store;
  let backend: HttpTestingController;
  let search: GlobalSearchProvider;

  beforeEach(() => {
    // The mock is shared by all tests. Its recorded calls and queued failures must go before each
    // one, and the reset also takes away its answer, which is why a successful write is set again.
    storage.set.mockReset();
    storage.set.mockResolvedValue(undefined);
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [SearchEffects] }),
        { provide: StorageService, useValue: storage },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    search = TestBed.inject(GlobalSearchProvider);
  });

  // Reads the store afresh on each call, so it can be used before and after an answer.
  const found = () =>
    store
      .selectSignal(SearchSelectors.selectResults)()
      .map(({ id }) => id);
  const isFetching = () => store.selectSignal(SearchSelectors.isFetching)();
  const answer = (...items: SearchResultItem[]) => ({
    items,
    resultsCount: items.length,
    totalCount: items.length,
  });

  it('shows the results of the latest term, in whatever order the answers come', () => {
    search.globalSearch('tos');
    search.globalSearch('tosc+');
    // Cancelled requests are matched too, which is how the older one can still be examined.
    const [older, latest] = backend.match(() => true);
    // The plus must be encoded as %2B, since a bare plus in a query string is commonly read as a
    // space.
    expect(latest.request.urlWithParams).toBe(
      'https://api.example.test/rest/queryitem/client/globalsearch?searchterm=tosc%2B&salesChannelKey=lk',
    );

    // The second term cancels the first request, yet fetching stays true because the latest is
    // still open.
    expect([older.cancelled, isFetching()]).toEqual([true, true]);
    latest.flush(answer(result(1)));
    expect([found(), isFetching()]).toEqual([[1], false]);
  });

  it('stays empty once it is cleared', () => {
    search.globalSearch('tosca');
    store.dispatch(SearchActions.clearSearch());

    // Clearing has to cancel the open request as well, or its late answer would fill the list
    // again.
    expect(backend.expectOne(() => true).cancelled).toBe(true);
    expect(isFetching()).toBe(false);
  });

  it('keeps the results after a failure, and reports a search that finds nothing', () => {
    const types: string[] = [];
    search.globalSearch('tosca');
    backend.expectOne(() => true).flush(answer(result(1)));
    search.globalSearch('toscana');
    backend.expectOne(() => true).error(new ProgressEvent('offline'));
    expect([found(), isFetching()]).toEqual([[1], false]);

    search.globalSearch('toscan');
    // Subscribed only after the search has started, so the list records just what the answer sets
    // off: the success, then the report that nothing was found.
    TestBed.inject(Actions).subscribe(({ type }: Action) => types.push(type));
    backend.expectOne(() => true).flush(answer());
    expect(types).toEqual(['[Search] Fetch Success', '[Search] Unsuccessful']);
  });

  it('remembers the last 20 results that were opened, each once, also across restarts', () => {
    const remembered = () =>
      store
        .selectSignal(SearchSelectors.selectPreviousSearchTerm)()
        .map(({ id }) => id);
    // Only the first write fails. The later ones must still arrive, which proves that one failure
    // doesn't end the effect.
    storage.set.mockRejectedValueOnce(new Error('disk full'));

    for (let id = 1; id <= 21; id++) store.dispatch(SearchActions.rememberSearch({ searchItem: result(id) }));
    store.dispatch(SearchActions.rememberSearch({ searchItem: result(2) }));

    // Results 1 to 21 are one too many, so 1 drops out and 2 to 21 remain. Opening 2 again moves
    // it to the end instead of adding it twice: 3 to 21 are 19 entries, and 2 makes 20.
    const latest = [...Array.from({ length: 19 }, (_, index) => index + 3), 2];
    expect(remembered().toArray()).toEqual(latest);
    // The writes run one after another and asynchronously, so the test waits until the last one
    // holds the final list.
    return waitUntil(() => {
      const [key, value] = storage.set.mock.lastCall ?? [];
      const stored = JSON.parse(value ?? '[]') as SearchResultItem[];
      return key === 'searchResults' && stored.at(-1)?.id === 2 && stored.length === 20;
    });
  });
});
