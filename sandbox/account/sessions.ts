/*
 * Opens sessions and signs customers in and out. POST /cookie comes first: it hands out a token,
 * with a new visitor account behind it where the request belongs to none yet, and later calls
 * carry that token in the MVAUTHSI header. Both ways of logging in check their proof and end in
 * signIn, which points the same token at the customer's account. What ties the calls together is
 * state.sessions, which leads from token to user id; logging out removes the entry.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { AuthHeader } from '../../src/app/core/records/enums.ts';
import type { CookieSession, SessionConfig } from '../../src/app/core/records/index.ts';
import { ImageType } from '../../src/app/core/records/session.ts';
import { posterFormats } from '../images/posters.ts';
import { regions } from '../season/regions.ts';
import { Fault, invalid } from '../server/errors.ts';
import { email, readBody, record, text } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { addAccount, findAccount, findByEmail, findDevice } from '../server/state.ts';
import type { Account } from './accounts.ts';
import { newVisitor } from './accounts.ts';
import { asUser } from './customer-values.ts';
import { isPassword } from './passwords.ts';

/** Sent by an app that has no cookies yet, so it stands for nobody in particular. */
const NO_COOKIE = btoa('default');

/** The token of every login link: the sandbox sends no mail that could carry one of its own. */
export const loginLinkToken = { secureToken: 'sandbox-secure', clientToken: 'sandbox-client' };

/** The login link that the real back end would send by mail. */
export function loginLink(email: string): string {
  // The link spells its parameters in lower case, unlike the body of /login/smoothlogin.
  // URLSearchParams escapes the address: a plus sign becomes %2B and is not read back as a space.
  const { secureToken: token, clientToken: clienttoken } = loginLinkToken;
  return `/login-link?${new URLSearchParams({ token, clienttoken, email })}`;
}

const config: SessionConfig = {
  availableRegions: regions,
  queueItConfig: { enabled: false, customerId: '', waitingRoomId: '', validityInMinutes: 0 },
  verifiedEmailRequired: true,
  referralActive: true,
  showAppInbox: true,
  availableImageDimensionTypes: [
    { imageType: ImageType.Full, ...posterFormats.card },
    { imageType: ImageType.Srce, ...posterFormats.large },
  ],
};

export function sessionCalls(state: State): Hono {
  return new Hono()
    .post('/cookie', async (c) => {
      const body = await readBody(c);
      // Called for their checks alone, before any account is made, so a refused body leaves the
      // state as it was.
      record(body, 'cookies');
      text(body, 'salesChannel');
      text(body, 'timeZoneId');
      const deviceId = text(record(body, 'contextInfos'), 'device_uuid');

      let value = c.req.header(AuthHeader.MVAUTHSI) ?? NO_COOKIE;
      let account = findAccount(state, c);
      if (!account) {
        // 24 random bytes give 32 characters of base64url (24 × 8 / 6), with no padding. A request
        // that already has an account skips this and gets its own token back.
        value = randomBytes(24).toString('base64url');
        account = addAccount(state, { user: newVisitor() });
        state.sessions.set(value, account.user.id);
      }
      const session: CookieSession = {
        cookies: { MARVAL_COOKIE: value, SECURITY_REMEMBER_ME_COOKIE: value },
        user: asUser(c, account),
        device: findDevice(state, deviceId),
        config,
      };
      return c.json(session);
    })
    .post('/login', async (c) => {
      const body = await readBody(c);
      const address = email(body, 'email');
      const password = text(body, 'password');
      const account = findByEmail(state, address);
      // Comes before the password check, so an account without a password gets this code whatever
      // was typed.
      if (account && !account.password) {
        throw new Fault(401, 'NO_PASSWORD_SET', 'You sign in by the link that we send you.');
      }
      // With no account, the check runs against undefined. An unknown address and a wrong password
      // end in the same answer.
      if (!isPassword(password, account?.password) || !account) {
        throw new Fault(401, 'UNAUTHORIZED', 'Unknown e-mail address or wrong password.');
      }
      return signIn(state, c, account);
    })
    .post('/login/smoothlogin', async (c) => {
      const body = await readBody(c);
      const account = findByEmail(state, email(body, 'existentUserMail'));
      // The second token is read only if the first one matches.
      const isValid =
        text(body, 'secureToken') === loginLinkToken.secureToken &&
        text(body, 'clientToken') === loginLinkToken.clientToken;
      if (!isValid || !account) {
        throw new Fault(400, 'ENTITYCONSTRAINTVIOLATION', 'This login link is no longer valid.');
      }
      return signIn(state, c, account);
    })
    .post('/login/sendpasswordreset', async (c) => {
      if (!findByEmail(state, email(await readBody(c), 'email'))) {
        throw new Fault(401, 'UNAUTHORIZED', 'Unknown e-mail address.');
      }
      return c.body(null, 204);
    })
    .get('/logout', (c) => {
      state.sessions.delete(c.req.header(AuthHeader.MVAUTHSI) ?? '');
      return c.body(null, 204);
    });
}

/** Signs the request's session in as this customer, who takes along the visitor's hearts and cart. */
export function signIn(state: State, c: Context, account: Account): Response {
  // Checked before anything changes: a blocked customer's session and cart stay as they are.
  if (account.blocked) throw new Fault(403, 'ACCOUNT_BLOCKED', 'This account is blocked.');
  const value = c.req.header(AuthHeader.MVAUTHSI) ?? NO_COOKIE;
  // Cookie-less apps share this value. Signing it in would put them all into one customer's
  // session.
  if (value === NO_COOKIE) throw invalid('Ask for a session first: POST /cookie.');
  const visitor = findAccount(state, c);
  // If the session already belongs to a signed-in customer, nothing moves to the new one.
  if (visitor && !visitor.user.authenticated) {
    // The visitor's cart replaces the customer's, but hearts are merged: 1, 2 and 2, 3 become 1,
    // 2, 3.
    account.cart = visitor.cart ?? account.cart;
    account.favourites = [...new Set([...(account.favourites ?? []), ...(visitor.favourites ?? [])])];
    // Cleared after copying, so that the cart has one owner.
    visitor.cart = visitor.favourites = undefined;
  }
  state.sessions.set(value, account.user.id);
  return c.json(asUser(c, account));
}
