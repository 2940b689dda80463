/*
 * Drives the confirmation page with a real reducer and a fake clock, and checks the actions that
 * it dispatches. One test covers where each status leads, the other when the page fetches its
 * entry again. Entering and leaving are simulated, as the page follows its entry only while it is
 * shown.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { provideState, Store } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import type { PreOrder, PreOrderStatus } from '@app/core/records';
import { initialAuthState } from '@app/store/auth/auth.reducer';
import { initialCookiesState } from '@app/store/cookies/cookies.reducer';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { preOrdersReducer } from '@app/store/pre-orders/pre-orders.reducer';
import { provideTestApp, recordActions } from '@testing/app';
import { enterPage, leavePage } from '@testing/page-life';
import { LotteryConfirmationPage } from './lottery-confirmation.page';

const MINUTE = 60_000;

// The clock starts at 0, so a date given in milliseconds is also the time to advance to. Vitest
// runs the returned function after each test.
beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  return () => vi.useRealTimers();
});

/**
 * The user and the initialized cookies are there from the start, as the page fetches nothing
 * without a session.
 */
function open() {
  const snapshot = {
    paramMap: convertToParamMap({ preOrderId: '5' }),
    queryParamMap: convertToParamMap({}),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: {
          auth: { ...initialAuthState, user: { id: 9, authenticated: true } },
          cookies: { ...initialCookiesState, cookiesInitialized: true },
        },
      }),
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
    fixture,
    // Puts the entry into the store as if a fetch had just succeeded. Its id has to match the
    // preOrderId of the route.
    tell(status: PreOrderStatus, processingDate?: number): void {
      const preOrder = {
        id: 5,
        status,
        expired: status !== 'NEW',
        event: { basicEventInfo: {} },
        processingDate: processingDate === undefined ? undefined : new Date(processingDate).toISOString(),
      };
      store.dispatch(PreOrdersActions.fetchPreOrderSuccess({ preOrder: preOrder as PreOrder }));
    },
    actions,
  };
}

const replaceUrl = true;

// An entry that is still NEW leads nowhere. The others replace the page in the history, so each
// expected action carries replaceUrl.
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
  const steps = () => lottery.actions.filter(({ type }) => type === RouterActions.navigate.type);
  lottery.tell(status);
  // The status is known already, but the page hasn't been entered and must not navigate yet.
  expect(steps()).toEqual([]);
  enterPage(lottery.fixture);
  lottery.tell(status);
  // The same status has arrived twice by now, and still there is one step at most.
  expect(steps()).toEqual(leadsTo ? [leadsTo] : []);
});

it('asks again after the draw, unless it was left before', () => {
  const lottery = open();
  const { fixture, actions } = lottery;

  const fetch = PreOrdersActions.fetchPreOrder({ id: 5 });
  // Empties the record with each call, so that every check sees only the fetches since the one
  // before.
  const looks = () => actions.splice(0).filter(({ type }) => type === fetch.type);
  const enter = () => {
    enterPage(fixture);
    fixture.detectChanges();
  };
  enter();
  expect(looks()).toEqual([fetch]);
  lottery.tell('NEW', 30 * MINUTE);
  vi.advanceTimersByTime(30 * MINUTE);
  expect(looks()).toEqual([]);
  // The page looks 100 ms after the draw, not at the very moment of it.
  vi.advanceTimersByTime(100);
  expect(looks()).toEqual([fetch]);
  // The answer got lost.
  vi.advanceTimersByTime(MINUTE / 2);
  expect(looks()).toEqual([fetch]);

  // The clock stands at about 30.5 minutes, so this draw is still ahead when the page is left, and
  // passes unseen.
  lottery.tell('NEW', 60 * MINUTE);
  leavePage(fixture);
  vi.advanceTimersByTime(60 * MINUTE);
  expect(looks()).toEqual([]);
  // Winners have little time.
  enter();
  // This fetch comes from the return itself, not from a timer.
  expect(looks()).toEqual([fetch]);
});
