/*
 * Opens the payment page on a prepared store and looks at it from outside, through its buttons and
 * the actions it dispatches. Each test gets its page from `open`, which fills the store first, and
 * waits for the fixture to settle after a change before it reads the page again.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { PaymentPageConfig } from '@app/core/config/saleschannel-config';
import type { PaymentInfo, PreOrder } from '@app/core/records';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { PaymentService } from '../payment.service';
import { PaymentPageComponent } from './payment-page.component';

const credit = { id: 3, label: 'Voucher', credits: 50, spentCredits: 0, currency: 'EUR' };
/**
 * Cast by way of unknown, since it holds just a part of a real cart. The price of 40 lies below
 * the credit of 50 above, so that one credit can cover everything.
 */
const cart = {
  eventInfo: { id: 12, basicEventInfo: {}, selectedPerformance: { id: '345' } },
  currency: 'EUR',
  paymentProcessingTypes: [{ type: 'STRIPE_CREDITCARD' }, { type: 'PAYPAL_IMMEDIATE_CAPTURE' }],
  reservation: {
    bookingType: 'MULTI_ITEM',
    lineItems: [],
    shoppingCartAmount: 40,
    executedTicketPriceAmount: 40,
    executedShoppingCartAmount: 40,
    currency: 'EUR',
  },
} as unknown as PaymentInfo;

async function open(paymentInfo: PaymentInfo, paymentPage?: PaymentPageConfig) {
  // The same event and performance as in the cart, and the ones that the last test expects in the
  // request.
  const snapshot = {
    paramMap: convertToParamMap({ eventId: 12, performanceId: '345' }),
    queryParamMap: convertToParamMap({}),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { APP_CONFIG: { pages: { paymentPage } } } }),
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { snapshot } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  // Both actions go out before the component is created, so its first drawing has a cart and a
  // chosen method.
  store.dispatch(PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } }));
  store.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod: 'STRIPE_CREDITCARD' }));
  const fixture = TestBed.createComponent(PaymentPageComponent);
  const host = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  return {
    store,
    fixture,
    methods: () => [...host.querySelectorAll<HTMLElement>('.methods button')],
    /** Absent while PayPal's own takes its place. */
    button: () => host.querySelector('qz-footer .backdrop [buttonLabel]')?.textContent.trim(),
    buy: () => host.querySelector<HTMLElement>('qz-footer ion-button')!.click(),
  };
}

it('marks the chosen way to pay, and shows the button of PayPal only where something is left to pay', async () => {
  const { store, fixture, methods, button } = await open(cart);
  // Recorded only from here on, which keeps the actions from `open` out of the list compared
  // below.
  const actions = recordActions();
  const chosen = () => methods().map(({ ariaPressed }) => ariaPressed);
  expect(chosen()).toEqual(['true', 'false']);
  expect(button()).toBe('button.purchase');

  // The first tap is on the method already chosen and must dispatch nothing, so a single action is
  // expected from two taps.
  for (const method of [methods()[0], methods()[1]]) method.click();
  await fixture.whenStable();
  expect(actions).toEqual([
    PaymentActions.updatePaymentMethod({ paymentMethod: 'PAYPAL_IMMEDIATE_CAPTURE' }),
  ]);
  expect(chosen()).toEqual(['false', 'true']);
  expect(button()).toBe(undefined);

  // The credit of 50 pays the whole 40. PayPal is still the chosen method, yet the page's own
  // button has to return.
  store.dispatch(CreditsActions.fetchSuccess({ credits: [credit] }));
  store.dispatch(CreditsActions.select({ id: 3 }));
  await fixture.whenStable();
  expect(button()).toBe('button.purchase');
});

it('lets nobody buy before the terms are accepted, where the edition asks for that', async () => {
  const { fixture, button, buy } = await open(cart, { explicitTermsAndConditionsApproval: true });
  // Replaced so that no purchase starts. The spy sits on the instance that the page was given, so
  // it works although the page is already open.
  const start = vi.spyOn(TestBed.inject(PaymentService), 'startPaymentProcess').mockResolvedValue(undefined);
  expect(button()).toBe('payment.legal.accept-tos');
  buy();
  expect(start).not.toHaveBeenCalled();
  // Set directly on the component instead of ticking the box. The label and the second tap then
  // have to follow.
  fixture.componentInstance.termsAndConditionsAccepted.set(true);
  await fixture.whenStable();
  expect(button()).toBe('button.purchase');
  buy();
  expect(start).toHaveBeenCalledOnce();
});

it('asks for the event anew once its lottery tickets are paid', async () => {
  const paymentInfo = { ...cart, preOrder: { id: 1 } as PreOrder };
  const { store } = await open(paymentInfo);
  const actions = recordActions();
  // Two purchases are reported as finished, but one request is expected: toMatchObject also
  // compares the length of an array, so a second fetch would fail the test.
  for (const orderId of [1, 2]) store.dispatch(PaymentActions.finished({ orderId, paymentInfo }));
  const fetched = actions.filter(({ type }) => type === EventsActions.fetch.type);
  expect(fetched).toMatchObject([{ queryData: { eventId: 12, performanceId: '345', details: true } }]);
});
