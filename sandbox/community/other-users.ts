/*
 * Answers what a customer may do with the owner of an e-mail address, and opens accounts for
 * people who have none. Both calls first require a signed-in customer and then search the shared
 * state by address. The lookup only reads, while registering adds an account, makes it a friend of
 * the customer and mails a login link.
 */
import { Hono } from 'hono';
import { FriendRelation, Salutation } from '../../src/app/core/records/enums.ts';
import type { OtherUserTypeInfo, User } from '../../src/app/core/records/index.ts';
import { TokenStates } from '../../src/app/core/records/user.ts';
import type { Account } from '../account/accounts.ts';
import { newCustomer, newVisitor } from '../account/accounts.ts';
import { aboutBookings } from '../account/registrations.ts';
import { loginLink } from '../account/sessions.ts';
import { emailInUse } from '../server/errors.ts';
import { email, oneOf, optional, readBody, readQuery, text } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { addAccount, customerOf, findByEmail } from '../server/state.ts';
import { introduce, mayBookFor, toPerson } from './friendship.ts';

/** The members of this choir have an account with another edition, and none here before they first sign in. */
const isKnownElsewhere = (address: string) => address.endsWith('@chor.example');

/** Customers name other people, by their e-mail address, to book tickets for them. */
export function otherUserCalls(state: State): Hono {
  return new Hono()
    .get('/user/checkotherusertype', (c) => {
      const customer = customerOf(state, c);
      const address = email(readQuery(c), 'email');
      const other = findByEmail(state, address);
      return c.json(other ? describe(customer, other) : describeStranger(address));
    })
    .post('/register/otheruser', async (c) => {
      const customer = customerOf(state, c);
      const body = await readBody(c);
      const address = email(body, 'email');
      // The second test is needed because choir members have no account in the state, so
      // findByEmail alone would let them be registered.
      if (findByEmail(state, address) || isKnownElsewhere(address)) throw emailInUse();
      const user = newCustomer({
        email: address,
        firstname: text(body, 'firstname'),
        lastname: text(body, 'lastname'),
        salutation: optional(oneOf(Salutation), body, 'salutation'),
        regionId: customer.user.regionId,
        emailAddressConfirmed: false,
        // Only messages about bookings, which need no consent. Nobody else can consent to the rest.
        privacySettings: { ...newVisitor().privacySettings, ...aboutBookings },
      });
      // The account is stored without a password, so a later lookup reports TOKENUSER. The
      // friendship starts as approved, so the customer can book at once without a permission
      // request.
      introduce(customer, addAccount(state, { user }), FriendRelation.Approved);
      state.sendMail({
        to: address,
        text: `${customer.user.firstname} has opened an account for you. Sign in here:`,
        link: loginLink(address),
      });
      return c.json<{ user: User }>({ user: toPerson(user) });
    });
}

/** Only friends learn each other's names. */
function describe(customer: Account, other: Account): OtherUserTypeInfo {
  // This one result sets the flag and also decides how much of the user is sent. Without
  // permission that is the id and the address, which the caller has supplied already.
  const hasPermission = mayBookFor(customer, other);
  const { id, email } = other.user;
  return {
    status: other.password ? TokenStates.USEREXIST : TokenStates.TOKENUSER,
    hasPermission,
    permissionRequestPossible: true,
    user: hasPermission ? toPerson(other.user) : { id, email },
  };
}

function describeStranger(address: string): OtherUserTypeInfo {
  // For a choir address this gives USEREXIST and no way to ask; any other address gives NEWUSER
  // and a request is possible. There is no user field, as no account was found.
  const isKnown = isKnownElsewhere(address);
  return {
    status: isKnown ? TokenStates.USEREXIST : TokenStates.NEWUSER,
    hasPermission: false,
    permissionRequestPossible: !isKnown,
  };
}
