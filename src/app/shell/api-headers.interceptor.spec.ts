/*
 * Checks the interceptor against a fake back end but with the real root store, so identity headers
 * come from dispatched cookies as they do in the app. The first tests cover which addresses get
 * headers and when a conflict signs the user out. The later ones play through sessions that end: a
 * call is refused, a new cookie is stored, the session status settles, and the call is made again
 * or fails. In these the cookie has to change before the status does, because the interceptor
 * compares identities at the moment of settling.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import type { Mock } from 'vitest';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { initAction } from '@app/store/init.actions';
import { provideRootStore } from '@app/store/provide-root-store';
import { provideTestConfig } from '@testing/saleschannel-config';
import { waitUntil } from '@testing/wait';
import { apiHeadersInterceptor } from './api-headers.interceptor';

const API = 'https://api.example.test/rest';
/**
 * What both identity headers carry as long as their cookie is missing.
 */
const FALLBACK = 'ZGVmYXVsdA==';

describe('apiHeadersInterceptor', () => {
  let http: HttpClient;
  let backend: HttpTestingController;
  let store: Store;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptors([apiHeadersInterceptor])),
        provideHttpClientTesting(),
        provideRootStore(),
        provideTranslateService(),
        provideTestConfig(),
      ],
    });
    http = TestBed.inject(HttpClient);
    backend = TestBed.inject(HttpTestingController);
    store = TestBed.inject<Store>(Store);
    TestBed.inject(TranslateService).use('en');
  });

  // Sends a call and returns all its headers as a plain object, so `toEqual` also notices one too
  // many. The call stays unanswered.
  const headersOf = (url: string) => {
    http.get(url).subscribe();
    const { headers } = backend.expectOne(url).request;
    return Object.fromEntries(headers.keys().map((name) => [name, headers.get(name)]));
  };

  it('says who asks, with a fallback for each cookie that is missing', () => {
    expect(headersOf(`${API}/events`)).toEqual({
      MVAUTHSI: FALLBACK,
      MVAUTHSE: FALLBACK,
      'Accept-Language': 'en',
      MVAPPVERSION: '2024.12.3.4',
      MVSALESCHANNEL: 'lk',
    });

    // A header can't hold a line break. The space and the break are taken out, so 'session 1\n' is
    // sent as 'session1'.
    store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE: 'session 1\n' } }));
    expect(headersOf('https://api.example.test/www/resources/infos/de/faq.json')).toMatchObject({
      MVAUTHSI: 'session1',
      MVAUTHSE: FALLBACK,
    });
  });

  // The near misses matter most here: the base inside a query, a path that merely begins with the
  // same letters as `/rest`, and a host that merely begins with the name of the right one. A plain
  // comparison of the beginnings would let the last two pass.
  it.each([
    'assets/i18n/de.json',
    'https://desk.example.test/requests',
    `https://elsewhere.example.test/?from=${API}/events`,
    'https://api.example.test/restaurants',
    'https://api.example.test.evil.example/rest/events',
  ])('keeps the identity from %s', (url) => {
    expect(headersOf(url)).toEqual({});
  });

  it('signs out on a conflict, except on signing out, and leaves the error to the caller', () => {
    // The spy still passes actions on to the store and just records them.
    const dispatch = vi.spyOn(store, 'dispatch');
    const answer = (url: string, status: number) => {
      const error = vi.fn();
      http.get(url).subscribe({ error });
      backend.expectOne(url).flush(null, { status, statusText: 'failed' });
      expect(error).toHaveBeenCalledOnce();
    };

    // A conflict on signing out must not start another sign-out.
    answer(`${API}/logout`, 409);
    answer(`${API}/events`, 500);
    expect(dispatch).not.toHaveBeenCalled();

    answer(`${API}/events`, 409);
    // The rule for conflicts looks at the status and not at the base address, so this one signs
    // out as well, although it gets no identity headers.
    answer('https://desk.example.test/requests', 409);
    expect(dispatch.mock.calls).toEqual([[AuthActions.logout()], [AuthActions.logout()]]);
  });

  it('signs nobody out who has no session yet', () => {
    const dispatch = vi.spyOn(store, 'dispatch');
    const refuseSession = () => {
      http.post(`${API}/cookie`, null).subscribe({ error: () => undefined });
      backend.expectOne(`${API}/cookie`).flush(null, { status: 409, statusText: 'conflict' });
    };
    refuseSession();
    expect(dispatch).not.toHaveBeenCalled();

    // With a cookie in the store the same request no longer asks for a first session, so the same
    // answer now signs out.
    store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE: 'old' } }));
    refuseSession();
    expect(dispatch).toHaveBeenLastCalledWith(AuthActions.logout());
  });

  it.each([401, 409])(
    'makes a call once more, if a %i shows that the stored session has ended with the start',
    async (status) => {
      const session = TestBed.inject(SessionStatus);
      const answer = vi.fn();
      // Restores a signed-in customer from storage. Calls of customers are normally not repeated,
      // so the repeat below rests on the call having come early, while a session was being
      // requested.
      store.dispatch(initAction({ user: '{"authenticated":true}', cookies: '{"MARVAL_COOKIE":"old"}' }));
      const dispatch = vi.spyOn(store, 'dispatch');
      // Has to be set before the call goes out, because the interceptor decides on sending whether
      // a call is early.
      session.request.set('running');
      http.get(`${API}/creditcard`).subscribe(answer);
      backend.expectOne(`${API}/creditcard`).flush(null, { status, statusText: 'refused' });

      // The cookie comes first. If the status settled while the old one was still stored, the
      // identity would look unchanged and the call would fail.
      store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE: 'new' } }));
      session.request.set('none');
      const second = await waitUntil(() => backend.match(`${API}/creditcard`)[0]);
      expect(second.request.headers.get('MVAUTHSI')).toBe('new');
      second.flush([]);
      expect(answer).toHaveBeenCalledExactlyOnceWith([]);
      // The refused attempt is replaced before the step that signs out on a conflict, so a 409
      // does not get that far.
      expect(dispatch).not.toHaveBeenCalledWith(AuthActions.logout());
    },
  );

  describe('when a call is refused for want of a session', () => {
    let report: Mock;
    let session: SessionStatus;

    beforeEach(() => {
      report = vi.fn();
      session = TestBed.inject(SessionStatus);
      // Stands in for whoever listens to refused calls in the app, and lets a test start the next
      // session request from here.
      session.refusedCall$.subscribe(report);
    });

    const setSession = (MARVAL_COOKIE: string) =>
      store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE } }));
    // Sends a call and records value and error status in the same mock, so `[['done']]` or
    // `[[401]]` shows the whole outcome. `expectOne` takes the call off the list of open ones, so
    // a later `match` on the address finds the repeat.
    const ask = (url: string, method = 'GET') => {
      const answer = vi.fn();
      http
        .request(method, url)
        .subscribe({ next: answer, error: ({ status }: HttpErrorResponse) => void answer(status) });
      return { answer, call: backend.expectOne(url) };
    };
    const refuse = ({ call }: { call: TestRequest }) =>
      call.flush(null, { status: 401, statusText: 'unauthorized' });

    it("reports a customer's, if it speaks of the present session", () => {
      // Refused before any cookies were set, so there is no session it could speak of.
      refuse(ask(`${API}/before-the-session`));
      setSession('old');
      // Makes the visitor a customer, whose calls are not repeated. That is why the order below
      // gets its 401 straight away.
      store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
      refuse(ask('https://desk.example.test/requests'));
      // Asked under the old session but refused under the new one. The identity has changed in
      // between, so the answer says nothing about the present session.
      const late = ask(`${API}/orders`);
      setSession('new');
      refuse(late);
      expect(report).not.toHaveBeenCalled();

      const order = ask(`${API}/orders`, 'POST');
      refuse(order);
      expect(report).toHaveBeenCalledOnce();
      expect(order.answer).toHaveBeenCalledWith(401);
    });

    it("makes a visitor's again in the next session, together with all others", async () => {
      setSession('old');
      // The first refusal starts the request for a new session, as a listener would. The second
      // call was already on its way by then, and the one to `/events/904` is sent while the
      // request runs.
      report.mockImplementation(() => session.request.set('running'));
      const calls = ['/favourites/add/5', '/login'].map((path) => ask(API + path));
      calls.forEach(refuse);
      const late = ask(`${API}/events/904`);
      refuse(late);
      calls.push(late);
      // What the next session depends on must not wait for itself.
      for (const path of ['/cookie', '/login/smoothlogin', '/customer/profile']) {
        const needed = ask(API + path);
        refuse(needed);
        expect(needed.answer).toHaveBeenCalledWith(401);
      }

      setSession('new');
      session.request.set('none');
      for (const { answer, call } of calls) {
        const again = await waitUntil(() => backend.match(call.request.url)[0]);
        expect(again.request.headers.get('MVAUTHSI')).toBe('new');
        again.flush('done');
        // One answer and no 401: the caller never learns of the refusal.
        expect(answer.mock.calls).toEqual([['done']]);
      }
    });

    it("makes a visitor's again that came before the first answer for a session", async () => {
      // No cookie has been set yet, so the call goes out with the fallback identity. The first
      // real cookie then counts as a change, and the call is repeated.
      session.request.set('running');
      const { answer, call } = ask(`${API}/events/904`);
      refuse({ call });
      setSession('new');
      session.request.set('none');
      (await waitUntil(() => backend.match(call.request.url)[0])).flush('done');
      expect(answer.mock.calls).toEqual([['done']]);
    });

    // In the first and last case the cookie stays 'old', so the identity is the same when the
    // status settles and the first error is passed on. In the second the call is repeated under
    // 'new' and refused again.
    it.each([
      { what: 'the session is still the same', next: 'old', outcome: 'none' as const },
      { what: 'it was for another reason', next: 'new', outcome: 'none' as const },
      { what: 'there is no other', next: 'old', outcome: 'failed' as const },
    ])("lets a visitor's fail if $what", async ({ next, outcome }) => {
      setSession('old');
      report.mockImplementationOnce(() => session.request.set('running'));
      const login = ask(`${API}/login`, 'POST');
      refuse(login);
      setSession(next);
      session.request.set(outcome);
      // Only a new cookie leads to a second attempt, so only then is there one to refuse.
      if (next === 'new') refuse({ call: await waitUntil(() => backend.match(`${API}/login`)[0]) });

      await expect.poll(() => login.answer.mock.calls).toEqual([[401]]);
      // Fails if a request is still open, which shows that no further attempt was made after the
      // last refusal.
      backend.verify();
    });
  });
});
