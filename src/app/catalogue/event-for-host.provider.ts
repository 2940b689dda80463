/*
 * Loads the events of a host and keeps the store informed. The first fetch and later ones share
 * one path: announce the fetch, request it, then report the result or the error under the same
 * pair of host and list ids. The two synchronous readers look up the store by such a pair as well.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, tap } from 'rxjs';
import type { EventItem, HostId, QueryItemId, QueryOptions } from '@app/core/records';
import { EventsActions } from '@app/store/event-items/events.actions';
import { HostItemsSelectors, selectEventListOfHost } from '@app/store/host-items/host-items.selectors';
import { injectRead } from '@app/store/inject-read';
import { ContentProvider } from './content.provider';

/** The events of one host; each content tile on its page has a list of its own. */
@Injectable({ providedIn: 'root' })
export class EventForHostProvider extends ContentProvider {
  private readonly store = inject<Store>(Store);
  private readonly read = injectRead();

  fetchItems$(queryOptions: QueryOptions): Observable<EventItem[] | null> {
    return this.fetchPage$(queryOptions, true);
  }

  loadMore$(queryOptions: QueryOptions): Observable<EventItem[] | null> {
    return this.fetchPage$(queryOptions, false);
  }

  hasEvents(queryItemId: QueryItemId, hostId: HostId): boolean {
    return !!this.read(selectEventListOfHost(hostId, queryItemId))?.list.size;
  }

  getLoadedItemsLength(queryItemId: QueryItemId, hostId: HostId): number {
    // A list that the store has no count for gives 0.
    return this.read(HostItemsSelectors.selectEventsForHostLoadedItems(hostId, queryItemId)) ?? 0;
  }

  private fetchPage$(queryOptions: QueryOptions, reset: boolean): Observable<EventItem[] | null> {
    const list = {
      hostId: Number(queryOptions.eventFilter?.hostId),
      queryItemId: Number(queryOptions.queryData?.queryItemId),
    };
    // Waits for a subscriber, so that the fetch is announced when it starts, and again with each
    // new subscription.
    return defer(() => {
      this.store.dispatch(EventsActions.fetchEventsForHost(list));
      return this.fetch$(queryOptions);
    }).pipe(
      tap((eventsResult) =>
        this.store.dispatch(EventsActions.fetchEventsForHostSuccess({ ...list, eventsResult, reset })),
      ),
      map(({ items }) => items),
      catchError(() => {
        // The error ends here: callers get null and a completed stream. They can tell that from an
        // empty array, and need no error handler for it.
        this.store.dispatch(EventsActions.fetchEventsForHostError(list));
        return of(null);
      }),
    );
  }
}
