import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { reduce } from 'rxjs';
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

  /** The whole list, unless a tile asks for a few hosts only. Without options, all hosts of the edition. */
  fetchHosts$(queryOptions: QueryOptions = { queryUri: HOSTS_URI }): Observable<QueryResult<Host>> {
    const { hostFilter = defaultHostFilter(), queryData } = queryOptions;
    if (queryData?.['limit']) return this.fetch$(queryOptions);
    return fetchPages$(
      (offset) => this.fetch$<Host>({ ...queryOptions, hostFilter: { ...hostFilter, offset } }),
      ({ id }) => id,
    ).pipe(
      reduce((list, page) => {
        const items = uniqueBy([...list.items, ...page.items], 'id');
        return { ...page, items, resultsCount: items.length };
      }),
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
