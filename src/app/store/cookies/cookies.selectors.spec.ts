/*
 * Checks which authentication headers the selector derives from which cookies, on a hand-built
 * root state.
 */
import { expect, it } from 'vitest';
import { initialCookiesState } from './cookies.reducer';
import { CookiesSelectors } from './cookies.selectors';

// Headers need both cookies, so a missing or empty one yields none; whitespace goes, turning '
// m\te\n' into 'me'.
it.each([
  { cookies: {}, headers: {} },
  { cookies: { MARVAL_COOKIE: 'session' }, headers: {} },
  { cookies: { SECURITY_REMEMBER_ME_COOKIE: 'me', MARVAL_COOKIE: '' }, headers: {} },
  {
    cookies: { SECURITY_REMEMBER_ME_COOKIE: ' m\te\n', MARVAL_COOKIE: 'ses sion' },
    headers: { MVAUTHSE: 'me', MVAUTHSI: 'session' },
  },
])('turns the cookies $cookies into the headers $headers', ({ cookies, headers }) => {
  const state = { cookies: { ...initialCookiesState, cookies } };

  expect(CookiesSelectors.selectAuthenticationHeaders(state)).toEqual(headers);
});
