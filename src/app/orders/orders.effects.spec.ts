import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { OrderItem } from '@app/core/records';
import { StorageService } from '@app/core/storage/storage.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { initAction } from '@app/store/init.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { provideTestApp } from '@testing/app';
import { OrdersEffects } from './orders.effects';

const order = (id: number, day: number) =>
  ({ id, eventItem: { selectedPerformance: { date: `2025-06-0${day}T19:30:00+02:00` } } }) as OrderItem;

describe('the orders to come', () => {
  const storage = { set: vi.fn(() => Promise.resolve()), remove: vi.fn(() => Promise.resolve()) };
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [OrdersEffects] }),
        { provide: StorageService, useValue: storage },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    store.dispatch(initAction({ currentOrderItemList: JSON.stringify([order(2, 2)]) }));
  });

  const current = () => store.selectSignal(OrdersSelectors.selectCurrent)();
  const request = (offset: number, limit: number) =>
    backend.expectOne(
      `https://api.example.test/rest/order/mytickets?archive=false&offset=${offset}&limit=${limit}&salesChannelKey=lk`,
    );

  it('come page by page, and are kept on the device with those that were there', () => {
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 2 }));
    expect(current().fetching).toBe(true);
    request(0, 2).flush({ items: [order(3, 3), order(1, 1)], resultsCount: 2 });
    expect(current()).toMatchObject({ fetching: false, offset: 2, fetchedAll: false });

    store.dispatch(OrdersActions.fetchCurrent());
    request(2, 2).flush({ items: [order(4, 4)], resultsCount: 1 });
    expect(current()).toMatchObject({ offset: 3, fetchedAll: true, hasOrders: true });
    expect(current().orderList.map(({ id }) => id)).toEqual([1, 2, 3, 4]);
    expect(storage.set).toHaveBeenLastCalledWith('currentOrderItemList', JSON.stringify(current().orderList));
  });

  it('stay when a request fails, and go when another user signs in', () => {
    store.dispatch(OrdersActions.fetchCurrent({ offset: 0, limit: 10 }));
    request(0, 10).error(new ProgressEvent('error'));
    expect(current()).toMatchObject({ fetching: false, hasOrders: true });

    store.dispatch(AuthActions.resetAfterAuth());
    expect(current()).toMatchObject({ hasOrders: false, orderList: [] });
    expect(storage.remove).toHaveBeenCalled();
  });
});
