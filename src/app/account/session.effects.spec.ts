/*
 * Plays the back end, the storage, the waiting room and the other windows against the session
 * effects. A test dispatches an action or emits from one of these sources, takes the request that
 * follows with `call`, and answers or fails it by hand. What counts is then read from the actions,
 * the store, the stored values and the link kept for the next start. The objects from setUpSession
 * are shared by the tests, so the order of steps within a test matters: a request has to be taken
 * before it can be answered.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { DefaultUrlSerializer } from '@angular/router';
import { List } from 'immutable';
import { lastValueFrom, Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { CookieSession, PerformanceReservation } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { IntroActions } from '@app/store/app/intro.actions';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { takeKeptLink } from '@app/store/deep-link/kept-link';
import { initAction } from '@app/store/init.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { CUSTOMER, noNetwork, refuse, setUpSession, settled, VISITOR } from '@testing/session';
import { waitUntil } from '@testing/wait';

const SESSION: CookieSession = { cookies: { MARVAL_COOKIE: 'new' }, user: VISITOR };
const {
  stored,
  storage,
  reporting,
  webView,
  otherWindows,
  backOnline$,
  waitingRoom,
  router,
  branch,
  actions,
  calls,
  call,
  types,
  dispatch,
  read,
} = setUpSession();

describe('the session', () => {
  describe('at the start', () => {
    // The user isn't initialised before this answer, so enterSession doesn't take the customer for
    // somebody who has just signed in: Persist Login and the two Start Polling actions follow, not
    // signInActions.
    it('is obtained, stored and followed up in order', async () => {
      dispatch(AuthActions.requestCookies());
      const request = await call('POST /cookie');
      expect(request.request.body).toMatchObject({ cookies: {}, salesChannel: 'lk' });
      request.flush({ ...SESSION, user: CUSTOMER });

      (await call('POST /customer/sync')).flush(null);
      // The whole list is compared, so an action that is added, lost or moved fails the test, even
      // if it comes from other effects.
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

    // While the request is running, resetAfterAuth passes the filter of requestCookies$, and
    // switchMap cancels the late answer, which might still speak of the visitor.
    it('is asked for again when somebody has signed in meanwhile', async () => {
      dispatch(AuthActions.requestCookies());
      const late = await call('POST /cookie');
      dispatch(AuthActions.persistLogin({ user: CUSTOMER }));
      dispatch(AuthActions.resetAfterAuth());
      expect(late.cancelled).toBe(true);
      (await call('POST /cookie')).flush({ ...SESSION, user: CUSTOMER });

      expect(read(AuthSelectors.selectInitialized)).toBe(true);
      // Now the request has the state 'none', so the same action is filtered out. Without that,
      // each sign-in would ask for the session once more.
      dispatch(AuthActions.resetAfterAuth());
      await settled();
      expect(calls('POST /cookie')).toEqual([]);
    });

    // The store starts with the customer of the last run. The first answer names no customer and
    // the second one with the id 3, so isSameCustomer fails for both and enterSession returns
    // beginAnew before it gets to requestCookiesSuccess.
    it.each([
      { now: 'nobody', user: VISITOR },
      { now: 'somebody else', user: { id: 3, authenticated: true, email: 'max@example.test' } },
    ])('begins anew when it belongs to $now', async ({ user }) => {
      const email = 'ida@example.test';
      dispatch(initAction({ user: JSON.stringify({ ...CUSTOMER, email }) }));
      stored.set('currentOrderItemList', '[]');
      dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush({ ...SESSION, user });
      await waitUntil(() => webView.load.mock.calls.length);

      // The order items of the former customer go with everything else that was stored; the page
      // to open next survives as the kept link.
      expect([...stored.keys()]).toEqual([]);
      expect(types()).not.toContain('[Auth] Persist Login');
      expect(takeKeptLink()).toEqual({ deeplinkUrl: '/app/user/profile' });
    });

    it.each(['/performances/1', '/cart/5/7'])(
      'leaves the page of a link to %s to the next start',
      async (deeplinkUrl) => {
        vi.spyOn(TestBed.inject(Location), 'path').mockReturnValue('/reservation/seatplan/5/7');
        const link = new Subject<void>();
        // lastValueFrom settles when `link` completes, so beginAnew is held up until then. A
        // restart before that would lose the page to which the link leads.
        branch.linkIsHere.mockReturnValueOnce(lastValueFrom(link));
        dispatch(initAction({ user: JSON.stringify(CUSTOMER) }));
        dispatch(AuthActions.requestCookies());
        (await call('POST /cookie')).flush(SESSION);
        await settled();
        expect(types()).not.toContain('[Auth] Reset and Reload App');

        // The navigation under way wins over the current seat plan, as it doesn't lead to the
        // payment. Its fragment is cut off: '/cart/5/7#tickets' is kept as '/cart/5/7'.
        const extractedUrl = new DefaultUrlSerializer().parse(`${deeplinkUrl}#tickets`);
        router.currentNavigation.mockReturnValueOnce({ extractedUrl });
        const deepLinkData = { isBranchLink: true, branchLinkId: '88' };
        dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
        link.next();
        link.complete();
        await waitUntil(() => webView.load.mock.calls.length);
        // Both calls of keepLink count: the page comes from the navigation, the Branch data from
        // the store, and the second call doesn't wipe out the first.
        expect(takeKeptLink()).toEqual({ ...deepLinkData, deeplinkUrl });
      },
    );

    // The path '/intro' is the one that beginAnew doesn't keep. As no link waits in the store
    // either, nothing is left for the next start.
    it('does not lead the next start back to the onboarding', async () => {
      vi.spyOn(TestBed.inject(Location), 'path').mockReturnValue('/intro');
      dispatch(initAction({ user: JSON.stringify(CUSTOMER) }));
      dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush(SESSION);
      await waitUntil(() => webView.load.mock.calls.length);
      expect(takeKeptLink()).toBeUndefined();
    });

    // In each row the device has chosen region 2 and the back end names 0; `known` is the stored
    // knownRegion, and `counts` the region that must win. With known 0, the customer's 2 is news
    // to the back end and wins. With known 3 or 2, the 0 of the back end wins. A visitor keeps 2
    // even then, unless regions are offered and 2 isn't among them.
    it.each([
      { of: 'this device, if the back end has never heard of it', user: CUSTOMER, known: 0, counts: 2 },
      { of: 'another device, if it was chosen since', user: CUSTOMER, known: 3, counts: 0 },
      { of: 'another device, if this one has told its own', user: CUSTOMER, known: 2, counts: 0 },
      { of: 'this device for a visitor, who has no other', user: VISITOR, known: 2, counts: 2 },
      { of: 'the back end, if the chosen one is gone', user: VISITOR, known: 2, counts: 0, offered: [0, 3] },
    ])('goes on with the region of $of', async ({ user, known, counts, offered = [] }) => {
      stored.set('selectedRegion', '{"id":2,"label":"South"}').set('knownRegion', known);
      dispatch(AuthActions.requestCookies());
      const availableRegions = offered.map((id) => ({ id, label: '' }));
      (await call('POST /cookie')).flush({ ...SESSION, availableRegions, user: { ...user, regionId: 0 } });
      await waitUntil(() => types().includes('[Auth] Login Success'));

      expect(actions).toContainEqual(RegionActions.set({ regionId: counts, userChangedRegion: false }));
      const sent = calls('PUT /user/region');
      // Where 2 wins, the back end has to be told, since it named 0. Where 0 wins, it knows
      // already, and a request would be superfluous.
      expect(sent.map(({ request }) => request.params.get('regionId'))).toEqual(counts === 2 ? ['2'] : []);
      sent.forEach((request) => request.flush(null));
      await expect.poll(() => stored.get('knownRegion')).toBe(counts);
    });

    // Without a network, isWithoutAnswer holds and the old cookies are set again, which
    // initialises them. An error status ends in EMPTY, so they stay uninitialised. In neither case
    // does the user count as initialised.
    it.each([
      { failure: 'no network', fail: noNetwork, cookiesInitialized: true },
      { failure: 'an error status', fail: refuse, cookiesInitialized: false },
    ])('survives $failure, and the next request is answered', async ({ fail, cookiesInitialized }) => {
      dispatch(initAction({ cookies: '{"MARVAL_COOKIE":"old"}' }));
      dispatch(AuthActions.requestCookies());
      fail(await call('POST /cookie'));

      expect(read(CookiesSelectors.cookiesInitialized)).toBe(cookiesInitialized);
      expect(read(CookiesSelectors.selectCookies)).toEqual({ MARVAL_COOKIE: 'old' });
      expect(read(AuthSelectors.selectUserInitialized)).toBe(false);

      // switchMap drops the pause before the automatic repetition, so a request made by hand goes
      // out at once.
      dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush(SESSION);
      await waitUntil(() => read(AuthSelectors.selectUserInitialized));
    });

    it('keeps its cookies if the answer names none', async () => {
      dispatch(initAction({ cookies: '{"MARVAL_COOKIE":"old"}' }));
      dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush({});
      await waitUntil(() => read(AuthSelectors.selectUserInitialized));
      expect(read(CookiesSelectors.selectCookies)).toEqual({ MARVAL_COOKIE: 'old' });
    });
  });

  describe('that has failed', () => {
    // The clock, Math.random and document.hidden are replaced in the first test and must not reach
    // the next one.
    afterEach(() => {
      vi.useRealTimers();
      vi.restoreAllMocks();
    });

    it('is asked for again after ever longer pauses, and nobody waits for that', async () => {
      // RxJS schedules its delays with setInterval and reads Date, so both are faked to move the
      // pauses by hand. setTimeout stays real.
      vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
      // A fixed random number makes the length of the pauses predictable: 7.5, 15 and 30 seconds,
      // whichever way the request has failed.
      vi.spyOn(Math, 'random').mockReturnValue(0.5);
      const isInBackground = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
      const session = TestBed.inject(SessionStatus);
      const callsAfter = async (pause: number) => {
        vi.advanceTimersByTime(pause);
        await settled();
        return calls('POST /cookie');
      };
      dispatch(AuthActions.requestCookies());
      noNetwork(await call('POST /cookie'));

      for (const [pause, fail] of [
        [7500, noNetwork],
        [15_000, refuse],
        [30_000, noNetwork],
      ] as const) {
        // One millisecond before the end of the pause nothing may be sent: after 7499 ms there is
        // no request, after 7500 ms there is one.
        expect(await callsAfter(pause - 1)).toEqual([]);
        const [again] = await callsAfter(1);
        // The repetition starts again inside switchMap and so skips the step that sets the state
        // to 'running'. It goes on counting as failed, and nobody waits for it.
        expect(session.hasFailed()).toBe(true);
        fail(again);
      }

      // In the background no pause leads to a request, however long it lasts. The return to the
      // app then asks by itself, through requestCookiesAgain$.
      isInBackground.mockReturnValue(true);
      expect(await callsAfter(1_000_000)).toEqual([]);
      isInBackground.mockReturnValue(false);
      dispatch(NativeShellActions.appStateChange({ appState: { isActive: true } }));
      (await call('POST /cookie')).flush(SESSION);
      await waitUntil(() => read(AuthSelectors.selectUserInitialized));
      // Success must leave neither a pause nor the timeout of a request behind.
      expect(vi.getTimerCount()).toBe(0);
    });

    // backOnline$ counts in any state but 'none'. So it replaces the hanging request and follows
    // up the failed one, but does nothing once the session is there.
    it('or hangs is asked for again in another network, until there is one', async () => {
      dispatch(AuthActions.requestCookies());
      const hanging = await call('POST /cookie');
      backOnline$.next();
      noNetwork(await call('POST /cookie'));
      expect(hanging.cancelled).toBe(true);

      backOnline$.next();
      (await call('POST /cookie')).flush(SESSION);
      await waitUntil(() => read(AuthSelectors.selectUserInitialized));
      backOnline$.next();
      await settled();
      expect(calls('POST /cookie')).toEqual([]);

      // A refused call sets the state to 'running' as well, so the request it causes is also
      // replaced in another network.
      TestBed.inject(SessionStatus).refusedCall$.next();
      await call('POST /cookie');
      backOnline$.next();
      (await call('POST /cookie')).flush(SESSION);
    });
  });

  describe('of a customer whose calls are refused', () => {
    const refused = () => TestBed.inject(SessionStatus).refusedCall$.next();
    const asked = () => types().filter((type) => type === AuthActions.requestCookies.type).length;

    afterEach(() => vi.useRealTimers());

    beforeEach(async () => {
      dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush({ ...SESSION, user: CUSTOMER });
      await waitUntil(() => read(AuthSelectors.selectUserInitialized));
      // Emptied in place, as `types` and `asked` read this very array. The request of the
      // preparation is then left out of the counts.
      actions.length = 0;
    });

    // The first refusal sets the state to 'running' at once, so the second and the third are
    // filtered out. The answer names a visitor, and beginAnew sets 'running' again before the
    // restart, which holds back the fourth.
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

    // Without a navigation the current path is kept. On the way to the payment it is kept, too,
    // because the seats are gone and have to be chosen anew.
    it.each([undefined, '/payment/checkout/5/7'])(
      'leaves word to the next start when it takes chosen seats along, on the way to %s',
      async (nextUrl) => {
        const extractedUrl = nextUrl && new DefaultUrlSerializer().parse(nextUrl);
        if (extractedUrl) router.currentNavigation.mockReturnValueOnce({ extractedUrl });
        const deeplinkUrl = '/reservation/seatplan/5/7?quotaId=1';
        vi.spyOn(TestBed.inject(Location), 'path').mockReturnValue(deeplinkUrl);
        // One empty entry is enough, since hasSeatsAt only looks at the size. It takes the
        // performance '7' from '/reservation/seatplan/5/7?quotaId=1', which must match the
        // performanceId dispatched below.
        const selected = { seatReservations: List([{}]) } as PerformanceReservation;
        const performanceReservation = { selected, alternatives: List<PerformanceReservation>() };
        dispatch(
          PerformanceReservationActions.fetchSuccess({
            performanceId: '7',
            performanceReservation,
            checkForAlternatives: false,
          }),
        );
        refused();
        (await call('POST /cookie')).flush(SESSION);
        await waitUntil(() => webView.load.mock.calls.length);
        expect(takeKeptLink()).toEqual({ deeplinkUrl, hasLostSeats: true });
      },
    );

    // The cookies are read from the storage before the request, so it carries 'renewed' instead of
    // the 'new' in the store. The answer names the same customer, and the app goes on without a
    // restart.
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
      // sessionFailure$ comes from a signal by way of toObservable, which doesn't emit
      // synchronously. The throttle opens for the next refusal only after that.
      await settled();
      refused();
      // Some back ends name a session anew each time.
      (await call('POST /cookie')).flush({ cookies: { MARVAL_COOKIE: 'newer' }, user: CUSTOMER });
      await waitUntil(() => types().includes('[Auth] Login Success'));
      // Within SESSION_TRUST_MS of the last request the throttle stays closed, although the cookie
      // has changed from 'new' to 'newer'. After the 300,000 ms below, a refusal counts again.
      refused();
      await settled();
      expect(asked()).toBe(2);

      vi.advanceTimersByTime(300_000);
      refused();
      await call('POST /cookie');
    });

    // Refusals before and after the answer to the sign-out must both go without a request. No link
    // is kept either, so the next start doesn't lead back to the customer's page.
    it('is not asked for while the customer signs out', async () => {
      dispatch(AuthActions.logout());
      refused();
      (await call('GET /logout')).flush(null);
      refused();
      await waitUntil(() => webView.load.mock.calls.length);
      expect([asked(), takeKeptLink()]).toEqual([0, undefined]);
    });
  });

  it('of a visitor is followed by another under the open page, where the region stays', async () => {
    stored.set('selectedRegion', '{"id":2,"label":"South"}').set('knownRegion', 2);
    dispatch(AuthActions.requestCookies());
    (await call('POST /cookie')).flush({ ...SESSION, user: { ...VISITOR, regionId: 2 } });
    await waitUntil(() => read(AuthSelectors.selectUserInitialized));
    actions.length = 0;
    // A storage that fails must not stop the request: the error is caught, and the cookies in the
    // store are used instead.
    storage.get.mockRejectedValueOnce(new Error('The connection to the storage is lost.'));

    const session = TestBed.inject(SessionStatus);
    session.refusedCall$.next();
    // Checked without waiting, because the state has to change before the storage is read.
    // Otherwise calls refused together would not find a request to wait for.
    expect(session.isRequested(), 'what was refused can wait for it').toBe(true);
    // The new visitor comes with region 1, but the 2 chosen on the device stays. Nobody was signed
    // in, so the change of user from VISITOR to 5 is no reason to restart.
    (await call('POST /cookie')).flush({ cookies: { MARVAL_COOKIE: 'next' }, user: { id: 5, regionId: 1 } });
    await waitUntil(() => types().includes('[Auth] Login Success'));
    expect(actions).toContainEqual(RegionActions.set({ regionId: 2, userChangedRegion: false }));
    expect(stored.get('cookies')).toBe('{"MARVAL_COOKIE":"next"}');
    expect(webView.load).not.toHaveBeenCalled();
  });

  describe('behind a waiting room', () => {
    const queueItConfig = { enabled: true, customerId: 'c', waitingRoomId: 'app', validityInMinutes: 15 };

    // This first answer names a room that hasn't been passed, so enterSession returns checkQueueIt
    // alone, and the session isn't entered yet.
    beforeEach(async () => {
      dispatch(AuthActions.requestCookies());
      (await call('POST /cookie')).flush({ ...SESSION, config: { queueItConfig } });
    });

    it.each(['Passed', 'Disabled'])(
      'begins after the onboarding and a room that says "%s"',
      async (State) => {
        expect(types()).toEqual(['[Auth] Request Cookies', '[QueueIt] Check QueueIt']);
        expect(stored.has('cookies')).toBe(false);
        // combineLatest waits for the end of the onboarding as well, so the room isn't opened over
        // it.
        expect(waitingRoom.observed).toBe(false);

        dispatch(IntroActions.introFinished());
        waitingRoom.next({ State: 'Waiting' });
        expect(calls('POST /cookie')).toEqual([]);
        waitingRoom.next({ State });
        // The answer names the same room again. passedRoomId, set on the way out, lets the user in
        // this once; without it the room would open again and again.
        (await call('POST /cookie')).flush({ ...SESSION, config: { queueItConfig } });

        await waitUntil(() => read(AuthSelectors.selectUserInitialized));
        expect(waitingRoom.observed).toBe(false);
      },
    );

    it.each([{ State: 'CloseClicked' }, { Error: true, Message: 'no connection' }])(
      'has failed after %o, and leads there again only in another network or when the user asks for it',
      async (report) => {
        dispatch(IntroActions.introFinished());
        waitingRoom.next(report);
        const session = TestBed.inject(SessionStatus);
        expect(session.hasFailed()).toBe(true);
        // hasLeftRoom blocks both the return to the app and a refused call, since either may occur
        // without the user wanting to enter the room again.
        dispatch(NativeShellActions.appStateChange({ appState: { isActive: true } }));
        session.refusedCall$.next();
        await settled();
        expect(calls('POST /cookie')).toEqual([]);

        // Each way clears hasLeftRoom with its request. The room then opens without a new
        // introFinished, as combineLatest remembers the last one. Leaving again restores the
        // failed state for the next round.
        for (const enterAgain of [() => backOnline$.next(), () => dispatch(AuthActions.requestCookies())]) {
          enterAgain();
          (await call('POST /cookie')).flush({ ...SESSION, config: { queueItConfig } });
          expect(waitingRoom.observed).toBe(true);
          waitingRoom.next(report);
        }
      },
    );

    // passedRoomId is used up by the first entry, so the cookie decides on the second: 'new'
    // equals the one in the store and the session goes on, while 'next' stands for another session
    // and leads to the room.
    it.each([
      { what: 'goes on', MARVAL_COOKIE: 'new', isSent: false },
      { what: 'has ended', MARVAL_COOKIE: 'next', isSent: true },
    ])(
      'leads there again, once the pass has run out: $isSent if it $what',
      async ({ MARVAL_COOKIE, isSent }) => {
        dispatch(IntroActions.introFinished());
        waitingRoom.next({ State: 'Passed' });
        (await call('POST /cookie')).flush({ ...SESSION, config: { queueItConfig } });
        await waitUntil(() => read(AuthSelectors.selectUserInitialized));

        TestBed.inject(SessionStatus).refusedCall$.next();
        const answer = { ...SESSION, cookies: { MARVAL_COOKIE }, config: { queueItConfig } };
        (await call('POST /cookie')).flush(answer);
        expect(waitingRoom.observed).toBe(isSent);
      },
    );
  });

  it('is asked for when another window has signed the visitor in or out', async () => {
    const session = { cookies: { MARVAL_COOKIE: 'theirs' } };
    dispatch(AuthActions.requestCookies());
    (await call('POST /cookie')).flush(SESSION);
    await waitUntil(() => read(AuthSelectors.selectUserInitialized));

    // A sign-out elsewhere also leads to a request, but its answer names no customer, so no
    // sign-in actions follow.
    otherWindows.customer$.next(undefined);
    (await call('POST /cookie')).flush(SESSION);
    expect(types()).not.toContain('[Auth] Reset After Auth');

    // The other window stores its cookies before it tells of the customer. This window must send
    // those, not its own, to get into the same session.
    stored.set('cookies', JSON.stringify(session.cookies));
    otherWindows.customer$.next(CUSTOMER);
    const request = await call('POST /cookie');
    expect(request.request.body).toMatchObject(session);
    request.flush({ ...session, user: CUSTOMER });
    await waitUntil(() => otherWindows.tellCustomer.mock.calls.length);

    expect(types()).toEqual(
      expect.arrayContaining(['[Auth] Reset After Auth', '[Messages] Restart Polling']),
    );
    expect(read(AuthSelectors.authenticated)).toBe(true);
    // Signing in dispatches resetAfterAuth, which asks again only during a request. The state is
    // set to 'none' before enterSession runs, so no second request follows.
    expect(calls('POST /cookie')).toEqual([]);
  });
});
