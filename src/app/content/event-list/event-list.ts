import type { Signal } from '@angular/core';
import { computed, inject, Injectable, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Map } from 'immutable';
import type { Observable } from 'rxjs';
import { finalize, map, tap } from 'rxjs';
import { EventForHostProvider } from '@app/catalogue/event-for-host.provider';
import { EventProvider } from '@app/catalogue/event.provider';
import type { EventItem, HostId, QueryItemId, QueryOptions } from '@app/core/records';
import { emptyPagedList, uniqueBy } from '@app/core/records';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { selectEventListOfHost } from '@app/store/host-items/host-items.selectors';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';

type Page = EventItem[] | null;

/** A list that the back end hands out page by page. A page that could not be had is null. */
export interface EventList {
  events: Signal<EventItem[]>;
  isFetching: Signal<boolean>;
  /** Where the next page begins. */
  loadedItems: Signal<number>;
  /** How many entries all pages have, those to come included. */
  totalCount: Signal<number>;
  /** The store forgets lists of content tiles when they may have changed, as with another region. */
  isForgotten?: Signal<boolean>;
  fetchFirst$: (query: QueryOptions) => Observable<Page>;
  fetchNext$: (query: QueryOptions) => Observable<Page>;
}

/** The three kinds of lists that the event list page shows. */
@Injectable({ providedIn: 'root' })
export class EventLists {
  private readonly store = inject(Store);
  private readonly eventProvider = inject(EventProvider);
  private readonly eventForHostProvider = inject(EventForHostProvider);

  ofQueryItem(queryItemId: QueryItemId, { queryData }: QueryOptions): EventList {
    const { allPerformances = false, dateFrom, dateTo } = queryData ?? {};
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
      ...stateOf(computed(() => pages() ?? emptyPagedList)),
      // The tile's row asks for the first page again with every refresh, and the store counts each answer.
      loadedItems: computed(() => Math.min(pages()?.loadedItems ?? 0, pages()?.list.size ?? 0)),
      isForgotten: computed(() => !pages()),
      fetchFirst$: (options) => this.eventProvider.fetchItems$(options),
      fetchNext$: (options) => this.eventProvider.loadMore$(options),
    };
  }

  ofHost(hostId: HostId, queryItemId: QueryItemId): EventList {
    return {
      events: this.selectList(EventItemsSelectors.selectEventsForHost(hostId, queryItemId)),
      ...stateOf(this.store.selectSignal(selectEventListOfHost(hostId, queryItemId))),
      fetchFirst$: (options) => this.eventForHostProvider.fetchItems$(options),
      fetchNext$: (options) => this.eventForHostProvider.loadMore$(options),
    };
  }

  /** The store has only one such list, but every tab can show one. So each page keeps its own. */
  ofSearchResult(): EventList {
    const events = signal<EventItem[]>([]);
    const isFetching = signal(false);
    const loadedItems = signal(0);
    const totalCount = signal(0);
    const whileFetching = <T>(answer$: Observable<T>) => {
      isFetching.set(true);
      return answer$.pipe(finalize(() => isFetching.set(false)));
    };
    return {
      events,
      isFetching,
      loadedItems,
      totalCount,
      fetchFirst$: (options) =>
        whileFetching(this.eventProvider.fetchOther$(options)).pipe(
          tap((result) => {
            if (!result) return;
            events.set(result.items);
            loadedItems.set(result.items.length);
            totalCount.set(result.totalCount);
          }),
          map((result) => result?.items ?? null),
        ),
      fetchNext$: (options) =>
        whileFetching(this.eventProvider.loadMoreOther$(options)).pipe(
          tap((items) => {
            if (!items) return;
            // The programme may have moved on between two pages, and with it their entries.
            events.update((known) => uniqueBy([...known, ...items], 'id'));
            loadedItems.update((count) => count + items.length);
          }),
        ),
    };
  }

  private selectList(selector: (state: object) => Map<unknown, EventItem | undefined>): Signal<EventItem[]> {
    const events = this.store.selectSignal(selector);
    return computed(() => [...events().values()].filter((event) => event !== undefined));
  }
}

function stateOf(pages: Signal<{ fetching: boolean; loadedItems: number; totalCount: number }>) {
  return {
    isFetching: computed(() => pages().fetching),
    loadedItems: computed(() => pages().loadedItems),
    totalCount: computed(() => pages().totalCount),
  };
}
