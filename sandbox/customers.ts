/*
 * Lets callers read and change what an account holds about its owner, writing straight to the
 * account object that the state hands out. The profile routes get it from customerOf, while the
 * privacy check and the region use findAccount and deal with a missing account themselves. A
 * profile update is first built as a copy by readProfile and put in place only after the checks.
 */
import { Hono } from 'hono';
import { Salutation } from '../src/app/core/records/enums.ts';
import type { PrivacySettings, User } from '../src/app/core/records/index.ts';
import { Fault, notFound, notSignedIn } from './errors.ts';
import type { Fields } from './input.ts';
import { email, flag, oneOf, optional, readBody, readQuery, record, text, wholeNumber } from './input.ts';
import { hashPassword } from './passwords.ts';
import { regions } from './season/regions.ts';
import type { State } from './state.ts';
import { customerOf, findAccount, findByEmail, newVisitor } from './state.ts';

/** What people keep about themselves: profile, settings, region, favourite artists. */
export function customerCalls(state: State): Hono {
  return new Hono()
    .get('/customer/profile', (c) => c.json(customerOf(state, c).user))
    .put('/customer/profile', async (c) => {
      const account = customerOf(state, c);
      const body = await readBody(c);
      const user = readProfile(body, account.user);
      // Read before anything is assigned, so that a bad value in the body leaves the account as it
      // was.
      const password = optional(text, body, 'password');
      const owner = findByEmail(state, user.email);
      // Compared by identity: customers who send their own address again are not in conflict with
      // themselves.
      if (owner && owner !== account) {
        throw new Fault(400, 'EMAIL_IN_USE', 'Somebody else uses this e-mail address.');
      }
      account.user = user;
      // A missing or empty password keeps the old one.
      if (password) account.password = hashPassword(password);
      return c.json(account.user);
    })
    .delete('/customer/profile', (c) => {
      const account = customerOf(state, c);
      // Nothing is left but the id, which nobody gets again, and sessions that are a visitor's from now on.
      account.password = undefined;
      account.user = { ...newVisitor().user, id: account.user.id };
      return c.body(null, 204);
    })
    .post('/customer/sync', (c) => {
      customerOf(state, c);
      return c.body(null, 204);
    })
    .get('/customer/artists', (c) => {
      customerOf(state, c);
      const names: string[] = [];
      return c.json(names);
    })
    .get('/user/checkprivacysettings', (c) => {
      const account = findAccount(state, c);
      if (!account) throw notSignedIn();
      return c.json(account.user.privacySettings);
    })
    .put('/user/region', (c) => {
      const regionId = wholeNumber(readQuery(c), 'regionId');
      if (!regions.some(({ id }) => id === regionId)) throw notFound(`There is no region ${regionId}.`);
      const account = findAccount(state, c);
      // Without an account there is nothing to store, and the answer is 204 all the same.
      if (account) account.user.regionId = regionId;
      return c.body(null, 204);
    });
}

/** The fields that customers change themselves. The app often sends its whole record; the rest of it is ignored. */
function readProfile(body: Fields, user: User): User {
  // A shallow copy: the nested privacy settings need one of their own below, or the loop would
  // write into the account before the e-mail address is checked.
  const changed = { ...user };
  for (const name of ['firstname', 'lastname', 'phone', 'locale'] as const) {
    changed[name] = optional(text, body, name) ?? user[name];
  }
  changed.email = optional(email, body, 'email') ?? user.email;
  changed.salutation = optional(oneOf(Salutation), body, 'salutation') ?? user.salutation;

  const settings = optional(record, body, 'privacySettings') ?? {};
  changed.privacySettings = { ...user.privacySettings };
  // Goes by the settings the user already has, so other names in the body are ignored.
  for (const name of Object.keys(changed.privacySettings) as (keyof PrivacySettings)[]) {
    changed.privacySettings[name] = optional(flag, settings, name) ?? user.privacySettings?.[name];
  }
  return changed;
}
