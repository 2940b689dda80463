import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { scan, takeWhile } from 'rxjs';
import type { Host, HostId, QueryOptions, QueryResult } from '@app/core/records';
import { defaultHostFilter, uniqueBy } from '@app/core/records';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { injectRead } from '@app/store/inject-read';
import { ContentProvider } from './content.provider';
import { fetchPages$ } from './fetch-pages';

const HOSTS_URI = '/hostscache';

@Injectable({ providedIn: 'root' })
export class HostProvider extends ContentProvider {
  private readonly store = inject<Store>(Store);
  private readonly read = injectRead();

  /**
   * A list that grows with each of its pages, until it is whole or as long as a tile wants it. Without options, all hosts of
   * the edition.
   */
  fetchHosts$(queryOptions: QueryOptions = { queryUri: HOSTS_URI }): Observable<QueryResult<Host>> {
    const { hostFilter = defaultHostFilter(), queryData } = queryOptions;
    const limit = Number(queryData?.['limit']) || Infinity;
    return fetchPages$(
      (offset) => this.fetch$<Host>({ ...queryOptions, hostFilter: { ...hostFilter, offset } }),
      ({ id }) => id,
    ).pipe(
      scan((list, page) => {
        const items = uniqueBy([...list.items, ...page.items], 'id').slice(0, limit);
        return { ...page, items, resultsCount: items.length };
      }),
      takeWhile(({ items }) => items.length < limit, true),
    );
  }

  /** The back end wants the whole filter of a host list here, too: its `hostId` is "null" beside the one in the path. */
  fetchSingleEffect$(hostId: HostId): Observable<Host> {
    return this.get$(`${HOSTS_URI}/${hostId}`, defaultHostFilter());
  }

  getHost$(hostId: HostId): Observable<Host | undefined> {
    return this.store.select(HostItemsSelectors.select(hostId));
  }

  getHost(hostId: HostId): Host | undefined {
    return this.read(HostItemsSelectors.select(hostId));
  }

  hasHosts(): boolean {
    return this.read(HostItemsSelectors.selectList).size > 0;
  }
}
