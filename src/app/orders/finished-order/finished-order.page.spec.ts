/*
 * Follows the thank-you page for tickets and donations from its creation to its end: what it shows
 * before and after the contribution is known, which orders it asks for and when, and where its
 * ways out lead. The open function turns a described visit into a store, a route and a rendered
 * page. Its option function hands out the open request for a contribution so that the test can
 * answer it, and shows renders again before it reads, so changes to the store or answers need no
 * extra step.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { beforeEach, expect, it, vi } from 'vitest';
import type { AppConfig } from '@app/core/config/saleschannel-config';
import type { EventItem, PaymentInfo } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { enterPage, leavePage, pressBack } from '@testing/page-life';
import { FinishedOrderPage } from './finished-order.page';

const navigateRoot = vi.fn<(...args: unknown[]) => Promise<boolean>>();
// The void matters: Vitest takes a function returned by beforeEach for a cleanup and would call
// the mock, which is itself a function.
beforeEach(() => void navigateRoot.mockReset().mockResolvedValue(true));

interface Visit {
  query?: object;
  /** Undefined after the page has been loaded anew. */
  event?: { hiddenComponents?: string[] };
  edition?: Partial<AppConfig>;
  paymentInfo?: PaymentInfo;
}

/**
 * The default query names event 5, but the store knows that event only if the visit brings one.
 * Without it, the page is in the state that follows a reload.
 */
function open({ query = { eventId: '5' }, event, edition, paymentInfo }: Visit = {}) {
  const events = event ? [{ id: 5, basicEventInfo: { id: 5, ...event } } as EventItem] : [];
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: { APP_CONFIG: edition },
        state: {
          auth: { user: { id: 1, email: 'ada@test' }, userInitialized: true },
          eventItems: { ...initialEventItemsState, events: Map(events.map((item) => [item.id, item])) },
        },
      }),
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { snapshot: { queryParamMap: convertToParamMap(query) } } },
      { provide: NavController, useValue: { navigateRoot } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  // Comes before the page is created, so that this cart counts as the one that has been paid. It
  // also stays out of the recorded actions.
  if (paymentInfo) store.dispatch(cartArrives(paymentInfo));
  // The page asks for orders in its constructor, so recording has to start before that.
  const actions = recordActions();
  const fixture = TestBed.createComponent(FinishedOrderPage);
  const host = fixture.nativeElement as HTMLElement;
  fixture.detectChanges();
  return {
    store,
    actions,
    fixture,
    continueButton: host.querySelector<HTMLElement>('qz-footer ion-button')!,
    option: (id: number) =>
      TestBed.inject(HttpTestingController).expectOne(({ url }) =>
        url.endsWith(`/contributions/options/${id}`),
      ),
    shows: (selector = 'h1, h2') => {
      fixture.detectChanges();
      return [...host.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
    },
  };
}

const cartArrives = (paymentInfo: PaymentInfo) =>
  PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } });
/**
 * Gives a new object on each call, so that two carts with the same content can still be told apart
 * by identity.
 */
const cart = () =>
  ({ reservation: {}, paymentProcessingTypes: [{ type: 'STRIPE_CREDITCARD' }] }) as PaymentInfo;

const [ORDER, SHARE] = ['finished-order.header', 'finished-order.share-event'];
const DONATION = 'finished-order.contribution.donation';
const memberships = (...labels: string[]) => ({
  type: 'MEMBERSHIP',
  subscriptions: labels.map((label, id) => ({ id, label })),
});

// Sharing needs the event itself: its heading is missing both when the event hides it and when a
// reload has emptied the store.
it.each<Visit & { for: string; texts: string[] }>([
  { for: 'tickets', event: {}, texts: [ORDER, SHARE] },
  { for: 'tickets of an event that nobody shares', event: { hiddenComponents: ['SHARE'] }, texts: [ORDER] },
  { for: 'tickets, when the page is loaded anew', texts: [ORDER] },
  { for: 'vouchers', query: {}, texts: [ORDER] },
])('thanks for $for, and says where the confirmation is', ({ texts, ...visit }) => {
  const { shows } = open(visit);
  expect(shows()).toEqual(texts);
  expect(shows('strong')).toEqual(['ada@test']);
});

// Without labels the joined names are empty, and the text for a donation takes over. Three labels
// are joined by a comma and, before the last, by the word for "and", which shows here as its
// translation key.
it.each([
  { for: 'a gift', option: { type: 'GIFT' }, text: DONATION },
  { for: 'a membership without a name', option: memberships(), text: DONATION },
  { for: 'a membership', option: memberships('A'), text: 'finished-order.contribution.membership A!' },
  {
    for: 'three memberships',
    option: memberships('A', 'B', 'C'),
    text: 'finished-order.contribution.membership A, B finished-order.contribution.and C!',
  },
])('thanks for $for alone', ({ option, text }) => {
  // Two ids are given, but the page asks only for the first, 7.
  const visit = open({ query: { contributionOptionIds: ['7', '8'] } });
  // While the answer is awaited, the one match is an element without text, so no thanks are shown
  // yet.
  expect(visit.shows('h1, ion-spinner')).toEqual(['']);
  visit.option(7).flush(option);
  expect(visit.shows()).toEqual([text]);
});

it('thanks for tickets at once, and for the donation with them when that is known', () => {
  const { shows, option } = open({ event: {}, query: { eventId: '5', contributionOptionIds: '7' } });
  // The thanks for the tickets are there before the request for the donation is answered.
  expect(shows()).toEqual([ORDER, SHARE]);
  option(7).flush({ type: 'GIFT' });
  expect(shows()).toEqual([ORDER, SHARE, DONATION]);
});

it('thanks for a donation of which nothing can be learnt', () => {
  // The page starts its timeout while it is being created, so the clock has to be faked before
  // open.
  vi.useFakeTimers();
  const { shows, option } = open({ query: { contributionOptionIds: '7' } });
  // Proves that the request is out, and leaves it unanswered.
  option(7);
  // Exactly the page's limit for this request. The timeout is turned into null, the same as for no
  // contribution, and so the general thanks appear.
  vi.advanceTimersByTime(10_000);
  expect(shows()).toEqual([ORDER]);
});

it('returns to the steps of which a membership paid like a donation was one', async () => {
  const visit = open({ query: { contributionOptionIds: '7' } });
  visit.option(7).flush(memberships('A'));
  const [mine, prices] = [SubscriptionActions.fetchMy(), SubscriptionActions.resetAfterSuccess()];
  // Other actions, such as the request for the orders, are recorded too, so only the presence of
  // these two is checked.
  expect(visit.actions).toEqual(expect.arrayContaining([mine, prices]));
  const routerService = TestBed.inject(RouterService);
  // Can be set after the page has been created, because the trail is read only when the button is
  // pressed.
  routerService.trail = ['/subscription-info/12', '/contribution-option/7', '/finishedorder'];
  const leavePages = vi.spyOn(routerService, 'leavePages').mockResolvedValue(true);
  visit.continueButton.click();
  await visit.fixture.whenStable();
  // Leaving 2 of the 3 pages, the thanks and the contribution, uncovers '/subscription-info/12'.
  expect(leavePages).toHaveBeenCalledExactlyOnceWith(2);
  expect(navigateRoot).not.toHaveBeenCalled();
});

it('shows the ticket wallet of an edition that has one', () => {
  const { shows } = open({ event: {}, edition: { externalTicketWallet: { type: 'TRUE_TICKET' } } });
  expect(shows('qz-true-ticket-button')).toEqual(['true-ticket.button']);
});

it('asks for the new order, and again when it is left and after that, as it may be listed late', () => {
  vi.useFakeTimers();
  const { actions, fixture } = open();
  // Empties the recording as it reads, so each call gives only the requests made since the one
  // before.
  const requests = () => actions.splice(0).filter(({ type }) => type === OrdersActions.fetchCurrent.type);
  const firstPage = OrdersActions.fetchCurrent({ offset: 0, limit: 10 });
  enterPage(fixture);
  expect(requests()).toEqual([firstPage]);
  leavePage(fixture);
  // The page is gone before its timer fires. The last request must come all the same, since the
  // timer isn't tied to the page's life.
  fixture.destroy();
  expect(requests()).toEqual([firstPage]);
  vi.advanceTimersByTime(10_000);
  expect(requests()).toEqual([firstPage]);
});

it('leads on once, with its own button or that of the phone, and again when that came to nothing', async () => {
  const { continueButton, fixture } = open();
  // Meant for the payment, over which this page still slides.
  pressBack();
  enterPage(fixture);
  // The first attempt answers false, which has to open the way for another.
  navigateRoot.mockResolvedValueOnce(false);
  pressBack();
  await fixture.whenStable();
  continueButton.click();
  continueButton.click();
  pressBack();
  await fixture.whenStable();
  // One call is the attempt that failed and one the first click after it. The second click and the
  // phone's button add none, as the page is already leading on.
  expect(navigateRoot).toHaveBeenCalledTimes(2);
  expect(navigateRoot).toHaveBeenLastCalledWith(
    ['/app', 'home'],
    expect.objectContaining({ replaceUrl: true }),
  );

  leavePage(fixture);
  pressBack();
  // Once the page has been left, the phone's button belongs to another page, so the count stays at
  // 2.
  expect(navigateRoot).toHaveBeenCalledTimes(2);
});

it.each([
  { what: 'forgets the cart that has been paid', next: undefined },
  { what: 'keeps a cart that is newer', next: cart() },
])('$what when it is destroyed', ({ next }) => {
  const { store, fixture } = open({ paymentInfo: cart() });
  // A part of the cart may still arrive.
  store.dispatch(PaymentActions.toggleNewsletter({ sendNewsletter: true }));
  if (next) store.dispatch(cartArrives(next));
  fixture.destroy();
  // Compared by identity: a newer cart must survive as the same object, and the paid one must
  // leave undefined behind.
  expect(store.selectSignal(PaymentSelectors.selectPaymentInfo)()).toBe(next);
});
