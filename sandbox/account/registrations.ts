/*
 * Tells how the owner of an address can sign in or register, and turns visitors into customers.
 * The app asks for the state of an address first and then picks one of the registration calls,
 * with or without a password. Both end in the same function, which creates the account, delivers a
 * welcome letter and signs the customer in. Those who came by link and have no password yet can
 * set one in a separate call.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import { Salutation } from '../../src/app/core/records/enums.ts';
import type { PrivacySettings, TokenState } from '../../src/app/core/records/index.ts';
import { TokenStates } from '../../src/app/core/records/user.ts';
import { deliver } from '../community/inbox.ts';
import { welcome } from '../season/letters.ts';
import { emailInUse, invalid } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { email, languageOf, oneOf, optional, readBody, readQuery, record, text } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { accountOf, addAccount, customerOf, findByEmail } from '../server/state.ts';
import { newCustomer } from './accounts.ts';
import { customerValuesForm, readCustomerValues } from './customer-values.ts';
import type { HashedPassword } from './passwords.ts';
import { readNewPassword } from './passwords.ts';
import { changeSettings } from './privacy.ts';
import { loginLinkToken, signIn } from './sessions.ts';

/** Customers with an address at this domain register without a password, so that this way can be tried as well. */
const withoutPassword = (address: string) => address.endsWith('@einfach.example');
/** Customers with an address at this domain are also asked for their phone number and postal address. */
const withMoreDetails = (address: string) => address.endsWith('@genau.example');

/** These messages come unless a customer objects; everything else needs a consent. */
export const aboutBookings: Partial<PrivacySettings> = {
  serviceMessagesSettingMail: true,
  serviceMessagesSettingPush: true,
  operationalMessagesSettingPush: true,
};

export function registrationCalls(state: State): Hono {
  return new Hono()
    .get('/user/checkusertype', (c) =>
      c.json<TokenState>({ ...userState(state, c), clientToken: loginLinkToken.clientToken }),
    )
    .get('/user/currentuserstate', (c) => c.json(userState(state, c)))
    .post('/register', async (c) => {
      const body = await readBody(c);
      // The password is read before anything else happens, so one that is too short is refused
      // before the address is looked at.
      return register(state, c, body, readNewPassword(body));
    })
    .post('/register/registersmooth', async (c) => register(state, c, await readBody(c)))
    .post('/register/registertokenuser', async (c) => {
      // Here somebody has to be signed in already. The account exists, and only its password is
      // set or replaced; names in the request are ignored.
      const account = customerOf(state, c);
      const body = await readBody(c);
      if (email(body, 'email') !== account.user.email) throw invalid('This is not your e-mail address.');
      account.password = readNewPassword(body);
      return c.body(null, 204);
    });
}

/** How the owner of an address signs in, or registers. */
function userState(state: State, c: Context): TokenState {
  const address = email(readQuery(c), 'email');
  const account = findByEmail(state, address);
  // A known address comes before the rules for domains. Somebody at einfach.example is a NEWUSER
  // before registering and a TOKENUSER afterwards.
  if (account) return { tokenState: account.password ? TokenStates.USEREXIST : TokenStates.TOKENUSER };
  if (withoutPassword(address)) return { tokenState: TokenStates.NEWUSER };
  return {
    tokenState: TokenStates.NEWUSER_PASSWORD,
    requiredCustomerValues: withMoreDetails(address) ? customerValuesForm(languageOf(c)) : undefined,
  };
}

/**
 * Without a password the account can only be entered by link, and userState then reports it as
 * TOKENUSER.
 */
function register(state: State, c: Context, body: Fields, password?: HashedPassword): Response {
  // Read before the sign-in below, as long as the session still belongs to the visitor whose
  // region and settings are taken over.
  const visitor = accountOf(state, c).user;
  const address = email(body, 'email');
  if (findByEmail(state, address)) throw emailInUse();
  // Later spreads win. For the settings, the visitor's come first, then those about bookings, then
  // what the request names. Where more details are asked for, an empty phone number and address
  // stand in front of the body: sent values replace them, and what wasn't sent is refused as
  // missing instead of being passed over.
  const user = newCustomer({
    email: address,
    firstname: text(body, 'firstname'),
    lastname: text(body, 'lastname'),
    salutation: optional(oneOf(Salutation), body, 'salutation'),
    locale: optional(text, body, 'locale'),
    regionId: visitor.regionId,
    emailAddressConfirmed: false,
    privacySettings: changeSettings(
      { ...visitor.privacySettings, ...aboutBookings },
      optional(record, body, 'privacySettings'),
    ),
    ...readCustomerValues(withMoreDetails(address) ? { phone: '', address: {}, ...body } : body),
  });
  // All input has been checked by now, so a refused registration leaves no account behind.
  const account = addAccount(state, { user, password });
  deliver(account, welcome);
  return signIn(state, c, account);
}
