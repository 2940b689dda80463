/*
 * Keeps accounts and sessions in memory and finds out who is asking. The session header leads
 * through `sessions` to a user id, and that through `accounts` to the account. Lookups hand out
 * the stored object itself, so a change to it is seen by every later request.
 */
import type { Context } from 'hono';
import { AuthHeader, Salutation, UserRole } from '../src/app/core/records/enums.ts';
import type { PrivacySettings, User, UserId } from '../src/app/core/records/index.ts';
import { notSignedIn } from './errors.ts';
import type { HashedPassword } from './passwords.ts';
import { hashPassword } from './passwords.ts';
import { regions } from './season/regions.ts';
import type { Season } from './season/season.ts';
import { planSeason } from './season/season.ts';

/** Everything that a restart forgets. */
export interface State {
  season: Season;
  /**
   * Each key equals the `user.id` of its account; `addAccount` sets both.
   */
  accounts: Map<UserId, Account>;
  /** Who is behind the session value that a request carries. */
  sessions: Map<string, UserId>;
}

/** A customer, or a visitor, who has no password. */
export interface Account {
  user: User;
  password?: HashedPassword;
}

export const demoLogin = { email: 'demo@lakmora.example', password: 'Lampenfieber1' };

export function createState(): State {
  const state: State = { season: planSeason(), accounts: new Map(), sessions: new Map() };
  addAccount(state, {
    password: hashPassword(demoLogin.password),
    user: {
      id: 0,
      authenticated: true,
      email: demoLogin.email,
      firstname: 'Ilva',
      lastname: 'Amselgrund',
      salutation: Salutation.MS,
      locale: 'de-AT',
      regionId: regions[0].id,
      roles: [{ type: UserRole.Registered }],
      emailAddressConfirmed: true,
      nameReadOnly: false,
      profilePicture: { src: '/images/portraits/9' },
      privacySettings: everythingAllowed(true),
    },
  });
  return state;
}

/** Gives the account its id. */
export function addAccount(state: State, account: Account): Account {
  // The first account gets 9001, the fourth 9004. This relies on accounts never being removed:
  // with 9001 to 9003 stored, deleting one would make the next id 9003 again and could overwrite
  // an account.
  account.user.id = 9001 + state.accounts.size;
  state.accounts.set(account.user.id, account);
  return account;
}

/**
 * Builds a new object on each call, because `addAccount` writes the real id over the 0.
 */
export const newVisitor = (): Account => ({
  user: {
    id: 0,
    authenticated: false,
    regionId: regions[0].id,
    roles: [{ type: UserRole.Anonymous }],
    privacySettings: everythingAllowed(false),
  },
});

/** The visitor or customer who asks; nobody when the session is unknown, as after a restart. */
export function findAccount(state: State, c: Context): Account | undefined {
  const userId = state.sessions.get(c.req.header(AuthHeader.MVAUTHSI) ?? '');
  return userId === undefined ? undefined : state.accounts.get(userId);
}

/**
 * Compares exactly, so the address must be in small letters, as the `email` reader returns it.
 * Visitors have no address: without the check for undefined, a search for nothing would find the
 * first of them.
 */
export const findByEmail = (state: State, email?: string): Account | undefined =>
  email === undefined ? undefined : [...state.accounts.values()].find(({ user }) => user.email === email);

/** The signed-in customer who asks. Visitors are turned away. */
export function customerOf(state: State, c: Context): Account {
  const account = findAccount(state, c);
  // An unknown session and a visitor are refused alike, since `?.` yields undefined when there is
  // no account.
  if (!account?.user.authenticated) throw notSignedIn();
  return account;
}

/**
 * One value for all settings: true for the demo customer, false for visitors. As a constant it
 * exists only once the module has loaded, so `createState` and `newVisitor` can't be called
 * earlier.
 */
const everythingAllowed = (allowed: boolean): PrivacySettings => ({
  allowTracking: allowed,
  sendNewsletter: allowed,
  marketingMessagesSettingMail: allowed,
  marketingMessagesSettingPush: allowed,
  serviceMessagesSettingMail: allowed,
  serviceMessagesSettingPush: allowed,
  operationalMessagesSettingPush: allowed,
});
