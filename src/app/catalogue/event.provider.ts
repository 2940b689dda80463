/*
 * Fetches events and keeps the store informed of each step of a list request: started, succeeded
 * or failed. The public list methods differ only in whether a page replaces the list or adds to
 * it, and two private methods do the work, one for tiles and one for other events. Callers get the
 * page as an answer, while the getters read the current state of the store. Requests for package
 * items and single events bypass this and dispatch nothing here.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, skip, takeUntil, tap } from 'rxjs';
import type { EventId, EventItem, QueryItemId, QueryOptions, QueryResult } from '@app/core/records';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectRead } from '@app/store/inject-read';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { ContentProvider } from './content.provider';

/**
 * The event lists of content tiles, and the one list of other events behind a search. The events go to the store; a page
 * that could not be fetched answers null, where an empty one answers an empty list.
 */
@Injectable({ providedIn: 'root' })
export class EventProvider extends ContentProvider {
  private readonly store = inject<Store>(Store);
  private readonly read = injectRead();
  /** Ends requests that are on their way: their answers would bring back the events of the former region. */
  private readonly otherRegion$ = this.store.select(RegionsSelectors.selectSelectedRegionId).pipe(skip(1));

  fetchItems$(queryOptions: QueryOptions): Observable<EventItem[] | null> {
    return this.fetchPage$(queryOptions, true);
  }

  loadMore$(queryOptions: QueryOptions): Observable<EventItem[] | null> {
    return this.fetchPage$(queryOptions, false);
  }

  fetchOther$(queryOptions: QueryOptions): Observable<QueryResult<EventItem> | null> {
    return this.fetchOtherPage$(queryOptions, true);
  }

  loadMoreOther$(queryOptions: QueryOptions): Observable<EventItem[] | null> {
    return this.fetchOtherPage$(queryOptions, false).pipe(map((result) => result?.items ?? null));
  }

  clearOther(): void {
    this.store.dispatch(EventsActions.clearOther());
  }

  /**
   * Unlike the list methods, this lets an error through to the subscriber, who has to handle it.
   */
  fetchEventsForPackageItem$(queryOptions: QueryOptions): Observable<QueryResult<EventItem>> {
    return this.fetch$(queryOptions);
  }

  fetchEvent$(eventId: EventId | string, params: object): Observable<EventItem> {
    return this.get$(`/events/${eventId}`, params);
  }

  getEventItem(eventId: EventId): EventItem | undefined {
    return this.read(EventItemsSelectors.selectEventItem(eventId));
  }

  /**
   * False both for a tile the store has no entry for and for one whose list is empty.
   */
  hasEvents(queryItemId: QueryItemId): boolean {
    return !!this.read(QueryItemsSelectors.selectEventsByQueryItem(queryItemId))?.list.size;
  }

  /**
   * Counts a tile that has not been loaded as 0, so its next page begins at the start.
   */
  getLoadedItemsLength(queryItemId: QueryItemId): number {
    return this.read(QueryItemsSelectors.selectLoadedEventsForQueryItem(queryItemId)) ?? 0;
  }

  getOtherLoadedItemsLength(): number {
    return this.read(EventItemsSelectors.selectOtherEventsLoadedItems);
  }

  private fetchPage$(queryOptions: QueryOptions, isFirst: boolean): Observable<EventItem[] | null> {
    const { queryItemId: id, allPerformances = false } = queryOptions.queryData ?? {};
    // Gives NaN if the options carry no queryItemId, so callers must supply one for the page to
    // reach its tile.
    const queryItemId = Number(id);
    // Nothing happens before someone subscribes, and each subscription announces and sends a
    // request of its own. A change of region meanwhile completes the stream without any value,
    // neither a list nor null.
    return defer(() => {
      this.store.dispatch(EventsActions.fetchByQueryItemId({ queryItemId }));
      return this.fetch$(queryOptions);
    }).pipe(
      takeUntil(this.otherRegion$),
      tap((eventsResult) =>
        this.store.dispatch(
          EventsActions.fetchByQueryItemIdSuccess({
            queryItemId,
            eventsResult,
            performancesAsEvents: allPerformances,
            resetQueryItemEntitiesList: isFirst,
          }),
        ),
      ),
      map(({ items }) => items),
      catchError(() => {
        // Ends the fetching state in the store. The error becomes an ordinary null followed by
        // completion, so subscribers need no error handler.
        this.store.dispatch(EventsActions.fetchByQueryItemIdError({ queryItemId }));
        return of(null);
      }),
    );
  }

  /**
   * Answers the whole result, not just the items, since fetchOther$ hands it on with its counts.
   * With reset the page replaces the stored list; without it the page is added.
   */
  private fetchOtherPage$(
    queryOptions: QueryOptions,
    reset: boolean,
  ): Observable<QueryResult<EventItem> | null> {
    return defer(() => {
      this.store.dispatch(EventsActions.fetchOther());
      return this.fetch$(queryOptions);
    }).pipe(
      tap((eventsResult) => this.store.dispatch(EventsActions.fetchOtherSuccess({ eventsResult, reset }))),
      catchError(() => {
        this.store.dispatch(EventsActions.fetchOtherError());
        return of(null);
      }),
    );
  }
}
