/*
 * Tests BookingOptionsStore without a page: `open` fills the app state, creates the store and
 * records the actions it dispatches. Navigation, alerts, modals and the loading overlay are
 * replaced by mocks, while HTTP requests wait in the testing backend until a test answers them.
 * The clock is fake, so `pass` decides when effects, promises and timers go on, and a test has to
 * call it between a tap and its result. The cases go from the start of the page through prices,
 * booking and the lottery to presale timers and teardown.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import type { AlertButton } from '@ionic/angular';
import { NavController } from '@ionic/angular/nav-controller';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { Map } from 'immutable';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { LoginService } from '@app/account/login.service';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, Performance, PriceGroup, Promotion, UserSubscription } from '@app/core/records';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { EventsActions } from '@app/store/event-items/events.actions';
import type { AlertActions } from '@app/store/overlays/alert.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { provideTestApp, recordActions } from '@testing/app';
import type { BookingRequest } from './booking-decision';
import { BookingOptionsStore } from './booking-options.store';

const API = 'https://api.example.test/rest';
/**
 * The fake clock starts here before each test, so the times made by `inMinutes` are relative to
 * what the store takes for now.
 */
const NOW = Date.parse('2030-05-03T12:00:00Z');
/**
 * With 120 this gives 14:00 UTC on the same day; a negative number lies in the past.
 */
const inMinutes = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString();

/**
 * Starts ten hours after the fake now, is open for sale and has a seat plan. Tests add the one
 * condition they are about.
 */
const date = (fields: Partial<Performance> = {}): Performance => ({
  id: '7',
  date: inMinutes(600),
  seatState: 'ENOUGH',
  performanceState: 'OK',
  seatPlanActive: true,
  ...fields,
});
const event = (...relevantPerformances: Performance[]) =>
  ({
    id: 5,
    basicEventInfo: { id: 5, eventState: 'ACTIVE', seatState: 'ENOUGH', timeZoneId: 'Europe/Vienna' },
    relevantPerformances,
  }) as EventItem;
/**
 * A membership as the backend lists it, reduced to the id and the state. It is active unless the
 * test says otherwise.
 */
const member = (id: number, subscriptionState = 'ACTIVE') => ({
  id,
  label: '',
  subscriptionMembership: { subscriptionState },
});

describe('BookingOptionsStore', () => {
  // The four mocks are shared by the tests of this file; `beforeEach` clears their calls, so the
  // counts start from zero.
  const navigateForward = vi.fn(() => Promise.resolve(true));
  const alert = vi.fn(() => Promise.resolve());
  const present = vi.fn(() => Promise.resolve());
  const createModal = vi.fn(() => Promise.resolve({ present }));
  /** How many overlays are open. */
  let loading: number;
  let appStore: Store;
  let backend: HttpTestingController;
  let actions: Action[];

  const types = () => actions.map(({ type }) => type);
  // Joins the commands of each navigation with slashes. The commands '/', 'seatplan', 5 and '7'
  // read '//seatplan/5/7', which explains the double slashes in the expectations.
  const pages = () =>
    (navigateForward.mock.calls as unknown[][]).map(([commands]) => (commands as unknown[]).join('/'));
  /** Lets promises and the fake clock go on. */
  const pass = async (ms = 0) => {
    // The first tick runs effects that are due, so the timers they set exist before the clock
    // moves. The second lets effects react to what has come in meanwhile. With 0 ms just promises
    // and timers that are already due go on.
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(ms);
    TestBed.tick();
  };

  // Without an item the state knows no event, as when the page is opened from a link. The default
  // parameters name event 5 and date 7, the ids that `event` and `date` use.
  function open(
    item: EventItem | undefined,
    params: Record<string, string> = { eventId: '5', performanceId: '7' },
  ) {
    const route = { snapshot: { paramMap: convertToParamMap(params), queryParamMap: convertToParamMap({}) } };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          lang: 'en',
          state: { eventItems: { ...initialEventItemsState, events: Map(item ? [[5, item]] : []) } },
        }),
        BookingOptionsStore,
        { provide: ActivatedRoute, useValue: route },
        { provide: NavController, useValue: { navigateForward } },
        { provide: AlertService, useValue: { show: alert } },
        { provide: ModalController, useValue: { create: createModal } },
        {
          provide: LoadingProvider,
          useValue: { present: () => Promise.resolve(loading++), dismiss: () => Promise.resolve(loading--) },
        },
      ],
    });
    appStore = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    // Recording starts before the store is created, so the actions of the start are included.
    // Tests that are about a later step empty the list first.
    actions = recordActions();
    const store = TestBed.inject(BookingOptionsStore);
    TestBed.tick();
    return store;
  }

  const signIn = () => appStore.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
  /** The next sign-in that the user is asked for. */
  const answerLogin = (signsIn: boolean) =>
    vi.spyOn(TestBed.inject(LoginService), 'loginWithModal').mockImplementation(() => {
      // The user is signed in before the promise resolves, so code that goes on after the login
      // finds the new state.
      if (signsIn) signIn();
      return Promise.resolve(signsIn);
    });

  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
    vi.clearAllMocks();
    // Counts up with `present` and down with `dismiss`. A test that ends at 0 has shown that no
    // overlay was left open or closed twice.
    loading = 0;
  });

  describe('when the page opens', () => {
    it('fetches what the page shows, and tells who has come', () => {
      const quotas = [{ id: 1, quotaIds: [4] }] as Promotion[];
      const item = event(date({ promotions: quotas }));
      open(item);
      // The whole list is compared, so the order matters and a further action would fail the test.
      // The query is matched in part, as it holds more than the three fields named here.
      expect(actions).toEqual([
        expect.objectContaining({
          type: '[Events] Fetch Single Performance',
          queryData: expect.objectContaining({
            eventId: 5,
            performanceId: '7',
            salesChannelKey: 'lk',
          }) as unknown,
        }),
        { type: '[Performance Alerts] Fetch performance Alert Event', eventId: 5 },
        {
          type: '[Tracking] Show Booking Options',
          eventItem: item,
          performanceId: '7',
          fromEventPage: false,
        },
        { type: '[Prices] Fetch', performanceId: '7' },
        { type: '[Quota] Fetch', eventId: 5, performanceId: '7' },
      ]);
    });

    it('asks for the memberships when a date needs one', () => {
      const requiredSubscriptionOptionRests = [{ subscription: { id: 1, label: '' } }];
      // The chosen date 7 needs no membership. That date 8 of the same event does is enough to
      // ask.
      open(event(date(), date({ id: '8', requiredSubscriptionOptionRests })));
      expect(types()).toContain('[Subscription] Fetch My Subscriptions');
    });

    it('says that it has failed when the event does not come, until it does', async () => {
      const store = open(undefined);
      expect(store.hasFailed()).toBe(false);
      // A failure of event 6 must not touch a page that is about event 5.
      appStore.dispatch(EventsActions.fetchError({ eventId: 6 }));
      expect(store.hasFailed()).toBe(false);
      appStore.dispatch(EventsActions.fetchError({ eventId: 5 }));
      expect(store.hasFailed()).toBe(true);

      actions.length = 0;
      // The second call falls into the running attempt and sends nothing, so one fetch is
      // recorded.
      store.retry();
      store.retry();
      expect(types()).toEqual(['[Events] Fetch Single Performance']);
      expect(store.hasFailed()).toBe(false);
      // No answer comes within 30 seconds, which counts as a failure too. An answer that arrives
      // later still clears it.
      await pass(30_000);
      expect(store.hasFailed()).toBe(true);

      appStore.dispatch(EventsActions.fetchSuccess({ eventItem: event(date()) }));
      expect(store.hasFailed()).toBe(false);
      expect(store.performance()).toEqual(date());
    });

    it('goes on with the new id of an event that an old link names', () => {
      const store = open(undefined);
      const eventItem = { ...event(date()), id: 9 };
      // The event comes back under the id 9, with the old one as `formerId`. The store moves its
      // own id to 9, or it would go on looking for an event 5 that is not there.
      appStore.dispatch(EventsActions.fetchSuccess({ eventItem, formerId: 5 }));
      expect([store.eventId(), store.performance(), store.hasFailed()]).toEqual([9, date(), false]);
    });

    it('asks again after a long absence, as dates may have passed', () => {
      open(event(date()));
      actions.length = 0;
      appStore.dispatch(NativeShellActions.renewLists());
      expect(types()).toContain('[Events] Fetch Single Performance');
    });

    // An error matters just when there is nothing to show. Date 7 is known in the first row, and
    // no date is asked for in the last. In the middle row date 7 is missing from the event, and a
    // successful fetch without it does not help.
    it.each([
      { known: '7', chosen: '7', hasFailed: false },
      { known: '8', chosen: '7', hasFailed: true },
      { known: '8', chosen: '', hasFailed: false },
    ])(
      'knows date $known from a list and is about date "$chosen": has failed is $hasFailed',
      ({ known, chosen, hasFailed }) => {
        const store = open(event(date({ id: known })), { eventId: '5', performanceId: chosen });
        appStore.dispatch(EventsActions.fetchError({ eventId: 5 }));
        expect(store.hasFailed()).toBe(hasFailed);
        appStore.dispatch(EventsActions.fetchSuccess({ eventItem: event(date({ id: known })) }));
        expect(store.hasFailed()).toBe(hasFailed);
      },
    );

    it.each(['0', 'tosca'])('asks for nothing at the address of event "%s"', (eventId) => {
      const store = open(undefined, { eventId });
      // Neither value is a usable id, so the store has failed at once and sends no fetch. The
      // visit is still tracked.
      expect(store.hasFailed()).toBe(true);
      expect(types()).toEqual(['[Tracking] Show Booking Options']);
      expect(store.bookingButton()).toMatchObject({ disabled: true });
    });
  });

  it('keeps the choice between the dates of a day as long as one of them is chosen', () => {
    const store = open(event(date(), date({ id: '8' }), date({ id: '9' })));
    const choose = (...performanceIds: string[]) => {
      store.updateSelectedPerformance({ performanceIds });
      return [store.performance()?.id, store.multiplePerformances().map(({ id }) => id)];
    };
    // Two ids offer a choice with nothing chosen. Choosing 8 keeps both on offer, with index 1 as
    // its place among them. Date 9 is not part of the choice and ends it, as does an empty list.
    expect(choose('7', '8')).toEqual([undefined, ['7', '8']]);
    expect(choose('8')).toEqual(['8', ['7', '8']]);
    expect(store.performanceIndex()).toBe(1);
    expect(choose('9')).toEqual(['9', []]);
    expect(choose()).toEqual([undefined, []]);
  });

  it('names a date in the address once, as a second tap would end the way to its seats', () => {
    const store = open(event(date(), date({ id: '8' })));
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
    // Date 7 is in the address already and the second 8 repeats the first, so of three updates one
    // navigates.
    for (const id of ['7', '8', '8']) store.updateSelectedPerformance({ performanceIds: [id] });
    expect(navigate).toHaveBeenCalledOnce();
  });

  describe('shows prices', () => {
    const group = (id: number) =>
      ({ id, groupName: `Group ${id}`, ticketPrices: [] }) as unknown as PriceGroup;
    // The answer is for date 7 whatever is chosen at the time, which the step to date 8 below
    // relies on.
    const answer = (...ticketpriceGroups: PriceGroup[]) =>
      appStore.dispatch(PricesActions.fetchSuccess({ performanceId: '7', ticketpriceGroups }));

    it('of the customer who has just signed in, and the former ones until then', () => {
      const store = open(event(date(), date({ id: '8' })));
      answer(group(1));
      expect(store.prices()).toEqual([group(1)]);

      actions.length = 0;
      signIn();
      TestBed.tick();
      // The sign-in is itself the first recorded action and is cut off. The rest is sorted, as the
      // order of the two fetches does not matter.
      expect(types().slice(1).sort()).toEqual(['[Events] Fetch Single Performance', '[Prices] Fetch']);
      // The former prices stay until the new ones are here, so the list does not go blank in
      // between.
      expect(store.prices()).toEqual([group(1)]);
      answer({ ...group(1), groupName: 'For members' });
      expect(store.prices()).toEqual([{ ...group(1), groupName: 'For members' }]);

      store.updateSelectedPerformance({ performanceIds: ['8'] });
      // Nothing has come for date 8 yet. The list is empty rather than showing the prices of date
      // 7.
      expect(store.prices()).toEqual([]);
    });

    it('or says that there are none', () => {
      const store = open(event(date()));
      expect([store.pricesFetching(), store.pricesFailed()]).toEqual([true, false]);
      appStore.dispatch(PricesActions.fetchError({ performanceId: '7' }));
      expect(store.pricesFailed()).toBe(true);

      actions.length = 0;
      store.retry();
      // The event is known, so a retry asks for the prices alone.
      expect(types()).toEqual(['[Prices] Fetch']);
      // An empty list is a valid answer and ends the failure.
      answer();
      expect(store.pricesFailed()).toBe(false);
    });
  });

  describe('books', () => {
    const promotion = { id: 1, quotaIds: [4] } as Promotion;
    const requiredSubscriptionOptionRests = [
      { subscription: { id: 2, label: '', activationPossible: true } },
    ];
    // `match` takes the requests it finds out of the queue. A later call returns just those sent
    // since, so tests can count what a single step has caused.
    const memberships = () => backend.match(({ url }) => url === `${API}/subscriptions/my`);
    const quotas = () => backend.match(({ url }) => url === `${API}/performances/7/quotas`);

    function book(performance: Performance, request: Partial<BookingRequest> = {}) {
      const store = open(event(performance));
      // Drops the actions of the start, so those of a tap are left.
      actions.length = 0;
      const tap = async () => {
        store.checkBookingPreConditions({ eventId: 5, performance, ...request });
        await pass();
      };
      return { store, tap };
    }

    it('a date that is open to all, once for a double tap', async () => {
      let arrive!: (isOpen: boolean) => void;
      // The first navigation stays open until `arrive` is called, which keeps the booking running
      // while the further taps come in.
      navigateForward.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
      const { store, tap } = book(date());
      store.checkBookingPreConditions({ eventId: 5 });
      await tap();
      await tap();
      // Three taps during one navigation are tracked once and lead to the seats once.
      expect(types()).toEqual(['[Tracking] Get Tickets']);
      expect(pages()).toEqual(['//seatplan/5/7']);

      // Once the navigation has ended the button works again, and the next tap makes it two.
      arrive(true);
      await pass();
      await tap();
      expect(pages()).toHaveLength(2);
    });

    it('nothing that is sold elsewhere', async () => {
      const { store, tap } = book(date());
      const externalLink = 'https://example.org';
      const item = { ...event(date()), additionalEventInfo: { purchasable: false, externalLink } };
      // Keeps the test from opening a real window.
      vi.spyOn(window, 'open').mockReturnValue(null);
      appStore.dispatch(EventsActions.fetchSuccess({ eventItem: item }));
      await tap();
      expect(types()).toContain('[Tracking] Open External Link');
      expect(pages()).toEqual([]);
      // The button stays usable, because it leads to the external seller.
      expect(store.bookingButton().disabled).toBe(false);
    });

    it('a promotion from the quota that is open to whom has signed in', async () => {
      const { tap } = book(date(), { promotion });
      const login = answerLogin(false);
      await tap();
      // Declining the sign-in ends the booking before the quotas are asked for.
      expect([login.mock.calls.length, quotas()]).toEqual([1, []]);

      answerLogin(true);
      await tap();
      // The second tap comes while the check is running. It must not send a second request or open
      // another overlay.
      await tap();
      expect(loading).toBe(1);
      const [request, ...others] = quotas();
      expect(others).toEqual([]);
      // Quota 4 belongs to the promotion and is open to this customer, so it travels along in the
      // query parameters next to the promotion.
      request.flush({ items: [{ id: 4, eligible: true, priority: 1 }] });
      await pass();
      expect(loading).toBe(0);
      expect(types()).toContain('[Quota] Check Eligiblity Success');
      expect(pages()).toEqual(['//seatplan/5/7']);
      expect(navigateForward.mock.calls[0]).toContainEqual({ queryParams: { promotionId: 1, quotaId: 4 } });
    });

    it.each([
      { what: 'quotas', performance: date(), request: { promotion }, calls: quotas },
      {
        what: 'memberships',
        performance: date({ requiredSubscriptionOptionRests }),
        request: {},
        calls: memberships,
      },
    ])('nothing by $what that come when another page is on top', async ({ performance, request, calls }) => {
      const { tap } = book(performance, request);
      signIn();
      const url = vi.spyOn(TestBed.inject(Router), 'url', 'get');
      const leave = () => url.mockReturnValue('/app/home/performances/6');
      await tap();
      leave();
      // The two endpoints answer in different shapes: quotas come wrapped in `items`, memberships
      // as a plain list.
      calls()[0].flush(calls === quotas ? { items: [{ id: 4, eligible: true }] } : []);
      await pass();

      // After the reset the router no longer reports the other page, so the next tap counts as one
      // made on this page.
      url.mockReset();
      await tap();
      const failing = calls();
      leave();
      failing[0].flush('', { status: 500, statusText: 'failed' });
      // Long enough for repeated requests and time limits to run out. After that neither answer
      // may have navigated, shown an alert or left the overlay open.
      await pass(30_000);
      expect([loading, pages(), alert.mock.calls, types()]).toEqual([
        0,
        [],
        [],
        expect.not.arrayContaining([expect.stringMatching(/^\[(Alert|Quota)\]/)]),
      ]);

      url.mockReset();
      await tap();
      // Requests that were given up can still be in the queue and are left out. One live request
      // shows that the abandoned checks do not block a new tap.
      expect(
        calls().filter(({ cancelled }) => !cancelled),
        'the button is alive',
      ).toHaveLength(1);
    });

    // A failing request is tried three times before the customer is asked. In the second row the
    // answer is valid but names quota 5, while the promotion needs 4, so one attempt settles it.
    it.each([
      { what: 'cannot be had', attempts: 3, answer: '', status: 500 },
      { what: 'are gone', attempts: 1, answer: { items: [{ id: 5, eligible: true }] }, status: 200 },
    ])('regular seats in place of a promotion whose quotas $what, if the customer agrees', async (given) => {
      const { tap } = book(date(), { promotion });
      signIn();
      await tap();
      for (let attempt = 1; attempt <= given.attempts; attempt++) {
        expect(loading).toBe(1);
        quotas()[0].flush(given.answer, { status: given.status, statusText: 'given' });
        // One second is enough for the next attempt to be sent, which the following round then
        // answers.
        await pass(1000);
      }
      expect([loading, quotas(), pages()]).toEqual([0, [], []]);

      const question = actions.at(-1) as ReturnType<typeof AlertActions.create>;
      expect(question.options.message).toBe('booking-options.alert.quota.message');
      const [, agree] = question.options.buttons as AlertButton[];
      // Agreeing twice must book once, like a double tap on the button itself.
      void agree.handler?.({});
      void agree.handler?.({});
      await pass();
      expect(types().filter((type) => type === '[Tracking] Get Tickets')).toHaveLength(1);
      expect(pages()).toEqual(['//seatplan/5/7']);
      // The seats are booked without the promotion, so no parameters go along.
      expect(navigateForward.mock.calls[0]).toContainEqual({ queryParams: {} });
    });

    it('a date for members, or leads to the membership', async () => {
      const { tap } = book(date({ requiredSubscriptionOptionRests }));
      answerLogin(true);
      await tap();
      memberships()[0].flush([member(2, 'PENDING')]);
      await pass();
      // Membership 2 exists but is still pending, so the way leads to its sign-up and not to the
      // seats.
      expect(pages()).toEqual(['.//subscription-sign-up/2']);

      await tap();
      // The memberships are asked for again at this tap, so one that has become active in the
      // meantime counts.
      memberships()[0].flush([member(2)]);
      await pass();
      expect(pages().slice(1)).toEqual(['//seatplan/5/7']);
      expect(loading).toBe(0);
    });

    it('nothing when the memberships cannot be had, and says so', async () => {
      const { tap } = book(date({ requiredSubscriptionOptionRests }));
      signIn();
      await tap();
      memberships()[0].error(new ProgressEvent('error'));
      await pass(500);
      // Half a second after the failure a second request is out. The overlay is still open and
      // nothing has been said yet.
      expect([memberships().length, loading, alert.mock.calls.length]).toEqual([1, 1, 0]);
      // The second answer never comes.
      await pass(30_000);
      // The second request runs into its time limit. No third one follows, the overlay closes and
      // a single alert appears.
      expect([memberships(), loading, alert.mock.calls.length]).toEqual([[], 0, 1]);

      await tap();
      expect(memberships()).toHaveLength(1);
    });

    // The general presale is two hours away in all rows. A start of -1 means that members could
    // book a minute ago, and 60 that they too must wait an hour. Whoever holds no membership is
    // led to the options for getting one.
    it.each([
      { start: -1, held: [3], page: '//seatplan/5/7', told: undefined },
      { start: 60, held: [3], page: undefined, told: /^performance.alert.presaleInFuture.special/ },
      { start: -1, held: [], page: './/subscription-options', told: undefined },
    ])('before the general presale for the members of $held: $page', async ({ start, held, page, told }) => {
      const { tap } = book(
        date({
          presalesStart: inMinutes(120),
          specialPresaleStarts: { 3: inMinutes(start) },
          specialPresaleStartSubscriptions: [{ id: 3, label: '' }],
        }),
      );
      answerLogin(false);
      await tap();
      // Without a sign-in there is nobody whose memberships could be asked for, so the check stops
      // there.
      expect(memberships()).toEqual([]);
      answerLogin(true);
      await tap();
      memberships()[0].flush(held.map((id) => member(id)));
      await pass();
      expect(pages()).toEqual(page ? [page] : []);
      expect(alert.mock.calls).toEqual(
        told ? [[expect.objectContaining({ subHeader: expect.stringMatching(told) as string })]] : [],
      );
    });

    it('nothing before the presale, and says when it starts at the venue', async () => {
      vi.stubGlobal('__localeId__', 'en-GB');
      onTestFinished(() => void vi.unstubAllGlobals());
      // 22:30 UTC on 4 May is 00:30 on 5 May in Vienna, two hours ahead in summer. The text must
      // name the day and time at the venue. The pattern takes '0:30' as well as '00:30'.
      const { tap } = book(date({ presalesStart: '2030-05-04T22:30:00Z' }));
      TestBed.inject(TranslateService).setTranslation('en', {
        performance: { alert: { presaleInFuture: { text: 'Presale from {{date}}', at: 'at {{time}}' } } },
      });
      await tap();
      expect(alert).toHaveBeenCalledExactlyOnceWith(
        expect.objectContaining({
          subHeader: expect.stringMatching(/^Presale from 5 May 2030 at 0?0:30/) as string,
        }),
      );
    });
  });

  describe('opens the lottery', () => {
    const performances = () => backend.match(({ url }) => url === `${API}/events/5`);

    it('for a customer who has just signed in, as their own entry stands', async () => {
      const store = open(event(date({ preOrderAvailableForCustomer: true })));
      answerLogin(true);
      store.openLottery();
      // The first call is now waiting for the event, so the second one must join it or be dropped:
      // one overlay, one request.
      await pass();
      store.openLottery();
      await pass();
      expect(loading).toBe(1);
      const [request, ...others] = performances();
      expect(others).toEqual([]);
      // The state said that this customer could enter. The answer shows an entry that waits for
      // them, so the way leads to cart 3 and not to the selection of tickets.
      request.flush(event(date({ activePreOrder: { id: 3, status: 'WAITING_FOR_USER' } })));
      expect(loading).toBe(0);
      expect(types()).toContain('[Events] Fetch Single Performance Success');
      expect(actions.at(-1)).toMatchObject({ commands: ['lottery', 'cart', 3] });
    });

    it.each([
      { isKnown: false, next: 'asks again at the next tap' },
      { isKnown: true, next: 'takes what the page has heard meanwhile' },
    ])('not when the entry cannot be had in time, but says so and $next', async ({ isKnown }) => {
      const store = open(event(date()));
      const eventItem = event(date({ preOrderAvailableForCustomer: true }));
      const login = answerLogin(true);
      store.openLottery();
      // The request stays unanswered for eight seconds. The overlay is closed by then and a toast
      // has taken the place of the navigation.
      await pass(8000);
      expect(loading).toBe(0);
      expect(types()).not.toContain('[Router] Navigate');
      expect(actions.at(-1)).toEqual(showToast('loading.failed'));

      // Takes the unanswered request out of the queue, so the count below covers the second tap
      // alone.
      performances();
      if (isKnown) appStore.dispatch(EventsActions.fetchSuccess({ eventItem }));
      store.openLottery();
      expect(login).toHaveBeenCalledOnce();
      const requests = performances();
      // If the event has arrived by another way the second tap uses it at once. Otherwise it sends
      // a new request, which is answered here.
      expect(requests).toHaveLength(isKnown ? 0 : 1);
      requests[0]?.flush(eventItem);
      // There is no entry yet, so the customer starts by selecting tickets for date 7.
      expect(actions.at(-1)).toMatchObject({ commands: ['lottery', 'select-tickets', 5, '7'] });
    });
  });

  it('notices the start of a presale once a membership has changed', async () => {
    const store = open(event(date({ presalesStart: inMinutes(5) })));
    signIn();
    await pass();
    const change = async (subscriptionState: string) => {
      const subscriptions = [member(1, subscriptionState)] as UserSubscription[];
      // The memberships are those of user 1, the one whom `signIn` signs in.
      appStore.dispatch(SubscriptionActions.fetchMySuccess({ userId: 1, subscriptions }));
      await pass();
    };
    expect(store.presaleTimer()).toBeNull();
    await change('PENDING');
    await change('ACTIVE');
    const before = store.bookingButton().primaryLabel;
    actions.length = 0;
    // The extra 100 ms take the clock safely past the start in five minutes.
    await pass(5 * 60_000 + 100);
    // The memberships changed twice, yet one message appears. This is also the sole action
    // recorded in that time.
    expect(actions.map((action) => (action as ReturnType<typeof showToast>).options?.message)).toEqual([
      'performance.presaleStart',
    ]);
    expect([before, store.bookingButton().primaryLabel]).toEqual([
      'performance.not-bookable.presale-in-future',
      'button.book',
    ]);
  });

  it('lets the buttons know of a presale that starts or ends while the page is open', async () => {
    const store = open(event(date({ presalesStart: inMinutes(5), presalesEnd: inMinutes(9) })));
    const labels = [];
    // The steps add up: 0, 6 and 10 minutes after the start. That is before the presale, between
    // its start at 5 and its end at 9, and after it.
    for (const minutes of [0, 6, 4]) {
      await pass(minutes * 60_000);
      labels.push(store.bookingButton().primaryLabel);
    }
    expect(labels).toEqual([
      'performance.not-bookable.presale-in-future',
      'button.book',
      'performance.not-bookable.long',
    ]);
  });

  it('forgets the presale and a running check when the page is left', async () => {
    const performance = date({
      presalesStart: inMinutes(10),
      requiredSubscriptionOptionRests: [{ subscription: { id: 2, label: '' } }],
    });
    const store = open(event(performance));
    signIn();
    store.checkBookingPreConditions({ eventId: 5, performance });
    await pass();
    expect(loading).toBe(1);
    // Fetched before the teardown, so it can still be called once the store is gone.
    const { listen } = store.presaleAvailable();
    store.setPresaleTrigger();
    store.setPresaleTrigger();
    // Destroys the store while a membership check is unanswered and the presale has been set up
    // twice.
    TestBed.resetTestingModule();
    // Ten minutes and 100 ms, just past the start of the presale. A timer left behind would have
    // fired by now.
    vi.advanceTimersByTime(600_100);
    // The overlay was open before the teardown. A count of 0 shows that ending the check closed
    // it, although no answer came.
    expect([listen(), loading]).toEqual([0, 0]);
  });

  it('opens one price list for a double tap, and tells when it cannot', async () => {
    const store = open(event(date()));
    const tap = new MouseEvent('click');
    const stopPropagation = vi.spyOn(tap, 'stopPropagation');
    // Both calls start before either has finished, as with a fast double tap.
    await Promise.all([store.openPriceGroup(tap, 3), store.openPriceGroup(tap, 3)]);
    // The call that opens nothing stops its click as well, or the tap would go on to the element
    // around the button.
    expect(stopPropagation).toHaveBeenCalledTimes(2);
    expect(present).toHaveBeenCalledOnce();
    expect(createModal).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({
        componentProps: { eventId: 5, performanceId: '7', onlyShowSinglePriceGroupId: 3 },
      }),
    );

    // Fails before there is a modal to present. The toast tells the user, and the next tap must
    // work again.
    createModal.mockRejectedValueOnce(new Error('no network'));
    await store.openPriceGroup(tap, 3);
    expect(actions.at(-1)).toMatchObject({ options: { message: 'loading.failed' } });
    await store.openPriceGroup(tap, 3);
    // The first tap and the last one, since the failed attempt did not get as far as `present`.
    expect(present).toHaveBeenCalledTimes(2);
  });
});
