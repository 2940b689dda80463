/*
 * Drives the card modal in a real browser page, with Stripe, the modal controller and the loading
 * overlay replaced by mocks. Each test opens the component, sets what Stripe answers, clicks, and
 * then checks the message, the dispatched actions and what the modal closes with. During a
 * purchase the card goes into the store, while for the account it goes to the back end by HTTP.
 * The mocks are shared by all tests and reset before each one.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor } from '@testing/wait';
import { StripeProvider } from '../stripe.provider';
import { StripeAddCreditCardModalComponent } from './stripe-add-credit-card-modal.component';

const paymentMethod = { id: 'pm_1', card: { last4: '4242', exp_month: 3, exp_year: 2030 } };
/**
 * Closes the modal, unlike `overlay.dismiss`, which takes away the loading overlay. The tests tell
 * the two apart.
 */
const dismiss = vi.fn();
const overlay = { present: vi.fn(), dismiss: vi.fn() };
const stripe = {
  setupStripeElements: vi.fn(),
  createPaymentElement: vi.fn(),
  mountPaymentElement: vi.fn(),
  createPaymentMethod: vi.fn(),
  handleSetup: vi.fn(),
};

/**
 * Recording starts before the component exists, so no action is missed. The input has to be set
 * before the first render, after which the component starts to mount the card field by itself.
 */
async function open(saveWithoutPayment = false) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: StripeProvider, useValue: stripe },
      { provide: ModalController, useValue: { dismiss } },
      { provide: LoadingProvider, useValue: overlay },
    ],
  });
  const actions = recordActions();
  const fixture = TestBed.createComponent(StripeAddCreditCardModalComponent);
  fixture.componentRef.setInput('saveWithoutPayment', saveWithoutPayment);
  await fixture.whenStable();
  // No modal surrounds the component here, so the host gets the size of the viewport itself.
  (fixture.nativeElement as HTMLElement).style =
    'position: fixed; inset: 0; display: flex; flex-direction: column';
  return { actions, fixture };
}
/**
 * One locator serves both modes, whichever of the two labels the button has. Locators look for
 * their element only when used, so they can be defined before anything is rendered.
 */
const save = page.getByRole('button', { name: /creditcard\.(save|continue-purchase)$/ });
const remember = page.getByText('payment.options.creditcard.remember');
const message = page.getByRole('alert');

beforeEach(() => {
  vi.resetAllMocks();
  // The reset also removes return values, so this has to come after it. Without it,
  // setupStripeElements would give undefined, and the card field would count as failed.
  stripe.setupStripeElements.mockResolvedValue(true);
});

it('waits for the card field, and tries again when there is none', async () => {
  // Must be set before opening, because the first attempt to mount the field follows the first
  // render.
  stripe.setupStripeElements.mockResolvedValue(false);
  await open();
  const retry = page.getByRole('button', { name: 'button.retry' });
  await expect.element(retry).toBeVisible();
  await expect.element(save).toBeDisabled();

  stripe.setupStripeElements.mockResolvedValue(true);
  await retry.click();
  await expect.element(save).toBeEnabled();
});

describe('during a purchase', () => {
  it('explains a refused card, and selects the one that works', async () => {
    const { actions } = await open();
    // The card field shows validation errors itself, so the modal's own message stays empty. The
    // enabled button tells that the attempt is over, as isSaving is reset last.
    stripe.createPaymentMethod.mockResolvedValueOnce({ error: { type: 'validation_error', code: 'x' } });
    await save.click();
    await expect.element(save).toBeEnabled();
    await expect.element(message).toBeEmptyDOMElement();

    // There is no decline_code, so the message is looked up by the code 'expired_card'.
    stripe.createPaymentMethod.mockResolvedValueOnce({ error: { type: 'card_error', code: 'expired_card' } });
    await save.click();
    await expect.element(message).not.toBeEmptyDOMElement();
    expect(actions).toEqual([]);

    stripe.createPaymentMethod.mockResolvedValueOnce({ paymentMethod });
    await remember.click();
    await save.click();
    const card = expect.objectContaining({ pseudocardpan: 'pm_1', saveCreditCard: true }) as never;
    // Closing first waits for the loading overlay to go, so the modal's dismissal comes a little
    // after the click.
    await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith(card));
    // The exact list also proves that the two refused attempts have dispatched nothing.
    expect(actions).toEqual([PaymentActions.addCreditCardInfo({ creditCardInfo: card })]);
    expect(overlay.dismiss).toHaveBeenCalled();
  });

  it('keeps no card in the account without being asked to', async () => {
    await open();
    stripe.createPaymentMethod.mockResolvedValueOnce({ paymentMethod });
    await save.click();
    const card = expect.objectContaining({ saveCreditCard: false }) as never;
    await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith(card));
  });

  it('selects no card after the user has gone back', async () => {
    const { actions, fixture } = await open();
    const answer$ = new Subject<object>();
    // Keeps Stripe's answer open until the test sends it. firstValueFrom subscribes at once, so
    // the value sent later isn't lost.
    stripe.createPaymentMethod.mockReturnValue(firstValueFrom(answer$));
    await save.click();
    fixture.destroy();
    answer$.next({ paymentMethod });
    // The overlay goes away even when the component is destroyed. Waiting for it ensures that the
    // answer has been handled, as otherwise the checks below would pass too early.
    await waitFor(() => expect(overlay.dismiss).toHaveBeenCalled());

    expect(actions).toEqual([]);
    expect(dismiss).not.toHaveBeenCalled();
  });
});

describe('for the account', () => {
  // A function, because the injector may not be used before open() has configured the test module.
  const backend = () => TestBed.inject(HttpTestingController);

  // A refusal with status 400 closes the modal as well, but without a card.
  it.each([
    { outcome: 'success', answer: { status: 200, statusText: 'OK' }, data: { id: 7 } },
    { outcome: 'error', answer: { status: 400, statusText: 'Refused' }, data: undefined },
  ])('tells of its $outcome in storing the card', async ({ outcome, answer, data }) => {
    const { actions } = await open(true);
    await expect.element(remember).not.toBeInTheDocument();
    stripe.handleSetup.mockResolvedValue({ setupIntent: { payment_method: 'pm_1' } });
    await save.click();
    // The request follows only after the setup has resolved, so expectOne is repeated until it
    // finds one.
    const request = await waitFor(() => backend().expectOne({ method: 'POST' }));
    expect(request.request.body).toEqual({
      pseudocardpan: 'pm_1',
      saveCreditCard: true,
      newCreditcard: true,
      paymentProcessingType: 'STRIPE_CREDITCARD',
    });
    request.flush(data ?? { errorStatusLabel: 'VALIDATIONERROR' }, answer);
    // After a failed POST, the list is fetched at once. It comes back empty here.
    if (!data) backend().expectOne({ method: 'GET' }).flush([]);

    await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith(data));
    expect(actions).toContainEqual(showToast(`user.payment.toast.${outcome}`, { duration: 2000 }));
  });

  it('sends a card again that has got lost, without asking for it anew', async () => {
    const { actions } = await open(true);
    stripe.handleSetup.mockResolvedValue({ setupIntent: { payment_method: 'pm_1' } });
    await save.click();
    // A matched request is no longer open, so the second call finds the repeated POST and not the
    // first.
    const request = () => waitFor(() => backend().expectOne({ method: 'POST' }));
    const general = { errorStatusLabel: 'INTERNALSERVERERROR' };
    // Unlike the refusal with 400 above, this failure leads to a dialog that offers another try.
    (await request()).flush(general, { status: 500, statusText: 'Error' });
    backend().expectOne({ method: 'GET' }).flush([]);
    await page.getByRole('alertdialog').getByRole('button', { name: 'button.retry' }).click();
    (await request()).flush({ id: 7 });

    await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith({ id: 7 }));
    // The second POST uses the card of the first setup, so Stripe is asked just once.
    expect(stripe.handleSetup).toHaveBeenCalledOnce();
    expect(actions).toContainEqual(showToast('user.payment.toast.success', { duration: 2000 }));
  });

  it('gives the screen back when the provider can not be asked', async () => {
    await open(true);
    // The setup fails before there is a card to send, so no request is expected. The customer
    // reads the general message instead of the exception's own text, and can try again.
    stripe.handleSetup.mockRejectedValue(new Error('Timeout has occurred'));
    await save.click();
    await expect.element(message).toHaveTextContent('generic.error.message');
    expect(overlay.dismiss).toHaveBeenCalled();
    await expect.element(save).toBeEnabled();
  });
});
