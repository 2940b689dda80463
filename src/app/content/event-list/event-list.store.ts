import { computed, DestroyRef, effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import type { Observable, Subscription } from 'rxjs';
import { EMPTY, finalize, first, of, startWith, switchMap } from 'rxjs';
import { NetworkPort } from '@app/core/platform/network.port';
import type { EventFilter, HostId, QueryItem, QueryItemId } from '@app/core/records';
import { defaultEventListFilter } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { QueryItemProvider } from '../query-item.provider';
import type { EventList } from './event-list';
import { EventLists } from './event-list';

/** Whose events a page lists. Without the tile itself, it is found by its id. */
export interface EventListRequest {
  tile?: QueryItem;
  queryItemId?: QueryItemId;
  /** Only the events of this host. */
  hostId?: HostId;
  /** The tile stands for a search result. */
  fromSearch?: boolean;
}

type PageKind = 'first' | 'next';

interface EventListState {
  source: QueryItem | undefined;
  failedPage: PageKind | undefined;
  _request: EventListRequest;
  _list: EventList | undefined;
  /** The user has pulled or scrolled, and that gesture has a spinner of its own. */
  _isRefreshing: boolean;
  _isExhausted: boolean;
}

const initialState: EventListState = {
  source: undefined,
  failedPage: undefined,
  _request: {},
  _list: undefined,
  _isRefreshing: false,
  _isExhausted: false,
};

/** The events of one list page, and their loading page by page. */
export const EventListStore = signalStore(
  withState(initialState),
  withComputed(({ failedPage, _request, _list, _isRefreshing, _isExhausted }) => ({
    events: computed(() => _list()?.events() ?? []),
    /** A back end may count fewer than it lists, or not at all. */
    count: computed(() => {
      const list = _list();
      return list && !_request().fromSearch ? Math.max(list.totalCount() || 0, list.events().length) : 0;
    }),
    isLoading: computed(() => {
      const list = _list();
      if (!list) return !failedPage();
      return !!list.isForgotten?.() || (list.isFetching() && !_isRefreshing());
    }),
    canLoadMore: computed(() => {
      const list = _list();
      return (
        !!list && !failedPage() && !_isExhausted() && list.loadedItems() < (list.totalCount() ?? Infinity)
      );
    }),
  })),
  withMethods((store) => {
    const destroyRef = inject(DestroyRef);
    const actions$ = inject(Actions);
    const appStore = inject(Store);
    const read = injectRead();
    const navController = inject(NavController);
    /** A page that lies hidden in its tab opens its list again when the network is back. */
    const isStillHere = injectStillHere()();
    const queryItemProvider = inject(QueryItemProvider);
    const lists = inject(EventLists);
    const { backOnline$ } = inject(NetworkPort);

    /** Later pages keep the dates of the first, so that they follow it without a gap. */
    let eventFilter: EventFilter;
    let loading: Subscription | undefined;

    function setSource(tile: QueryItem): void {
      const { hostId } = store._request();
      const source = withListId(tile);
      const { queryItemId } = source.queryData;
      const list = hostId ? lists.ofHost(hostId, queryItemId) : lists.ofQueryItem(queryItemId, source);
      patchState(store, { source, _list: list });
    }

    function resetFilter(): void {
      const region = read(RegionsSelectors.selectSelectedRegionId);
      const regions = region === undefined ? [] : [region];
      eventFilter = { ...defaultEventListFilter(), regions, hostId: store._request().hostId };
    }

    function load(page: PageKind, done?: () => void): void {
      const list = store._list();
      if (!list || (page === 'next' && list.isFetching())) return done?.();

      if (page === 'first') resetFilter();
      else eventFilter = { ...eventFilter, offset: list.loadedItems() };
      const { queryData, queryUri } = store.source() ?? {};
      const query = { eventFilter, queryData, queryUri, defaultUri: '/events' };

      patchState(store, { failedPage: undefined, _isRefreshing: page === 'next' || !!done });
      loading = (page === 'first' ? list.fetchFirst$(query) : list.fetchNext$(query))
        .pipe(
          finalize(() => {
            patchState(store, { _isRefreshing: false });
            done?.();
          }),
        )
        .subscribe((items) =>
          patchState(store, { failedPage: items ? undefined : page, _isExhausted: items?.length === 0 }),
        );
    }

    function findTile$({ tile, queryItemId }: EventListRequest): Observable<QueryItem | null> {
      if (tile || !queryItemId) return of(tile ?? null);
      const known = read(QueryItemsSelectors.select(queryItemId));
      return known ? of(known) : queryItemProvider.fetchQueryItem$(queryItemId);
    }

    /**
     * The lists of tiles and hosts stay in the app's store, so a user who comes back finds them as they were, until one of
     * their evenings has begun: the back end then leaves it out, and the next page would begin too late. What had begun
     * before the app was started is still on, such as an exhibition.
     */
    function loadEvents(tile: QueryItem): void {
      setSource(tile);
      const events = store.events();
      const starts = events.map(({ selectedPerformance }) => Date.parse(selectedPerformance?.date ?? ''));
      const hasBegun = starts.some((start) => start > performance.timeOrigin && start < Date.now());
      if (!events.length || hasBegun) load('first');
      else resetFilter();
    }

    function loadOtherEvents(searchResult: QueryItem): void {
      patchState(store, { source: searchResult, _list: lists.ofSearchResult() });
      load('first');
    }

    effect(() => {
      if (store._list()?.isForgotten?.()) untracked(() => load('first'));
    });

    // The feed renews the lists of its tiles, as after a return to the app. The next page has to follow the new first one.
    actions$
      .pipe(ofType(EventsActions.fetchByQueryItemIdSuccess), takeUntilDestroyed())
      .subscribe(({ queryItemId, resetQueryItemEntitiesList }) => {
        const source = store.source();
        const isOwn = store._list()?.isForgotten && queryItemId === source?.queryData?.queryItemId;
        if (!isOwn || !resetQueryItemEntitiesList) return;
        setSource(read(QueryItemsSelectors.select(source.id)) ?? source);
        resetFilter();
        patchState(store, { failedPage: undefined, _isExhausted: false });
      });

    // The query of a tile names the region that the tile was fetched for, so another region needs the tile anew.
    actions$
      .pipe(
        ofType(QueryItemActions.resetToDefaultState),
        switchMap(() => {
          const tile = store._list()?.isForgotten && store.source();
          if (!tile) return EMPTY;
          // Without a network the region may have been changed all the same.
          return backOnline$.pipe(
            startWith(undefined),
            switchMap(() => queryItemProvider.fetchQueryItem$(tile.id)),
            first(Boolean),
          );
        }),
        takeUntilDestroyed(),
      )
      .subscribe((tile) => {
        loading?.unsubscribe();
        setSource(tile);
        load('first');
      });

    /** Waits for the session and its region. A tile that can't be had leads home whoever is still here. */
    function open(request: EventListRequest): void {
      patchState(store, { _request: request, failedPage: undefined });
      appStore
        .select(RegionsSelectors.selectSessionRegionId)
        .pipe(
          first((id) => id !== undefined),
          switchMap(() => findTile$(request)),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe((tile) => {
          if (!tile) {
            patchState(store, { failedPage: 'first' });
            if (!isStillHere()) return;
            if (request.queryItemId) appStore.dispatch(showToast('loading.failed-or-gone'));
            return void navController.navigateRoot('app/home');
          }
          // The query of a host or a search result is no tile that anybody has tapped.
          if (!request.hostId && !request.fromSearch) {
            appStore.dispatch(QueryItemActions.clicked({ queryItem: tile }));
          }
          if (request.fromSearch) loadOtherEvents(tile);
          else loadEvents(tile);
        });
    }

    return {
      open,
      /** `done` is called however the request ends. */
      refresh: (done: () => void) => load('first', done),
      loadMore: (done: () => void) => load('next', done),
      retry: () => (store._list() ? load(store.failedPage() ?? 'first') : open(store._request())),
    };
  }),
);

/** The app's store keeps a list under the id in its query, which is the tile's own unless it names another. */
function withListId(tile: QueryItem) {
  return { ...tile, queryData: { ...tile.queryData, queryItemId: tile.queryData?.queryItemId ?? tile.id } };
}
