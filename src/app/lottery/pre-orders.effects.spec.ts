/*
 * Checks how lottery entries are made, fetched, left, freed from automatic payment and led on to
 * checkout, with the real reducer and effects between a dispatched action and a faked back end.
 * The tests dispatch to the store, answer the requests caught by HttpTestingController, then look
 * at the recorded actions, the held entry or the calls of the fakes. The fakes for alerts,
 * loading, routing and the payment dialogue are shared by the tests, so their calls and the
 * current page are reset before a test where it matters. What comes out of a promise, such as the
 * form for missing customer data, is polled for.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { CreditCard, EventItem, LotteryCart, PaymentInfo, PreOrder } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { RouterActions } from '@app/store/overlays/router.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { AutomaticPaymentService } from './automatic-payment.service';
import { PreOrdersStoreModule } from './pre-orders-store.module';
import { PushPromptService } from './push-prompt.service';

const API = 'https://api.example.test/rest';
/**
 * Has no selectedPerformance. A test that expects one shows that the event was looked up by its
 * date.
 */
const event = {
  id: 7,
  basicEventInfo: { name: 'Carmen', partnerId: 3, timeZoneId: 'Europe/London' },
  relevantPerformances: [{ id: '70', date: '2031-03-20T19:30:00Z' }],
} as EventItem;
const cart: LotteryCart = { eventId: 7, performanceId: '70', items: [] };
const entry = { ...cart, id: 1, status: 'NEW', event } as PreOrder;
const PAYMENT_PAGE = '/lottery/payment/7/70';
/**
 * The label that makes `explain` ask for customer data with a form, provided that the user is
 * still on the page and the event is known.
 */
const MISSING = { errorStatusLabel: 'MISSING_REQUIRED_CUSTOMER_VALUES' };
const failure = { status: 500, statusText: 'Error' };

/**
 * Has to resolve, as `explain` awaits it before it gives its closing action.
 */
const presentErrorAlert = vi.fn(() => Promise.resolve());
const loading = { present: vi.fn(() => Promise.resolve()), dismiss: vi.fn(() => Promise.resolve()) };
const router = { currentPath: '' };
const switchOn = vi.fn<() => Promise<Action[]>>();
let store: Store;
let backend: HttpTestingController;
let actions: Action[];

beforeEach(() => {
  // mockClear forgets the calls but keeps the implementations, so these go on returning promises.
  for (const fake of [presentErrorAlert, loading.present, loading.dismiss]) fake.mockClear();
  // The effects read the path when an answer comes, not when the action is dispatched. A test that
  // needs another page therefore sets it on this same object before it flushes.
  router.currentPath = PAYMENT_PAGE;
  const events = Map([[event.id, event]]);
  TestBed.configureTestingModule({
    imports: [PreOrdersStoreModule],
    providers: [
      provideTestApp({ state: { eventItems: { ...initialEventItemsState, events } } }),
      provideIonicAngular(),
      { provide: ErrorProvider, useValue: { presentErrorAlert } },
      { provide: LoadingProvider, useValue: loading },
      { provide: RouterService, useValue: router },
      { provide: AutomaticPaymentService, useValue: { switchOn } },
      { provide: PushPromptService, useValue: { offer: () => Promise.resolve() } },
    ],
  });
  store = TestBed.inject<Store>(Store);
  backend = TestBed.inject(HttpTestingController);
  actions = recordActions();
});

/**
 * Reads the store at the time of the call, and gives undefined once entry 1 is gone.
 */
const held = () => store.selectSignal(PreOrdersSelectors.getById(1))();

describe('an entry', () => {
  it('is made once, and followed from then on', () => {
    store.dispatch(PreOrdersActions.createPreOrder({ preOrder: cart }));
    store.dispatch(PreOrdersActions.createPreOrder({ preOrder: cart }));
    // Both creations have the key '70', so exhaustMap drops the second while the first is under
    // way. With two requests expectOne would throw.
    const request = backend.expectOne(`${API}/preorders`);
    expect(request.request.body).toEqual(cart);
    request.flush(entry);
    expect(actions).toContainEqual(
      expect.objectContaining({
        commands: ['lottery/confirmation/1'],
        extras: { queryParams: { eventId: 7, performanceId: '70', create: true } },
      }),
    );
  });

  it('keeps its event and its date where an answer leaves them out', () => {
    const answer = { id: 1, status: 'NEW', items: [] };
    store.dispatch(PreOrdersActions.createPreOrder({ preOrder: cart }));
    // The answer has no event and gives the date as the number 70. The effect lays eventId 7 and
    // the string '70' of the cart over it, and takes the event from the store.
    backend.expectOne(`${API}/preorders`).flush({ ...answer, performanceId: 70 });
    const known = { eventId: 7, performanceId: '70', event: { selectedPerformance: { id: '70' } } };
    expect(held()).toMatchObject(known);
    store.dispatch(PreOrdersActions.removeAutoPayment({ preOrderId: 1 }));
    // The event is missing here too, and removeAutoPayment$ passes on what the service gives it
    // without adding one.
    backend.expectOne(`${API}/preorders/1/removeautopayment`).flush({ ...cart, ...answer });
    expect(held()).toMatchObject(known);
  });

  it('counts also when its owner has gone elsewhere, who is led and asked nowhere', async () => {
    router.currentPath = '/app/home';
    const create = PreOrdersActions.createPreOrder({ preOrder: cart });
    store.dispatch(create);
    // On /app/home `explain` gets false for the event, so even this label ends in an alert.
    backend.expectOne(`${API}/preorders`).flush(MISSING, failure);
    await waitUntil(() => presentErrorAlert.mock.calls.length);

    // The failed call has ended, so exhaustMap lets the same action through again.
    store.dispatch(create);
    backend.expectOne(`${API}/preorders`).flush(entry);
    expect(held()).toEqual(entry);
    const types = actions.map(({ type }) => type);
    expect(types).toContain(ToastActions.create.type);
    expect(types).not.toContain(RouterActions.navigate.type);
    expect(types).not.toContain(ProfileActions.updateRequiredCustomerValues.type);
  });

  it('is sent and left while the same goes on for another date, which is named to somebody elsewhere', async () => {
    router.currentPath = '/lottery/payment/7/71';
    const other = { ...cart, performanceId: '71' };
    const creations = [cart, other].map((preOrder) => PreOrdersActions.createPreOrder({ preOrder }));
    // Performances 70 and 71 have a key each, both for the calls and for the throttling of
    // failures, so neither holds back the other.
    for (const create of creations) store.dispatch(create);
    for (const request of backend.match(`${API}/preorders`)) request.flush(MISSING, failure);
    const question = ProfileActions.updateRequiredCustomerValues({
      partnerId: 3,
      continueAction: creations[1],
    });
    await expect.poll(() => actions).toContainEqual(question);
    const title = expect.stringMatching(/^Carmen, .*20/) as string;
    // The exact list shows that just performance 70 was alerted, under a title, as the user is
    // looking at 71. For 71 the form came instead, with its own creation to be repeated.
    expect(presentErrorAlert.mock.calls).toEqual([[expect.anything(), undefined, title]]);

    for (const id of [1, 2]) store.dispatch(PreOrdersActions.deletePreOrder({ preOrder: { ...entry, id } }));
    for (const id of [1, 2]) backend.expectOne(`${API}/preorders/${id}`);
  });

  it('is found when the answer to its making, or to its end, got lost', () => {
    store.dispatch(PreOrdersActions.createPreOrder({ preOrder: cart }));
    // Without a status nobody knows whether the entry was made, so the next request to this URL is
    // a look at the list. Performance 71 stands first in it, so the entry has to be found by its
    // date and not by its place.
    backend.expectOne(`${API}/preorders`).error(new ProgressEvent('error'));
    backend.expectOne(`${API}/preorders`).flush({ preOrders: [{ ...entry, performanceId: '71' }, entry] });
    expect(actions).toContainEqual(PreOrdersActions.createPreOrderSuccess({ preOrder: entry }));

    store.dispatch(PreOrdersActions.deletePreOrder({ preOrder: entry }));
    backend.expectOne(`${API}/preorders/1`).flush(null, failure);
    // After the 500 a look that finds CANCELLED counts as success. The action carries the entry as
    // it was dispatched, still NEW.
    backend.expectOne(`${API}/preorders/1`).flush({ ...entry, status: 'CANCELLED' });
    expect(actions).toContainEqual(PreOrdersActions.deletePreOrderSuccess({ preOrder: entry }));
  });

  // A 404 to the deletion itself says that the entry is gone, so no look follows. After a 500 one
  // look does, and its 404 says the same.
  it.each([
    { how: 'on another device', answer: 404, looks: [] },
    { how: 'by a call whose answer got lost', answer: 500, looks: [404] },
  ])('that was left $how is gone, whatever was asked for before', ({ answer, looks }) => {
    const status = (code: number) => ({ status: code, statusText: 'Error' });
    store.dispatch(PreOrdersActions.fetchPreOrderSuccess({ preOrder: entry }));
    store.dispatch(PreOrdersActions.initPreOrders());
    store.dispatch(PreOrdersActions.fetchPreOrder({ id: 1 }));
    // expectOne takes a request off the open ones, so these two aren't mixed up with the deletion
    // and the new list, which go to the same URLs.
    const earlier = [`${API}/preorders`, `${API}/preorders/1`].map((url) => backend.expectOne(url));

    store.dispatch(PreOrdersActions.deletePreOrder({ preOrder: entry }));
    backend.expectOne(`${API}/preorders/1`).flush(null, status(answer));
    for (const look of looks) backend.expectOne(`${API}/preorders/1`).flush(null, status(look));
    expect(earlier.map(({ cancelled }) => cancelled)).toEqual([true, true]);
    expect(held()).toBeUndefined();

    // The cancelled list has ended in neither success nor failure, so the loaded flag depends on
    // this second one, asked for by deleteOrderSuccess$.
    backend.expectOne(`${API}/preorders`).flush({ preOrders: [] });
    expect(store.selectSignal(PreOrdersSelectors.getPreOrdersLoaded)()).toBe(true);
  });

  it('waits for what the organiser wants to know of the customer', async () => {
    const create = PreOrdersActions.createPreOrder({ preOrder: cart });
    store.dispatch(create);
    backend.expectOne(`${API}/preorders`).flush(MISSING, failure);
    const question = ProfileActions.updateRequiredCustomerValues({ partnerId: 3, continueAction: create });
    await expect.poll(() => actions).toContainEqual(question);
    expect(loading.present, 'nothing is changed meanwhile').toHaveBeenCalled();
    expect(presentErrorAlert).not.toHaveBeenCalled();
  });

  // Event 8 isn't in the store, so there is no partnerId to ask for. The second answer has no
  // label, and the third succeeds with null, which mustn't pass for an entry.
  it.each([
    { why: 'of an event without an organiser', eventId: 8, answer: MISSING, status: failure },
    { why: 'that is refused', eventId: 7, answer: null, status: failure },
    { why: 'of which nothing comes back', eventId: 7, answer: null, status: undefined },
  ])('$why fails, which is told once for a double tap', async ({ eventId, answer, status }) => {
    for (let tap = 0; tap < 2; tap++) {
      // If the first call has already failed, exhaustMap lets the second tap through. The
      // throttling of failures then keeps it to one alert.
      store.dispatch(PreOrdersActions.createPreOrder({ preOrder: { ...cart, eventId } }));
      backend.expectOne(`${API}/preorders`).flush(answer, status);
    }
    await waitUntil(() => presentErrorAlert.mock.calls.length);
    expect(presentErrorAlert).toHaveBeenCalledOnce();
  });

  it('is asked for up to four times, and doesn’t hold up others', () => {
    // The fake clock moves Date.now() along with the timers. The effect needs both, to measure how
    // long it has been trying and to wait between attempts.
    vi.useFakeTimers();
    const requests = (id: number) => backend.match(`${API}/preorders/${id}`);
    for (const id of [1, 2, 1]) store.dispatch(PreOrdersActions.fetchPreOrder({ id }));
    requests(2)[0].flush({ ...entry, id: 2 });
    // One call and three retries, 2000 ms apart, take 6000 ms. `more` stays empty because
    // concatMap holds the second fetch of entry 1 until the first has used up its attempts.
    for (let attempt = 1; attempt <= 4; attempt++) {
      const [request, ...more] = requests(1);
      expect(more).toEqual([]);
      request.flush(null, failure);
      if (attempt < 4) vi.advanceTimersByTime(2000);
    }
    expect(actions).toContainEqual(
      expect.objectContaining({ type: PreOrdersActions.fetchPreOrderFailure.type, id: 1 }),
    );
    // This is the fetch that was waiting, sent as soon as the first had failed.
    requests(1)[0].flush(entry);
    expect(held()).toEqual(entry);
    vi.useRealTimers();
  });

  it('is asked for anew at once after a call without an answer', () => {
    vi.useFakeTimers();
    const ask = () => {
      store.dispatch(PreOrdersActions.fetchPreOrder({ id: 1 }));
      return backend.expectOne(`${API}/preorders/1`);
    };
    ask();
    // By now the call has timed out, and the delay of `retry` throws the error on instead of
    // starting its 2000 ms. The queue of entry 1 is free, so the next request is there as soon as
    // it is dispatched.
    vi.advanceTimersByTime(30_000);
    expect(actions.at(-1)).toMatchObject({ type: PreOrdersActions.fetchPreOrderFailure.type, id: 1 });
    ask().flush(entry);
    expect(held()).toEqual(entry);
  });
});

// After the 500 the entry is looked at. With card 5 still on it the removal has failed, which
// brings an alert and a second fetch. Without a card it counts as done after one look.
it.each([
  { what: 'a card that is still there', card: { id: 5 } as CreditCard, alerts: 1 },
  { what: 'the removal of a card whose answer got lost', card: undefined, alerts: 0 },
])('shows $what as the back end holds it', ({ card, alerts }) => {
  store.dispatch(PreOrdersActions.removeAutoPayment({ preOrderId: 1 }));
  backend.expectOne(`${API}/preorders/1/removeautopayment`).flush(null, failure);
  const now = { ...entry, providedCreditCard: card };
  // Once to find out whether it has failed, and once more if it has.
  for (let look = 0; look <= alerts; look++) backend.expectOne(`${API}/preorders/1`).flush(now);
  expect(presentErrorAlert).toHaveBeenCalledTimes(alerts);
  expect(loading.dismiss).toHaveBeenCalledOnce();
  expect(held()).toEqual(now);
});

it('takes the card off another entry while the answer for the first is on its way', () => {
  for (const preOrderId of [1, 1, 2]) store.dispatch(PreOrdersActions.removeAutoPayment({ preOrderId }));
  // The second removal for entry 1 is dropped, while entry 2 has its own key and goes out at once.
  for (const id of [1, 2]) backend.expectOne(`${API}/preorders/${id}/removeautopayment`);
});

it.each([
  { who: 'a winner', currentPath: '/lottery/cart/1', count: 1 },
  { who: 'nobody who has gone elsewhere', currentPath: '/app/home', count: 0 },
])('leads $who to the payment', ({ currentPath, count }) => {
  router.currentPath = currentPath;
  const reservation = { id: 5, performanceId: '70' };
  store.dispatch(PreOrdersActions.reserve({ preOrder: entry }));
  const isReserving = store.selectSignal(PreOrdersSelectors.getPreOrderReservationFetching);
  // Performance '70' and id 5 of `selected` make up the next URL. The flag has to stay true
  // between the two calls, or the page would seem idle halfway.
  backend.expectOne(`${API}/v2/reservation/performance/reserve`).flush({ selected: reservation });
  expect(isReserving()).toBe(true);
  const paymentInfo = { reservation: {}, preOrder: { id: 1, performanceReservation: {} } };
  backend.expectOne(({ url }) => url.endsWith('/70/isbookable/5')).flush(paymentInfo);
  expect(isReserving()).toBe(false);
  const navigation = { redirectUrl: ['payment', 'checkout', 7, '70'] };
  // The answer doesn't name the seats, and another payment may take the cart before this one.
  const won = { ...entry, performanceReservation: reservation };
  const cart = { ...paymentInfo, preOrder: won } as unknown as PaymentInfo;
  const step = PaymentActions.isBookableSuccess({ paymentInfo: cart, navigation });
  // Comparing the filtered list checks number and content together: one step on /lottery/cart/1,
  // and an empty list on /app/home.
  expect(actions.filter(({ type }) => type === step.type)).toEqual(Array(count).fill(step));
});

it('tells a winner whose seats can’t be reserved', () => {
  store.dispatch(PreOrdersActions.reserve({ preOrder: entry }));
  backend.expectOne(`${API}/v2/reservation/performance/reserve`).flush(null, failure);
  // reserveFailure$ raises the alert while the answer is flushed, so nothing has to be waited for.
  expect(presentErrorAlert).toHaveBeenCalledOnce();
});

it('begins a dialogue anew only when the last one has ended', async () => {
  const again = PreOrdersActions.handleAutomaticPayment({ preOrder: cart, addNewCreditCard: true });
  // The first dialogue asks for another with a new card, and that one fails.
  switchOn.mockResolvedValueOnce([again]).mockRejectedValueOnce(new Error('offline'));
  const begin = PreOrdersActions.handleAutomaticPayment({ preOrder: cart });
  store.dispatch(begin);
  store.dispatch(begin);
  // The second `begin` is dropped because the first dialogue is still open. `again` has the same
  // key and gets through just because asapScheduler holds it back until that dialogue has
  // completed.
  await expect.poll(() => switchOn.mock.calls).toEqual([[begin], [again]]);
  // Whatever has gone wrong, the screen is free again.
  await waitUntil(() => loading.dismiss.mock.calls.length);
});
