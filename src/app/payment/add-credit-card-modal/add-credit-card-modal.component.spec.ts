/*
 * Walks through the card form as a user does, slide by slide, with Payone's script, the overlays
 * and the back end replaced by doubles. A purchase hands the card to the store, while the account
 * sends it to the back end itself, and both end with a dismissal that says whether a card was
 * added. The other tests cover refusals, a verdict that never comes, a script that can't be loaded
 * and the fields of hidden slides. The doubles are shared by all tests and reset before each, so a
 * test changes them before it opens the modal.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { NEVER, of } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { HostedCardFormPort } from '@app/core/platform/hosted-card-form.port';
import type { CreditCardCheckResponse, PaymentInfo, PayoneRequestInfo } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor } from '@testing/wait';
import { AddCreditCardModalComponent } from './add-credit-card-modal.component';

const API = 'https://api.example.test/rest';
const TEXTS = 'payment.options.creditcard.toast';
const VALID = { status: 'VALID', cardtype: 'V', pseudocardpan: 'token', truncatedcardpan: '4xxx1' };
/**
 * What the component has to make of VALID: the cardtype becomes the paymentType, and the token and
 * the shortened number are taken over as they are.
 */
const CARD = {
  paymentType: 'V',
  pseudocardpan: 'token',
  truncatedcardpan: '4xxx1',
  newCreditcard: true,
  paymentProcessingType: 'CREDITCARD' as const,
};
/**
 * Serves twice: as part of the payment info of a purchase, and as the back end's answer when the
 * account asks for it.
 */
const request = { requestType: 'creditcardcheck', mid: '1', hash: 'signed' } as PayoneRequestInfo;
const paymentInfo = {
  ...request,
  paymentProcessingTypes: [{ type: 'CREDITCARD', storable: true }],
} as PaymentInfo;

const alerts = { show: vi.fn(), ask: vi.fn() };
const loading = { present: vi.fn(), dismiss: vi.fn() };
const dismiss = vi.fn();
const draw = vi.fn();
const payone = {
  load: vi.fn(),
  check$: vi.fn<() => Observable<CreditCardCheckResponse>>(),
};

beforeEach(() => {
  // Only intervals and the date stand still. Timeouts stay real, so waiting for the fixture goes
  // on by itself. RxJS schedules its delays with setInterval, so those move only when a test
  // advances the clock.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  // Forgets the calls, not what the doubles return. That is why the good verdict and the complete
  // form are set again in the next lines.
  vi.clearAllMocks();
  payone.check$.mockReturnValue(of(VALID));
  serveForm({ isComplete: () => true });
});
afterEach(() => vi.useRealTimers());

function serveForm(form: object): void {
  // A constructor may return an object of its own.
  const HostedIFrames = function (...args: unknown[]) {
    // Keeps the arguments of the constructor, so that a test can see what the form was drawn with.
    draw(...args);
    return form;
  };
  payone.load.mockResolvedValue({ ClientApi: { HostedIFrames, Language: {} } });
}

async function open(inputs: Partial<Record<'paymentInfo' | 'remember', unknown>>) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ lang: 'en' }),
      { provide: AlertService, useValue: alerts },
      { provide: LoadingProvider, useValue: loading },
      { provide: ModalController, useValue: { dismiss } },
      { provide: HostedCardFormPort, useValue: payone },
    ],
  });
  // Only code 1079 has a text. This is what sets the known code apart from the unknown one, which
  // falls back to the general message.
  const toast = { payone: { error: { 1079: 'Please check the CVC' } } };
  TestBed.inject(TranslateService).setTranslation('en', { payment: { options: { creditcard: { toast } } } });
  const fixture = TestBed.createComponent(AddCreditCardModalComponent);
  // The inputs are set before the first change detection, so the component starts with them.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const modal = {
    fixture,
    element,
    actions: recordActions(),
    backend: TestBed.inject(HttpTestingController),
    /** Payone's fields are drawn after a moment. */
    waitForFields: () => vi.advanceTimersByTimeAsync(400),
    tap: async (selector: string) => {
      element.querySelector<HTMLElement>(selector)!.click();
      await fixture.whenStable();
    },
    goOn: () => modal.tap('qz-ios-credit-card-form ion-button[expand]'),
    save: async () => {
      // Two taps lead past the number and the expiry date, and the third, at the CVC, hands in the
      // form.
      for (let slide = 0; slide < 3; slide++) await modal.goOn();
    },
  };
  return modal;
}

it('gives a purchase the card, and leaves it to the order to store it', async () => {
  const { actions, backend, element, waitForFields, goOn, save } = await open({ paymentInfo });
  await waitForFields();
  // The second argument of the constructor carries the signed request, and may hold more than the
  // fields named here.
  expect(draw.mock.lastCall![1]).toMatchObject({ request: 'creditcardcheck', mid: '1', hash: 'signed' });

  await goOn();
  const box = element.querySelector('ion-checkbox')!;
  box.checked = true;
  // Setting the property by code fires no event, so the component would not learn of the tick.
  box.dispatchEvent(new CustomEvent('ionChange'));
  // One tap has gone before, so this makes four. The modal must still close only once.
  await save();
  await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith({ addedCard: true }));
  const creditCardInfo = { ...CARD, saveCreditCard: true };
  expect(actions).toContainEqual(PaymentActions.addCreditCardInfo({ creditCardInfo }));
  expect(loading.dismiss).toHaveBeenCalled();
  // Fails if any request is still open, and so shows that the purchase has stored nothing itself.
  backend.verify();
});

it.each([
  { status: 200, toast: 'user.payment.toast.success', addedCard: true },
  { status: 400, toast: 'user.payment.toast.error', addedCard: false },
])('keeps a card in the account, and says so: $addedCard', async ({ status, toast, addedCard }) => {
  const { actions, backend, element, fixture, waitForFields, save } = await open({ remember: true });
  const infos = `${API}/creditcardinfos/paymentInfo?salesChannelKey=lk`;
  // The first request fails on purpose. The button of the content state must then send the same
  // one again, and expectOne throws unless there is exactly one.
  backend.expectOne(infos).flush(null, { status: 503, statusText: 'away' });
  await fixture.whenStable();
  element.querySelector<HTMLElement>('qz-content-state ion-button')!.click();
  backend.expectOne(infos).flush(request);
  await fixture.whenStable();
  await waitForFields();
  // There is nothing to ask in the account, where storing is the point. The body below says
  // saveCreditCard without any tick.
  expect(element.querySelector('ion-checkbox')).toBeNull();

  await save();
  const cards = `${API}/creditcard?salesChannelKey=lk`;
  const storing = backend.expectOne(cards);
  expect(storing.request.body).toEqual({ ...CARD, saveCreditCard: true });
  // The body is the same in both rows, so the status alone has to decide between success and
  // error.
  storing.flush({ errorStatusLabel: 'VALIDATIONERROR' }, { status, statusText: 'any' });
  // After a refusal the same address is asked once more. The empty list doesn't hold the card, and
  // the modal closes with addedCard false.
  if (!addedCard) backend.expectOne(cards).flush([]);
  await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith({ addedCard }));
  expect(actions).toContainEqual(showToast(toast, { duration: 2000 }));
  expect(loading.dismiss).toHaveBeenCalled();
});

it.each([
  {
    what: 'a known code',
    verdict: of({ status: 'INVALID', errorcode: '1079' }),
    message: '.payone.error.1079',
  },
  { what: 'an unknown code', verdict: of({ status: 'ERROR', errorcode: '5' }), message: '.message' },
  { what: 'an incomplete form', isComplete: false, message: '.custom.partlyfilledin' },
  { what: 'fields that have not come yet', hasFields: false, message: '.custom.missing' },
])('explains $what, and lets the user try again', async (row) => {
  // A row names only what differs from a complete form with a good verdict.
  const { verdict = of(VALID), isComplete = true, hasFields = true, message } = row;
  serveForm({ isComplete: () => isComplete });
  payone.check$.mockReturnValue(verdict);
  const { waitForFields, goOn, save } = await open({ paymentInfo });
  if (hasFields) await waitForFields();
  await save();
  const alert = { header: `${TEXTS}.title`, message: TEXTS + message, buttons: ['OK'] };
  await waitFor(() => expect(alerts.show).toHaveBeenCalledExactlyOnceWith(alert));
  // Payone is asked only when the fields are there and filled in. The last two rows have to be
  // stopped before that.
  expect(payone.check$).toHaveBeenCalledTimes('verdict' in row ? 1 : 0);
  expect(loading.dismiss).toHaveBeenCalledOnce();

  await goOn();
  // The second call comes from the tap after the alert: the form takes another try, and the modal
  // has stayed open.
  expect(loading.present).toHaveBeenCalledTimes(2);
  expect(dismiss).not.toHaveBeenCalled();
});

it('waits for a verdict only so long, whatever is tapped meanwhile', async () => {
  payone.check$.mockReturnValue(NEVER);
  const { waitForFields, goOn, save } = await open({ paymentInfo });
  await waitForFields();
  await save();
  // This tap falls into the pending check and must not start a second one.
  await goOn();
  expect(payone.check$).toHaveBeenCalledOnce();
  // The verdict never comes, so only the moved clock ends the wait. The alert follows, and the
  // next tap may check again.
  await vi.advanceTimersByTimeAsync(ANSWER_TIMEOUT_MS);
  expect(alerts.show.mock.lastCall).toMatchObject([{ message: 'user.payment.addcc.payone.title' }]);

  payone.check$.mockReturnValue(of(VALID));
  await goOn();
  await waitFor(() => expect(dismiss).toHaveBeenCalledWith({ addedCard: true }));
});

it("closes when Payone's form can't be had", async () => {
  // The modal has nothing to offer without the form: it tells the user once and closes without a
  // result.
  payone.load.mockRejectedValue(new Error('away'));
  const { waitForFields } = await open({ paymentInfo });
  await waitForFields();
  await waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith(undefined));
  expect(alerts.ask).toHaveBeenCalledOnce();
});

it('lets nobody reach a field of another slide', async () => {
  const { element, tap, goOn } = await open({ paymentInfo });
  // Lists the holders that have no inert ancestor. An inert slide takes neither focus nor taps, so
  // these are the fields that the keyboard can reach.
  const reachable = () => [...element.querySelectorAll('.holder:not([inert] *)')].map(({ id }) => id);
  const back = () => tap('.back');

  expect(reachable()).toEqual(['inputCcPan']);
  await goOn();
  expect(reachable()).toEqual(['cardexpiremonth', 'cardexpireyear']);
  await goOn();
  expect(reachable()).toEqual(['inputCvc2']);
  await back();
  await back();
  expect(reachable()).toEqual(['inputCcPan']);
  expect(dismiss).not.toHaveBeenCalled();
  // From the first slide there is no way back but out, so this third tap closes the modal, where
  // the two before only changed the slide.
  await back();
  expect(dismiss).toHaveBeenCalledExactlyOnceWith(undefined);
});
