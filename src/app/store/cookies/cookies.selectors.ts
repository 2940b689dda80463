import { createFeatureSelector, createSelector } from '@ngrx/store';
import { AuthCookie, AuthHeader } from '@app/core/records';
import type { CookiesState } from './cookies.reducer';
import { toHeaderValue } from './header-value';

/** What the back end expects in place of a cookie that the app does not hold yet. */
const NO_COOKIE = btoa('default');

const selectCookiesState = createFeatureSelector<CookiesState>('cookies');
const selectCookies = createSelector(selectCookiesState, ({ cookies }) => cookies);

export const CookiesSelectors = {
  cookiesInitialized: createSelector(selectCookiesState, ({ cookiesInitialized }) => cookiesInitialized),
  selectCookies,
  /** Empty unless there are both cookies: the back end knows a session by the two together. */
  selectAuthenticationHeaders: createSelector(selectCookies, (cookies): Record<string, string> => {
    const rememberMe = cookies[AuthCookie.SECURITY_REMEMBER_ME_COOKIE];
    const session = cookies[AuthCookie.MARVAL_COOKIE];

    return rememberMe && session
      ? {
          [AuthHeader.MVAUTHSE]: toHeaderValue(rememberMe),
          [AuthHeader.MVAUTHSI]: toHeaderValue(session),
        }
      : {};
  }),
  /** Who asks, as every call to the back end tells it. */
  selectIdentityHeaders: createSelector(selectCookies, (cookies) => ({
    [AuthHeader.MVAUTHSI]: cookies[AuthCookie.MARVAL_COOKIE] || NO_COOKIE,
    [AuthHeader.MVAUTHSE]: cookies[AuthCookie.SECURITY_REMEMBER_ME_COOKIE] || NO_COOKIE,
  })),
};
