import type { HttpInterceptorFn } from '@angular/common/http';
import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, switchMap, tap, throwError } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { injectRead } from '@app/store/inject-read';

/** Calls that are made to get a session, or while somebody signs in or out. They can't wait for that to end. */
const SESSION_CALLS = ['/cookie', '/logout', '/login/smoothlogin', '/customer/profile'];

/**
 * Tells the back end who asks, in which language and edition. Signs the user out on a conflict, and reports a call that is
 * refused for want of a sign-in or a session. A visitor's call is then made once more if the session had ended, and so is
 * anybody's that came before the first one.
 */
export const apiHeadersInterceptor: HttpInterceptorFn = (request, next) => {
  const store = inject(Store);
  const read = injectRead();
  const translate = inject(TranslateService);
  const session = inject(SessionStatus);
  const { BASE_API_URL, BASE_WWW_URL, VERSION, SALESCHANNEL } = inject(SALESCHANNEL_CONFIG)();

  const toBackEnd = liesUnder(request.url, BASE_API_URL) || liesUnder(request.url, BASE_WWW_URL);
  const currentIdentity = store.selectSignal(CookiesSelectors.selectIdentityHeaders);
  const identity = currentIdentity();
  // In the waiting room there is no session that could have ended.
  const isInSession = toBackEnd && read(CookiesSelectors.cookiesInitialized);
  const isAwaited = session.isRequested() && SESSION_CALLS.some((path) => request.url.endsWith(path));
  const canWait = toBackEnd && !isAwaited;
  // The stored session may end with the request for the next one. Then it refuses what is asked meanwhile.
  const isEarly = canWait && !isInSession && session.isRequested();
  // A conflict in answer to the first request for a session signs nobody out: there is no session yet.
  const asksForFirstSession =
    request.url.endsWith('/cookie') && !read(CookiesSelectors.selectCookies).MARVAL_COOKIE;
  const send = () =>
    next(
      toBackEnd
        ? request.clone({
            setHeaders: {
              ...currentIdentity(),
              'Accept-Language': translate.getCurrentLang() ?? '',
              MVAPPVERSION: VERSION,
              MVSALESCHANNEL: SALESCHANNEL,
            },
          })
        : request,
    );

  return send().pipe(
    tap({
      error: (error: unknown) => {
        if (!(error instanceof HttpErrorResponse)) return;
        // A late answer may speak of the session before.
        if (error.status === 401 && isInSession && identity === currentIdentity()) {
          session.refusedCall$.next();
        }
      },
    }),
    catchError((error: HttpErrorResponse) => {
      const fail$ = throwError(() => error);
      const isRefused = error.status === 401 || (isEarly && error.status === 409);
      // The app restarts for a customer whose session has ended.
      const canRepeat = isEarly || (canWait && !read(AuthSelectors.authenticated));
      if (!isRefused || !canRepeat) return fail$;
      return session.settled$.pipe(
        switchMap(() => (currentIdentity().MVAUTHSI === identity.MVAUTHSI ? fail$ : send())),
      );
    }),
    tap({
      error: ({ status }: HttpErrorResponse) => {
        if (status === 409 && !request.url.includes('/logout') && !asksForFirstSession) {
          store.dispatch(AuthActions.logout());
        }
      },
    }),
  );
};

/** Whether an address lies under a base: same origin, same path. A base inside a query counts for nothing. */
function liesUnder(url: string, base: string): boolean {
  if (!base) return false;
  const address = new URL(url, document.baseURI);
  const root = new URL(base, document.baseURI);
  const path = root.pathname.replace(/\/$/, '');
  return address.origin === root.origin && `${address.pathname}/`.startsWith(`${path}/`);
}
