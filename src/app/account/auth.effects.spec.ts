/*
 * Drives the sign-in and sign-out effects from outside: a test dispatches an action, or lets a
 * reminder or another window report something, and answers the HTTP requests that `call` hands
 * over. The outcome is read from the recorded `actions`, the `stored` entries, the store and the
 * mocked ports. `setUpSession` is called once for the whole spec, yet each test counts on finding
 * no records of an earlier one. The effects work asynchronously, so tests wait for a request, an
 * action or a mock's call before they check.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Customer, Message } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { MessagesActions } from '@app/store/messages/messages.actions';
import { MessagesSelectors } from '@app/store/messages/messages.selectors';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { CUSTOMER, noNetwork, refuse, setUpSession, settled, VISITOR } from '@testing/session';
import { waitUntil } from '@testing/wait';

const {
  stored,
  storage,
  loading,
  reporting,
  errorHandler,
  webView,
  router,
  branch,
  otherWindows,
  reminders,
  actions,
  calls,
  call,
  types,
  dispatch,
  read,
} = setUpSession();

/**
 * Finds the first alert on record, even one created before the call, so it can't be used to wait
 * for a second one.
 */
const nextAlert = () =>
  waitUntil(
    () =>
      actions.find(({ type }) => type === AlertActions.create.type) as
        ReturnType<typeof AlertActions.create> | undefined,
  );

describe('a sign-in', () => {
  it('takes over the region of an account, whatever the visitor chose before', async () => {
    dispatch(AuthActions.loginSuccess());
    stored.set('selectedRegion', '{"id":2,"label":"South"}').set('knownRegion', 1);
    // `persist` takes region 1 from the account only if the user is authenticated, differs from
    // the stored one, and the store's user was initialized before. Otherwise `settleRegion` would
    // decide, with the visitor's region 2 at hand.
    dispatch(AuthActions.persistLogin({ user: { ...CUSTOMER, regionId: 1 } }));
    await waitUntil(() => types().includes('[Region] Set New Region'));
    expect(actions).toContainEqual(RegionActions.set({ regionId: 1, userChangedRegion: false }));
  });

  it('keeps the language that the user chose, but only on the device', async () => {
    stored.set('userSetLanguage', 'en-GB');
    dispatch(AuthActions.persistLogin({ user: CUSTOMER }));
    await waitUntil(() => stored.has('user'));

    expect(JSON.parse(String(stored.get('user')))).toEqual({ ...CUSTOMER, locale: 'en-GB' });
    // `persist` writes the locale into a copy, so the store keeps the user as the action brought
    // it.
    expect(read(AuthSelectors.selectUser)).toEqual(CUSTOMER);
  });

  it('goes on when the phone is too full to store the user', async () => {
    // `persist` catches the failed write itself and still returns the user, which is why the
    // actions of `afterLogin` follow.
    storage.set.mockRejectedValueOnce(new Error('disk full'));
    dispatch(AuthActions.persistLogin({ user: VISITOR }));
    await waitUntil(() => types().includes('[Auth] Login Success'));
    expect(errorHandler.handleError).toHaveBeenCalledOnce();
  });

  it('opens the ticket of a reminder once, however often the user signed in', async () => {
    // Reminder 8 is found but has another type, so it opens nothing. Reminder 9 matches although
    // its id is stored as a string, because ids are compared as numbers; the route then gets the
    // stored '9'.
    stored.set('localNotification', [
      { id: 8, extra: { type: 'other' } },
      { id: '9', extra: { type: 'event-reminder' } },
    ]);
    dispatch(AuthActions.persistLogin({ user: CUSTOMER }));
    // `exhaustMap` ignores this second sign-in while the first one's listener lives. With two
    // listeners the ticket would open twice.
    dispatch(AuthActions.persistLogin({ user: CUSTOMER }));
    reminders.next(8);
    reminders.next(9);
    await settled();

    expect(router.navigate.mock.calls).toEqual([[['ticket-details', '9']]]);
  });
});

describe('a login link', () => {
  const follow = () =>
    dispatch(AuthActions.tokenLogin({ secureToken: 's', clientToken: 'c', userEmail: 'a@b.c' }));

  it('signs in once and shows nothing of the previous user', async () => {
    const message = { id: 7, subject: 'For your eyes only' } as Message;
    const result = { items: [message], resultsCount: 1, totalCount: 1 };
    dispatch(MessagesActions.fetchSuccess({ result }));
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
    // The second `follow` came while the first request was open, so it must not have sent one of
    // its own.
    expect(calls('POST /login/smoothlogin')).toEqual([]);
    expect(types()).toContain('[Auth] Reset After Auth');
    expect(read(MessagesSelectors.selectMessages).size).toBe(0);
    expect(read(AuthSelectors.authenticated)).toBe(true);
    expect(stored.has('tokenEmail')).toBe(false);
    expect(loading.dismiss).toHaveBeenCalledOnce();
  });

  it('knows a sign-in whose answer got lost', async () => {
    follow();
    noNetwork(await call('POST /login/smoothlogin'));
    (await call('GET /customer/profile')).flush({ id: 5, email: 'A@b.c' });

    expect(read(AuthSelectors.selectUser)).toMatchObject({ id: 5, authenticated: true });
  });

  it('does not take an empty answer for a sign-in', async () => {
    follow();
    (await call('POST /login/smoothlogin')).flush(null);
    // An empty answer leads to the same question as a lost one, and a 401 means that nobody is
    // signed in.
    refuse(await call('GET /customer/profile'), 401);

    expect(types()).toEqual(['[Auth] Token Login', '[Error] Present Alert']);
  });

  it('says why it does not work, and works again', async () => {
    follow();
    refuse(await call('POST /login/smoothlogin'), 400);
    (await call('GET /customer/profile')).flush({ email: 'other@b.c' });

    // The alert carries the 400 of the login itself; the profile of somebody else only confirms
    // that the link failed.
    expect(actions.at(-1)).toMatchObject({
      type: '[Error] Present Alert',
      context: ErrorContext.LOGIN,
      error: { status: 400 } as HttpErrorResponse,
    });
    expect(loading.dismiss).toHaveBeenCalledOnce();
    // The error is caught inside `exhaustMap`, so the effect lives on and a new attempt sends a
    // new request.
    follow();
    await call('POST /login/smoothlogin');
  });
});

it('restarts when another window has changed the customer', async () => {
  // Returns the number of all reloads so far, not just those of this change. The expected values
  // therefore climb from 0 to 3 as soon as the customers differ.
  const change = (customer?: Customer) => {
    otherWindows.customer$.next(customer);
    return webView.load.mock.calls.length;
  };
  const ida = { id: CUSTOMER.id, email: 'ida@example.test' };
  // Nobody is signed in yet, so there is no session that a change could end.
  expect(change(ida)).toBe(0);
  dispatch(AuthActions.persistLogin({ user: { ...CUSTOMER, ...ida } }));
  await waitUntil(() => otherWindows.tellCustomer.mock.calls.length);
  expect(otherWindows.tellCustomer).toHaveBeenCalledWith(ida);
  expect(change({ id: ida.id })).toBe(0);
  expect(change({ id: 3, email: ida.email }), 'a session may give her another id').toBe(0);
  expect(change({ id: 3 })).toBe(1);
  expect(change({ id: 3, email: 'max@example.test' })).toBe(2);
  expect(change()).toBe(3);
});

describe('a sign-out', () => {
  afterEach(() => vi.useRealTimers());

  beforeEach(() => {
    const loginLink = ['tokenClientToken', 'tokenEmail', 'tokenState'];
    const keys = ['cookies', 'user', 'currentOrderItemList', 'userSetLanguage', ...loginLink];
    for (const key of keys) stored.set(key, 'x');
  });

  it.each([
    { network: 'online', answer: (request: TestRequest) => request.flush(null) },
    { network: 'offline', answer: noNetwork },
    { network: 'on a line that swallows the answer', answer: () => vi.advanceTimersByTime(15_000) },
  ])('three conflicts at once sign out once, $network', async ({ answer }) => {
    // RxJS measures `timeout` with `setInterval`, so faking the intervals is enough to skip the
    // wait, and `setTimeout` stays real. The 15,000 ms of the last case must be no less than
    // `PATIENCE_MS`, or the sign-out would hang.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    // Branch never answers here, which would block a sign-out that awaited it.
    branch.logout$.mockReturnValueOnce(new Promise(() => undefined));
    for (let conflict = 0; conflict < 3; conflict++) dispatch(AuthActions.logout());
    answer(await call('GET /logout'));
    await waitUntil(() => webView.load.mock.calls.length);

    // Fails if the second or third conflict has sent another request.
    TestBed.inject(HttpTestingController).verify();
    expect(webView.load.mock.calls).toEqual([['app/home']]);
    expect([...stored.keys()]).toEqual(['userSetLanguage']);
    expect(loading.present).toHaveBeenCalledOnce();
  });

  it('does not restart when the old session stays on the device', async () => {
    const failure = new Error('locked');
    // Whichever removal comes first fails. The `catch` then returns before `restart`, because what
    // is left could sign the user in again.
    storage.remove.mockRejectedValueOnce(failure);
    dispatch(AuthActions.resetAndReloadApp());
    await waitUntil(() => reporting.error.mock.calls.length);

    const message = 'Removing User, Cookies and Orders from Storage failed.';
    expect(reporting.error.mock.calls).toEqual([[message, failure]]);
    expect(webView.load).not.toHaveBeenCalled();
  });

  it.each(['comes', 'gets lost'])('deletes the account and restarts, when the answer %s', async (answer) => {
    dispatch(AuthActions.deleteUserAccount());
    const deletion = await call('DELETE /customer/profile');
    if (answer === 'comes') deletion.flush(null);
    else {
      noNetwork(deletion);
      // The deletion may have worked although its answer is missing. A refused profile proves that
      // the session is gone, so this counts as success.
      refuse(await call('GET /customer/profile'), 401);
    }
    await waitUntil(() => webView.load.mock.calls.length);
    expect([...stored.keys()]).toEqual(['userSetLanguage']);
  });

  it('offers help when the account can not be deleted', async () => {
    dispatch(AuthActions.deleteUserAccount());
    refuse(await call('DELETE /customer/profile'));
    // The profile still answers, so the account exists and the refusal stands.
    (await call('GET /customer/profile')).flush({ id: 1 });
    const { options } = await nextAlert();

    expect(loading.dismiss).toHaveBeenCalledOnce();
    expect(stored.has('cookies')).toBe(true);
    const contact = options.buttons?.at(-1);
    if (typeof contact === 'object') void contact.handler?.(undefined);
    // Texts come back as their keys in this setup, and `encodeURIComponent` leaves dots and
    // hyphens alone, so the key appears unchanged as the subject.
    expect(webView.load).toHaveBeenCalledWith(
      'mailto:help@example.test?subject=user.user-account.delete.error.subject',
    );
  });
});

it('signs a token user out once the new password is set, else says that the server is away', async () => {
  const user = { firstname: 'mia', lastname: '', email: 'a@b.c', password: 'Secret123' };
  dispatch(AuthActions.registerTokenUser({ user }));
  refuse(await call('POST /register/registertokenuser'));
  await nextAlert();
  expect(reporting.error.mock.calls).toEqual([
    ['[Auth] Register Token User', expect.objectContaining({ status: 500 })],
  ]);

  // The failed call has ended, so `exhaustMap` accepts the same action again. This time the
  // success leads to `logout`, whose request is awaited at the end.
  dispatch(AuthActions.registerTokenUser({ user }));
  const request = await call('POST /register/registertokenuser');
  expect(request.request.body).toEqual({ ...user, firstname: 'Mia', currentSalesChannelKey: 'lk' });
  request.flush(null);
  await call('GET /logout');
});
