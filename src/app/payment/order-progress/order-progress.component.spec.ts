/*
 * Plays orders through the progress modal, with the back end's answers given by hand. `open` puts
 * stubs around the component, shows it for order 7 and returns the handles that a test needs. The
 * clock is faked, so polls, timeouts and retries come due as `pass` and `answer` move it on, and
 * both render afterwards. What counts is seen from outside: which polls are still observed, which
 * actions were dispatched, which buttons are shown and with what result the modal was dismissed.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type {
  AppState,
  BluecodeCancellation,
  OrderProcessState,
  OrderProgress,
  ProcessStep,
  ProcessStepStatus,
} from '@app/core/records';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { show } from '@testing/content';
import { waitFor } from '@testing/wait';
import { PaymentService } from '../payment.service';
import { OrderProgressComponent } from './order-progress.component';

const RUNNING = 'ORDERMV/INPROGRESS';
const AT_PROVIDER = 'PREAUTHORIZEPAYMENT/WAITINGEXTERNAL_REDIRECTED';
const redirectUrl = 'https://bank.example.test/pay';
/** From a failed poll to the next one. */
const NEXT_POLL_MS = 1001;

/**
 * Takes "step/status", the short form in which the tests write a state. The cast checks nothing,
 * so a misspelt state would go through as it is.
 */
const toState = (state: string): OrderProcessState => {
  const [currentProcessStep, currentProcessStepStatus] = state.split('/') as [ProcessStep, ProcessStepStatus];
  return { currentProcessStep, currentProcessStepStatus };
};

/** The provider's page inside the app. */
function createPage() {
  // `closed` settles once, with the address of the first call. `close` settles it too, so the
  // component also hears of a page that it has closed itself, and must not take that for a
  // customer who leaves.
  let leave!: (url: string) => void;
  const closed = new Promise<string>((resolve) => (leave = resolve));
  return { closed, close: vi.fn(() => leave('')), leave };
}

describe('OrderProgressComponent', () => {
  beforeEach(() => {
    // Only these are faked. RxJS runs its timers on the interval and the date, while promises
    // still settle by themselves.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  });
  afterEach(() => vi.useRealTimers());

  /** Shows the progress of order 7 in a modal. */
  function open({ state = RUNNING, type = 'STRIPE_CREDITCARD', ...given }: Record<string, unknown> = {}) {
    // One subject for each request, in the order of the requests. `observed` tells whether the
    // component still listens to it.
    const polls: Subject<OrderProgress>[] = [];
    const fetchOrderProgress$ = () => {
      polls.push(new Subject());
      return polls.at(-1);
    };
    const cancellation$ = new Subject<BluecodeCancellation>();
    const stateChanges$ = new Subject<AppState>();
    const presentErrorAlert = vi.fn();
    const giveUpOrder = vi.fn();
    const turnAway = vi.fn();
    const closeSheet = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config: { APP_CONFIG: { pages: {} } } }),
        {
          provide: PaymentService,
          useValue: { fetchOrderProgress$, cancelBluecode$: () => cancellation$, giveUpOrder, turnAway },
        },
        { provide: AppShellPort, useValue: { stateChanges$ } },
        { provide: LoadingProvider, useValue: { present: vi.fn(), dismiss: vi.fn() } },
        { provide: ErrorProvider, useValue: { presentErrorAlert } },
        { provide: SystemBrowserPort, useValue: { close: closeSheet, open: () => Promise.resolve() } },
      ],
    });
    const actions = recordActions();
    const dismiss = vi.fn();
    // Whatever else is given becomes part of the response, such as `redirectUrl` or
    // `externalTransactionId`. Without a `page`, nothing has been opened inside the app.
    const { element, all, texts } = show(OrderProgressComponent, {
      startOrderResponse: { orderId: 7, state: toState(state as string), ...given },
      inAppBrowser: given['page'],
      paymentProcessingType: { type },
      bookingType: 'MULTI_ITEM',
    });
    // A real one would stay hidden until somebody presents it.
    vi.spyOn(element, 'closest').mockReturnValue({ dismiss } as unknown as HTMLIonModalElement);

    return {
      element,
      actions,
      polls,
      cancellation$,
      stateChanges$,
      presentErrorAlert,
      giveUpOrder,
      turnAway,
      closeSheet,
      dismiss,
      texts,
      // Labels are compared as translation keys. A button that isn't shown makes the test fail
      // here.
      press: (label: string) =>
        all('ion-button')
          .find(({ textContent }) => textContent.trim() === label)!
          .click(),
      pass: async (milliseconds: number) => {
        // The tick comes after the timers, so that effects and the template see what these have
        // changed.
        await vi.advanceTimersByTimeAsync(milliseconds);
        TestBed.tick();
      },
      answer: async (next: string) => {
        // The next request goes out within a second of the last answer, so by now the newest
        // subject is the open one. Each answer therefore costs a second of the faked time.
        await vi.advanceTimersByTimeAsync(1000);
        polls.at(-1)!.next({ currentProcessState: toState(next) });
        // `exhaustMap` leaves out ticks until the request completes. An answer without this would
        // be the last one.
        polls.at(-1)!.complete();
        await vi.advanceTimersByTimeAsync(0);
        TestBed.tick();
      },
    };
  }
  const result = (outcome: object) => ({ retry: false, finished: false, ...outcome });

  it('asks once a second, never twice at a time, and anew when the app returns', async () => {
    const { polls, stateChanges$, pass } = open();
    await pass(0);
    await pass(5000);
    // The ticks of five seconds have found the first request still open.
    expect(polls).toHaveLength(1);

    polls[0].complete();
    await pass(1000);
    expect(polls).toHaveLength(2);

    stateChanges$.next({ isActive: false });
    expect(polls[1].observed).toBe(true);
    // Only a return to the app starts a new round of polls, and `switchMap` drops the request that
    // was open. Going to the background, as above, leaves it alone.
    stateChanges$.next({ isActive: true });
    await pass(0);
    expect(polls.map(({ observed }) => observed)).toEqual([false, false, true]);
  });

  // At the step COMPLETED the status no longer matters: FAILED must not report an error, and the
  // waiting one must not count as being at the provider.
  it.each(['INPROGRESS', 'FAILED', 'WAITINGEXTERNAL_REDIRECTED'])(
    'closes once the order is complete and %s, and nothing later changes that',
    async (status) => {
      const page = createPage();
      const { actions, dismiss, answer } = open({ page });
      await answer(`COMPLETED/${status}`);
      // The component has closed the page by then. Neither that nor this call may look like a
      // customer turning away, so `actions` stays empty.
      page.leave('');
      await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith(result({ finished: true })));
      expect(actions).toEqual([]);
    },
  );

  // Tickets that couldn't be sent are paid for, so that order stays remembered, and the failure is
  // reported. A cancelled payment is given up, but isn't reported as an error.
  it.each([
    { state: 'SENDTICKETS/FAILED', reports: [PaymentActions.error.type], isOver: false },
    { state: 'FINALIZEPAYMENT/CANCELLED', reports: [], isOver: true },
  ])('stays open after $state until the user leaves', async ({ state, reports, isOver }) => {
    const { actions, polls, dismiss, press, answer, pass, giveUpOrder } = open();
    await answer(state);
    await pass(5000);
    expect(polls.some(({ observed }) => observed)).toBe(false);
    expect(actions.map(({ type }) => type)).toEqual(reports);
    expect(dismiss).not.toHaveBeenCalled();
    expect(giveUpOrder.mock.calls).toEqual(isOver ? [[7]] : []);

    press('payment.progress.button.back');
    await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith(result({})));
  });

  it('closes after many lost polls in a row, unless the app wakes up first', async () => {
    const { actions, polls, stateChanges$, dismiss, pass, answer } = open();
    const lose = async (times: number) => {
      for (let count = 0; count < times; count++) {
        polls.at(-1)!.error(new Error());
        await pass(NEXT_POLL_MS);
      }
    };
    await pass(0);
    // Twenty losses in a row are still made up for by `retry`, each with a new poll after a
    // second.
    await lose(20);
    // One answer sets the count back to zero, so another twenty may get lost.
    await answer(RUNNING);
    await pass(1000);
    await lose(20);
    polls.at(-1)!.error(new Error());
    // The loss just before was the 21st and has started the farewell of 400 ms. One millisecond
    // before its end the app wakes up, which replaces the farewell by new polls with a new count.
    await pass(399);
    stateChanges$.next({ isActive: true });
    await pass(1);
    await lose(20);
    expect(dismiss).not.toHaveBeenCalled();

    // The 21st loss in a row ends the watch. The 1001 ms that `lose` lets pass also cover the
    // farewell.
    await lose(1);
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(result({ retry: true }));
    expect(actions).toEqual([PaymentActions.handleError({ error: 'ANSWERLOST' })]);
  });

  it('asks anew when a poll hangs, and waits longer for the next ones', async () => {
    const { polls, pass, answer, dismiss } = open();
    // The first request is given up after exactly ten seconds. The next one goes out a second
    // later.
    await pass(10_000);
    await pass(NEXT_POLL_MS);
    expect(polls.map(({ observed }) => observed)).toEqual([false, true]);

    // This would have been too long for the first request. The longer patience lies outside of
    // what `retry` starts again, so it holds for the third request too, and three are enough.
    await pass(12_000);
    await answer(RUNNING);
    await pass(12_000);
    await answer('COMPLETED/COMPLETED');
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(result({ finished: true }));
    expect(polls).toHaveLength(3);
  });

  describe('while the customer is at the provider', () => {
    it('closes the page when the order goes on', async () => {
      const page = createPage();
      const { actions, dismiss, answer } = open({ page });
      await answer(AT_PROVIDER);
      expect(page.close).not.toHaveBeenCalled();
      // The order has waited and now doesn't, so the customer is done with the page. Its closing
      // must not count as turning away: nothing is dispatched or dismissed.
      await answer(RUNNING);
      expect(page.close).toHaveBeenCalledOnce();
      expect([actions, dismiss.mock.calls]).toEqual([[], []]);
    });

    it('leaves the page open for an order that says late or never that it waits', async () => {
      const page = createPage();
      const { answer } = open({ page, state: 'PREAUTHORIZEPAYMENT/NEW' });
      // NEW and INPROGRESS come before the order has said that it waits, so they don't mean that
      // the customer is done.
      for (const state of ['PREAUTHORIZEPAYMENT/INPROGRESS', AT_PROVIDER, AT_PROVIDER]) await answer(state);
      expect(page.close).not.toHaveBeenCalled();
      await answer(RUNNING);
      expect(page.close).toHaveBeenCalledOnce();

      // `open` configures the test bed, which isn't possible again once it has been used.
      TestBed.resetTestingModule();
      const other = createPage();
      const order = open({ page: other });
      await order.answer(RUNNING);
      expect(other.close).not.toHaveBeenCalled();
      // This order has never said that it waits. Only a state that counts as paid shows that the
      // page isn't needed any more.
      await order.answer('SENDTICKETS/INPROGRESS');
      expect(other.close).toHaveBeenCalledOnce();
    });

    it.each([
      { state: RUNNING, closes: [] },
      { state: AT_PROVIDER, closes: [[result({ retry: true })]] },
    ])('asks whether they have paid when they close the page: $state', async ({ state, closes }) => {
      const page = createPage();
      const { actions, dismiss, turnAway, answer } = open({ page });
      await answer(AT_PROVIDER);
      // Closing the page only notes its address and polls anew. The next answer decides: if the
      // order still waits, the customer has turned away; if it runs, they have paid.
      page.leave(redirectUrl);
      await answer(state);
      expect(dismiss.mock.calls).toEqual(closes);
      expect(turnAway.mock.calls).toEqual(closes.map(() => [7, { mayWait: false }]));
      // The real action also carries the event and the performance, so only the fields given here
      // are compared.
      const aborted = PaymentActions.aborted({ orderProcessState: toState(state), url: redirectUrl });
      expect(actions).toEqual(closes.map(() => expect.objectContaining(aborted) as object));
    });

    it('goes on after a lost answer', async () => {
      const { polls, dismiss, pass } = open({ state: AT_PROVIDER, redirectUrl });
      await pass(0);
      polls[0].error(new Error());
      await pass(NEXT_POLL_MS);
      expect(polls).toHaveLength(2);
      expect(dismiss).not.toHaveBeenCalled();
    });

    it.each([
      { answer: { cancelled: true }, closes: [[result({ retry: true })]], alerts: 0 },
      { answer: { cancelled: false }, closes: [], alerts: 0 },
      { answer: undefined, closes: [[result({ retry: false })]], alerts: 1 },
    ])('cancels with Bluecode: $answer', async ({ answer, closes, alerts }) => {
      const order = open({ state: AT_PROVIDER, type: 'PAYONE_BLUECODE' });
      order.press('button.cancel');
      if (answer) order.cancellation$.next(answer);
      else order.cancellation$.error(new Error());
      // A failed cancellation is tried again three times, two seconds apart, so the error gets
      // through after 6000 ms.
      await order.pass(6000);
      expect(order.dismiss.mock.calls).toEqual(closes);
      expect(order.presentErrorAlert).toHaveBeenCalledTimes(alerts);
      expect(order.actions.map(({ type }) => type)).toEqual([
        closes.length ? PaymentActions.aborted.type : '[Toast] Show',
      ]);
    });

    it.each([
      { answer: { cancelled: true }, closes: [[result({ retry: true })]] },
      { answer: { cancelled: false }, closes: [] },
      { answer: undefined, closes: [] },
    ])('has cancelled with Bluecode when a poll says so first: $answer', async ({ answer, closes }) => {
      const order = open({ state: AT_PROVIDER, type: 'PAYONE_BLUECODE' });
      order.press('button.cancel');
      // This ends the polling, but the answer to the cancellation is still awaited. Only a
      // confirmed one closes the modal. With any other, the customer already sees how the order
      // has ended, so neither a toast nor an alert follows.
      await order.answer('PREAUTHORIZEPAYMENT/CANCELLED');
      if (answer) order.cancellation$.next(answer);
      else order.cancellation$.error(new Error());
      await order.pass(6000);
      expect(order.dismiss.mock.calls).toEqual(closes);
      expect(order.actions).toHaveLength(closes.length);
      expect(order.presentErrorAlert).not.toHaveBeenCalled();
    });

    it.each([
      { states: [AT_PROVIDER, AT_PROVIDER], closes: 0 },
      { states: [AT_PROVIDER, RUNNING], closes: 1 },
      { states: ['PREAUTHORIZEPAYMENT/FAILED'], closes: 1 },
      // The sheet is just opening.
      { states: [RUNNING], closes: 0 },
    ])("closes the system browser's sheet once the order goes on: $states", async ({ states, closes }) => {
      const { answer, closeSheet } = open({ redirectUrl });
      for (const state of states) await answer(state);
      // Expects one call with the address for each time the sheet closes, and none for zero.
      expect(closeSheet.mock.calls).toEqual(Array(closes).fill([redirectUrl]));
    });
  });

  it('offers to close an order that has not moved for a minute, until it moves on', async () => {
    const { texts, pass, answer } = open({ state: AT_PROVIDER });
    await pass(59_999);
    expect(texts('ion-button')).toEqual([]);
    await pass(1);
    expect(texts('ion-button')).toEqual(['button.close']);
    // A different state starts the minute again and takes the button away.
    await answer(RUNNING);
    expect(texts('ion-button')).toEqual([]);
  });

  // The refusal counts only while the order may still wait for the approval. Once it has waited
  // and moved on, or is decided as in the last row, the refusal answers a repeated approval and is
  // ignored.
  it.each([
    { states: [AT_PROVIDER], isOver: true },
    { states: ['PREAUTHORIZEPAYMENT/INPROGRESS'], isOver: true },
    // The back end has heard of the customer's decision before.
    { states: [AT_PROVIDER, 'PREAUTHORIZEPAYMENT/INPROGRESS'], isOver: false },
    { states: [RUNNING], isOver: false },
  ])('ends with the reason for a refused approval after $states: $isOver', async ({ states, isOver }) => {
    const { actions, dismiss, answer } = open({ state: states[0], externalTransactionId: 'PP-1' });
    for (const state of states) await answer(state);
    const refusal = { status: 400 };
    const stop = PaymentActions.stopPolling({ paypalOrderId: 'PP-1', refusal });
    TestBed.inject<Store>(Store).dispatch(stop);
    // After the end nobody listens to this answer. Otherwise it shows that the order is still
    // followed and nothing is dismissed.
    await answer(states.at(-1)!);
    expect(dismiss.mock.calls).toEqual(isOver ? [[result({ retry: true })]] : []);
    expect(actions).toEqual([stop, ...(isOver ? [PaymentActions.handleError({ error: refusal })] : [])]);
  });

  it.each(['PREAUTHORIZEPAYMENT/INPROGRESS', 'RESERVATIONPARTNER/COMPLETED'])(
    'lets customers turn away from a provider though the order only says %s',
    async (state) => {
      const page = createPage();
      const { texts, press, polls, answer, pass, turnAway, dismiss } = open({ page, redirectUrl });
      await answer(state);
      expect(texts('ion-button')).toEqual([]);
      page.leave(redirectUrl);
      await answer(state);
      // This goes beyond the twenty losses that would otherwise end the watch. As the customer may
      // still pay at the provider, `endWatch$` begins a new round of polls instead.
      for (let lost = 0; lost < 25; lost++) {
        polls.at(-1)!.error(new Error());
        await pass(NEXT_POLL_MS);
      }
      expect(texts('ion-button')).toEqual(['payment.progress.button.open', 'button.cancel']);
      press('button.cancel');
      await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith(result({ retry: true })));
      // With `mayWait`, the reminder changes from "started" to "asked", so the order is later
      // taken for one that waits for its customer.
      expect(turnAway).toHaveBeenCalledExactlyOnceWith(7, { mayWait: true });
    },
  );

  it('stays with customers who have opened the page again when the order says that it waits', async () => {
    const page = createPage();
    const { press, answer, dismiss } = open({ page, redirectUrl });
    page.leave(redirectUrl);
    await answer('RESERVATIONMV/INPROGRESS');
    // Opening the page again clears the address at which it was left. Otherwise the next answer,
    // which says that the order waits, would count as turning away and close the modal.
    press('payment.progress.button.open');
    await answer(AT_PROVIDER);
    expect(dismiss).not.toHaveBeenCalled();
  });

  it('leads out when nobody can tell any more what becomes of the order', async () => {
    const { element, texts, polls, pass } = open({ state: AT_PROVIDER, externalTransactionId: 'PP-2' });
    for (const paypalOrderId of ['PP-1', 'PP-2']) {
      await pass(0);
      // In the second round this shows that the message for "PP-1", another payment, hasn't
      // stopped the polls.
      expect(polls[0].observed).toBe(true);
      TestBed.inject<Store>(Store).dispatch(PaymentActions.stopPolling({ paypalOrderId }));
    }
    await pass(0);
    expect(polls[0].observed).toBe(false);
    // Without a refusal the modal stays open and offers a way out, instead of closing with an
    // error.
    expect(texts('ion-button')).toEqual(['payment.progress.button.retry']);
    // The focus moves to the text once the end has been rendered.
    expect(element.querySelector('.text')).toBe(document.activeElement);
  });
});
