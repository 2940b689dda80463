import { createReducer, on } from '@ngrx/store';
import type { Cookies } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { initAction } from '../init.actions';
import { parseStored } from '../stored-json';
import { CookiesActions } from './cookies.actions';
import { toHeaderValue } from './header-value';

export interface CookiesState {
  fetching: boolean;
  cookies: Cookies;
  /** True once a session has been obtained, or restored after a request without an answer. */
  cookiesInitialized: boolean;
}

export const initialCookiesState: CookiesState = {
  fetching: false,
  cookies: {},
  cookiesInitialized: false,
};

export const cookiesReducer = createReducer(
  initialCookiesState,
  on(initAction, (state, { cookies }) => {
    const stored = parseStored<Cookies>(cookies);
    return stored ? { ...state, fetching: false, cookies: withoutWhiteSpace(stored) } : state;
  }),
  on(AuthActions.requestCookiesSuccess, CookiesActions.setCookies, (state, { cookies }) => ({
    ...state,
    fetching: false,
    cookies: withoutWhiteSpace(cookies),
    cookiesInitialized: true,
  })),
);

function withoutWhiteSpace(cookies: Cookies): Cookies {
  return Object.fromEntries(Object.entries(cookies).map(([name, value]) => [name, toHeaderValue(value)]));
}
