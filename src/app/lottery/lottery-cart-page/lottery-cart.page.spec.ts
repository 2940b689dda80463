/*
 * Checks that a payment page which is already open leaves when its entry turns out to be paid. The
 * test runs the real reducer, so each answer it dispatches reaches the page through the store,
 * while the navigation is a mock that only records calls.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideState, Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { PreOrder, PreOrderStatus } from '@app/core/records';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { preOrdersReducer } from '@app/store/pre-orders/pre-orders.reducer';
import { provideTestApp, recordActions } from '@testing/app';
import { enterPage } from '@testing/page-life';
import { LotteryCartPage } from './lottery-cart.page';

it('leaves what has been paid in another window', async () => {
  const navigateBack = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideIonicAngular(),
      provideRouter([]),
      provideState('preOrders', preOrdersReducer),
      {
        provide: ActivatedRoute,
        useValue: { snapshot: { paramMap: convertToParamMap({ preOrderId: '5' }) } },
      },
      { provide: NavController, useValue: { navigateBack } },
    ],
  });
  const fixture = TestBed.createComponent(LotteryCartPage);
  const store = TestBed.inject<Store>(Store);
  const actions = recordActions();
  const answer = (status: PreOrderStatus) => {
    // An hour ahead, so the page waits for the due time instead of ending at once as too late.
    const paymentDueDate = new Date(Date.now() + 3_600_000).toISOString();
    const preOrder = { id: 5, status, paymentDueDate, event: { basicEventInfo: {} } } as PreOrder;
    store.dispatch(PreOrdersActions.fetchPreOrderSuccess({ preOrder }));
  };
  // The entry is in the store before the page is entered, so that following it finds something to
  // wait for.
  answer('WAITING_FOR_USER');
  enterPage(fixture);
  expect(navigateBack).not.toHaveBeenCalled();

  // A failed reservation makes the page ask for its entry again; only the new status leads away.
  store.dispatch(PreOrdersActions.reserveFailure({ error: 'NOTBOOKABLE' }));
  expect(actions).toContainEqual(PreOrdersActions.fetchPreOrder({ id: 5 }));
  answer('COMPLETED');
  // The page doesn't await its own leaving, hence the polling.
  await expect.poll(() => navigateBack.mock.calls.length).toBe(1);
});
