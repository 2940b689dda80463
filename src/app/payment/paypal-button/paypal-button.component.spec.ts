/*
 * Plays PayPal's part against the button component, with a fake SDK in place of the real one.
 * Drawing the button hands the component's callbacks to that fake, which keeps them in a shared
 * variable. The tests then call them as PayPal would, and check which calls reach the payment
 * service, which actions are dispatched and whether an alert appears. A test has to draw the
 * button first, as there are no callbacks to call before.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import type { OnApproveActions, OnCancelledActions, PayPalButtonsComponentOptions } from '@paypal/paypal-js';
import { defer, of, throwError } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { PaypalScriptService } from '@app/core/platform/paypal-script.service';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { show } from '@testing/content';
import { waitFor } from '@testing/wait';
import { PaymentService } from '../payment.service';
import { PaypalButtonComponent } from './paypal-button.component';

/**
 * Stands for an answer that got lost, whereas the 400 below counts as a refusal by the back end.
 * Only a refusal travels along in stopPolling.
 */
const failure$ = throwError(() => new Error());
const refusal = new HttpErrorResponse({ status: 400 });
const refusal$ = throwError(() => refusal);

describe('PaypalButtonComponent', () => {
  const registerPayPalScript = vi.fn();
  const payment = { startPaymentProcess: vi.fn(), approvePaypal$: vi.fn(), cancelPayment$: vi.fn() };
  const alert = vi.fn();
  const close = vi.fn(() => Promise.resolve());
  let options: PayPalButtonsComponentOptions;

  /** PayPal's SDK, which draws a button of its own. */
  const Buttons = (given: PayPalButtonsComponentOptions) => {
    // Each drawing replaces the callbacks, so that a test talks to the newest button.
    options = given;
    const render = (container: HTMLElement) => {
      container.append(document.createElement('button'));
      return Promise.resolve();
    };
    return { render, close };
  };

  beforeEach(() => {
    vi.resetAllMocks();
    // The reset has taken the answers away, so the defaults are set anew for each test.
    registerPayPalScript.mockResolvedValue({ Buttons });
    close.mockResolvedValue();
    payment.startPaymentProcess.mockResolvedValue('PP-1');
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: PaypalScriptService, useValue: { registerPayPalScript } },
        { provide: PaymentService, useValue: payment },
        { provide: AlertService, useValue: { show: alert } },
      ],
    });
  });

  async function draw() {
    const page = show(PaypalButtonComponent, { config: { clientId: 'me', currency: 'EUR' } });
    // Once the button is there, the callbacks have been captured, too.
    await waitFor(() => expect(page.all('button')).toHaveLength(1));
    return page;
  }

  it('offers another try when the SDK does not arrive', async () => {
    // Only the first load fails. The tap on the retry button gets the default answer, and so the
    // SDK.
    registerPayPalScript.mockRejectedValueOnce(new Error());
    const { all } = show(PaypalButtonComponent, { config: { clientId: 'me', currency: 'EUR' } });
    await waitFor(() => expect(all('ion-button')).toHaveLength(1));
    all('ion-button')[0].click();
    await waitFor(() => expect(all('button')).toHaveLength(1));
    expect(all('ion-button')).toEqual([]);
  });

  it('draws a new button for another currency', async () => {
    const { fixture, all } = await draw();
    fixture.componentRef.setInput('config', { clientId: 'me', currency: 'CHF' });
    await waitFor(() => expect(close).toHaveBeenCalledOnce());
    // The fake's close removes nothing: one button is left because the component empties the
    // container before it draws.
    expect(all('button')).toHaveLength(1);
  });

  it.each([
    { decision: 'approve', answer$: of(null), follows: [] },
    {
      decision: 'approve',
      answer$: refusal$,
      follows: [PaymentActions.stopPolling({ paypalOrderId: 'PP-1', refusal })],
    },
    {
      decision: 'cancel',
      answer$: of({ errorCode: 'TOOLATE' }),
      follows: [PaymentActions.handleCancellation({ response: { errorCode: 'TOOLATE' } })],
    },
    {
      decision: 'cancel',
      answer$: failure$,
      follows: [PaymentActions.stopPolling({ paypalOrderId: 'PP-1' })],
    },
    {
      decision: 'error',
      answer$: failure$,
      follows: [PaymentActions.stopPolling({ paypalOrderId: 'PP-1' })],
    },
  ])('tells the back end what came of the order: $decision', async ({ decision, answer$, follows }) => {
    await draw();
    const actions = recordActions();
    // An error in PayPal's window cancels the open order, so it shares the call with a
    // cancellation.
    const call = decision === 'approve' ? payment.approvePaypal$ : payment.cancelPayment$;
    call.mockReturnValue(answer$);

    // This makes PP-1 the open order. onError brings no id, and without an open order it would
    // show an alert instead of cancelling.
    const orderID = await options.createOrder!({ paymentSource: 'paypal' }, {} as never);
    if (decision === 'approve') await options.onApprove!({ orderID }, {} as OnApproveActions);
    else if (decision === 'cancel') options.onCancel!({ orderID }, {} as OnCancelledActions);
    else options.onError!({});
    // onCancel and onError give no promise to wait for, so the actions may come a little later.
    await waitFor(() => expect(actions).toEqual(follows));
    expect(call).toHaveBeenCalledExactlyOnceWith('PP-1');
    // The order's progress tells it, and covers any other message.
    expect(alert).not.toHaveBeenCalled();
  });

  it('tells the back end again when an approval got lost, and lets the progress go on', async () => {
    await draw();
    const actions = recordActions();
    const answers = [failure$, of(null)];
    // The component subscribes to the same observable twice. Through defer the first subscription
    // fails and the second succeeds.
    payment.approvePaypal$.mockReturnValue(defer(() => answers.shift()!));
    await options.onApprove!({ orderID: 'PP-1' }, {} as OnApproveActions);
    // Both answers are used up, and no stopPolling was dispatched.
    expect([answers, actions]).toEqual([[], []]);
  });

  it('starts no order when the tap itself changes what is to be paid', async () => {
    const { fixture } = await draw();
    const order = options.createOrder!({ paymentSource: 'paypal' }, {} as never);
    // createOrder lets a timeout pass before it reads the input, so a change made after the call
    // still counts.
    fixture.componentRef.setInput('disabled', true);
    await expect(order).rejects.toThrow();
    expect(payment.startPaymentProcess).not.toHaveBeenCalled();
  });

  it('shows no second alert when no order has started', async () => {
    await draw();
    payment.startPaymentProcess.mockResolvedValue(undefined);
    await expect(options.createOrder!({ paymentSource: 'paypal' }, {} as never)).rejects.toThrow();
    // The first error only follows from the rejected createOrder and is swallowed. That uses up
    // the exception, so the second one shows the alert.
    options.onError!({});
    expect(alert).not.toHaveBeenCalled();
    options.onError!({});
    expect(alert).toHaveBeenCalledOnce();
    expect(payment.cancelPayment$).not.toHaveBeenCalled();
  });
});
