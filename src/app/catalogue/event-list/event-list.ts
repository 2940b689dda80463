/*
 * Gives three sources of events one common shape, so that a page can show and extend a list
 * without knowing the selectors and providers behind it. Each factory method binds store signals
 * for reading and provider calls for fetching. Data goes round through the store: a fetch asks the
 * back end, and the signals change as the store does. The answer of the fetch itself only tells
 * the caller how that page went.
 */
import type { Signal } from '@angular/core';
import { computed, inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Map } from 'immutable';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import type { EventItem, HostId, QueryItemId, QueryOptions } from '@app/core/records';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { EventForHostProvider } from '../event-for-host.provider';
import { EventProvider } from '../event.provider';

type Page = EventItem[] | null;

/** A list that the store keeps and the back end hands out page by page. A page that could not be had is null. */
export interface EventList {
  events: Signal<EventItem[]>;
  isFetching: Signal<boolean>;
  /** Of all pages, those to come included. Missing where the page shows no count. */
  totalCount?: Signal<number>;
  /** How many the store holds, which is where the next page begins. */
  loadedItems: () => number;
  fetchFirst$: (query: QueryOptions) => Observable<Page>;
  fetchNext$: (query: QueryOptions) => Observable<Page>;
}

/** The three kinds of lists that the event list page shows. */
@Injectable({ providedIn: 'root' })
export class EventLists {
  private readonly store = inject(Store);
  private readonly eventProvider = inject(EventProvider);
  private readonly eventForHostProvider = inject(EventForHostProvider);

  /**
   * The id, the dates and the performance mode are fixed into the selectors here, while both
   * fetches take their options anew. Options for another queryItemId would fill a list that this
   * object does not show.
   */
  ofQueryItem(queryItemId: QueryItemId, { queryData }: QueryOptions): EventList {
    const { allPerformances = false, dateFrom, dateTo } = queryData ?? {};
    // Undefined while the store has no entry for the tile, which the count below turns into 0.
    const pages = this.store.selectSignal(QueryItemsSelectors.selectEventsByQueryItem(queryItemId));
    return {
      events: this.selectList(
        EventItemsSelectors.selectEventsForQueryItem(
          queryItemId,
          allPerformances,
          dateFrom as string,
          dateTo as string,
        ),
      ),
      isFetching: this.store.selectSignal(QueryItemsSelectors.selectEventsFetching(queryItemId)),
      totalCount: computed(() => pages()?.totalCount ?? 0),
      loadedItems: () => this.eventProvider.getLoadedItemsLength(queryItemId),
      fetchFirst$: (options) => this.eventProvider.fetchItems$(options),
      fetchNext$: (options) => this.eventProvider.loadMore$(options),
    };
  }

  /**
   * Mind the order of the ids: the selectors take the host first, getLoadedItemsLength takes the
   * query item first.
   */
  ofHost(hostId: HostId, queryItemId: QueryItemId): EventList {
    return {
      events: this.selectList(EventItemsSelectors.selectEventsForHost(hostId, queryItemId)),
      isFetching: this.store.selectSignal(
        HostItemsSelectors.selectEventsForHostFetching(hostId, queryItemId),
      ),
      totalCount: this.store.selectSignal(
        EventItemsSelectors.selectHostEventsTotalCount(hostId, queryItemId),
      ),
      loadedItems: () => this.eventForHostProvider.getLoadedItemsLength(queryItemId, hostId),
      fetchFirst$: (options) => this.eventForHostProvider.fetchItems$(options),
      fetchNext$: (options) => this.eventForHostProvider.loadMore$(options),
    };
  }

  /**
   * Sets no totalCount, so a caller must cope without it. fetchOther$ answers a whole query
   * result, cut down here to its items; a null for a failed page stays null and does not become an
   * empty list.
   */
  ofSearchResult(): EventList {
    return {
      events: this.selectList(EventItemsSelectors.selectOtherEvents),
      isFetching: this.store.selectSignal(EventItemsSelectors.selectOtherFetching),
      loadedItems: () => this.eventProvider.getOtherLoadedItemsLength(),
      fetchFirst$: (options) =>
        this.eventProvider.fetchOther$(options).pipe(map((result) => result?.items ?? null)),
      fetchNext$: (options) => this.eventProvider.loadMoreOther$(options),
    };
  }

  /**
   * Drops entries without an event and keeps the order of the map: 3, undefined, 1 becomes an
   * array of two. Being computed, the array is the same object until the selected map changes.
   */
  private selectList(selector: (state: object) => Map<unknown, EventItem | undefined>): Signal<EventItem[]> {
    const events = this.store.selectSignal(selector);
    return computed(() => [...events().values()].filter((event) => event !== undefined));
  }
}
