import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Stripe } from '@stripe/stripe-js';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { CardSdkPort } from '@app/core/platform/card-sdk.port';
import type { User } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import { StripeProvider } from './stripe.provider';

const SETUP = 'https://api.example.test/rest/creditcard/setup?salesChannelKey=lk';
const MIA = { name: 'Mia Muster', email: 'mia@example.test' };

/**
 * The listener for 'ready' runs as soon as it is registered, or mountPaymentElement would wait
 * until its time is up. Mounting has to leave a child behind, because the provider takes a place
 * with children for one that is already drawn.
 */
const field = {
  on: vi.fn((event: string, listener: () => void) => event === 'ready' && listener()),
  mount: vi.fn((place: HTMLElement) => place.append(document.createElement('iframe'))),
  destroy: vi.fn(),
};
const elements = { create: vi.fn(() => field), submit: vi.fn() };
const sdk = {
  elements: vi.fn(() => elements),
  createPaymentMethod: vi.fn(),
  confirmSetup: vi.fn(),
  handleCardAction: vi.fn(),
};
const load = vi.fn<CardSdkPort['load']>();
const show = vi.fn();

function setUp(stripeKey = 'pk_test_1'): StripeProvider {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { payment: { stripeKey } } }),
      { provide: CardSdkPort, useValue: { load } },
      { provide: AlertService, useValue: { show } },
    ],
  });
  const user = { firstname: 'Mia', lastname: 'Muster', email: MIA.email } as User;
  // The provider reads the billing name and email from the store. It joins the two names with a
  // space, which gives the 'Mia Muster' of MIA.
  TestBed.inject<Store>(Store).dispatch(AuthActions.persistLogin({ user }));
  return TestBed.inject(StripeProvider);
}

beforeEach(() => {
  // This forgets calls but not every answer that a test has set. The next lines therefore set the
  // defaults anew, or the validation error of one test would reach the next.
  vi.clearAllMocks();
  load.mockResolvedValue(sdk as unknown as Stripe);
  elements.submit.mockResolvedValue({});
});

describe('without the card SDK', () => {
  it('says so, and tries again with the next card', async () => {
    const provider = setUp();
    // Only the first load fails. The provider clears its pending promise afterwards, so the second
    // call loads again, and the alert count stays at one.
    load.mockRejectedValueOnce(new Error('offline'));
    expect(await provider.setupStripeElements()).toBe(false);
    expect(show).toHaveBeenCalledOnce();

    expect(await provider.setupStripeElements()).toBe(true);
    expect(show).toHaveBeenCalledOnce();
  });

  it('loads nothing in an edition that has no key', async () => {
    const provider = setUp('');
    // Loading ahead stays silent without a key. The alert comes from handleCardAction, which can't
    // go on without Stripe.js.
    await provider.loadStripe();
    expect(show).not.toHaveBeenCalled();

    expect(await provider.handleCardAction('pi_1_secret_2')).toBeUndefined();
    expect(show).toHaveBeenCalledOnce();
    expect(load).not.toHaveBeenCalled();
  });
});

it('draws one field into one place, also while the app still loads the SDK', async () => {
  const provider = setUp();
  const place = document.body.appendChild(document.createElement('div'));
  place.id = 'card';

  // Both calls start before the SDK has arrived, so the second must join the load that the first
  // has begun.
  await Promise.all([provider.loadStripe(), provider.createPaymentElement()]);
  await provider.mountPaymentElement('#card');
  // The second call finds the iframe of the first and returns before it mounts anything.
  await provider.mountPaymentElement('#card');
  place.remove();

  expect(load).toHaveBeenCalledOnce();
  expect(field.mount).toHaveBeenCalledOnce();
});

describe('a card', () => {
  it('is used only once its field finds nothing wrong', async () => {
    const provider = setUp();
    await provider.setupStripeElements();
    const error = { type: 'validation_error' };
    elements.submit.mockResolvedValue({ error });

    expect(await provider.createPaymentMethod()).toEqual({ error });
    expect(await provider.handleSetup()).toEqual({ error });
    expect(sdk.createPaymentMethod).not.toHaveBeenCalled();
    // The error also has to stop handleSetup before it asks the back end for a secret.
    TestBed.inject(HttpTestingController).expectNone(SETUP);
  });

  it("becomes one to pay with, in the customer's name", async () => {
    const provider = setUp();
    await provider.setupStripeElements();
    sdk.createPaymentMethod.mockResolvedValue({ paymentMethod: { id: 'pm_1' } });

    expect(await provider.createPaymentMethod()).toEqual({ paymentMethod: { id: 'pm_1' } });
    expect(sdk.createPaymentMethod).toHaveBeenCalledWith({ elements, params: { billing_details: MIA } });
  });

  it('becomes one to keep, with the secret that the back end has fetched for it', async () => {
    const provider = setUp();
    await provider.setupStripeElements();
    sdk.confirmSetup.mockResolvedValue({ setupIntent: { payment_method: 'pm_1' } });

    // Not awaited yet: the promise can settle only after the request below has been answered. That
    // request goes out once submit has resolved, so it isn't there immediately.
    const result = provider.handleSetup();
    const backend = TestBed.inject(HttpTestingController);
    const setup = await waitFor(() => backend.expectOne(SETUP));
    setup.flush({ clientSecret: 'seti_1_secret_2' });

    expect(await result).toEqual({ setupIntent: { payment_method: 'pm_1' } });
    expect(sdk.confirmSetup).toHaveBeenCalledWith({
      elements,
      clientSecret: 'seti_1_secret_2',
      confirmParams: { payment_method_data: { billing_details: MIA } },
      redirect: 'if_required',
    });
  });
});

it('keeps a secret that Stripe.js repeats in an exception', async () => {
  sdk.handleCardAction.mockRejectedValue(new Error('You specified: pi_1_secret_2'));
  // The exact comparison makes sure that no message, and so no secret, comes along with the error.
  expect(await setUp().handleCardAction('pi_1_secret_2')).toEqual({ error: { type: 'api_error' } });
});
