import { Location } from '@angular/common';
import type { HttpErrorResponse } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import type { Mock } from 'vitest';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { BranchProvider } from '@app/community/branch.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { DevicePort } from '@app/core/platform/device.port';
import { LocalNotificationsPort } from '@app/core/platform/local-notifications.port';
import { OtherWindowsPort } from '@app/core/platform/other-windows.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { WaitingRoomReport } from '@app/core/platform/waiting-room.port';
import { WaitingRoomPort } from '@app/core/platform/waiting-room.port';
import { WebViewPort } from '@app/core/platform/web-view.port';
import type { CookieSession, Customer, Message, User } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { StorageService } from '@app/core/storage/storage.service';
import { IntroActions } from '@app/store/app/intro.actions';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { takeKeptLink } from '@app/store/deep-link/kept-link';
import { initAction } from '@app/store/init.actions';
import { MessagesActions } from '@app/store/messages/messages.actions';
import { MessagesSelectors } from '@app/store/messages/messages.selectors';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { AuthEffects } from './auth.effects';

const API = 'https://api.example.test/rest';
const VISITOR: User = { id: 1, authenticated: false };
const CUSTOMER: User = { id: 2, authenticated: true, regionId: 3, privacySettings: {}, locale: 'de-AT' };
const SESSION: CookieSession = { cookies: { MARVAL_COOKIE: 'new' }, user: VISITOR };

describe('the session', () => {
  const stored = new Map<string, unknown>();
  const storage = {
    get: vi.fn((key: string) => Promise.resolve(stored.get(key))),
    set: vi.fn((key: string, value: unknown) => Promise.resolve(void stored.set(key, value))),
    remove: vi.fn((key: string) => Promise.resolve(void stored.delete(key))),
  };
  const loading = { present: vi.fn(() => Promise.resolve()), dismiss: vi.fn(() => Promise.resolve()) };
  const reporting = { configure: vi.fn(), error: vi.fn() };
  const errorHandler = { handleError: vi.fn() };
  const webView = { load: vi.fn() };
  const router = { navigate: vi.fn(() => Promise.resolve(true)) };
  const branch = { logout$: vi.fn(() => Promise.resolve()) };

  let otherWindows: { customer$: Subject<Customer | undefined>; tellCustomer: Mock };
  let waitingRoom: Subject<WaitingRoomReport>;
  let reminders: Subject<number>;
  let actions: Action[];
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    vi.clearAllMocks();
    stored.clear();
    sessionStorage.clear();
    otherWindows = { customer$: new Subject(), tellCustomer: vi.fn() };
    waitingRoom = new Subject();
    reminders = new Subject();
    actions = [];
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config: { SUPPORT_MAIL: 'help@example.test' }, effects: [AuthEffects] }),
        { provide: RUNTIME, useValue: { isNative: true, platform: 'ios', isTablet: false } },
        {
          provide: DevicePort,
          useValue: { getInfo: () => Promise.resolve({}), getId: () => Promise.resolve('phone') },
        },
        { provide: WaitingRoomPort, useValue: { isAvailable: () => true, run$: () => waitingRoom } },
        { provide: LocalNotificationsPort, useValue: { opened$: reminders } },
        { provide: WebViewPort, useValue: webView },
        { provide: OtherWindowsPort, useValue: otherWindows },
        { provide: StorageService, useValue: storage },
        { provide: LoadingProvider, useValue: loading },
        { provide: rollbar, useValue: reporting },
        { provide: ErrorHandler, useValue: errorHandler },
        { provide: Router, useValue: router },
        { provide: Location, useValue: { path: () => '/app/user/profile' } },
        { provide: BranchProvider, useValue: branch },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    TestBed.inject<Actions<Action>>(Actions).subscribe((action) => actions.push(action));
  });

  /** The next call to an address; earlier ones are answered by then. */
  const call = (path: string) =>
    waitUntil(
      () => backend.match(({ url, method }) => `${method} ${url}` === path.replace(' ', ` ${API}`))[0],
    );
  const types = () => actions.map(({ type }) => type);
  const nextAlert = () =>
    waitUntil(
      () =>
        actions.find(({ type }) => type === AlertActions.create.type) as
          ReturnType<typeof AlertActions.create> | undefined,
    );
  const settled = () => new Promise((resolve) => setTimeout(resolve));
  const noNetwork = (request: Awaited<ReturnType<typeof call>>) => request.error(new ProgressEvent('error'));
  const refuse = (request: Awaited<ReturnType<typeof call>>, status = 500) =>
    request.flush(null, { status, statusText: 'failed' });

  describe('at the start', () => {
    it('is obtained, stored and followed up in order', async () => {
      store.dispatch(AuthActions.requestCookies());
      const request = await call('POST /cookie');
      expect(request.request.body).toMatchObject({ cookies: {}, salesChannel: 'lk' });
      request.flush({ ...SESSION, user: CUSTOMER });

      (await call('POST /customer/sync')).flush(null);
      expect(types()).toEqual([
        '[Auth] Request Cookies',
        '[Auth] Request Cookies Success',
        '[Auth] Persist Login',
        '[Messages] Start Polling',
        '[Recommendations] Start Polling',
        '[Settings] Fetch Privacy Settings Success',
        '[Region] Set New Region',
        '[Orders] Fetch Current',
        '[Subscription] Fetch My Subscriptions',
        '[Profile] Fetch favourite artists',
        '[Settings] Fetch Device',
        '[Auth] Login Success',
        '[Auth] Customer Sync',
        '[Profile] Update language',
        '[Auth] Customer Sync Success',
      ]);
      expect(stored.get('cookies')).toBe('{"MARVAL_COOKIE":"new"}');
      expect(reporting.configure).toHaveBeenCalledWith({ payload: { person: { id: CUSTOMER.id } } });
    });

    it('is asked for again when somebody has signed in meanwhile', async () => {
      store.dispatch(AuthActions.requestCookies());
      const late = await call('POST /cookie');
      store.dispatch(AuthActions.persistLogin({ user: CUSTOMER }));
      store.dispatch(AuthActions.resetAfterAuth());
      expect(late.cancelled).toBe(true);
      (await call('POST /cookie')).flush({ ...SESSION, user: CUSTOMER });

      expect(store.selectSignal(AuthSelectors.selectInitialized)()).toBe(true);
      store.dispatch(AuthActions.resetAfterAuth());
      await settled();
      backend.expectNone(`${API}/cookie`);
    });

    it.each([
      { now: 'nobody', user: VISITOR },
      { now: 'somebody else', user: { id: 3, authenticated: true, email: 'max@example.test' } },
    ])('begins anew when it belongs to $now', async ({ user }) => {
      const email = 'ida@example.test';
      store.dispatch(initAction({ user: JSON.stringify({ ...CUSTOMER, email }) }));
      stored.set('currentOrderItemList', '[]');
      store.dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush({ ...SESSION, user });
      await waitUntil(() => webView.load.mock.calls.length);

      expect([...stored.keys()]).toEqual([]);
      expect(types()).not.toContain('[Auth] Persist Login');
      expect(takeKeptLink()).toEqual({ deeplinkUrl: '/app/user/profile' });
    });

    it.each([
      { of: 'this device, if the back end has never heard of it', user: CUSTOMER, known: 1, counts: 2 },
      { of: 'another device, if it was chosen since', user: CUSTOMER, known: 3, counts: 1 },
      { of: 'another device, if this one has told its own', user: CUSTOMER, known: 2, counts: 1 },
      { of: 'this device for a visitor, who has no other', user: VISITOR, known: 2, counts: 2 },
      { of: 'the back end, if the chosen one is gone', user: VISITOR, known: 2, counts: 1, offered: [1, 3] },
    ])('goes on with the region of $of', async ({ user, known, counts, offered = [] }) => {
      stored.set('selectedRegion', '{"id":2,"label":"South"}').set('knownRegion', known);
      store.dispatch(AuthActions.requestCookies());
      const availableRegions = offered.map((id) => ({ id, label: '' }));
      (await call('POST /cookie')).flush({ ...SESSION, availableRegions, user: { ...user, regionId: 1 } });
      await waitUntil(() => types().includes('[Auth] Login Success'));

      expect(actions).toContainEqual(RegionActions.set({ regionId: counts, userChangedRegion: false }));
      const sent = backend.match(({ url }) => url === `${API}/user/region`);
      expect(sent.map(({ request }) => request.params.get('regionId'))).toEqual(counts === 2 ? ['2'] : []);
      sent.forEach((request) => request.flush(null));
      await expect.poll(() => stored.get('knownRegion')).toBe(counts);
    });

    it('takes over the region of an account, whatever the visitor chose before', async () => {
      store.dispatch(AuthActions.loginSuccess());
      stored.set('selectedRegion', '{"id":2,"label":"South"}').set('knownRegion', 1);
      store.dispatch(AuthActions.persistLogin({ user: { ...CUSTOMER, regionId: 1 } }));
      await waitUntil(() => types().includes('[Region] Set New Region'));
      expect(actions).toContainEqual(RegionActions.set({ regionId: 1, userChangedRegion: false }));
    });

    it('keeps the language that the user chose, but only on the device', async () => {
      stored.set('userSetLanguage', 'en-GB');
      store.dispatch(AuthActions.persistLogin({ user: CUSTOMER }));
      await waitUntil(() => stored.has('user'));

      expect(JSON.parse(String(stored.get('user')))).toEqual({ ...CUSTOMER, locale: 'en-GB' });
      expect(store.selectSignal(AuthSelectors.selectUser)()).toEqual(CUSTOMER);
    });

    it.each([
      { failure: 'no network', fail: noNetwork, cookiesInitialized: true },
      { failure: 'an error status', fail: refuse, cookiesInitialized: false },
    ])('survives $failure, and the next request is answered', async ({ fail, cookiesInitialized }) => {
      store.dispatch(initAction({ cookies: '{"MARVAL_COOKIE":"old"}' }));
      store.dispatch(AuthActions.requestCookies());
      fail(await call('POST /cookie'));

      expect(store.selectSignal(CookiesSelectors.cookiesInitialized)()).toBe(cookiesInitialized);
      expect(store.selectSignal(CookiesSelectors.selectCookies)()).toEqual({ MARVAL_COOKIE: 'old' });
      expect(store.selectSignal(AuthSelectors.selectUserInitialized)()).toBe(false);

      store.dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush(SESSION);
      await waitUntil(store.selectSignal(AuthSelectors.selectUserInitialized));
    });

    it('keeps its cookies if the answer names none', async () => {
      store.dispatch(initAction({ cookies: '{"MARVAL_COOKIE":"old"}' }));
      store.dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush({});
      await waitUntil(store.selectSignal(AuthSelectors.selectUserInitialized));
      expect(store.selectSignal(CookiesSelectors.selectCookies)()).toEqual({ MARVAL_COOKIE: 'old' });
    });

    it('goes on when the phone is too full to store the user', async () => {
      storage.set.mockRejectedValueOnce(new Error('disk full'));
      store.dispatch(AuthActions.persistLogin({ user: VISITOR }));
      await waitUntil(() => types().includes('[Auth] Login Success'));
      expect(errorHandler.handleError).toHaveBeenCalledOnce();
    });
  });

  describe('of a customer whose calls are refused', () => {
    const refused = () => TestBed.inject(SessionStatus).refusedCall$.next();
    const asked = () => types().filter((type) => type === AuthActions.requestCookies.type).length;

    afterEach(() => vi.useRealTimers());

    beforeEach(async () => {
      store.dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush({ ...SESSION, user: CUSTOMER });
      await waitUntil(store.selectSignal(AuthSelectors.selectUserInitialized));
      actions.length = 0;
    });

    it('is asked for once, and the app begins anew on the same page if it has ended', async () => {
      refused();
      refused();
      const request = await call('POST /cookie');
      refused();
      request.flush(SESSION);
      refused();
      await waitUntil(() => webView.load.mock.calls.length);

      expect(asked()).toBe(1);
      expect(takeKeptLink()).toEqual({ deeplinkUrl: '/app/user/profile' });
    });

    it('goes on where it is still known, or another window has renewed it', async () => {
      stored.set('cookies', '{"MARVAL_COOKIE":"renewed"}').set('selectedRegion', '{"id":2,"label":"South"}');
      refused();
      const request = await call('POST /cookie');
      expect(request.request.body).toMatchObject({ cookies: { MARVAL_COOKIE: 'renewed' } });
      request.flush({ ...SESSION, user: CUSTOMER });
      await waitUntil(() => types().includes('[Auth] Login Success'));
      expect(actions, 'chosen while the session had ended').toContainEqual(
        RegionActions.set({ regionId: 2, userChangedRegion: false }),
      );
      expect(webView.load).not.toHaveBeenCalled();
    });

    it('is asked for again after a failure or a while, but not after each answer', async () => {
      vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
      refused();
      refuse(await call('POST /cookie'));
      await settled();
      refused();
      // Some back ends name a session anew each time.
      (await call('POST /cookie')).flush({ cookies: { MARVAL_COOKIE: 'newer' }, user: CUSTOMER });
      await waitUntil(() => types().includes('[Auth] Login Success'));
      refused();
      await settled();
      expect(asked()).toBe(2);

      vi.advanceTimersByTime(300_000);
      refused();
      await call('POST /cookie');
    });

    it('is not asked for while the customer signs out', async () => {
      store.dispatch(AuthActions.logout());
      refused();
      (await call('GET /logout')).flush(null);
      refused();
      await waitUntil(() => webView.load.mock.calls.length);
      expect([asked(), takeKeptLink()]).toEqual([0, undefined]);
    });
  });

  it('of a visitor is followed by another under the open page, where the region stays', async () => {
    stored.set('selectedRegion', '{"id":2,"label":"South"}').set('knownRegion', 2);
    store.dispatch(AuthActions.requestCookies());
    (await call('POST /cookie')).flush({ ...SESSION, user: { ...VISITOR, regionId: 2 } });
    await waitUntil(store.selectSignal(AuthSelectors.selectUserInitialized));
    actions.length = 0;
    storage.get.mockRejectedValueOnce(new Error('The connection to the storage is lost.'));

    const session = TestBed.inject(SessionStatus);
    session.refusedCall$.next();
    expect(session.isRequested(), 'what was refused can wait for it').toBe(true);
    (await call('POST /cookie')).flush({ cookies: { MARVAL_COOKIE: 'next' }, user: { id: 5, regionId: 1 } });
    await waitUntil(() => types().includes('[Auth] Login Success'));
    expect(actions).toContainEqual(RegionActions.set({ regionId: 2, userChangedRegion: false }));
    expect(webView.load).not.toHaveBeenCalled();
  });

  describe('behind a waiting room', () => {
    const queueItConfig = { enabled: true, customerId: 'c', waitingRoomId: 'app', validityInMinutes: 15 };

    beforeEach(async () => {
      store.dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush({ ...SESSION, config: { queueItConfig } });
    });

    it.each(['Passed', 'Disabled'])(
      'begins after the onboarding and a room that says "%s"',
      async (State) => {
        expect(types()).toEqual(['[Auth] Request Cookies', '[QueueIt] Check QueueIt']);
        expect(stored.has('cookies')).toBe(false);
        expect(waitingRoom.observed).toBe(false);

        store.dispatch(IntroActions.introFinished());
        waitingRoom.next({ State: 'Waiting' });
        backend.expectNone(`${API}/cookie`);
        waitingRoom.next({ State });
        (await call('POST /cookie')).flush({ ...SESSION, config: { queueItConfig } });

        await waitUntil(store.selectSignal(AuthSelectors.selectUserInitialized));
        expect(waitingRoom.observed).toBe(false);
      },
    );

    it.each([{ State: 'CloseClicked' }, { Error: true, Message: 'no connection' }])(
      'has failed after %o, and leads there again only when the user asks for it',
      async (report) => {
        store.dispatch(IntroActions.introFinished());
        waitingRoom.next(report);
        const session = TestBed.inject(SessionStatus);
        expect(session.hasFailed()).toBe(true);
        store.dispatch(NativeShellActions.appStateChange({ appState: { isActive: true } }));
        session.refusedCall$.next();
        await settled();
        backend.expectNone(`${API}/cookie`);

        store.dispatch(AuthActions.requestCookies());
        (await call('POST /cookie')).flush({ ...SESSION, config: { queueItConfig } });
        expect(waitingRoom.observed).toBe(true);
      },
    );

    it.each([
      { what: 'goes on', MARVAL_COOKIE: 'new', isSent: false },
      { what: 'has ended', MARVAL_COOKIE: 'next', isSent: true },
    ])(
      'leads there again, once the pass has run out: $isSent if it $what',
      async ({ MARVAL_COOKIE, isSent }) => {
        store.dispatch(IntroActions.introFinished());
        waitingRoom.next({ State: 'Passed' });
        (await call('POST /cookie')).flush({ ...SESSION, config: { queueItConfig } });
        await waitUntil(store.selectSignal(AuthSelectors.selectUserInitialized));

        TestBed.inject(SessionStatus).refusedCall$.next();
        const answer = { ...SESSION, cookies: { MARVAL_COOKIE }, config: { queueItConfig } };
        (await call('POST /cookie')).flush(answer);
        expect(waitingRoom.observed).toBe(isSent);
      },
    );
  });

  describe('from a login link', () => {
    const follow = () =>
      store.dispatch(AuthActions.tokenLogin({ secureToken: 's', clientToken: 'c', userEmail: 'a@b.c' }));

    it('signs in once and shows nothing of the previous user', async () => {
      const message = { id: 7, subject: 'For your eyes only' } as Message;
      const result = { items: [message], resultsCount: 1, totalCount: 1 };
      store.dispatch(MessagesActions.fetchSuccess({ result }));
      stored.set('tokenEmail', 'a@b.c');
      follow();
      follow();
      const session = TestBed.inject(SessionStatus);
      const login = await call('POST /login/smoothlogin');
      // The page that the link leads to waits.
      expect(session.isRequested()).toBe(true);
      login.flush(CUSTOMER);
      await settled();

      expect(session.isRequested()).toBe(false);
      backend.expectNone(`${API}/login/smoothlogin`);
      expect(types()).toContain('[Auth] Reset After Auth');
      expect(store.selectSignal(MessagesSelectors.selectMessages)().size).toBe(0);
      expect(store.selectSignal(AuthSelectors.authenticated)()).toBe(true);
      expect(stored.has('tokenEmail')).toBe(false);
      expect(loading.dismiss).toHaveBeenCalledOnce();
    });

    it('knows a sign-in whose answer got lost', async () => {
      follow();
      noNetwork(await call('POST /login/smoothlogin'));
      (await call('GET /customer/profile')).flush({ id: 5, email: 'A@b.c' });

      expect(store.selectSignal(AuthSelectors.selectUser)()).toMatchObject({ id: 5, authenticated: true });
    });

    it('does not take an empty answer for a sign-in', async () => {
      follow();
      (await call('POST /login/smoothlogin')).flush(null);
      refuse(await call('GET /customer/profile'), 401);

      expect(types()).toEqual(['[Auth] Token Login', '[Error] Present Alert']);
    });

    it('says why it does not work, and works again', async () => {
      follow();
      refuse(await call('POST /login/smoothlogin'), 400);
      (await call('GET /customer/profile')).flush({ email: 'other@b.c' });

      expect(actions.at(-1)).toMatchObject({
        type: '[Error] Present Alert',
        context: ErrorContext.LOGIN,
        error: { status: 400 } as HttpErrorResponse,
      });
      expect(loading.dismiss).toHaveBeenCalledOnce();
      follow();
      await call('POST /login/smoothlogin');
    });
  });

  it('restarts when another window has changed the customer', async () => {
    const change = (customer?: Customer) => {
      otherWindows.customer$.next(customer);
      return webView.load.mock.calls.length;
    };
    const ida = { id: CUSTOMER.id, email: 'ida@example.test' };
    expect(change(ida)).toBe(0);
    store.dispatch(AuthActions.persistLogin({ user: { ...CUSTOMER, ...ida } }));
    await waitUntil(() => otherWindows.tellCustomer.mock.calls.length);
    expect(otherWindows.tellCustomer).toHaveBeenCalledWith(ida);
    expect(change({ id: ida.id })).toBe(0);
    expect(change({ id: 3, email: ida.email }), 'a session may give her another id').toBe(0);
    expect(change({ id: 3 })).toBe(1);
    expect(change({ id: 3, email: 'max@example.test' })).toBe(2);
    expect(change()).toBe(3);
  });

  it('asks for the session when another window has signed the visitor in or out', async () => {
    const session = { cookies: { MARVAL_COOKIE: 'theirs' } };
    store.dispatch(AuthActions.requestCookies());
    (await call('POST /cookie')).flush(SESSION);
    await waitUntil(store.selectSignal(AuthSelectors.selectUserInitialized));

    otherWindows.customer$.next(undefined);
    (await call('POST /cookie')).flush(SESSION);
    expect(types()).not.toContain('[Auth] Reset After Auth');

    stored.set('cookies', JSON.stringify(session.cookies));
    otherWindows.customer$.next(CUSTOMER);
    const request = await call('POST /cookie');
    expect(request.request.body).toMatchObject(session);
    request.flush({ ...session, user: CUSTOMER });
    await waitUntil(() => otherWindows.tellCustomer.mock.calls.length);

    expect(types()).toEqual(
      expect.arrayContaining(['[Auth] Reset After Auth', '[Messages] Restart Polling']),
    );
    expect(store.selectSignal(AuthSelectors.authenticated)()).toBe(true);
    backend.expectNone(`${API}/cookie`);
  });

  it('opens the ticket of a reminder once, however often the user signed in', async () => {
    stored.set('localNotification', [
      { id: 8, extra: { type: 'other' } },
      { id: '9', extra: { type: 'event-reminder' } },
    ]);
    store.dispatch(AuthActions.persistLogin({ user: CUSTOMER }));
    store.dispatch(AuthActions.persistLogin({ user: CUSTOMER }));
    reminders.next(8);
    reminders.next(9);
    await settled();

    expect(router.navigate.mock.calls).toEqual([[['ticket-details', '9']]]);
  });

  describe('at the end', () => {
    afterEach(() => vi.useRealTimers());

    beforeEach(() => {
      const loginLink = ['tokenClientToken', 'tokenEmail', 'tokenState'];
      const keys = ['cookies', 'user', 'currentOrderItemList', 'userSetLanguage', ...loginLink];
      for (const key of keys) stored.set(key, 'x');
    });

    it.each([
      { network: 'online', answer: (request: Awaited<ReturnType<typeof call>>) => request.flush(null) },
      { network: 'offline', answer: noNetwork },
      { network: 'on a line that swallows the answer', answer: () => vi.advanceTimersByTime(15_000) },
    ])('three conflicts at once sign out once, $network', async ({ answer }) => {
      vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
      branch.logout$.mockReturnValueOnce(new Promise(() => undefined));
      for (let conflict = 0; conflict < 3; conflict++) store.dispatch(AuthActions.logout());
      answer(await call('GET /logout'));
      await waitUntil(() => webView.load.mock.calls.length);

      backend.verify();
      expect(webView.load.mock.calls).toEqual([['app/home']]);
      expect([...stored.keys()]).toEqual(['userSetLanguage']);
      expect(loading.present).toHaveBeenCalledOnce();
    });

    it('does not restart when the old session stays on the device', async () => {
      const failure = new Error('locked');
      storage.remove.mockRejectedValueOnce(failure);
      store.dispatch(AuthActions.resetAndReloadApp());
      await waitUntil(() => reporting.error.mock.calls.length);

      const message = 'Removing User, Cookies and Orders from Storage failed.';
      expect(reporting.error.mock.calls).toEqual([[message, failure]]);
      expect(webView.load).not.toHaveBeenCalled();
    });

    it.each(['comes', 'gets lost'])(
      'deletes the account and restarts, when the answer %s',
      async (answer) => {
        store.dispatch(AuthActions.deleteUserAccount());
        const deletion = await call('DELETE /customer/profile');
        if (answer === 'comes') deletion.flush(null);
        else {
          noNetwork(deletion);
          refuse(await call('GET /customer/profile'), 401);
        }
        await waitUntil(() => webView.load.mock.calls.length);
        expect([...stored.keys()]).toEqual(['userSetLanguage']);
      },
    );

    it('offers help when the account can not be deleted', async () => {
      store.dispatch(AuthActions.deleteUserAccount());
      refuse(await call('DELETE /customer/profile'));
      (await call('GET /customer/profile')).flush({ id: 1 });
      const { options } = await nextAlert();

      expect(loading.dismiss).toHaveBeenCalledOnce();
      expect(stored.has('cookies')).toBe(true);
      const contact = options.buttons?.at(-1);
      if (typeof contact === 'object') void contact.handler?.(undefined);
      expect(webView.load).toHaveBeenCalledWith(
        'mailto:help@example.test?subject=user.user-account.delete.error.subject',
      );
    });
  });

  it('signs a token user out once the new password is set, else says that the server is away', async () => {
    const user = { firstname: 'mia', lastname: '', email: 'a@b.c', password: 'Secret123' };
    store.dispatch(AuthActions.registerTokenUser({ user }));
    refuse(await call('POST /register/registertokenuser'));
    await nextAlert();
    expect(reporting.error.mock.calls).toEqual([
      ['[Auth] Register Token User', expect.objectContaining({ status: 500 })],
    ]);

    store.dispatch(AuthActions.registerTokenUser({ user }));
    const request = await call('POST /register/registertokenuser');
    expect(request.request.body).toEqual({ ...user, firstname: 'Mia', currentSalesChannelKey: 'lk' });
    request.flush(null);
    await call('GET /logout');
  });
});
