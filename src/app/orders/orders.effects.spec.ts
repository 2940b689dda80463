/*
 * Runs the orders effects with a real store, a mocked HTTP back end and a mocked device storage. A
 * test dispatches an action, answers the expected request and then reads both lists through the
 * selectors. Each test starts at noon on 1 June 2025 with order 2, of the evening of 2 June,
 * already held on the device. After each one the back end is verified, so a request nobody
 * expected fails the test.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Navigation } from '@angular/router';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { OrderItem, PreOrder } from '@app/core/records';
import { StorageService } from '@app/core/storage/storage.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { initAction } from '@app/store/init.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { provideTestApp } from '@testing/app';
import { OrdersEffects } from './orders.effects';

const NOW = Date.parse('2025-06-01T12:00:00+02:00');

/**
 * Day and month are padded with a fixed zero and must stay between 1 and 9.
 */
const order = (id: number, day: number, month = 6) =>
  ({
    id,
    eventItem: { selectedPerformance: { date: `2025-0${month}-0${day}T19:30:00+02:00` } },
  }) as OrderItem;
/**
 * The number of results is what the paging counts: fewer than the limit means the last page.
 */
const page = (...items: OrderItem[]) => ({ items, resultsCount: items.length });

describe("the customer's orders", () => {
  // By default get resolves to undefined, so no order is remembered from a payment.
  const storage = {
    get: vi.fn<() => Promise<unknown>>(() => Promise.resolve()),
    set: vi.fn(() => Promise.resolve()),
    remove: vi.fn(() => Promise.resolve()),
  };
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    // The storage mocks are shared by the tests. This clears their calls but keeps what they
    // return.
    vi.clearAllMocks();
    // The clock is set before the store and the effects exist, so that they work with the fixed
    // time from the start.
    vi.useFakeTimers({ now: NOW });
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [OrdersEffects] }),
        { provide: StorageService, useValue: storage },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    // The list arrives as a JSON string, in the form in which it is written to the device.
    store.dispatch(initAction({ currentOrderItemList: JSON.stringify([order(2, 2)]) }));
  });
  afterEach(() => {
    vi.useRealTimers();
    backend.verify();
  });

  const current = () => store.selectSignal(OrdersSelectors.selectCurrent)();
  const archive = () => store.selectSignal(OrdersSelectors.selectArchive)();
  const ids = (list: { orderList: OrderItem[] }) => list.orderList.map(({ id }) => id);
  // Fails unless exactly one open request matches the whole address, and takes it off the open
  // ones.
  const request = (offset: number, limit: number, isArchive = false) =>
    backend.expectOne(
      `https://api.example.test/rest/order/mytickets?archive=${isArchive}&offset=${offset}&limit=${limit}&salesChannelKey=lk`,
    );

  it('come page by page, and are kept on the device with those that were there', () => {
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 2 }));
    expect(current().fetching).toBe(true);
    // The page is full, which makes the effect look for moved orders. The page ends with order 1
    // on 1 June, and order 2 starts later, so no single request follows.
    request(0, 2).flush(page(order(3, 3), order(1, 1)));
    expect(current()).toMatchObject({ fetching: false, offset: 2, fetchedAll: false });

    // Without arguments the paging goes on: offset 2, limit 2. One result then moves the offset to
    // 3 and ends the list.
    store.dispatch(OrdersActions.fetchCurrent());
    request(2, 2).flush(page(order(4, 4)));
    expect(current()).toMatchObject({ offset: 3, fetchedAll: true, hasOrders: true });
    // Order 2 came from the device and not from a page, and is sorted in by its date.
    expect(ids(current())).toEqual([1, 2, 3, 4]);
    expect(storage.set).toHaveBeenLastCalledWith('currentOrderItemList', JSON.stringify(current().orderList));
  });

  it('skip no page when two requests overlap', () => {
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 2 }));
    const overtaken = request(0, 2);
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 2 }));
    expect(overtaken.cancelled).toBe(true);
    request(0, 2).flush(page(order(1, 1), order(2, 2)));

    // Had both answers counted, the offset would be 4 and orders three and four would never be
    // asked for.
    expect(current().offset).toBe(2);
  });

  it('show what has changed, and lie where they were listed last', () => {
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 10 }));
    request(0, 10).flush(page(order(1, 5), order(2, 7)));
    expect(ids(current())).toEqual([1, 2]);

    // Order 1 now comes from the archive, which takes it out of the current list, and the shorter
    // list is written to the device.
    store.dispatch(OrdersActions.fetchArchive({ offset: 0, limit: 10 }));
    request(0, 10, true).flush(page(order(1, 5)));
    expect([ids(current()), ids(archive())]).toEqual([[2], [1]]);
    expect(storage.set).toHaveBeenLastCalledWith('currentOrderItemList', JSON.stringify([order(2, 7)]));

    // Its evening is played again.
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 10 }));
    request(0, 10).flush(page(order(1, 9), order(2, 7)));
    expect([ids(current()), ids(archive())]).toEqual([[2, 1], []]);
  });

  it('tell of an evening that was put off beyond the first page, and of the one on the screen', () => {
    const router = TestBed.inject(Router);
    // The effect splits the address at slashes and question marks and looks for order ids among
    // the parts, here the 8.
    vi.spyOn(router, 'url', 'get').mockReturnValue('/app/user/ticket-details/8?ticketIndex=1');
    const held = [order(2, 2), order(3, 3), order(7, 7), order(8, 8)];
    store.dispatch(initAction({ currentOrderItemList: JSON.stringify(held) }));
    const fetchPage = () => {
      store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 2 }));
      // The page ends on 4 June. Order 2 is held with an earlier date but is not on the page, so
      // it is asked for. Order 3 is on the page, order 7 is later, and order 8 counts because it
      // is on the screen.
      request(0, 2).flush(page(order(3, 3), order(4, 4)));
    };
    const single = (id: number) => backend.expectOne(({ url }) => url.endsWith(`/order/mytickets/${id}`));
    fetchPage();
    const putOff = single(2);
    // The page is listed before the single answers arrive, with order 2 still in its old place.
    expect(ids(current())).toEqual([2, 3, 4, 7, 8]);
    putOff.flush(order(2, 9));
    // A failed single request changes nothing, and order 8 stays as it was held.
    single(8).flush(null, { status: 404, statusText: '' });

    expect(ids(current())).toEqual([3, 4, 7, 8, 2]);
    // Orders fetched singly come with a result count of 0, so they do not move the offset.
    expect(current()).toMatchObject({ offset: 2, fetchedAll: false });

    // After a start by a link the page of the ticket still waits for the session.
    const extractedUrl = router.parseUrl('/myticket/7');
    // The address of a running navigation goes before the router's own, so this time order 7 is
    // asked for and order 8 is not.
    vi.spyOn(router, 'currentNavigation').mockReturnValue({ extractedUrl } as Navigation);
    fetchPage();
    single(7).flush(order(7, 1, 7));
    // Order 7 moved to 1 July and so lies behind order 2, which is on 9 June by now.
    expect(ids(current())).toEqual([3, 4, 8, 2, 7]);
  });

  it('ask the archive about an evening that is over', () => {
    // Order 2 began at 19:30 that evening and is over by 23:00.
    vi.setSystemTime('2025-06-02T23:00:00+02:00');
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 10 }));
    request(0, 10).flush(page(order(3, 3)));
    // The test did not dispatch this request: the effects send it because a held order is over.
    request(0, 10, true).flush(page(order(2, 2)));

    expect([ids(current()), ids(archive())]).toEqual([[3], [2]]);
  });

  it('stay at hand while their evening runs, also where the archive lists them from its beginning', () => {
    const loadLottery = () => {
      const preOrders = [{ order: { orderItems: [order(2, 2)] } } as PreOrder];
      store.dispatch(
        PreOrdersActions.loadPreOrdersSuccess({ preOrderListResponse: { preOrders, preOrderTypes: [] } }),
      );
      return ids(archive());
    };
    const askArchive = () => {
      store.dispatch(OrdersActions.fetchArchive({ offset: 0, limit: 10 }));
      request(0, 10, true).flush(page(order(2, 2), order(1, 1)));
      return [ids(current()), ids(archive())];
    };
    // One minute before the evening counts as over, two hours after its start at 19:30. The
    // archive lists order 2 already, but it stays among the current ones.
    vi.setSystemTime('2025-06-02T21:29:00+02:00');
    expect(askArchive()).toEqual([[2], [1]]);
    expect(loadLottery()).toEqual([1]);
    expect(storage.set).toHaveBeenLastCalledWith('currentOrderItemList', JSON.stringify([order(2, 2)]));

    vi.setSystemTime('2025-06-02T21:30:00+02:00');
    // Once it is over, the lottery order shows in the archive, the latest evening first.
    expect(loadLottery()).toEqual([2, 1]);
    expect(askArchive()).toEqual([[], [2, 1]]);
  });

  it('are asked for once in five seconds, however often a page is entered', () => {
    const enter = () => store.dispatch(OrdersActions.tabChanged({ isArchived: false }));
    // There is no session yet, so the tab change is dropped and does not use up the throttle
    // either.
    enter();
    backend.expectNone(() => true);

    store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
    store.dispatch(CookiesActions.setCookies({ cookies: {} }));
    enter();
    enter();
    // Each list has its own throttle, so the archive is asked although the current list has just
    // been.
    store.dispatch(OrdersActions.tabChanged({ isArchived: true }));
    request(0, 10).flush(page());
    request(0, 10, true).flush(page());

    // The five seconds count from the first request, and the next entry is let through again.
    vi.advanceTimersByTime(5000);
    enter();
    request(0, 10);
  });

  it('are asked for after a payment that has left an order behind', async () => {
    const leave = async () => {
      store.dispatch(PaymentActions.clearPaymentInfo());
      // Reading the remembered order is asynchronous, so the promises need a chance to settle
      // before the check.
      await vi.advanceTimersByTimeAsync(1000);
    };
    await leave();
    backend.expectNone(() => true);

    // An empty object is enough, as the effect only tests whether something is remembered.
    storage.get.mockResolvedValueOnce({});
    await leave();
    request(0, 10);
  });

  it('stay when a request fails, and go when somebody signs in', () => {
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 10 }));
    request(0, 10).error(new ProgressEvent('error'));
    expect(current()).toMatchObject({ fetching: false, hasOrders: true });

    // Signing in empties the list in the store and also removes the copy on the device.
    store.dispatch(AuthActions.resetAfterAuth());
    expect(current()).toMatchObject({ fetching: false, hasOrders: false, orderList: [] });
    expect(storage.remove).toHaveBeenCalledWith('currentOrderItemList');
  });

  it('include those won in a lottery, once they are past, with what the archive tells of them', () => {
    // The ticket count marks the archive's version, so the end of the test can tell which of the
    // two copies of order 6 was kept.
    const listed = { ...order(6, 2, 5), ticketCount: 2 };
    store.dispatch(OrdersActions.fetchArchive({ offset: 0, limit: 10 }));
    request(0, 10, true).flush(page(listed));

    // Order 7 is past and joins the archive, order 8 is still to come, and order 9 has no date.
    // The last two stay out, and the pre-order without an order is passed over.
    const orders = [order(6, 2, 5), order(7, 3, 5), order(8, 8), { id: 9 } as OrderItem].map(
      (item) => ({ order: { orderItems: [item] } }) as PreOrder,
    );
    store.dispatch(
      PreOrdersActions.loadPreOrdersSuccess({
        preOrderListResponse: { preOrders: [...orders, {} as PreOrder], preOrderTypes: [] },
      }),
    );

    // Only the one order from the archive's page counts for the offset, not those from the
    // lottery.
    expect(archive()).toMatchObject({ hasOrders: true, offset: 1 });
    expect(archive().orderList).toEqual([order(7, 3, 5), listed]);
  });
});
