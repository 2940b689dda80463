/*
 * Plays the customer's part with codes and credits: typing and clicks go through the rendered
 * component, the provider and the store, while HTTP, alerts and the loading overlay are replaced.
 * The helper open sets this up and returns handles; enter brings a code as far as the answer to
 * its validation. From there the tests flush the redemption they need and compare recorded
 * actions, the selection or the alerts.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { Credit, PaymentInfo } from '@app/core/records';
import { nextTask } from '@app/core/streams/next-task';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { SpecialCodeTrackingActions } from '@app/store/tracking/special-code-tracking.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { SpecialCodeInputComponent } from '../special-code-input/special-code-input.component';
import { SpecialCodeComponent } from './special-code.component';

/**
 * 30 credits less 10 spent leave 20, which the checkbox shows as €20.00. The tags in the label
 * must not turn up in its name.
 */
const credit = (id: number, minimumPayment?: number): Credit => ({
  id,
  label: `Credit <i>${id}</i>`,
  credits: 30,
  spentCredits: 10,
  currency: 'EUR',
  minimumPayment,
});
const cart = (executedTicketPriceAmount: number, bookingType = 'MULTI_ITEM') =>
  ({
    reservation: { executedTicketPriceAmount, bookingType },
    eventInfo: { id: 5 },
  }) as PaymentInfo;
/**
 * Equals what the provider's showToast dispatches; the keys stay untranslated, and another
 * duration there would break the comparison.
 */
const toast = (text: string) => showToast(`specialcode.${text}`, { duration: 2000 });

async function open(inputs: Record<string, unknown>, ...credits: Credit[]) {
  const [showAlert, presentErrorAlert, present, dismiss] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: AlertService, useValue: { show: showAlert } },
      { provide: ErrorProvider, useValue: { presentErrorAlert } },
      { provide: LoadingProvider, useValue: { present, dismiss } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  const selected = store.selectSignal(CreditsSelectors.selectSelectedCredits);
  store.dispatch(CreditsActions.fetchSuccess({ credits }));
  const fixture = TestBed.createComponent(SpecialCodeComponent);
  document.body.append(fixture.nativeElement as HTMLElement);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();

  const backend = TestBed.inject(HttpTestingController);
  const request = (call: string) =>
    backend.expectOne(({ url }) => url === `https://api.example.test/rest/specialcode/${call}`);
  // The recording starts after the setup, so the credits dispatched above don't show up in the
  // actions.
  return {
    fixture,
    backend,
    request,
    // The provider checks the tickets in a later task, so the request isn't there yet when enter
    // returns. A match also takes it off the open requests.
    awaitPromotion: () => waitUntil(() => backend.match(({ url }) => url.endsWith('/redeem/promotion'))[0]),
    showAlert,
    presentErrorAlert,
    present,
    dismiss,
    actions: recordActions(),
    selected: () => [...selected().keys()],
    // The field gets "typed", but the answer says "CODE". A later request or field with CODE
    // therefore shows that the answered code is used, not the typed one.
    enter: async (type: string) => {
      const field = page.getByRole('textbox', { name: 'specialcode.placeholder' });
      await field.fill('typed');
      await page.getByRole('button', { name: 'specialcode.button.validate' }).click();
      request('validate').flush({ type, specialCode: 'CODE' });
    },
  };
}

/**
 * Answers the search for a gained credit after a lost redemption; expectOne fails if no such
 * search, or more than one, is open.
 */
const answerOpenCredits = (backend: HttpTestingController, ...items: Credit[]) =>
  backend.expectOne(({ url }) => url.endsWith('/credit/open')).flush({ items });

// A minimum of 50 includes 50 itself: 49.99 is turned down, 50 is enough. The last row has no
// payment, so the price comes from the seats of the reservation.
it.each([
  { inputs: { paymentInfo: cart(49.99) }, message: 'credits.minimum', chosen: [] },
  { inputs: { paymentInfo: cart(50) }, message: 'credits.added', chosen: [1] },
  {
    inputs: { reservation: { seatReservations: List([{ executedPriceBrutto: 50 }]) } },
    message: 'credits.added',
    chosen: [1],
  },
])('says "$message" to somebody who wants to spend a credit', async ({ inputs, message, chosen }) => {
  const { actions, selected } = await open(inputs, credit(1, 50));
  const box = page.getByRole('checkbox', { name: /^Credit 1 .*€20\.00$/ }).first();
  await box.click();
  expect(actions).toContainEqual(toast(message));
  expect(selected()).toEqual(chosen);
  await expect.element(box).toHaveAttribute('aria-checked', String(chosen.length > 0));
});

it('takes a double tap for one', async () => {
  const { actions, selected } = await open({ paymentInfo: cart(50) }, credit(1), credit(2));
  const box = page.getByRole('checkbox').first();
  await expect.element(box).toHaveAttribute('aria-checked', 'false');
  // Dispatched directly, both clicks arrive before the test yields; taken singly, the second would
  // deselect credit 1 again.
  box.element().dispatchEvent(new MouseEvent('click'));
  box.element().dispatchEvent(new MouseEvent('click'));
  expect(actions).toEqual([CreditsActions.select({ id: 1 }), toast('credits.added')]);
  await expect.element(box).toHaveAttribute('aria-checked', 'true');

  await box.click();
  expect(actions.at(-1)).toEqual(toast('credits.removed'));
  expect(selected()).toEqual([]);
});

it('changes the cart, the event and the reservation with a promotion', async () => {
  const { actions, enter, awaitPromotion, dismiss } = await open({
    paymentInfo: cart(50),
    performanceId: '7',
  });
  await enter('PROMOTION');
  const redemption = await awaitPromotion();
  expect(redemption.request.params.toString()).toBe('specialCode=CODE&performanceId=7&salesChannelKey=lk');
  expect(dismiss).not.toHaveBeenCalled();

  const reservation = cart(40).reservation;
  redemption.flush({
    promotionCode: 'CODE',
    performancePromotion: { promotions: {} },
    performanceReservationWrapper: { selected: { performanceId: 7, seatReservations: [] }, alternatives: [] },
    reservation,
  });
  expect(dismiss).toHaveBeenCalledOnce();
  // The first five come from the provider's applyPromotion, in its order; the last follows when
  // the redemption reaches the component. Event 5 is that of the cart, and the numeric 7 of the
  // answer has become '7'.
  expect(actions).toEqual([
    SpecialCodeTrackingActions.addSuccess({ specialCode: 'CODE' }),
    expect.objectContaining({ type: EventsActions.fetchPerformancePromotionSuccess.type, eventId: 5 }),
    expect.objectContaining({ type: PerformanceReservationActions.fetchSuccess.type, performanceId: '7' }),
    toast('popup.success'),
    CreditsActions.fetch(),
    PaymentActions.updateReservation({ reservation }),
  ]);
});

// Each kind of host needs its own part of the answer: a payment the reservation, a reservation the
// wrapper. If just the other part comes, the new cart is unknown and the host is asked to get it.
it.each([
  { host: { paymentInfo: cart(50) }, names: 'reservation', isUnknown: false },
  { host: { paymentInfo: cart(50) }, names: 'performanceReservationWrapper', isUnknown: true },
  { host: { reservation: {} }, names: 'performanceReservationWrapper', isUnknown: false },
  { host: { reservation: {} }, names: 'reservation', isUnknown: true },
])('asks for the cart after an answer with just the $names: $isUnknown', async ({ host, ...expected }) => {
  const { fixture, enter, awaitPromotion } = await open(host);
  const ask = vi.fn();
  fixture.componentInstance.qzCartUnknown.subscribe(ask);
  await enter('PROMOTION');
  const reservation = cart(40).reservation;
  const performanceReservationWrapper = { selected: { performanceId: 7, seatReservations: [] } };
  const { [expected.names]: named } = { reservation, performanceReservationWrapper } as Record<
    string,
    object
  >;
  (await awaitPromotion()).flush({ promotionCode: 'CODE', [expected.names]: named });
  expect(ask).toHaveBeenCalledTimes(expected.isUnknown ? 1 : 0);
});

it('leaves everything as it is when the answer about a promotion comes too late', async () => {
  const { actions, enter, fixture, awaitPromotion, dismiss } = await open({ paymentInfo: cart(50) });
  await enter('PROMOTION');
  const redemption = await awaitPromotion();
  expect(redemption.request.params.has('performanceId')).toBe(false);
  // Destroying the component unsubscribes, which cancels the request, closes the overlay and keeps
  // applyPromotion from running; hence not even a tracking action.
  fixture.destroy();
  expect(redemption.cancelled).toBe(true);
  expect(dismiss).toHaveBeenCalledOnce();
  expect(actions).toEqual([]);
});

it('redeems a promotion for the tickets as they are to be', async () => {
  const { backend, enter, awaitPromotion, present } = await open({
    reservation: { executedPriceBrutto: 50 },
  });
  const store = TestBed.inject<Store>(Store);
  store.dispatch(PerformanceReservationActions.fetch({ performanceId: '7' }));
  await enter('PROMOTION');
  // Gives debounceTime(0) in the provider its turn; without this the check below would pass even
  // if nothing held the request back.
  await nextTask();
  backend.expectNone(({ url }) => url.endsWith('/redeem/promotion'));
  // Even a failed fetch ends the wait, as the provider looks at nothing but the flag.
  store.dispatch(PerformanceReservationActions.fetchError({ performanceId: '7', error: null }));
  await awaitPromotion();
  // Nameless, the overlay would go with the answer about the tickets.
  expect(present).toHaveBeenCalledWith({}, expect.anything());
});

it('redeems no promotion for a package', async () => {
  const { backend, enter, showAlert } = await open({ paymentInfo: cart(50, 'PACKAGE') });
  await enter('PROMOTION');
  // Fails on a request that is still open, so this also rules out a redemption under another path.
  backend.verify();
  expect(showAlert).toHaveBeenCalledWith(
    expect.objectContaining({ message: 'specialcode.popup.notapplicable' }),
  );
});

it('spends a new credit on this cart at once', async () => {
  const { actions, enter, request, selected } = await open({ paymentInfo: cart(50) });
  await enter('CREDIT');
  request('redeem/credit').flush({ credit: credit(9), voucherCode: 'GIFT' });
  expect(actions).toContainEqual(SpecialCodeTrackingActions.addSuccess({ specialCode: 'GIFT' }));
  expect(actions).toContainEqual(CreditsActions.fetch());
  const store = TestBed.inject<Store>(Store);
  // The cart changes while the list in the store still lacks credit 9. The selection has to
  // survive that and then the list itself, where 8 is new as well but stays unselected.
  store.dispatch(PaymentActions.updateReservation(cart(60)));
  expect(selected(), 'before the list has arrived').toEqual([9]);
  store.dispatch(CreditsActions.fetchSuccess({ credits: [credit(8), credit(9)] }));
  expect(selected()).toEqual([9]);
});

it('changes nothing for another payment that was opened meanwhile', async () => {
  const { backend, enter, request, selected } = await open({ paymentInfo: cart(50) });
  await enter('CREDIT');
  const navigation = { redirectUrl: null };
  const another = PaymentActions.isBookableSuccess({ paymentInfo: cart(60), navigation });
  // Another payment takes the place of the one the code was entered for, between question and
  // answer, so the credit must not be chosen for it.
  TestBed.inject<Store>(Store).dispatch(another);
  request('redeem/credit').flush({ credit: credit(9), voucherCode: 'GIFT' });
  expect(selected()).toEqual([]);

  await enter('PROMOTION');
  backend.expectNone(({ url }) => url.endsWith('/redeem/promotion'));
  // The unused promotion code is back in the field, which giveBack fills only if it is empty.
  await expect.element(page.getByRole('textbox', { name: 'specialcode.placeholder' })).toHaveValue('CODE');
});

it('spends a new credit, too, if only the answer about it gets lost', async () => {
  const { backend, enter, request, presentErrorAlert, selected } = await open(
    { paymentInfo: cart(50) },
    credit(1),
  );
  await enter('CREDIT');
  // A broken connection isn't a rejection, so the provider compares lists: 1 was held, 1 and 9 are
  // open now, and 9 must be the gain.
  request('redeem/credit').error(new ProgressEvent('error'));
  answerOpenCredits(backend, credit(1), credit(9));
  expect(selected()).toEqual([9]);
  expect(presentErrorAlert).not.toHaveBeenCalled();
});

it.each([
  { held: [credit(1)], gained: [credit(8)], chosen: [8] },
  // Which of them is the new one nobody knows.
  { held: [], gained: [credit(1), credit(8)], chosen: [] },
])('spends the credit of an invitation at once, if it alone is new: $chosen', async (row) => {
  const { fixture, selected } = await open({ paymentInfo: cart(50) }, ...row.held);
  const input = fixture.debugElement.query(By.directive(SpecialCodeInputComponent));
  // Emitted by hand, which skips the calls behind an invitation; what counts here is the list that
  // arrives afterwards.
  (input.componentInstance as SpecialCodeInputComponent).qzInvitationFollowed.emit();
  const store = TestBed.inject<Store>(Store);
  store.dispatch(CreditsActions.fetchSuccess({ credits: [...row.held, ...row.gained] }));
  expect(selected()).toEqual(row.chosen);
});

it('says so when a credit code can not be redeemed after all', async () => {
  const { backend, enter, request, showAlert, presentErrorAlert, selected } = await open({
    paymentInfo: cart(50),
  });
  await enter('CREDIT');
  // A status of 400 is a rejection: the provider looks for no gained credit, and the error goes to
  // the alert with the context for codes.
  request('redeem/credit').flush({ errorStatusLabel: 'ALREADYUSED' }, { status: 400, statusText: 'refused' });
  expect(presentErrorAlert).toHaveBeenCalledWith(
    expect.objectContaining({ status: 400 }),
    'specialcode.error.',
  );
  await expect.element(page.getByRole('textbox', { name: 'specialcode.placeholder' })).toHaveValue('CODE');

  await enter('CREDIT');
  // An answer of null counts as lost, so the open credits are looked through. There are none, and
  // the failure is reported after all.
  request('redeem/credit').flush(null);
  answerOpenCredits(backend);
  expect(presentErrorAlert).toHaveBeenCalledTimes(2);

  await enter('CREDIT');
  // An answer that merely lacks the credit takes another way: the provider shows its refusal
  // through AlertService, not the error alert.
  request('redeem/credit').flush({ voucherCode: 'GIFT' });
  expect(showAlert).toHaveBeenCalledWith(expect.objectContaining({ header: 'specialcode.error.title' }));
  expect(selected()).toEqual([]);
});
