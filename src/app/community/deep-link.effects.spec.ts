/*
 * Checks what DeepLinkEffects does with a link, from the moment it is saved and handled to the
 * actions that follow from it. The tests dispatch both steps themselves, answer the click request
 * through the HTTP testing backend, and compare the recorded actions, mostly in their exact order.
 * The first part covers clicks, navigation and open overlays; the nested part covers links that
 * carry a login token, where the stored request, the current user and the state of the session
 * decide. Recording starts after the setup, so a test sees the actions of its own steps.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { DevicePort } from '@app/core/platform/device.port';
import type { DeepLinkData, User } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { StorageService } from '@app/core/storage/storage.service';
import { IntroActions } from '@app/store/app/intro.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { DeepLinkSelectors } from '@app/store/deep-link/deep-link.selectors';
import { takeKeptLink } from '@app/store/deep-link/kept-link';
import { initAction } from '@app/store/init.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { RouterActions } from '@app/store/overlays/router.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { DeepLinkEffects } from './deep-link.effects';

const REFERRAL: DeepLinkData = {
  isBranchLink: true,
  branchLinkId: '88',
  url: 'https://link.example.test/abc',
  timestamp: '2024-12-03T10:00:00.000Z',
  feature: 'referral',
  region: '3',
  deeplinkUrl: 'referrallandingpage',
};
/**
 * What following REFERRAL comes to, in this order: the region first, with the text '3' turned into
 * the number 3, then the page.
 */
const FOLLOWED = [
  RegionActions.set({ regionId: 3, userChangedRegion: false }),
  RouterActions.navigate(['referrallandingpage']),
];

describe('following a link', () => {
  // Read by the storage stub at the time of each call, so a test can fill it after the injector
  // has been built.
  const stored: Record<string, unknown> = {};
  let actions: Action[];
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [DeepLinkEffects] }),
        provideRouter([{ path: '**', children: [] }]),
        { provide: DevicePort, useValue: { getId: () => Promise.resolve('device') } },
        { provide: StorageService, useValue: { get: (key: string) => Promise.resolve(stored[key]) } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    store.dispatch(IntroActions.introFinished());
    // The effects look at where the user is, so the tests begin on the home page. Recording starts
    // after that, which keeps the setup out of the results.
    await TestBed.inject(Router).navigateByUrl('/app/home');
    actions = recordActions();
  });

  // The same object is saved and then handled, with nothing in between. Tests in which the user
  // moves on between the two steps dispatch them separately.
  const follow = (deepLinkData: DeepLinkData) => {
    store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
    store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData }));
  };
  const signIn = () => store.dispatch(AuthActions.persistLogin({ user: { id: 7, authenticated: true } }));
  // `match` takes the requests that it finds off the backend's list, so a second call yields a
  // later request. Waiting is needed because the device's id arrives through a promise before the
  // request can be sent.
  const nextClick = () =>
    waitUntil(() => backend.match('https://api.example.test/rest/deeplinking/click').at(0));
  // Leaves out the link's own actions and the storing of the user, which the tests dispatch as
  // input. Other login actions, such as `tokenLogin` and `logout`, stay in.
  const consequences = () => actions.filter(({ type }) => !/^\[(DeepLink|Auth\] Persist)/.test(type));

  it('registers the click of an attribution link first', async () => {
    signIn();
    follow(REFERRAL);
    const click = await nextClick();
    expect(click.request.body).toMatchObject({
      clickDate: REFERRAL.timestamp,
      url: REFERRAL.url,
      clickedById: 7,
      uuid: 'device',
      currentSalesChannelKey: 'lk',
      linkId: '88',
    });
    expect(click.request.headers.get('Content-Type')).toBe('application/vnd.zbq.deeplink-click.v1+json');
    // The click is still unanswered, so neither the region nor the page may have changed yet.
    expect(consequences()).toEqual([]);

    click.flush({ id: 77 });
    expect(consequences()).toEqual([
      ReferralActions.setReferralLinkClick({ referralLinkClickId: 77 }),
      ...FOLLOWED,
    ]);
    // A link that has been followed is taken out of the store; otherwise it could be followed
    // again.
    expect(store.selectSignal(DeepLinkSelectors.selectDeepLinkData)()).toBeUndefined();
  });

  it('goes on without a click when it can not be registered, and when nobody has a session', async () => {
    // Nobody is signed in, so no request is waited for and the link is followed within the
    // dispatch itself.
    follow(REFERRAL);
    expect(consequences()).toEqual(FOLLOWED);

    // Emptied in place, because the recorder goes on writing to this same array.
    actions.length = 0;
    signIn();
    follow({ ...REFERRAL });
    (await nextClick()).flush(null, { status: 400, statusText: 'refused' });
    expect(consequences()).toEqual(FOLLOWED);

    actions.length = 0;
    // A 500 does not hold this login link up, whereas the invitation in the next test is tried
    // again after a 503. The region is set, but a link with a token opens no page at this point.
    follow({ ...REFERRAL, feature: 'login', secureToken: 's' });
    (await nextClick()).flush(null, { status: 500, statusText: 'failed' });
    expect(consequences()).toEqual([FOLLOWED[0]]);
  });

  it('asks again for the click of an invitation while nobody answers, and takes the first answer', async () => {
    // The repeats are five seconds apart, so the test moves the clock itself. The real timers come
    // back even if an expectation fails.
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    signIn();
    follow(REFERRAL);
    (await nextClick()).flush(null, { status: 503, statusText: 'failed' });
    await vi.advanceTimersByTimeAsync(5000);
    // This second request stays open while the third is sent, so a repeat does not cancel the one
    // before it. Its late answer is the one that counts, and the third is cancelled as no longer
    // needed.
    const slow = await nextClick();
    await vi.advanceTimersByTimeAsync(5000);
    const newest = await nextClick();
    slow.flush({ id: 77 });
    expect(newest.cancelled).toBe(true);
    expect(consequences()).toEqual([
      ReferralActions.setReferralLinkClick({ referralLinkClickId: 77 }),
      ...FOLLOWED,
    ]);
  });

  it('registers one click for a link that is asked for again meanwhile; a newer link takes its place', async () => {
    signIn();
    follow(REFERRAL);
    const click = await nextClick();
    // Handling the link that is already waiting must neither start a second request nor end the
    // first.
    store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData: REFERRAL }));
    expect(click.cancelled).toBe(false);

    // The newer link is no attribution link, so it needs no click and is followed at once. Nothing
    // of the invitation appears in the result, since its click was cut off before an answer.
    follow({ isBranchLink: false, deeplinkUrl: 'app/home' });
    expect(click.cancelled).toBe(true);
    expect(consequences()).toEqual([RouterActions.navigate(['app/home'])]);
  });

  it('opens the page of a shared event at once, and leaves its click to be registered', async () => {
    signIn();
    const shared = { ...REFERRAL, feature: 'share-performance', deeplinkUrl: 'performances/1' };
    follow(shared);
    // No request has been answered here: unlike an invitation, a shared event does not keep the
    // user waiting.
    expect(consequences()).toEqual([FOLLOWED[0], RouterActions.navigate(['performances/1'])]);

    actions.length = 0;
    // The link is still in the store after its page was opened, changed so that a second handling
    // just registers the click. The test passes it on by hand, as BranchProvider's subscription
    // does in the app.
    const deepLinkData = store.selectSignal(DeepLinkSelectors.selectDeepLinkData)()!;
    store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData }));
    const click = await nextClick();
    expect(click.request.body).toMatchObject({ url: REFERRAL.url, linkId: '88' });
    click.flush({ id: 77 });
    // The click's id is not kept as a referral, and the page is not opened a second time. With the
    // click registered, the link leaves the store.
    expect(consequences()).toEqual([]);
    expect(store.selectSignal(DeepLinkSelectors.selectDeepLinkData)()).toBeUndefined();
  });

  it('takes nobody back who has gone elsewhere while an invitation waited, but lets it count', async () => {
    signIn();
    store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData: REFERRAL }));
    // The move has to come between saving and handling. With `follow` the link would be saved on
    // the new page, and the user would not count as having gone elsewhere.
    await TestBed.inject(Router).navigateByUrl('/ticket-details/1');
    store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData: REFERRAL }));
    (await nextClick()).flush({ id: 77 });
    // Neither the region nor the page changes, but the id of the click is still kept for the
    // referral.
    expect(consequences()).toEqual([ReferralActions.setReferralLinkClick({ referralLinkClickId: 77 })]);
  });

  it('waits until the onboarding has made room for the home page', async () => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/intro');
    follow({ deeplinkUrl: 'performances/1' });
    // The link is held back while the router is at the intro. The navigation below releases it
    // without another dispatch.
    expect(consequences()).toEqual([]);

    await router.navigateByUrl('/app/home');
    expect(consequences()).toEqual([RouterActions.navigate(['performances/1'])]);
  });

  it('passes the query of a route on', () => {
    // The query is cut off the path and decoded: `M%C3%A4rz` becomes `März`, while `true` stays a
    // text.
    follow({ deeplinkUrl: 'ticket-details/9?showProgram=true&title=M%C3%A4rz' });
    expect(consequences()).toEqual([
      RouterActions.navigate(['ticket-details/9'], { queryParams: { showProgram: 'true', title: 'März' } }),
    ]);
  });

  it('tells why the page comes back without the seats that were being chosen', () => {
    follow({ deeplinkUrl: 'reservation/seatplan/5/7', hasLostSeats: true });
    // The alert comes before the navigation. `toMatchObject` leaves room for its other options,
    // such as buttons.
    expect(consequences()).toMatchObject([
      { type: AlertActions.create.type, options: { message: 'generic.error.REMOTESESSIONEXPIRED' } },
      RouterActions.navigate(['reservation/seatplan/5/7']),
    ]);
  });

  it("renews a customer's orders for the ticket that it leads to", () => {
    store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE: 'c' } }));
    signIn();
    follow({ deeplinkUrl: 'myticket/9' });
    // Looks for this one action among the recorded ones and says nothing about its place or about
    // the others.
    expect(consequences()).toContainEqual(OrdersActions.fetchCurrent({ offset: 0, limit: 10 }));
  });

  it('closes what lies over the page that the user leaves, but no news, nor the login that a link completes', async () => {
    const dismissed: string[] = [];
    for (const name of ['ion-modal', 'ion-alert']) {
      const overlay = document.body.appendChild(document.createElement(name));
      onTestFinished(() => overlay.remove());
      // These are plain elements without Ionic behind them, so the method that is to be called has
      // to be added. It just notes the name and leaves the element in the page, which lets one
      // modal be dismissed several times.
      Object.assign(overlay, { dismiss: () => dismissed.push(name) });
    }
    // The link has a token, so the open modal may be the login that it completes and stays. The
    // same route without a token closes the modal but spares the alert.
    follow({ deeplinkUrl: 'events', secureToken: 's' });
    expect(dismissed).toEqual([]);

    follow({ deeplinkUrl: 'events' });
    expect(dismissed).toEqual(['ion-modal']);

    signIn();
    store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData: REFERRAL }));
    dismissed.length = 0;
    store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData: REFERRAL }));
    (await nextClick()).flush({ id: 77 });
    expect(dismissed, 'what was opened while the link waited').toEqual([]);

    // Handled without being saved, like the button of an in-app message. Such a link has not
    // waited, so the modal belongs to the page being left.
    store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData: { deeplinkUrl: 'events' } }));
    expect(dismissed, "at a tap on a message's button").toEqual(['ion-modal']);
  });

  it('does nothing for a link that names nothing usable', () => {
    // Empty texts count as missing, and `linkClickId` alone leads nowhere. Even such a link must
    // not stay in the store.
    const cases: DeepLinkData[] = [{}, { linkClickId: 5 }, { region: '', deeplinkUrl: '' }];
    for (const deepLinkData of cases) {
      follow(deepLinkData);
      expect(consequences(), JSON.stringify(deepLinkData)).toEqual([]);
    }
    expect(store.selectSignal(DeepLinkSelectors.selectDeepLinkData)()).toBeUndefined();
  });

  describe('that signs in', () => {
    const VISITOR: User = { id: 1, authenticated: false };
    const IDA: User = { id: 2, authenticated: true, email: 'ida@example.test' };
    const MAX: User = { id: 3, authenticated: true, email: 'max@example.test' };
    const LINK: DeepLinkData = { secureToken: 's', clientToken: 'c', email: 'ida@example.test' };
    const SIGN_IN = AuthActions.tokenLogin({
      secureToken: 's',
      clientToken: 'c',
      userEmail: 'ida@example.test',
    });
    // The address differs from the link's in its capital letter, so the cases that sign in without
    // a question also show that case is ignored.
    const requested = { tokenClientToken: 'c', tokenEmail: 'Ida@example.test' };
    // Storing the user is not enough: `loginSuccess` is what tells the effects that the session is
    // there. `outcome` leaves it out again, as it is input and not a result.
    const start = (user: User) => {
      store.dispatch(AuthActions.persistLogin({ user }));
      store.dispatch(AuthActions.loginSuccess());
    };
    // The device's storage answers through promises, so one turn of the event loop has to pass
    // before the decision can be seen.
    const settled = () => new Promise((resolve) => setTimeout(resolve));
    const outcome = () => consequences().filter(({ type }) => type !== AuthActions.loginSuccess.type);

    beforeEach(() => {
      // The storage stub holds on to this object, so it is emptied key by key. What one case has
      // stored would otherwise vouch for the next.
      for (const key of Object.keys(stored)) delete stored[key];
    });

    // The visitor's stored token and address both match the link, so the login starts without a
    // question. Ida already is the person whom the link names, so nothing is left to do.
    it.each([
      { who: 'a visitor who has asked for it here', user: VISITOR, storage: requested, expected: [SIGN_IN] },
      { who: 'its owner, signed in meanwhile', user: IDA, storage: requested, expected: [] },
    ])('asks nothing of $who', async ({ user, storage, expected }) => {
      Object.assign(stored, storage);
      start(user);
      follow(LINK);
      await settled();
      expect(outcome()).toEqual(expected);
    });

    // Each case breaks one condition for going on without a question: nothing stored, another
    // token, or another address.
    it.each([
      { who: 'a visitor on another device', user: VISITOR, storage: {}, message: 'unrequested' },
      {
        who: 'a visitor whose own link has another token',
        user: VISITOR,
        storage: { ...requested, tokenClientToken: 'other' },
        message: 'unrequested',
      },
      {
        who: 'a visitor who has asked for somebody else',
        user: VISITOR,
        storage: { ...requested, tokenEmail: 'max@example.test' },
        message: 'unrequested',
      },
    ])('asks $who first', async ({ user, storage, message }) => {
      Object.assign(stored, storage);
      start(user);
      follow(LINK);
      await settled();

      const [question, ...rest] = outcome() as ReturnType<typeof AlertActions.create>[];
      expect(rest).toEqual([]);
      expect(question.options).toMatchObject({
        subHeader: 'ida@example.test',
        message: `auth.login-link.${message}`,
      });
      // The confirming button is the last one. Buttons may also be plain texts, hence the check
      // before its handler is called.
      const yes = question.options.buttons?.at(-1);
      if (typeof yes === 'object') void yes.handler?.(undefined);
      expect(outcome().at(-1)).toEqual(SIGN_IN);
    });

    it('signs another customer out first, and asks no second time', async () => {
      start(MAX);
      follow({ ...LINK, deeplinkUrl: 'events' });
      await settled();
      const [question] = outcome() as ReturnType<typeof AlertActions.create>[];
      expect(question.options.message).toBe('auth.login-link.other-account');
      const yes = question.options.buttons?.at(-1);
      if (typeof yes === 'object') void yes.handler?.(undefined);
      expect(outcome().at(-1)).toEqual(AuthActions.logout());

      // Logging out has put the link aside for the next start. The storage is empty, which would
      // normally lead to a question, so the kept link itself has to carry the consent that was
      // given before.
      const link = takeKeptLink()!;
      start(VISITOR);
      follow(link);
      await settled();
      expect(outcome().slice(-2)).toEqual([RouterActions.navigate(['events']), SIGN_IN]);
    });

    // Both cases first wait 4900 ms without a result. With `none`, the page opens within the next
    // 50 ms, before five seconds are over, so the session's word decides. With `running`, it opens
    // when the full 5000 ms are reached.
    it.each([
      { when: 'the session says so', request: 'none', wait: 50 },
      { when: 'there is no answer in time', request: 'running', wait: 100 },
    ] as const)('takes the customer for signed in when $when', async ({ request, wait }) => {
      vi.useFakeTimers();
      onTestFinished(() => void vi.useRealTimers());
      start(IDA);
      const session = TestBed.inject(SessionStatus);
      // Takes the part of the session check: a call reported as refused sets a request running,
      // and the test decides when it ends.
      session.refusedCall$.subscribe(() => session.request.set('running'));
      follow({ ...LINK, deeplinkUrl: 'events' });
      await vi.advanceTimersByTimeAsync(4900);
      expect(outcome()).toEqual([]);
      // Still stored while the session is being checked, so the link is not lost if the app
      // restarts in the meantime.
      expect(store.selectSignal(DeepLinkSelectors.selectDeepLinkData)(), 'for a restart').toBeDefined();

      session.request.set(request);
      await vi.advanceTimersByTimeAsync(wait);
      expect(outcome()).toEqual([RouterActions.navigate(['events'])]);
    });

    it('asks when neither the link nor the device holds a token', async () => {
      start(VISITOR);
      // Both tokens are undefined now. Two missing values must not pass for a match, so the
      // question is asked.
      follow({ ...LINK, clientToken: undefined });
      await settled();
      expect(outcome().map(({ type }) => type)).toEqual([AlertActions.create.type]);
    });

    it('signs in whoever has gone elsewhere meanwhile, and leaves them there', async () => {
      Object.assign(stored, requested);
      const deepLinkData = { ...LINK, deeplinkUrl: 'events' };
      store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
      await TestBed.inject(Router).navigateByUrl('/my-events');
      start(VISITOR);
      store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData }));
      await settled();
      // The token still counts after the user has moved on, but the link's page is no longer
      // opened.
      expect(outcome()).toEqual([SIGN_IN]);
    });

    it('waits for the session: the user of the last run may be signed out by now', async () => {
      Object.assign(stored, requested);
      store.dispatch(initAction({ user: JSON.stringify(MAX) }));
      follow(LINK);
      await settled();
      // Max comes from the last run and has no confirmed session yet. If he counted already, the
      // question about another account would appear here.
      expect(outcome().map(({ type }) => type)).toEqual([initAction.type]);

      start(VISITOR);
      await settled();
      // The waiting link goes on by itself once the session is there, and is judged by the
      // visitor, not by Max.
      expect(outcome().at(-1)).toEqual(SIGN_IN);
    });
  });
});
