/*
 * Checks what the guard of the payment page decides for an entry's status and due time. Each test
 * starts the guard, waits until its request has been recorded, and then plays the back end by
 * dispatching the answer. What counts is the guard's result, the alerts shown and the last action,
 * together with the loading indicator being dismissed.
 */
import { TestBed } from '@angular/core/testing';
import type { ActivatedRouteSnapshot } from '@angular/router';
import { convertToParamMap, Router } from '@angular/router';
import type { AlertButton, AlertOptions } from '@ionic/angular';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { PreOrder } from '@app/core/records';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { LotteryCartGuard } from './lottery-cart.guard';

const showAlert = vi.fn<(options: AlertOptions) => Promise<void>>(() => Promise.resolve());
const loading = { present: vi.fn(() => Promise.resolve()), dismiss: vi.fn(() => Promise.resolve()) };
const inAnHour = new Date(Date.now() + 3_600_000).toISOString();
const anHourAgo = new Date(Date.now() - 3_600_000).toISOString();

// The mocks are shared by the whole file, so their calls are cleared before each test; otherwise
// the checks for one dismissal and for no alert would count earlier ones.
beforeEach(() => {
  showAlert.mockClear();
  loading.dismiss.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: AlertService, useValue: { show: showAlert } },
      { provide: LoadingProvider, useValue: loading },
    ],
  });
});

function ask() {
  const paramMap = convertToParamMap({ preOrderId: '5' });
  return TestBed.inject(LotteryCartGuard).canActivate({ paramMap } as ActivatedRouteSnapshot);
}

/**
 * Left out, the flag is undefined, which toEqual treats like a missing key.
 */
const openList = (expired?: boolean) =>
  RouterActions.navigate(['app', 'lottery'], { state: { expired }, onSameUrlNavigation: 'reload' });

// A row that names no page expects false. A waiting entry without a due date opens, whereas one
// without reaction is too late even with an hour left.
it.each<{ entry: Partial<PreOrder>; opens?: boolean | string; tells?: string; leadsTo?: Action }>([
  { entry: { status: 'WAITING_FOR_USER', paymentDueDate: inAnHour }, opens: true },
  { entry: { status: 'WAITING_FOR_USER' }, opens: true },
  { entry: { status: 'COMPLETED' }, opens: '/app/order-overview' },
  { entry: { status: 'WAITING_FOR_USER', paymentDueDate: anHourAgo }, tells: 'payment-too-late' },
  { entry: { status: 'NO_REACTION', paymentDueDate: inAnHour }, tells: 'payment-too-late' },
  { entry: { status: 'NEW' }, leadsTo: openList(false) },
  { entry: { status: 'NOT_EXECUTABLE', paymentDueDate: anHourAgo }, leadsTo: openList(true) },
])('opens $opens, and tells $tells, for $entry', async ({ entry, opens = false, tells, leadsTo }) => {
  const actions = recordActions();
  const answer = ask();
  // The answers may only follow once the guard has asked, as actions aren't replayed to those who
  // listen later.
  await expect.poll(() => actions).toEqual([PreOrdersActions.fetchPreOrder({ id: 5 })]);
  const store = TestBed.inject<Store>(Store);
  const tell = (id: number, fields: Partial<PreOrder>) =>
    store.dispatch(PreOrdersActions.fetchPreOrderSuccess({ preOrder: { id, ...fields } as PreOrder }));
  // What others have asked for decides nothing.
  tell(6, { status: 'WAITING_FOR_USER' });
  // Neither a success for 6 nor a failure for 7 may settle the question about 5.
  store.dispatch(PreOrdersActions.fetchPreOrderFailure({ id: 7, error: 'offline' }));
  tell(5, entry);

  const page = await answer;
  // The guard gives either a boolean or a URL tree, which is turned into text to compare it with
  // the table.
  expect(typeof page === 'boolean' ? page : TestBed.inject(Router).serializeUrl(page)).toBe(opens);
  expect(loading.dismiss).toHaveBeenCalledOnce();
  expect(showAlert.mock.calls.map(([{ message }]) => message)).toEqual(
    tells ? [`lottery-ticket-list.${tells}`] : [],
  );
  // Checked as the last action, since the request and the dispatched answers come before it.
  if (leadsTo) expect(actions.at(-1)).toEqual(leadsTo);
});

it('says so when the entry can’t be fetched, and leads to the list', async () => {
  const actions = recordActions();
  const answer = ask();
  await expect.poll(() => actions.length).toBe(1);
  TestBed.inject<Store>(Store).dispatch(PreOrdersActions.fetchPreOrderFailure({ id: 5, error: 'offline' }));
  expect(await answer).toBe(false);
  const [{ message, buttons }] = showAlert.mock.lastCall!;
  expect(message).toBe('lottery-cart.fetch-failed');
  const [button] = buttons as AlertButton[];
  // The way to the list hangs on the alert's button, so the test presses it by calling its
  // handler.
  void button.handler?.(undefined);
  expect(actions.at(-1)).toEqual(openList());
});

it('says nothing to whoever has gone elsewhere before the answer', async () => {
  const actions = recordActions();
  const answer = ask();
  await expect.poll(() => actions.length).toBe(1);
  // The navigation starts while the request is still open, and no answer is ever dispatched:
  // leaving alone has to end the wait.
  void TestBed.inject(Router).navigateByUrl('/');
  expect(await answer).toBe(false);
  // The loading indicator has to go in this case too, although nothing is said.
  expect(loading.dismiss).toHaveBeenCalledOnce();
  expect(showAlert).not.toHaveBeenCalled();
});
