import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { provideRootStore } from '@app/store/provide-root-store';
import { provideTestConfig } from '@testing/saleschannel-config';
import { apiHeadersInterceptor } from './api-headers.interceptor';

const API = 'https://api.example.test/rest';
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

    store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE: 'session 1\n' } }));
    expect(headersOf('https://api.example.test/www/resources/infos/de/faq.json')).toMatchObject({
      MVAUTHSI: 'session1',
      MVAUTHSE: FALLBACK,
    });
  });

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
    const dispatch = vi.spyOn(store, 'dispatch');
    const answer = (url: string, status: number) => {
      const error = vi.fn();
      http.get(url).subscribe({ error });
      backend.expectOne(url).flush(null, { status, statusText: 'failed' });
      expect(error).toHaveBeenCalledOnce();
    };

    answer(`${API}/logout`, 409);
    answer(`${API}/events`, 500);
    expect(dispatch).not.toHaveBeenCalled();

    answer(`${API}/events`, 409);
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

    store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE: 'old' } }));
    refuseSession();
    expect(dispatch).toHaveBeenLastCalledWith(AuthActions.logout());
  });

  it("reports a customer's call that is refused in the present session", () => {
    const report = vi.fn();
    TestBed.inject(SessionStatus).refusedCall$.subscribe(report);
    const send = (url: string) => {
      http.get(url).subscribe({ error: () => undefined });
      return backend.expectOne(url);
    };
    const refuse = (call: TestRequest) => call.flush(null, { status: 401, statusText: 'unauthorized' });

    const ofVisitor = send(`${API}/orders`);
    store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
    refuse(ofVisitor);
    refuse(send(`${API}/before-the-session`));
    store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE: 'old' } }));
    refuse(send('https://desk.example.test/requests'));
    const late = send(`${API}/orders`);
    store.dispatch(CookiesActions.setCookies({ cookies: { MARVAL_COOKIE: 'new' } }));
    refuse(late);
    expect(report).not.toHaveBeenCalled();

    refuse(send(`${API}/orders`));
    expect(report).toHaveBeenCalledOnce();
  });
});
