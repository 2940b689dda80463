/*
 * Drives two info pages through the real store and SubscriptionEffects, while navigation, login,
 * the page trail and the system browser are stubbed at module level and reset before each test. A
 * test opens a page, answers the pending list requests by hand, taps buttons by index and then
 * checks the recorded actions and the calls of the stubs. Nothing loads until it is answered, so
 * the order of the answer calls decides what the page knows at each point. Ionic's view events are
 * called by hand, since no outlet is there to fire them.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { LoginService } from '@app/account/login.service';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type {
  EventItem,
  Subscription,
  SubscriptionMembershipState,
  UserSubscription,
} from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { SubscriptionEffects } from '../subscriptions.effects';
import { SubscriptionInfoEventPage } from './subscription-info-event.page';
import { SubscriptionInfoPage } from './subscription-info.page';

const BOOKING = '/app/home/booking/919/91901';
const STEPS = '/subscription-info/12/quota/71/event/919/performance/91901';
const user = { id: 1, authenticated: true };

type States = Partial<Record<number, SubscriptionMembershipState>>;

const navigateForward = vi.fn<(commands: unknown[], extras?: unknown) => Promise<boolean>>();
const leavePages = vi.fn<(count: number) => Promise<boolean>>();
const loginWithModal = vi.fn<() => Promise<boolean>>();
const openOutside = vi.fn();

// The stubs live outside the tests, so calls left over from one test would count in the next.
// loginWithModal gets no default result: a test that reaches the login has to say how it ends.
beforeEach(() => {
  navigateForward.mockReset().mockResolvedValue(true);
  leavePages.mockReset().mockResolvedValue(true);
  loginWithModal.mockReset();
  openOutside.mockReset();
});

/**
 * Both pages read their parameters from the route snapshot, so these must be in place before the
 * component is created. A signed-out visitor still has a user, with id 2 but without the
 * authenticated flag. The trail puts the steps page directly above the booking, so going back to
 * the booking means leaving one page.
 */
function open<P>(page: Type<P>, params: Record<string, string>, { isSignedIn = true } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: { auth: { user: isSignedIn ? user : { id: 2 }, userInitialized: true } },
        effects: [SubscriptionEffects],
      }),
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap(params) } } },
      { provide: NavController, useValue: { navigateForward } },
      { provide: LoginService, useValue: { loginWithModal } },
      { provide: RouterService, useValue: { trail: [BOOKING, STEPS], leavePages } },
      { provide: SystemBrowserPort, useValue: { open: openOutside } },
    ],
  });
  // Recording starts before the component exists, as SubscriptionInfoPage already dispatches from
  // its constructor.
  const actions = recordActions();
  const fixture = TestBed.createComponent(page);
  const host = fixture.nativeElement as HTMLElement;
  const http = TestBed.inject(HttpTestingController);
  // Looked up anew on each call, because the buttons change with the state of the page. The
  // indexes follow the order in the document, not the order of the two selectors.
  const buttons = () => [
    ...host.querySelectorAll<HTMLIonButtonElement>('ion-content ion-button, qz-footer ion-button'),
  ];
  return {
    actions,
    store: TestBed.inject(Store),
    page: fixture.componentInstance,
    host,
    buttons,
    settle: () => fixture.whenStable(),
    /** Answers all requests for a list; without an answer they fail. */
    answer: async (list: 'client' | 'my', body?: Subscription[]) => {
      // Matching also takes the requests off the pending list, so the count returned at the end
      // covers just those sent since the last answer. Tests use it to prove that a double tap
      // asked once. An empty array still counts as an answer; leaving out the body makes the
      // requests fail.
      const requests = http.match(({ url }) => url.endsWith(`/subscriptions/${list}`));
      for (const request of requests) {
        if (body) request.flush(body);
        else request.error(new ProgressEvent('error'));
      }
      await fixture.whenStable();
      return requests.length;
    },
    tap: async (index = 0, times = 1) => {
      // The clicks follow each other without a pause, so the second one arrives while the work of
      // the first is still under way.
      for (let tap = 0; tap < times; tap++) buttons()[index].click();
      await fixture.whenStable();
    },
  };
}

describe('SubscriptionInfoPage', () => {
  // Id and priority are the same number, so the states in the tests can be keyed by 30, 20 and 10.
  // The highest priority stands first, at button 0.
  const steps: Subscription[] = [30, 20, 10].map((priority) => ({
    id: priority,
    label: `Step ${priority}`,
    priority,
    activationPossible: true,
  }));
  const friends = (requiredSubscriptions = steps): Subscription[] => [
    { id: 12, label: 'Friends', requiredSubscriptions },
  ];
  // An undefined state gives an entry without a membership, which is not the same as no entry: {
  // 20: undefined } lists step 20 as not held, while {} gives an empty list.
  const mine = (states: States): UserSubscription[] =>
    Object.entries(states).map(([id, subscriptionState]) => ({
      id: Number(id),
      label: '',
      subscriptionMembership: subscriptionState && { subscriptionState },
    }));
  const wanted = { subscriptionId: '12', quotaId: '71', eventId: '919', performanceId: '91901' };

  // Entering the view is what asks for the user's own memberships, so it has to come before the
  // answer for 'my'. The list of all memberships is already asked for on creation.
  async function show(states: States, requiredSubscriptions?: Subscription[]) {
    const view = open(SubscriptionInfoPage, wanted);
    view.page.ionViewDidEnter();
    await view.answer('client', friends(requiredSubscriptions));
    await view.answer('my', mine(states));
    return view;
  }

  // The numbers in open are the positions of enabled buttons. Holding 30 moves the newcomer's [0]
  // on to [1], and an ended 30 leads back to [0] although 20 is active. If 30 is missing from a
  // list that does have 20 and 10, it doesn't hold up the next step, which gives [0, 1].
  it.each<{ who: string; states: States; open: number[] }>([
    { who: 'a newcomer', states: {}, open: [0] },
    {
      who: 'somebody who holds the first',
      states: { 30: 'ACTIVE', 20: undefined, 10: undefined },
      open: [1],
    },
    {
      who: 'somebody whose first has ended',
      states: { 30: 'INACTIVE', 20: 'ACTIVE', 10: undefined },
      open: [0],
    },
    { who: 'somebody of whom the first is not told', states: { 20: undefined, 10: undefined }, open: [0, 1] },
  ])('offers $who the steps $open', async ({ states, open: expected }) => {
    const { buttons } = await show(states);
    expect(buttons().flatMap((button, index) => (button.disabled ? [] : index))).toEqual(expected);
  });

  const outside = { id: 8, label: 'Society', externalSignUpLink: 'https://society.example/join' };
  // The sign-up itself is always one page to pop. With steps left that is all, 1 + 0 = 1, and
  // people land on the steps again; without any, the steps page goes too, 1 + 1 = 2, down to the
  // booking.
  const toSteps = { allRequiredSubscriptionsActive: false, numberOfPagesToPop: 1 };
  const toBooking = { allRequiredSubscriptionsActive: true, numberOfPagesToPop: 2 };

  // The step that is tapped doesn't count as left, though it isn't active yet: with 30 and 20
  // held, tapping 10 leads to the booking. A membership to be had outside does count, and so do
  // those that have no priority to compare.
  it.each<{ left: string; states: States; required?: Subscription[]; step: number; state: typeof toSteps }>([
    { left: 'all others are', states: {}, step: 0, state: toSteps },
    { left: 'none is', states: { 30: 'ACTIVE', 20: 'ACTIVE', 10: undefined }, step: 2, state: toBooking },
    {
      left: 'one outside is',
      states: { 30: undefined, 8: undefined },
      required: [steps[0], outside],
      step: 0,
      state: toSteps,
    },
    {
      left: 'one without a priority is',
      states: { 30: undefined, 20: undefined },
      required: steps.slice(0, 2).map((step) => ({ ...step, priority: undefined })),
      step: 0,
      state: toSteps,
    },
  ])('tells the sign-up how far to go back when $left left', async ({ states, required, step, state }) => {
    const { answer, tap } = await show(states, required);
    // Two taps must end in one request and one navigation. The memberships are asked for again
    // before the page moves on, so nothing happens until that request is answered.
    await tap(step, 2);
    expect(await answer('my', mine(states))).toBe(1);
    await expect
      .poll(() => navigateForward.mock.calls)
      .toEqual([
        [
          ['/', 'subscription-sign-up', steps[step].id],
          {
            state: { quotaId: 71, eventId: 919, performanceId: '91901', preventSignUpOthers: true, ...state },
          },
        ],
      ]);
  });

  // The page is left with step 10 still open, and the purchase becomes known while it is hidden.
  // It must wait until it is shown again before it leaves, or it would pop pages from under the
  // one on top.
  it('returns to the booking, with its price, once the last step has been bought', async () => {
    const { actions, answer, page, settle } = await show({ 30: 'ACTIVE', 20: 'ACTIVE', 10: 'INACTIVE' });
    page.ionViewWillLeave();
    // The quota and event ids are numbers and the performance id stays a string, just as the page
    // reads them from the route.
    const select = QuotaActions.select({ eventId: 919, performanceId: '91901', quotaId: 71 });
    const all = mine({ 30: 'ACTIVE', 20: 'ACTIVE', 10: 'ACTIVE' });
    // The page after the purchase asks, too.
    TestBed.inject(Store).dispatch({ type: '[Subscription] Fetch My Subscriptions' });
    await answer('my', all);
    expect(leavePages).not.toHaveBeenCalled();

    // Entering asks for the memberships once more. That request stays unanswered here, as those
    // already in the store are enough to decide.
    page.ionViewDidEnter();
    await settle();
    expect(actions).toContainEqual(select);
    await expect.poll(() => leavePages.mock.calls).toEqual([[1]]);
  });

  // The page goes back by itself only after it has seen a step left. Without that condition, a
  // visitor who holds all three would be thrown out on arrival.
  it('stays with somebody who has nothing to do from the start', async () => {
    await show({ 30: 'ACTIVE', 20: 'ACTIVE', 10: 'ACTIVE' });
    expect(leavePages).not.toHaveBeenCalled();
  });

  // Membership 9 can neither be activated nor has a link, so it adds no button of its own. Button
  // 0 opens the link of the outside membership, and button 1 asks for the memberships again.
  it('opens the outside page of a single step, whose state can be asked for again', async () => {
    const hidden = { id: 9, label: 'By invitation' };
    const { actions, answer, host, tap } = await show({ 8: undefined }, [outside, hidden]);
    expect(host.querySelector('h2')).toBeNull();
    await tap(0);
    expect(openOutside.mock.calls).toEqual([[outside.externalSignUpLink]]);
    await tap(1, 2);
    expect(actions).toContainEqual({ type: '[Subscription] Refresh My Subscriptions' });
    // No body, so the refresh fails. Two taps still lead to a single toast.
    await answer('my');
    const failed = showToast('loading.failed');
    await expect.poll(() => actions.filter(({ type }) => type === failed.type)).toEqual([failed]);
  });

  // Both lists fail, which leaves the retry button as button 0. It has to ask for both again, or
  // the second round of answers would find nothing to match.
  it('lets people try again what could not be loaded', async () => {
    const { answer, host, page, tap } = open(SubscriptionInfoPage, wanted);
    page.ionViewDidEnter();
    await answer('client');
    await answer('my');
    await tap();
    await answer('client', friends());
    await answer('my', []);
    expect(host.querySelectorAll('li')).toHaveLength(3);
  });

  // The view is not entered, so the user's own memberships are never asked for. An answered list
  // that lacks membership 12 is enough to end the waiting.
  it('says so when there are no memberships', async () => {
    const { answer, host } = open(SubscriptionInfoPage, wanted);
    await answer('client', []);
    expect(host.querySelector('[role=progressbar]')).toBeNull();
    expect(host.textContent).toContain('generic.error.ENTITYNOTFOUND');
  });

  // A login that resolves to false is a refusal, and the page then leaves by one page instead of
  // staying without content.
  it('leaves with a visitor who would rather not sign in', async () => {
    loginWithModal.mockResolvedValue(false);
    const { page, settle } = open(SubscriptionInfoPage, wanted, { isSignedIn: false });
    page.ionViewDidEnter();
    await settle();
    await expect.poll(() => leavePages.mock.calls).toEqual([[1]]);
  });
});

describe('SubscriptionInfoEventPage', () => {
  // Holds just the parts these tests need, hence the cast. Each required membership is wrapped the
  // way a performance lists them.
  const eventItem = (required: Subscription[] = []) =>
    ({
      id: 941,
      basicEventInfo: { id: 941, name: 'Rehearsals', partnerId: 1 },
      eventDetails: { pressReview: 'All of them' },
      selectedPerformance: {
        id: '94101',
        requiredSubscriptionOptionRests: required.map((subscription) => ({ subscription })),
      },
    }) as EventItem;
  const isPurchase = ({ type }: { type: string }) =>
    type === PerformanceReservationActions.startSimplePurchaseFlow.type;

  // The event is put into the store directly, so no request for it has to be answered. It must be
  // there before the tests tap, as the purchase depends on it.
  async function show(required?: Subscription[], options?: { isSignedIn: boolean }) {
    const view = open(SubscriptionInfoEventPage, { purchaseableEventId: '941' }, options);
    view.store.dispatch(EventsActions.fetchSuccess({ eventItem: eventItem(required) }));
    await view.settle();
    await view.answer('my', []);
    return view;
  }

  // The event arrives with eventDetails undefined. Waiting for the details rather than for the
  // event would leave the page loading for good.
  it('waits for nothing more once the event has come without details', async () => {
    const { host, settle, store } = open(SubscriptionInfoEventPage, { purchaseableEventId: '941' });
    const isWaiting = () => !!host.querySelector('qz-content-state');
    await settle();
    expect(isWaiting()).toBe(true);
    store.dispatch(EventsActions.fetchSuccess({ eventItem: { ...eventItem(), eventDetails: undefined } }));
    await settle();
    expect(isWaiting()).toBe(false);
  });

  // The single request shows that the second tap was dropped before any work began, not just that
  // a second purchase was held back later.
  it('starts one purchase, however often the button is tapped', async () => {
    const { actions, answer, tap } = await show();
    await tap(0, 2);
    expect(await answer('my', [])).toBe(1);
    await expect.poll(() => actions.filter(isPurchase)).toHaveLength(1);
  });

  // Without an answer on memberships no purchase may start. The second tap then proves that the
  // failure released the button.
  it('tells of a failure, and can then be tapped again', async () => {
    const { actions, answer, tap } = await show();
    await tap();
    await answer('my');
    await expect.poll(() => actions).toContainEqual(showToast('loading.failed'));
    expect(actions.filter(isPurchase)).toHaveLength(0);
    await tap();
    await answer('my', []);
    await expect.poll(() => actions.filter(isPurchase)).toHaveLength(1);
  });

  // A required membership that isn't held turns the tap into a sign-up for it. The event travels
  // in the navigation state, so that the purchase is not lost on the way.
  it('leads to the membership that comes first, and takes the purchase along', async () => {
    const { answer, tap } = await show([{ id: 11, label: 'U27' }]);
    await tap();
    await answer('my', []);
    await expect.poll(() => navigateForward.mock.calls).toHaveLength(1);
    const [[commands, extras]] = navigateForward.mock.calls;
    expect(commands).toEqual(['/', 'subscription-sign-up', 11]);
    expect(extras).toMatchObject({
      state: { purchaseableThroughEvent: { id: 941 }, preventSignUpOthers: true },
    });
  });

  it('goes on by itself after the login', async () => {
    const { actions, answer, store, tap, settle } = await show([], { isSignedIn: false });
    // The stub signs the user in before it resolves, so whoever waits for the login already finds
    // an authenticated user in the store.
    loginWithModal.mockImplementation(() => {
      store.dispatch(AuthActions.persistLogin({ user }));
      return Promise.resolve(true);
    });
    // The only tap in this test: the purchase that follows has to come from the page going on
    // after the login.
    await tap();
    await answer('my', []);
    await settle();
    await expect.poll(() => actions.filter(isPurchase)).toHaveLength(1);
  });
});
