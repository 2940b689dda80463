import { Hono } from 'hono';
import { Salutation } from '../../src/app/core/records/enums.ts';
import type { ContactForm, Image, User } from '../../src/app/core/records/index.ts';
import { partnerStatus } from '../season/partners.ts';
import { regions } from '../season/regions.ts';
import { emailInUse, invalid, notFound } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import {
  email,
  languageOf,
  oneOf,
  optional,
  readBody,
  readQuery,
  record,
  text,
  wholeNumber,
} from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf, findAccount, findByEmail } from '../server/state.ts';
import { newVisitor } from './accounts.ts';
import { asUser, customerValuesForm, readCustomerValues } from './customer-values.ts';
import { readNewPassword } from './passwords.ts';
import { changeSettings } from './privacy.ts';

/** What people keep about themselves: profile, picture, region. */
export function customerCalls(state: State): Hono {
  return new Hono()
    .get('/customer/profile', (c) => c.json(asUser(c, customerOf(state, c))))
    .put('/customer/profile', async (c) => {
      const account = customerOf(state, c);
      const body = await readBody(c);
      const user = readProfile(body, account.user);
      const owner = findByEmail(state, user.email);
      if (owner && owner !== account) throw emailInUse();
      // An empty password field leaves the password alone.
      if (optional(text, body, 'password')) account.password = readNewPassword(body);
      account.user = user;
      return c.json(asUser(c, account));
    })
    .delete('/customer/profile', (c) => {
      const { id } = customerOf(state, c).user;
      // Only the id is kept, so that it is never given again. The customer's sessions become a visitor's.
      state.accounts.set(id, { user: { ...newVisitor(), id } });
      return c.body(null, 204);
    })
    .put('/customer/profilepicture', async (c) => {
      const account = customerOf(state, c);
      const picture = Uint8Array.from(Buffer.from(text(await readBody(c), 'imageData'), 'base64'));
      if (!isPng(picture)) throw invalid('"imageData" must be a PNG in base64.');
      account.picture = picture;
      // Each picture has an address of its own, so that the former one is never shown in its place.
      const profilePicture: Image = { src: `/images/customers/${account.user.id}?since=${Date.now()}` };
      account.user.profilePicture = profilePicture;
      return c.json(profilePicture);
    })
    .get('/customer/profilepicture/delete', (c) => {
      const account = customerOf(state, c);
      account.picture = undefined;
      account.user.profilePicture = undefined;
      return c.body(null, 204);
    })
    .get('/customer/confirmemail/sendlink', (c) => {
      // The sandbox sends no mail and confirms the address at once. The app notices when it returns to the foreground.
      customerOf(state, c).user.emailAddressConfirmed = true;
      return c.body(null, 204);
    })
    .get('/customer/requiredinfo/:partnerId', (c) => {
      customerOf(state, c);
      const id = wholeNumber(c.req.param(), 'partnerId');
      if (!partnerStatus.has(id)) throw notFound(`There is no partner ${id}.`);
      return c.json<ContactForm>({ ...customerValuesForm(languageOf(c)), perTicket: false, optional: false });
    })
    .post('/customer/sync', (c) => {
      customerOf(state, c);
      return c.body(null, 204);
    })
    .put('/user/region', (c) => {
      const regionId = wholeNumber(readQuery(c), 'regionId');
      if (!regions.some(({ id }) => id === regionId)) throw notFound(`There is no region ${regionId}.`);
      const account = findAccount(state, c);
      if (account) account.user.regionId = regionId;
      return c.body(null, 204);
    });
}

/** The fields that customers change themselves. The app often sends its whole record; the rest of it is ignored. */
function readProfile(body: Fields, user: User): User {
  const address = optional(email, body, 'email') ?? user.email;
  return {
    ...user,
    firstname: optional(text, body, 'firstname') ?? user.firstname,
    lastname: optional(text, body, 'lastname') ?? user.lastname,
    locale: optional(text, body, 'locale') ?? user.locale,
    salutation: optional(oneOf(Salutation), body, 'salutation') ?? user.salutation,
    email: address,
    emailAddressConfirmed: user.emailAddressConfirmed && address === user.email,
    privacySettings: changeSettings(user.privacySettings, optional(record, body, 'privacySettings')),
    ...readCustomerValues(body),
  };
}

const isPng = (bytes: Uint8Array) => Buffer.from(bytes.subarray(0, 4)).toString('latin1') === '\x89PNG';
