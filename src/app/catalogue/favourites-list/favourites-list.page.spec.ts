/*
 * Leads the wish list page through a session by dispatching sign-in, answers and failures, and
 * checks what it draws, what it fetches and where its taps lead. show() creates the page and
 * returns its element together with requests() and dispatch(), which most checks are built from.
 * The route's parameters, the tab prefix and the navigation state are shared variables that the
 * providers read, so a test has to set them before it calls show(). Navigation is a mock, and the
 * calls it receives are compared.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { OrderedMap } from 'immutable';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, Friend, User } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { FavouritesActions } from '@app/store/favourites/favourites.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { initialFriendsState } from '@app/store/friends/friends.reducer';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { FavouritesListPage } from './favourites-list.page';

const anna: User = { id: 1, authenticated: true };
const cem: Friend = {
  id: 5,
  permissionId: 1,
  firstname: 'Cem',
  email: 'cem@example.test',
  status: FriendRelation.Approved,
};
const signIn = AuthActions.persistLogin({ user: anna });
/**
 * Sets no cookies at all; the tests use it as the step before signing in. Alone it must not cause
 * a fetch.
 */
const startSession = CookiesActions.setCookies({ cookies: {} });

/**
 * The performance's id is the event's id with a 0 behind it, so event 7 has performance '70',
 * which the navigation test expects in the path.
 */
const event = (id: number) =>
  ({
    id,
    basicEventInfo: { id, name: `Event ${id}`, timeZoneId: 'Europe/Berlin' },
    selectedPerformance: { id: `${id}0`, date: '2031-03-20T18:30:00Z' },
  }) as EventItem;

const fetchFavourites = PerformanceAlertsActions.fetchPerformanceAlertCustomer({ reset: true });
const fetchFriends = FriendsActions.fetch({ stati: [FriendRelation.Approved], fetchWishlist: true });
/**
 * Builds a successful answer with the events in the given order. Without ids it is an empty wish
 * list, which is not the same as no answer yet.
 */
const answer = (...ids: number[]) =>
  PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess({
    performanceAlertResponse: ids.map((id) => ({ event: event(id), performanceAlerts: [], favourite: true })),
    reset: true,
  });
const failure = PerformanceAlertsActions.fetchPerformanceAlertCustomerError();

describe('FavouritesListPage', () => {
  const navigateForward = vi.fn();
  // One object for the whole suite. Its paramMap is replaced before each test, and the navigation
  // test expects this route as relativeTo.
  const route = { snapshot: { paramMap: convertToParamMap({}) } };
  let prefix: string;
  let state: Record<string, boolean> | undefined;

  beforeEach(() => {
    // The mock outlives a single test, so its calls would add up, and the navigation test expects
    // exactly one.
    navigateForward.mockClear();
    route.snapshot.paramMap = convertToParamMap({});
    prefix = './';
    state = undefined;
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          state: { friends: { ...initialFriendsState, approvedFriends: OrderedMap([[5, cem]]) } },
        }),
        { provide: ActivatedRoute, useValue: route },
        { provide: NavController, useValue: { navigateForward } },
        { provide: Router, useValue: { currentNavigation: () => ({ extras: { state } }) } },
        { provide: RouterService, useValue: { getPrefix: () => prefix } },
        { provide: ModalController, useValue: {} },
        { provide: SubscriptionProvider, useValue: {} },
      ],
    });
  });

  async function show(inputs: object = {}) {
    const store = TestBed.inject(Store);
    const fixture = TestBed.createComponent(FavouritesListPage);
    const actions = recordActions();
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    const element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
    await fixture.whenStable();
    return {
      page: fixture.componentInstance,
      element,
      // Empties the record and keeps just the fetches: the type of the wish list's fetch, and
      // types that end in 'Fetch', like that of the friends. Each call reports what was asked
      // since the last one.
      requests: () =>
        actions.splice(0).filter(({ type }) => type.endsWith('Fetch') || type === fetchFavourites.type),
      // Dispatches the actions one right after the other and waits once at the end. Without
      // arguments it only lets the view settle.
      dispatch: async (...dispatched: Action[]) => {
        for (const action of dispatched) store.dispatch(action);
        await fixture.whenStable();
      },
    };
  }

  // Sums up the page in one value. A spinner counts before a card, and a card before the number of
  // events, so 0 means that none of the three is there.
  const shows = (element: HTMLElement) => {
    if (element.querySelector('ion-spinner')) return 'a spinner';
    return element.querySelector('ion-card')
      ? 'the invitation'
      : element.querySelectorAll('qz-calendar-event-item').length;
  };

  it('tells of an empty wish list only when it knows', async () => {
    const { element, requests, dispatch } = await show();
    // Nobody is signed in yet, so there is nothing to wait for and the invitation may show at
    // once.
    expect(shows(element)).toBe('the invitation');

    await dispatch(startSession);
    expect(requests()).toEqual([]);
    await dispatch(signIn);
    expect(requests()).toEqual([fetchFavourites]);
    // Signed in but without an answer, the list is unknown rather than empty, so the invitation
    // must not appear.
    expect(shows(element)).toBe('a spinner');

    await dispatch(answer(3, 1));
    expect(element.querySelector('h2')!.innerText).toBe('favourites.title (2)');
    expect(shows(element)).toBe(2);

    // The list shrinks with the action itself, without another answer. When the last event goes,
    // the invitation returns.
    await dispatch(FavouritesActions.deselectFavourite({ eventItem: event(3) }));
    expect(shows(element)).toBe(1);
    await dispatch(FavouritesActions.deselectFavourite({ eventItem: event(1) }));
    expect(shows(element)).toBe('the invitation');
  });

  it('fetches the wish list again after a failure', async () => {
    const { element, requests, dispatch } = await show();
    await dispatch(startSession, signIn, failure);
    // Throws away the requests made so far, so that the check after the click sees the retry
    // alone.
    requests();

    element.querySelector<HTMLElement>('qz-content-state ion-button')!.click();
    // Checked before the view settles: the click itself has to dispatch the fetch. The spinner
    // needs the wait that follows.
    expect(requests()).toEqual([fetchFavourites]);
    await dispatch();
    expect(shows(element)).toBe('a spinner');
    await dispatch(answer(1));
    expect(shows(element)).toBe(1);
  });

  it('asks again whenever the user comes back to an empty list', async () => {
    // Here page is the component and hides the import of the same name, so that the test can call
    // Ionic's lifecycle hook by hand.
    const { page, requests, dispatch } = await show();
    page.ionViewWillEnter();
    expect(requests()).toEqual([]);

    await dispatch(startSession, signIn);
    page.ionViewWillEnter();
    // Signing in has fetched the wish list, and entering adds the friends. The list's answer is
    // still open, so entering doesn't ask for it a second time.
    expect(requests()).toEqual([fetchFavourites, fetchFriends]);
    await dispatch(answer());
    page.ionViewWillEnter();
    // The answer was empty, so entering asks for the wish list again. Once it holds an event, as
    // below, only the friends are fetched.
    expect(requests()).toEqual([fetchFriends, fetchFavourites]);
    await dispatch(answer(1));
    page.ionViewWillEnter();
    expect(requests()).toEqual([fetchFriends]);
  });

  it.each(['./', '../../'])('opens an event in the same tab: %s', async (tabRoot) => {
    prefix = tabRoot;
    const { dispatch } = await show();
    await dispatch(answer(7));
    // page is the browser's page again, since this test takes only dispatch from show().
    (page.getByText('Event 7').element() as HTMLElement).click();
    expect(navigateForward.mock.calls).toEqual([
      [[tabRoot, 'performances', 7, '70'], { relativeTo: route, queryParams: { preloaded: true } }],
    ]);
  });

  // The header depends on three sources: the state of the navigation, a parameter of the route and
  // the inputs. Without any of them the page is a tab and has a title. Each row sets one source
  // and leaves the others at their defaults.
  it.each([
    { as: 'a tab', header: 'qz-tabbar-header', title: true },
    { as: 'a page behind a tile', state: { noSearchbar: true }, header: 'qz-back-button', title: false },
    {
      as: 'a page opened by its address',
      params: { queryItemId: 4 },
      header: 'qz-back-button',
      title: false,
    },
    { as: 'a part of another page', inputs: { embedded: true }, header: null, title: false },
    { as: 'a part of its own', inputs: { showHeader: false }, header: null, title: false },
  ])('has the header of $as', async ({ header, title, inputs, params = {}, state: given }) => {
    route.snapshot.paramMap = convertToParamMap(params);
    state = given;
    const { element } = await show(inputs);
    const head = element.querySelector('ion-header');
    // A missing header and a header with neither element both give null, which the last two rows
    // expect.
    expect(head?.querySelector('qz-tabbar-header, qz-back-button')?.localName ?? null).toBe(header);
    expect(!!element.querySelector('h1')).toBe(title);
    // Only the embedded page does without ion-content, as its host brings the surroundings. Hiding
    // the header alone keeps it.
    expect(!!element.querySelector('ion-content')).toBe(!inputs?.embedded);
  });

  it('leads signed-in users to the wish lists of their friends', async () => {
    const { dispatch } = await show({ embedded: true, showFriendsWishlist: true });
    const friend = page.getByRole('button', { name: 'Cem' });
    // The friend is in the store from the start, so it is the missing sign-in that keeps the
    // button away.
    await expect.element(friend).not.toBeInTheDocument();

    await dispatch(startSession, signIn);
    await friend.click();
    // The path ends with the friend's id, 5, and not with the permissionId, 1.
    expect(navigateForward.mock.lastCall?.[0]).toEqual(['./', 'friend-wishlist', 5]);
  });
});
