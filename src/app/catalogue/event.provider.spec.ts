/*
 * Checks the event lists from request to store, with a fake back end and the real providers,
 * reducers and selectors. The first test changes a favourite or a pre-order during a request and
 * expects a fresh one. The others run the same steps over three kinds of lists, which a table of
 * factories brings into one shape. They cover how pages add up, how a first page starts over, and
 * how failure differs from emptiness.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import type { EventItem, PreOrder, QueryOptions } from '@app/core/records';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { FavouritesActions } from '@app/store/favourites/favourites.actions';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { provideTestApp } from '@testing/app';
import { EventForHostProvider } from './event-for-host.provider';
import { EventProvider } from './event.provider';

const TILE = 12;
const HOST = 7;
const options: QueryOptions = {
  eventFilter: { offset: 0, limit: 2, hostId: HOST },
  queryData: { queryItemId: TILE },
  defaultUri: '/events',
};

const eventItem = { id: 1 } as EventItem;
/**
 * Its eventId points to the event above, so both changes in the first test concern event 1.
 */
const preOrder = { id: 2, eventId: 1 } as PreOrder;

describe('event lists', () => {
  let backend: HttpTestingController;
  let store: Store;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideTestApp()],
    });
    backend = TestBed.inject(HttpTestingController);
    store = TestBed.inject<Store>(Store);
  });

  it.each([
    { what: 'a heart is tapped', change: FavouritesActions.selectFavourite({ eventItem }) },
    { what: 'a lottery is left', change: PreOrdersActions.deletePreOrderSuccess({ preOrder }) },
  ])('are fetched again when $what meanwhile', ({ change }) => {
    // Reads the event back from the store, not from the answer of the request.
    const isFavourite = () => TestBed.inject(EventProvider).getEventItem(1)?.favorised;
    TestBed.inject(EventProvider).fetchItems$(options).subscribe();
    // expectOne also takes the request off the list of open ones, so the next expectOne finds only
    // its successor.
    const early = backend.expectOne(() => true);
    store.dispatch(change);
    // An answer put together before the change could carry the old state of the event, so it must
    // not arrive any more.
    expect(early.cancelled).toBe(true);
    backend.expectOne(() => true).flush({ items: [{ id: 1, favorised: true }], totalCount: 1 });
    expect(isFavourite()).toBe(true);
  });

  // What the shared tests need of a list; the ids are already bound in, as the getters of the
  // providers take different ones.
  interface OpenList {
    first$: Observable<unknown>;
    next$: Observable<unknown>;
    loaded: () => number;
    hasEvents: () => boolean;
    isFetching: () => boolean;
    events: () => { keys: () => Iterable<unknown> };
  }

  // Factories and not finished objects, because the table is read while the tests are being
  // declared, before beforeEach has set up the TestBed.
  const lists: Record<string, () => OpenList> = {
    'a content tile': () => {
      const provider = TestBed.inject(EventProvider);
      return {
        first$: provider.fetchItems$(options),
        next$: provider.loadMore$(options),
        loaded: () => provider.getLoadedItemsLength(TILE),
        hasEvents: () => provider.hasEvents(TILE),
        isFetching: store.selectSignal(QueryItemsSelectors.selectEventsFetching(TILE)),
        events: store.selectSignal(EventItemsSelectors.selectEventsForQueryItem(TILE, false)),
      };
    },
    'a host': () => {
      const provider = TestBed.inject(EventForHostProvider);
      return {
        first$: provider.fetchItems$(options),
        next$: provider.loadMore$(options),
        loaded: () => provider.getLoadedItemsLength(TILE, HOST),
        hasEvents: () => provider.hasEvents(TILE, HOST),
        isFetching: store.selectSignal(HostItemsSelectors.selectEventsForHostFetching(HOST, TILE)),
        events: store.selectSignal(EventItemsSelectors.selectEventsForHost(HOST, TILE)),
      };
    },
    'a search result': () => {
      const provider = TestBed.inject(EventProvider);
      return {
        first$: provider.fetchOther$(options),
        next$: provider.loadMoreOther$(options),
        loaded: () => provider.getOtherLoadedItemsLength(),
        hasEvents: () => provider.getOtherLoadedItemsLength() > 0,
        isFetching: store.selectSignal(EventItemsSelectors.selectOtherFetching),
        events: store.selectSignal(EventItemsSelectors.selectOtherEvents),
      };
    },
  };

  // Answers the one open request with an event for each id; event 3 gets the performance id '31'.
  // It throws if no request is open, or more than one.
  const answer = (...ids: number[]) => {
    const items = ids.map((id) => ({ id, selectedPerformance: { id: `${id}1` } }) as EventItem);
    backend.expectOne(() => true).flush({ items, resultsCount: ids.length, totalCount: 9 });
  };

  it.each(Object.entries(lists))('of %s grow page by page and begin anew with the first', (_, open) => {
    const { first$, next$, loaded, hasEvents, isFetching, events } = open();
    expect(hasEvents()).toBe(false);

    first$.subscribe();
    // True at once, since subscribing dispatches the fetching action before the request is
    // answered.
    expect(isFetching()).toBe(true);
    answer(3, 1);
    next$.subscribe();
    answer(1, 2);

    // Event 1 comes in both pages but is listed once, at the place where it first appeared.
    expect([...events().keys()]).toEqual([3, 1, 2]);
    // The loaded number counts what was delivered, not distinct events: 2 + 2 = 4 for a list of
    // three. Counting the list instead would make the next page begin too early.
    expect([loaded(), hasEvents(), isFetching()]).toEqual([4, true, false]);

    // The same observable is subscribed to a second time and must send a new request.
    first$.subscribe();
    answer(5);

    expect([...events().keys()]).toEqual([5]);
    // The first page resets the count along with the list, from 4 to 1.
    expect(loaded()).toBe(1);
  });

  it.each(Object.entries(lists))('of %s tell a failed page from an empty one', (_, open) => {
    const { first$, next$, loaded, isFetching } = open();
    const pages: unknown[] = [];
    first$.subscribe();
    answer(1);

    next$.subscribe((page) => pages.push(page));
    backend.expectOne(() => true).error(new ProgressEvent('offline'));
    // Another subscription is all a retry takes after the failed page.
    next$.subscribe((page) => pages.push(page));
    answer();

    expect(pages).toEqual([null, []]);
    // Neither the failed nor the empty page changes the count of 1, and both end the fetching
    // state.
    expect([loaded(), isFetching()]).toEqual([1, false]);
  });
});
