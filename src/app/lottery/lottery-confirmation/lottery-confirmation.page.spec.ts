import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { provideState, Store } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import type { PreOrder, PreOrderStatus } from '@app/core/records';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { preOrdersReducer } from '@app/store/pre-orders/pre-orders.reducer';
import { provideTestApp, recordActions } from '@testing/app';
import { LotteryConfirmationPage } from './lottery-confirmation.page';

const MINUTE = 60_000;

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  return () => vi.useRealTimers();
});

function open() {
  const snapshot = {
    paramMap: convertToParamMap({ preOrderId: '5' }),
    queryParamMap: convertToParamMap({}),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideIonicAngular(),
      provideRouter([]),
      provideState('preOrders', preOrdersReducer),
      { provide: ActivatedRoute, useValue: { snapshot } },
    ],
  });
  const fixture = TestBed.createComponent(LotteryConfirmationPage);
  const store = TestBed.inject<Store>(Store);
  const actions = recordActions();
  return {
    page: fixture.componentInstance,
    tell(status: PreOrderStatus, processingDate?: number): Action[] {
      const preOrder = {
        id: 5,
        status,
        expired: status !== 'NEW',
        event: { basicEventInfo: {} },
        processingDate: processingDate === undefined ? undefined : new Date(processingDate).toISOString(),
      };
      store.dispatch(PreOrdersActions.fetchPreOrderSuccess({ preOrder: preOrder as PreOrder }));
      TestBed.tick();
      return actions.splice(0).slice(1);
    },
    actions,
  };
}

const replaceUrl = true;

it.each<{ status: PreOrderStatus; leadsTo?: Action }>([
  { status: 'NEW' },
  {
    status: 'WAITING_FOR_USER',
    leadsTo: RouterActions.navigate(['lottery', 'cart', 5], { replaceUrl }),
  },
  { status: 'COMPLETED', leadsTo: RouterActions.navigate(['app', 'order-overview'], { replaceUrl }) },
  {
    status: 'NOT_EXECUTABLE',
    leadsTo: RouterActions.navigate(['app', 'lottery'], { state: { expired: true }, replaceUrl }),
  },
])('leads on once with a $status entry, as long as it is shown', ({ status, leadsTo }) => {
  const lottery = open();
  const navigations = () => lottery.tell(status).filter(({ type }) => type === RouterActions.navigate.type);
  expect(navigations()).toEqual([]);
  lottery.page.ionViewWillEnter();
  expect([...navigations(), ...navigations()]).toEqual(leadsTo ? [leadsTo] : []);
});

it('asks again after the draw, unless it was left before', () => {
  const lottery = open();
  const { page, actions } = lottery;
  page.ionViewWillEnter();
  const fetch = PreOrdersActions.fetchPreOrder({ id: 5 });
  lottery.tell('NEW', 30 * MINUTE);
  vi.advanceTimersByTime(30 * MINUTE);
  expect(actions).toEqual([]);
  vi.advanceTimersByTime(100);
  expect(actions).toEqual([fetch]);
  // The answer got lost.
  vi.advanceTimersByTime(MINUTE);
  expect(actions.splice(0)).toEqual([fetch, fetch]);

  lottery.tell('NEW', 60 * MINUTE);
  page.ionViewDidLeave();
  TestBed.tick();
  vi.advanceTimersByTime(60 * MINUTE);
  expect(actions).toEqual([]);
});
