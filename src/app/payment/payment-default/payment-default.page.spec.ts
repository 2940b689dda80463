/*
 * Tests the page through its DOM, the store and the requests it sends. A test usually lays a cart
 * into the store with `layOut`, creates the page and plays the backend through
 * `HttpTestingController`. `layOutAbove` puts another payment's cart in the store and changes the
 * router's address, as if a second payment lay on top. Overrides of providers have to come before
 * the first `TestBed.inject`, as the test module cannot be changed once it is built.
 */
import type { HttpRequest } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ActivatedRoute, convertToParamMap, provideRouter, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { Subject } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { SpecialCodeInputComponent } from '@app/checkout/special-code-input/special-code-input.component';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import type {
  AppState,
  CartReservation,
  ContributionOption,
  EventItem,
  PaymentInfo,
  PaymentProcessingType,
  PriceGroup,
} from '@app/core/records';
import { PerformanceReservationEffects } from '@app/seatplan/performance-reservation.effects';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PricesActions } from '@app/store/prices/prices.actions';
import { provideTestApp } from '@testing/app';
import { enterPage, pressBack } from '@testing/page-life';
import { waitUntil } from '@testing/wait';
import { PaymentService } from '../payment.service';
import { PaymentDefaultPage } from './payment-default.page';

/**
 * Shared by the tests of the file, so the calls are cleared before each one. `navigateBack`
 * resolves, as code that awaits it would otherwise get undefined.
 */
const navController = { pop: vi.fn(), navigateBack: vi.fn(() => Promise.resolve(true)) };
const event = { id: 12 } as EventItem;
/**
 * Has the id of `event` and is what the store knows under 12. Its type is why the first test
 * expects the address of a subscription.
 */
const membership = { ...event, basicEventInfo: { type: 'SUBSCRIPTION' } } as EventItem;
/**
 * The tickets cost 40 whatever the total is, so `cart(65)` reads as 40 for tickets and 25 on top.
 * Tests that need a cart with other tickets overwrite `executedTicketPriceAmount`.
 */
const cart = (executedShoppingCartAmount: number) =>
  ({
    bookingType: 'MULTI_ITEM',
    lineItems: [],
    executedTicketPriceAmount: 40,
    executedShoppingCartAmount,
    currency: 'EUR',
  }) as unknown as CartReservation;
/**
 * As the amounts start at zero, the buttons on the page are 0, 5, 10 and 25: the first takes a
 * donation back, and `nth-child(2)` gives 5.
 */
const buttons = {
  id: 81,
  inputType: 'BUTTON',
  amounts: [{ amount: 5 }, { amount: 10 }, { amount: 25 }],
  amountsStartAtZero: true,
  currency: 'EUR',
} as ContributionOption;
const paymentInfo = {
  eventInfo: { ...event, selectedPerformance: { id: '345' } },
  currency: 'EUR',
  paymentProcessingTypes: [{ type: 'SOFORT' }],
  reservation: cart(40),
  contributionOption: buttons,
} as PaymentInfo;

/**
 * Stands for the app going to the background and coming back; a test pushes the state that the
 * page shall hear of.
 */
const returns = new Subject<AppState>();

beforeEach(() => {
  for (const fake of Object.values(navController)) fake.mockClear();
  // The ids match those in `paymentInfo`, so the cart that `layOut` brings belongs to the page at
  // this address. Tests of a reload replace the snapshot by one without ids.
  const snapshot = {
    paramMap: convertToParamMap({ eventId: 12, performanceId: '345' }),
    queryParamMap: convertToParamMap({}),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: { eventItems: { ...initialEventItemsState, events: Map([[12, membership]]) } },
      }),
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: NavController, useValue: navController },
      { provide: AppShellPort, useValue: { stateChanges$: returns } },
    ],
  });
});

/**
 * Goes through the action for a successful check of the cart, with no address to redirect to, so
 * the store is filled without a request. It injects the store and so builds the module: override
 * providers before calling it.
 */
const layOut = (cart = paymentInfo) =>
  TestBed.inject<Store>(Store).dispatch(
    PaymentActions.isBookableSuccess({ paymentInfo: cart, navigation: { redirectUrl: null } }),
  );

/** Another payment above the page has an address of its own. The customer is there until `goBack`. */
function layOutAbove(cart: Partial<PaymentInfo>) {
  // The mocked getter changes what `Router.url` tells without a navigation, so no router event
  // reaches the page at this point.
  const address = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/payment/checkout/13/678');
  const eventInfo = { ...event, id: 13, selectedPerformance: { id: '678' } } as EventItem;
  layOut({ ...paymentInfo, eventInfo, ...cart });
  // Gives back the real address and nothing else. The store still holds the other cart until the
  // page is entered again or the router navigates.
  return { goBack: () => address.mockRestore() };
}

it('leads whoever comes without a cart to the event, and nobody who has paid', async () => {
  await TestBed.createComponent(PaymentDefaultPage).whenStable();
  expect(navController.navigateBack).toHaveBeenCalledExactlyOnceWith(
    ['app/home/subscription-info/event', 12],
    { replaceUrl: true },
  );

  layOut();
  const paid = TestBed.createComponent(PaymentDefaultPage);
  await paid.whenStable();
  // Leaving the page empties the payment in the store, which looks the same as coming without a
  // cart. The one call counted below is still that of the first page, so the emptying has led
  // nobody away.
  paid.destroy();
  await waitUntil(() => !TestBed.inject<Store>(Store).selectSignal(PaymentSelectors.selectPaymentInfo)());
  expect(navController.navigateBack).toHaveBeenCalledOnce();
});

it('asks for a voucher after a reload, and calls the cart empty only when it is', async () => {
  const paramMap = convertToParamMap({});
  const snapshot = { paramMap, queryParamMap: paramMap };
  TestBed.overrideProvider(ActivatedRoute, { useValue: { snapshot } });
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  const host = fixture.nativeElement as HTMLElement;
  // `expectOne` fails unless exactly one such request is open, and takes it off the list. Each use
  // therefore proves that a new request has gone out since the last.
  const call = () => TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/payment'));
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
  expect(host.querySelector('qz-content-state ion-spinner')).not.toBeNull();

  // A failed connection tells nothing about the cart, so the page has to offer another try. The
  // answer with `EMPTYCART` below is what may call the cart empty.
  call().error(new ProgressEvent('error'));
  await fixture.whenStable();
  host.querySelector<HTMLElement>('qz-content-state ion-button')!.click();
  call().flush({ errorStatusLabel: 'EMPTYCART' }, { status: 400, statusText: 'Bad Request' });
  await fixture.whenStable();
  expect(host.querySelector('qz-content-state')!.textContent).toContain('generic.error.EMPTYCART');

  fixture.componentInstance.ionViewWillEnter();
  // The answer comes without an event, and the page must show the sum all the same, and not lead
  // away for want of an event.
  call().flush({ ...paymentInfo, eventInfo: undefined });
  await fixture.whenStable();
  expect(host.querySelector('qz-footer')!.textContent).toContain('€40.00');
  expect(navController.navigateBack).not.toHaveBeenCalled();
});

it('drops the answer for a page that has been left and entered again', () => {
  const paramMap = convertToParamMap({});
  TestBed.overrideProvider(ActivatedRoute, {
    useValue: { snapshot: { paramMap, queryParamMap: paramMap } },
  });
  const open = () => {
    const fixture = TestBed.createComponent(PaymentDefaultPage);
    fixture.componentInstance.ionViewWillEnter();
    return fixture;
  };
  open().destroy();
  open().componentInstance.ionViewWillEnter();
  const calls = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/payment'));
  // Three entries make three requests. The first is cancelled with its destroyed page, the second
  // by entering the same page again, and the third is the one whose answer still counts.
  expect(calls.map(({ cancelled }) => cancelled)).toEqual([true, true, false]);
});

it('leads back one page, however often the phone’s button is pressed', () => {
  layOut();
  enterPage(TestBed.createComponent(PaymentDefaultPage));
  pressBack();
  // The second press comes before the first has led anywhere, as the faked `pop` does nothing;
  // without a guard it would leave two pages.
  pressBack();
  expect(navController.pop).toHaveBeenCalledOnce();
});

it('lets nobody go back from a paid order, unless the thanks fail to come', async () => {
  layOut();
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  // The page around an embedded one.
  const page = document.createElement('div');
  page.className = 'ion-page';
  page.append(fixture.nativeElement as HTMLElement);
  enterPage(fixture);
  // From here the order is paid. The surrounding `ion-page` becomes inert, so that neither a tap
  // nor the back button can return to the cart while the next page is on its way.
  TestBed.inject<Store>(Store).dispatch(PaymentActions.finished({ orderId: 1, paymentInfo }));
  expect(page.inert).toBe(true);
  pressBack();
  expect(navController.pop).not.toHaveBeenCalled();

  // No routes are provided, so this navigation fails, as one to the page of thanks might. The
  // rejection is caught because the failure is wanted; the page must then be usable again.
  await TestBed.inject(Router)
    .navigateByUrl('/nowhere')
    .catch(() => undefined);
  expect(page.inert).toBe(false);
  pressBack();
  expect(navController.pop).toHaveBeenCalledOnce();
});

it('keeps its cart while another payment lies above it, and asks for it on the way back', async () => {
  layOut();
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
  const total = () => (fixture.nativeElement as HTMLElement).querySelector('qz-cart')!.textContent;
  // `match` may return an empty list, where `expectOne` would throw, so it can also prove that
  // nothing was asked.
  const isBookable = () =>
    TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/345/isbookable'));
  // Entering asks for nothing while the store still holds the page's own cart.
  expect(isBookable()).toHaveLength(0);

  const { goBack } = layOutAbove({ reservation: cart(99) });
  // The payment above has ended and cleared the store. The page below must go on showing its 40,
  // neither the 99 of the other cart nor an empty state, and must not lead to the event.
  TestBed.inject<Store>(Store).dispatch(PaymentActions.clearPaymentInfo());
  await fixture.whenStable();
  expect(total()).toContain('€40.00');
  expect(navController.navigateBack).not.toHaveBeenCalled();

  goBack();
  fixture.componentInstance.ionViewWillEnter();
  const [call] = isBookable();
  // The total of 50 differs from the 40 that was kept, so seeing it proves that the fresh answer
  // is shown.
  call.flush({ ...paymentInfo, reservation: cart(50) });
  await expect.poll(total).toContain('€50.00');
});

it('takes its cart back where it is on top, and not while a swipe only shows it', async () => {
  layOut();
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  enterPage(fixture);
  await fixture.whenStable();
  const laidOut = TestBed.inject<Store>(Store).selectSignal(PaymentSelectors.selectPaymentInfo);
  // Takes the last segment but one of the address, which is the performance: `/345/isbookable`
  // gives '345'.
  const asked = () =>
    TestBed.inject(HttpTestingController)
      .match(({ url }) => url.endsWith('/isbookable'))
      .map(({ request }) => request.url.split('/').at(-2));

  const { goBack } = layOutAbove({});
  const other = laidOut()!;
  // A swipe enters the page while the address is still that of the payment above. Taking the cart
  // back now would pull it from under a payment that the customer may stay on.
  fixture.componentInstance.ionViewWillEnter();
  expect(laidOut()).toBe(other);
  expect(asked()).toEqual([]);
  goBack();
  // The end of a navigation tells the page that it is on top now. It puts its own cart into the
  // store and asks for it once.
  await TestBed.inject(Router).navigateByUrl('/');
  expect(laidOut()?.eventInfo?.id).toBe(12);
  expect(asked()).toEqual(['345']);

  // The late answer for a purchase that the customer has gone back from.
  layOut(other);
  // The answer puts event 13 back into the store, and the page has to replace it by its own again.
  // The earlier request was taken off the list by `asked`, so the '345' below is a new one.
  await expect.poll(() => laidOut()?.eventInfo?.id).toBe(12);
  expect(asked()).toEqual(['345']);
});

it('marks the way to pay that it buys with, also after another payment that lacked it', async () => {
  // Adds the effects that this test needs to the module from `beforeEach`, which works as long as
  // nothing has been injected yet.
  TestBed.configureTestingModule({ providers: [provideEffects(PerformanceReservationEffects)] });
  const types = (...names: PaymentProcessingType[]) => names.map((type) => ({ type }));
  const store = TestBed.inject<Store>(Store);
  const method = store.selectSignal(PaymentSelectors.selectPaymentMethod);
  layOut({ ...paymentInfo, paymentProcessingTypes: types('PAYPALEXPRESS', 'SOFORT') });
  await expect.poll(method).toBe('PAYPALEXPRESS');
  // Picks the second of the two ways, so that a page which merely falls back to the first would
  // fail below.
  store.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod: 'SOFORT' }));
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
  const marked = (): unknown =>
    (fixture.nativeElement as HTMLElement).querySelector<HTMLIonRadioGroupElement>('ion-radio-group')!.value;
  expect(marked()).toBe('SOFORT');

  // The payment above has no `SOFORT`, so the choice in the store moves to `PAYPALEXPRESS`, a way
  // that the page below offers, too. On return the page must not take that for the customer's own
  // choice.
  const { goBack } = layOutAbove({ paymentProcessingTypes: types('PAYPALEXPRESS') });
  await expect.poll(method).toBe('PAYPALEXPRESS');

  goBack();
  fixture.componentInstance.ionViewWillEnter();
  await expect.poll(method).toBe('SOFORT');
  await fixture.whenStable();
  // The store and the marked radio button are checked apart, as one could be right while the other
  // still shows the way of the payment above.
  expect(marked()).toBe('SOFORT');
});

it('asks for its cart when the app returns, and shows one that has changed', async () => {
  layOut();
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  await fixture.whenStable();
  returns.next({ isActive: true });
  // The list is empty until the request has gone out, and `at(0)` then gives undefined, so
  // `waitUntil` goes on asking.
  const call = await waitUntil(() =>
    TestBed.inject(HttpTestingController)
      .match(({ url }) => url.endsWith('/345/isbookable'))
      .at(0),
  );
  call.flush({ ...paymentInfo, reservation: cart(50) });
  await expect.poll(() => (fixture.nativeElement as HTMLElement).textContent).toContain('€50.00');
});

it.each([
  { date: 'a date', selectedPerformance: { id: '345' }, offered: 1 },
  { date: 'a date with quotas', selectedPerformance: { id: '345', quotas: [{ id: 7 }] }, offered: 0 },
])('offers the other prices of $date $offered times', async ({ selectedPerformance, offered }) => {
  const ticketpriceGroups = [{ id: 1 }, { id: 2 }] as PriceGroup[];
  // Both rows have the same two price groups, so the quotas of the date are all that can take the
  // button away.
  TestBed.inject<Store>(Store).dispatch(
    PricesActions.fetchSuccess({ performanceId: '345', ticketpriceGroups }),
  );
  layOut({ ...paymentInfo, eventInfo: { ...event, selectedPerformance } as EventItem });
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelectorAll('qz-cart ion-button')).toHaveLength(offered);
});

it('reads the markup in the name of an event', async () => {
  layOut({ ...paymentInfo, title: 'Romeo &amp; <i>Julia</i>' });
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  await fixture.whenStable();
  // The entity is decoded, and the tags have become an element that `textContent` leaves out.
  // Plain interpolation would show both as they are written.
  expect((fixture.nativeElement as HTMLElement).querySelector('h1')!.textContent).toBe('Romeo & Julia');
});

it('leaves the frame to the page that embeds it', async () => {
  layOut();
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  // Set before the first rendering, so the page is embedded from the start.
  fixture.componentRef.setInput('embedded', true);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  expect(host.querySelector('h1')!.textContent).toBe('payment.generic.title');
  expect(host.querySelector('qz-cart')).not.toBeNull();
  expect(host.querySelector('ion-header, ion-content, qz-footer')).toBeNull();
});

it('puts the donation into the cart that was chosen last', async () => {
  layOut();
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const sent: unknown[] = [];
  const calls = () =>
    TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/cart/contributions'));
  // Takes the first button whose text holds the amount. The order makes this work: '5' meets the
  // button of 5 before that of 25, and '0' meets zero before 10.
  const choose = (amount: string) =>
    [...host.querySelectorAll<HTMLElement>('qz-contribution-selection button')]
      .find((button) => button.textContent.includes(amount))!
      .click();
  const answerAll = async () => {
    // An answer may let the next waiting request go, so the list is read again after each round
    // until it is empty. More than one open request would mean that two changes race for the cart.
    for (let open = calls(); open.length; open = calls()) {
      expect(open, 'one at a time').toHaveLength(1);
      const { body, method } = open[0].request as HttpRequest<{ amount: number } | null>;
      // Taking a donation back has no body, so the method stands in the list in place of an
      // amount.
      sent.push(body?.amount ?? method);
      open[0].flush(cart(40 + (body?.amount ?? 0)));
      await fixture.whenStable();
    }
  };

  for (const amount of ['5', '10', '25']) choose(amount);
  await answerAll();
  // 5 goes out at once. While it is open, 10 is noted and then replaced by 25, so 10 is never
  // sent, and the total ends at 40 + 25 = 65.
  expect(sent).toEqual([5, 25]);
  expect(host.querySelector('qz-footer')!.textContent).toContain('€65.00');

  choose('0');
  await answerAll();
  expect(sent).toEqual([5, 25, 'DELETE']);
  expect(host.querySelector('qz-footer')!.textContent).toContain('€40.00');
});

it('sends no donation that the cart has already, with what the donor has told besides', async () => {
  // Fakes just the interval and the date; `setTimeout` stays real, so that waiting for the fixture
  // still works.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  // 30 is none of the amounts on the buttons, so it counts as a free amount. Sending it again
  // would be a change without a reason.
  const contributionItems = [{ contributionOptionId: 81, executedSalesPriceBrutto: 30 }];
  layOut({ ...paymentInfo, reservation: { ...cart(70), contributionItems } });
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  await fixture.whenStable();
  // The free amount reports itself.
  vi.advanceTimersByTime(5000);
  // Put back before the check, so that a failure there does not leave the next test with a faked
  // clock.
  vi.useRealTimers();
  TestBed.inject(HttpTestingController).expectNone(({ url }) => url.endsWith('/cart/contributions'));
});

it('waits for a code and a donation before it sells', async () => {
  layOut();
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  await fixture.whenStable();
  // Replaced so that no payment starts; the test counts whether the page gets as far as calling
  // it.
  const start = vi.spyOn(TestBed.inject(PaymentService), 'startPaymentProcess').mockResolvedValue(undefined);
  const host = fixture.nativeElement as HTMLElement;
  const call = (path: string) =>
    TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith(path));
  const buy = () => host.querySelector<HTMLElement>('qz-footer ion-button')!.click();
  const code = fixture.debugElement.query(By.directive(SpecialCodeInputComponent));
  (code.componentInstance as SpecialCodeInputComponent).giveBack('SEEROSE');
  await fixture.whenStable();
  host.querySelector<HTMLElement>('qz-special-code-input ion-button')!.click();
  // Tries to buy while the code is being checked. The next two tries fall into its redemption and
  // into the change of the donation, and none of the three may start a payment.
  buy();
  call('/validate').flush({ type: 'CREDIT', specialCode: 'SEEROSE' });
  buy();
  call('/redeem/credit').flush({ credit: { id: 1, credits: 20 } });
  host.querySelector<HTMLElement>('qz-contribution-selection button:nth-child(2)')!.click();
  buy();
  expect(start).not.toHaveBeenCalled();

  // The last open request is answered with 40 + 5 = 45, and the same button now buys, once.
  call('/cart/contributions').flush(cart(45));
  await fixture.whenStable();
  buy();
  expect(start).toHaveBeenCalledOnce();
});

// In the last row a request to take back goes out although the cart holds no donation. Its refusal
// changes nothing for the customer, so it is not reported.
it.each([
  { change: 'a donation', held: [], button: 2, alerts: 1 },
  { change: 'taking one back', held: [25], button: 1, alerts: 1 },
  { change: 'taking back what nobody has given', held: [], button: 1, alerts: 0 },
])('shows $alerts alerts when $change is refused', async ({ held, button, alerts }) => {
  const explain = vi
    .spyOn(TestBed.inject(ErrorProvider), 'presentErrorAlert')
    .mockResolvedValue({} as HTMLIonAlertElement);
  const contributionItems = held.map((amount) => ({
    contributionOptionId: 81,
    executedSalesPriceBrutto: amount,
  }));
  layOut({ ...paymentInfo, reservation: { ...cart(40), contributionItems } });
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement)
    .querySelector<HTMLElement>(`qz-contribution-selection button:nth-child(${button})`)!
    .click();
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/cart/contributions'))
    .flush({ errorStatusLabel: 'ANY' }, { status: 400, statusText: 'Bad Request' });
  const alert = [expect.anything(), 'contribution-option.error.'];
  // Compares the whole list of calls, so one row covers both the number and the text: no alerts
  // means an empty list.
  expect(explain.mock.calls).toEqual(Array(alerts).fill(alert));
});

it('finds out what has become of a donation, and shows no cart but its own', async () => {
  layOut();
  const fixture = TestBed.createComponent(PaymentDefaultPage);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const total = () => host.querySelector('qz-footer')!.textContent;
  const call = (path: string) =>
    waitUntil(() =>
      TestBed.inject(HttpTestingController)
        .match(({ url }) => url.endsWith(path))
        .at(0),
    );
  const give = async (amount: string) => {
    const buttons = [...host.querySelectorAll<HTMLElement>('qz-contribution-selection button')];
    buttons.find(({ textContent }) => textContent.includes(amount))!.click();
    return call('/cart/contributions');
  };

  // After a lost connection nobody knows whether the 25 was booked. The page asks for the payment,
  // and the answer shows that it was: 40 + 25 = 65.
  (await give('25')).error(new ProgressEvent('error'));
  const contributionItems = [{ contributionOptionId: 81, executedSalesPriceBrutto: 25 }];
  (await call('/payment')).flush({ reservation: { ...cart(65), contributionItems } });
  await expect.poll(total).toContain('€65.00');

  // Another window has laid out other tickets.
  (await give('10')).flush({ ...cart(109), executedTicketPriceAmount: 99 });
  // Until the page shows that cart, a tap on the amount before is a change, too.
  (await give('25')).flush({ ...cart(124), executedTicketPriceAmount: 99 });
  // Both answers above had tickets for 99 where the page has 40, so neither 109 nor 124 may be
  // shown. The page asks for its own cart instead and gets 40.
  (await call('/345/isbookable')).flush(paymentInfo);
  await expect.poll(total).toContain('€40.00');

  const late = await give('10');
  layOutAbove({});
  // The answer belongs to the page below, while the store now holds the other payment. Its 50 must
  // not be written there, so the cart above stays at 40.
  late.flush(cart(50));
  const above = TestBed.inject<Store>(Store).selectSignal(PaymentSelectors.selectPaymentInfo);
  expect(above()?.reservation).toEqual(cart(40));
});
