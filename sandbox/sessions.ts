/*
 * Gives an app its session, signs it in and signs it out. A session is an entry in
 * `state.sessions` that leads from a header value to an account's id: `/cookie` creates it for a
 * new visitor, `/login` points the same value at a customer, and `/logout` deletes it. An app that
 * still sends the default value has to call `/cookie` before `/login`.
 */
import { randomBytes } from 'node:crypto';
import { Hono } from 'hono';
import { AuthHeader, ImageType } from '../src/app/core/records/enums.ts';
import type { CookieSession, SessionConfig } from '../src/app/core/records/index.ts';
import { deviceRecord } from './devices.ts';
import { Fault, invalid } from './errors.ts';
import { posterFormats } from './images/posters.ts';
import { email, readBody, record, text } from './input.ts';
import { isPassword } from './passwords.ts';
import { regions } from './season/regions.ts';
import type { State } from './state.ts';
import { addAccount, findAccount, findByEmail, newVisitor } from './state.ts';

/** Sent by an app that has no cookies yet, so it stands for nobody in particular. */
const NO_COOKIE = btoa('default');

const config: SessionConfig = {
  availableRegions: regions,
  queueItConfig: { enabled: false, customerId: '', waitingRoomId: '', validityInMinutes: 0 },
  verifiedEmailRequired: false,
  referralActive: false,
  showAppInbox: false,
  availableImageDimensionTypes: [
    { imageType: ImageType.Full, ...posterFormats.card },
    { imageType: ImageType.Srce, ...posterFormats.large },
  ],
};

export function sessionCalls(state: State): Hono {
  return new Hono()
    .post('/cookie', async (c) => {
      const body = await readBody(c);
      // These fields are only checked. All checks come before the visitor is created, so a refused
      // request leaves no account behind.
      record(body, 'cookies');
      text(body, 'salesChannel');
      text(body, 'timeZoneId');
      const deviceId = text(record(body, 'contextInfos'), 'device_uuid');

      let value = c.req.header(AuthHeader.MVAUTHSI) ?? NO_COOKIE;
      let account = findAccount(state, c);
      // A known session keeps its value and account. The default value never gets an entry, so it
      // ends up here, like a value that a restart has forgotten.
      if (!account) {
        value = randomBytes(24).toString('base64url');
        account = addAccount(state, newVisitor());
        state.sessions.set(value, account.user.id);
      }
      const session: CookieSession = {
        cookies: { MARVAL_COOKIE: value, SECURITY_REMEMBER_ME_COOKIE: value },
        user: account.user,
        device: deviceRecord(deviceId),
        config,
      };
      return c.json(session);
    })
    .post('/login', async (c) => {
      const body = await readBody(c);
      const address = email(body, 'email');
      const password = text(body, 'password');
      const value = c.req.header(AuthHeader.MVAUTHSI) ?? NO_COOKIE;
      // Otherwise all apps that send the default value would share one signed-in account.
      if (value === NO_COOKIE) throw invalid('Ask for a session first: POST /cookie.');

      const account = findByEmail(state, address);
      // Both cases get the same answer, which doesn't reveal whether the address is known.
      if (!isPassword(password, account?.password) || !account) {
        throw new Fault(401, 'UNAUTHORIZED', 'Unknown e-mail address or wrong password.');
      }
      // The value stays the same and only its account changes. The visitor's account remains in
      // `accounts`.
      state.sessions.set(value, account.user.id);
      return c.json(account.user);
    })
    .get('/logout', (c) => {
      state.sessions.delete(c.req.header(AuthHeader.MVAUTHSI) ?? '');
      return c.body(null, 204);
    });
}
