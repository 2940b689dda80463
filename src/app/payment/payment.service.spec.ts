/*
 * Checks which way to pay is selected at first, and what a purchase asks, explains and finally
 * orders. The first table feeds checkPreferredPaymentMethod with options and a device. The other
 * tests work on the store: layOut fills it, buy starts the purchase, and orders reads the requests
 * from the recorded actions. Several of them let the mocked question change the store before it
 * answers yes, to see that the purchase looks at the current state again. The mocks are shared by
 * these tests, so they are reset before each one.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import { RUNTIME } from '@app/core/platform/runtime';
import { WalletPort } from '@app/core/platform/wallet.port';
import type {
  CartReservation,
  Credit,
  CreditCard,
  OrderRequest,
  PaymentInfo,
  PaymentPlatform,
  PaymentProcessingType,
} from '@app/core/records';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { PaymentService } from './payment.service';

/**
 * Without a platform, the option counts as offered on every device.
 */
type Option = [PaymentProcessingType, PaymentPlatform?];

const card: Option = ['STRIPE_CREDITCARD'];
const sofort: Option = ['SOFORT', 'ANDROID'];
const applePay: Option = ['STRIPE_APPLE_PAY', 'IOS'];
/**
 * The cast lets in a type that the records don't know. It loses against a known one, but is still
 * returned where it is the sole option.
 */
const unknown = ['CARRIER_PIGEON'] as unknown as Option;

// On ios with Apple Pay, an Android-only SOFORT and a card, the preferred SOFORT isn't offered, so
// the card is taken; without the card it is the first offered one, Apple Pay. A single option wins
// even if it is meant for another platform, as in the first row.
it.each<{
  where: string;
  /**
   * With glimmer, SOFORT gives way to the card although it is preferred. If it is the only option,
   * filtering would leave nothing, so the full list counts again and SOFORT stays.
   */
  edition?: string;
  /**
   * PAYPALEXPRESS turns into PAYPAL_IMMEDIATE_CAPTURE where the device has both. On ios, with the
   * latter for Android only, it stays as it is.
   */
  preferred?: PaymentProcessingType;
  options: Option[];
  /**
   * Left out where undefined is expected, which is the case without options.
   */
  method?: string;
}>([
  { where: 'ios', preferred: 'SOFORT', options: [sofort], method: 'SOFORT' },
  { where: 'android', preferred: 'SOFORT', options: [card, sofort], method: 'SOFORT' },
  { where: 'ios', preferred: 'SOFORT', options: [applePay, sofort, card], method: 'STRIPE_CREDITCARD' },
  { where: 'ios', preferred: 'SOFORT', options: [sofort, applePay], method: 'STRIPE_APPLE_PAY' },
  { where: 'browser', preferred: 'STRIPE_APPLE_PAY', options: [card, applePay], method: 'STRIPE_APPLE_PAY' },
  { where: 'ios', options: [] },
  { where: 'browser', preferred: unknown[0], options: [unknown, sofort], method: 'SOFORT' },
  { where: 'browser', options: [unknown], method: unknown[0] },
  {
    where: 'browser',
    preferred: 'PAYPALEXPRESS',
    options: [card, ['PAYPALEXPRESS'], ['PAYPAL_IMMEDIATE_CAPTURE']],
    method: 'PAYPAL_IMMEDIATE_CAPTURE',
  },
  {
    where: 'ios',
    preferred: 'PAYPALEXPRESS',
    options: [card, ['PAYPALEXPRESS'], ['PAYPAL_IMMEDIATE_CAPTURE', 'ANDROID']],
    method: 'PAYPALEXPRESS',
  },
  // Its page has no button for bank transfers.
  { where: 'browser', edition: 'glimmer', preferred: 'SOFORT', options: [sofort, card], method: card[0] },
  { where: 'browser', edition: 'glimmer', preferred: 'SOFORT', options: [sofort], method: 'SOFORT' },
])('preselects $method of $options on $where', ({ where, edition = 'lk', preferred, options, method }) => {
  // The browser gets android as its platform too. That has no effect, because the platform of an
  // option is compared on native devices only.
  const runtime = { isNative: where !== 'browser', platform: where === 'ios' ? 'ios' : 'android' };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { SALESCHANNEL: edition } }),
      { provide: RUNTIME, useValue: runtime },
    ],
  });
  const offered = options.map(([type, platform]) => ({ type, platform }));
  expect(TestBed.inject(PaymentService).checkPreferredPaymentMethod(preferred, offered)).toBe(method);
});

describe('startPaymentProcess', () => {
  const alerts = { show: vi.fn(() => Promise.resolve()), confirm: vi.fn<() => Promise<boolean>>() };
  const createModal = vi.fn();
  // Hides the option of the same name above. The defaults describe a card that can be used; a test
  // overrides what it wants to be different.
  const card = (pseudocardpan: string, more: Partial<CreditCard> = {}) =>
    ({
      pseudocardpan,
      paymentProcessingType: 'STRIPE_CREDITCARD',
      paymentInfoState: 'ACTIVE',
      ...more,
    }) as CreditCard;
  // The parameter is the sum to pay, while the ticket price stays at 40. A cart that is really
  // free therefore has to set the ticket price to 0 as well.
  const cart = (executedShoppingCartAmount: number) =>
    ({
      bookingType: 'MULTI_ITEM',
      executedTicketPriceAmount: 40,
      executedShoppingCartAmount,
    }) as CartReservation;

  let store: Store;
  let dispatched: Action[];

  beforeEach(() => {
    // Has to come before the first inject, after which the providers are fixed. For the same token
    // the later provider wins, so the mocks follow provideTestApp.
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        provideIonicAngular(),
        { provide: AlertService, useValue: alerts },
        { provide: ModalController, useValue: { create: createModal } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    alerts.show.mockClear();
    // The reset also removes one-time answers that a test has left unused; after it, every
    // question is answered with yes unless a test says otherwise. For show, clearing the calls is
    // enough, as its implementation should stay.
    alerts.confirm.mockReset().mockResolvedValue(true);
    createModal.mockReset();
    dispatched = recordActions();
  });

  // The values in more are spread last, so they replace the defaults, and an explicit undefined
  // removes one, such as the list of payment types.
  function layOut(paymentMethod: PaymentProcessingType, more: Partial<PaymentInfo> = {}) {
    const types = ['STRIPE_CREDITCARD', 'SOFORT', 'STRIPE_SOFORT', 'PAYPAL_IMMEDIATE_CAPTURE'] as const;
    const paymentInfo = {
      paymentProcessingTypes: types.map((type) => ({ type })),
      reservation: cart(40),
      ...more,
    } as PaymentInfo;
    store.dispatch(PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } }));
    store.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod }));
  }
  const buy = () => TestBed.inject(PaymentService).startPaymentProcess();
  // Reads the list anew at each call, so the result grows during a test. Actions of other types
  // become empty lists and vanish.
  const orders = () =>
    dispatched.flatMap((action) =>
      action.type === PaymentActions.startOrderRequest.type
        ? [(action as Action & { orderRequest: OrderRequest }).orderRequest]
        : [],
    );

  // A stored but inactive card leads to an explanation here, whereas a customer without a fitting
  // card gets the form, as a later test shows.
  it.each<{ method: PaymentProcessingType; cart: Partial<PaymentInfo>; missing: string }>([
    { method: 'NONE', cart: {}, missing: 'payment.missing-payment-method.message' },
    {
      method: 'STRIPE_APPLE_PAY',
      cart: { paymentProcessingTypes: [{ type: 'STRIPE_APPLE_PAY' }] },
      missing: 'payment.missing-payment-method.message',
    },
    { method: 'SOFORT', cart: {}, missing: 'payment.options.sofort.confirm.message' },
    { method: 'STRIPE_SOFORT', cart: {}, missing: 'payment.options.sofort.confirm.message' },
    {
      method: 'STRIPE_CREDITCARD',
      cart: { existingCreditCardInfos: [card('a', { paymentInfoState: 'INACTIVE' })] },
      missing: 'payment.options.creditcard.toast.message',
    },
  ])('says what is missing to pay by $method', async ({ method, cart: more, missing }) => {
    layOut(method, more);
    await buy();
    // Searching the serialised calls finds the text key wherever it stands in the arguments.
    expect(JSON.stringify(alerts.show.mock.calls)).toContain(missing);
    expect(orders()).toEqual([]);
  });

  it('sends the card that is shown as chosen, and asks once for two taps', async () => {
    layOut('STRIPE_CREDITCARD', { existingCreditCardInfos: [card('a'), card('b')] });
    // Both purchases start before either is awaited, so the second meets the first one still
    // running. The expected list has one entry, which also rules out a second order.
    await Promise.all([buy(), buy()]);
    expect(orders()).toMatchObject([{ totalAmount: 40, creditCardInfo: { pseudocardpan: 'a' } }]);

    // Card b is still stored, yet the count stays at 1: the purchase doesn't silently move on to
    // another card.
    store.dispatch(PaymentActions.removeCreditCardInfo({ pseudocardpan: 'a' }));
    await buy();
    expect(orders(), 'a refused card is never sent again').toHaveLength(1);
  });

  it('orders what is free without a way to pay, and nothing else', async () => {
    // The first cart costs nothing and is ordered with NONE, although a card is marked. The second
    // costs 40 without any payment types, which gives the one alert and no order.
    for (const reservation of [{ ...cart(0), executedTicketPriceAmount: 0 }, cart(40)]) {
      layOut('STRIPE_CREDITCARD', { reservation, paymentProcessingTypes: undefined });
      await buy();
    }
    expect(orders()).toMatchObject([{ totalAmount: 0, paymentProcessingType: 'NONE' }]);
    expect(alerts.show).toHaveBeenCalledOnce();
  });

  it('asks the phone for its wallet before the question, and not again after it', async () => {
    const isAvailable = vi.spyOn(TestBed.inject(WalletPort), 'isAvailable').mockResolvedValue(true);
    layOut('STRIPE_GOOGLE_PAY', { paymentProcessingTypes: [{ type: 'STRIPE_GOOGLE_PAY' }] });
    await buy();
    expect(orders()).toEqual([expect.objectContaining({ paymentProcessingType: 'STRIPE_GOOGLE_PAY' })]);
    // Counts over the whole purchase, so a second look after the question would make it 2.
    expect(isAvailable).toHaveBeenCalledTimes(1);
  });

  it('lets somebody without a card enter one', async () => {
    // The stored card is of type CREDITCARD and doesn't count for STRIPE_CREDITCARD, so the form
    // has to open.
    layOut('STRIPE_CREDITCARD', {
      existingCreditCardInfos: [card('c', { paymentProcessingType: 'CREDITCARD' })],
    });
    // A modal that is dismissed at once. Without data, it was closed without entering a card, and
    // the purchase ends before the question.
    const close = (data?: CreditCard) => ({
      present: vi.fn(),
      onDidDismiss: () => Promise.resolve({ data }),
    });
    createModal.mockResolvedValueOnce(close());
    await buy();
    expect(createModal).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ componentProps: expect.objectContaining({ remember: false }) as object }),
    );
    expect(alerts.confirm).not.toHaveBeenCalled();

    // The new card is in the store before the modal closes, and the order is expected to carry it.
    createModal.mockImplementationOnce(() => {
      store.dispatch(PaymentActions.addCreditCardInfo({ creditCardInfo: card('new') }));
      return Promise.resolve(close(card('new')));
    });
    await buy();
    expect(orders()).toMatchObject([{ creditCardInfo: { pseudocardpan: 'new' } }]);
  });

  it('opens no form for a card on the page that somebody has gone to while it was downloaded', async () => {
    layOut('STRIPE_CREDITCARD');
    const purchase = buy();
    // Replaced after the purchase has begun but before it is awaited, so the address changes while
    // the purchase is under way.
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/home');
    await purchase;
    expect(createModal).not.toHaveBeenCalled();
  });

  it.each(['STRIPE_CREDITCARD', 'PAYPAL_IMMEDIATE_CAPTURE'] as const)(
    'asks before it pays with credits alone, also by %s',
    async (method) => {
      layOut(method, { existingCreditCardInfos: [card('a')] });
      // 50 credits cover the cart of 40, which leaves a total of 0.
      const credits = [{ id: 1, credits: 50, spentCredits: 0 } as Credit];
      store.dispatch(CreditsActions.fetchSuccess({ credits }));
      store.dispatch(CreditsActions.select({ id: 1 }));
      await buy();
      expect(alerts.confirm).toHaveBeenCalledOnce();
      expect(orders()).toMatchObject([{ totalAmount: 0, selectedCredits: credits }]);
      // toMatchObject ignores additional properties, so the absence of the card needs its own
      // check.
      expect(orders()[0]).not.toHaveProperty('creditCardInfo');
    },
  );

  it('asks again when the sum has changed meanwhile', async () => {
    layOut('SOFORT', { selectedSofortBankingCountry: 'AT' });
    // The first question is about 40. While it is open the cart rises to 65, so that yes no longer
    // counts; the second question gets the default yes, and 65 is ordered.
    alerts.confirm.mockImplementationOnce(() => {
      store.dispatch(PaymentActions.updateReservation({ reservation: cart(65) }));
      return Promise.resolve(true);
    });
    await buy();
    expect(alerts.confirm).toHaveBeenCalledTimes(2);
    expect(orders()).toMatchObject([{ totalAmount: 65, selectedSofortBankingCountry: 'AT' }]);
  });

  // The purchase begins with a card, and marked is selected while the question is open. Without
  // explained, no alert may appear: PayPal ends without an order and without a message.
  it.each<{ marked: PaymentProcessingType; ordered: object[]; explained?: number }>([
    { marked: 'SOFORT', ordered: [{ paymentProcessingType: 'SOFORT', selectedSofortBankingCountry: 'AT' }] },
    {
      marked: 'STRIPE_SOFORT',
      ordered: [{ paymentProcessingType: 'STRIPE_SOFORT', selectedSofortBankingCountry: 'AT' }],
    },
    { marked: 'NONE', ordered: [], explained: 1 },
    // Its own button opens the window that it needs.
    { marked: 'PAYPAL_IMMEDIATE_CAPTURE', ordered: [] },
  ])('pays by $marked if that is marked once the question is there', async (given) => {
    layOut('STRIPE_CREDITCARD', {
      existingCreditCardInfos: [card('a')],
      selectedSofortBankingCountry: 'AT',
    });
    alerts.confirm.mockImplementationOnce(() => {
      store.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod: given.marked }));
      return Promise.resolve(true);
    });
    await buy();
    expect(orders()).toMatchObject(given.ordered);
    expect(orders()).toHaveLength(given.ordered.length);
    expect(alerts.show).toHaveBeenCalledTimes(given.explained ?? 0);
  });

  it.each(['SOFORT', 'STRIPE_GOOGLE_PAY'] as const)(
    'looks again for what %s needs when credits no longer pay for everything',
    async (type) => {
      // Neither a country for SOFORT nor an available wallet is set up, which doesn't matter as
      // long as the credits pay for everything.
      layOut(type, { paymentProcessingTypes: [{ type }] });
      store.dispatch(
        CreditsActions.fetchSuccess({ credits: [{ id: 1, credits: 50, spentCredits: 0 } as Credit] }),
      );
      store.dispatch(CreditsActions.select({ id: 1 }));
      alerts.confirm.mockImplementationOnce(() => {
        // Takes the credit out of the selection again, so 40 is due and the missing part has to be
        // explained instead of ordered.
        store.dispatch(CreditsActions.toggle({ id: 1 }));
        return Promise.resolve(true);
      });
      await buy();
      expect(alerts.show).toHaveBeenCalledOnce();
      expect(orders()).toEqual([]);
    },
  );

  it('asks nothing more when the payment has been left meanwhile', async () => {
    layOut('STRIPE_CREDITCARD', { existingCreditCardInfos: [card('a')] });
    // The answer is yes, but the payment info is gone by then, so nothing may be ordered.
    alerts.confirm.mockImplementationOnce(() => {
      store.dispatch(PaymentActions.clearPaymentInfo());
      return Promise.resolve(true);
    });
    await buy();
    expect(alerts.confirm).toHaveBeenCalledOnce();
    expect(orders()).toEqual([]);
  });

  it("gives PayPal's button the id of the payment, and nothing when none has started", async () => {
    layOut('PAYPAL_IMMEDIATE_CAPTURE');
    // Empties the recorded list in place, so that the actions of layOut aren't taken for the start
    // of the order below.
    dispatched.length = 0;
    for (const id of ['paypal-1', undefined]) {
      // Not awaited yet, because the promise settles only after resolve has been called below.
      const payment = buy();
      const start = await waitUntil(() => dispatched.pop());
      // Plays the part of the order's start: an id stands for a payment that has begun, undefined
      // for none.
      (start as ReturnType<typeof PaymentActions.startOrderRequest>).resolve!(id);
      expect(await payment).toBe(id);
    }
    expect(alerts.confirm).not.toHaveBeenCalled();
  });
});
