import type { Context } from 'hono';
import { AuthHeader, PushSetting } from '../../src/app/core/records/enums.ts';
import type { Device, OrderId, PerformanceId, UserId } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { demoFriends, demoMembers } from '../account/members.ts';
import { bookInAdvance } from '../booking/earlier-orders.ts';
import type { Order } from '../booking/order-run.ts';
import type { SeatHolders } from '../booking/seats.ts';
import { introduce } from '../community/friendship.ts';
import { writeInAdvance } from '../community/inbox.ts';
import type { ShortLink } from '../community/short-links.ts';
import { inviteInAdvance } from '../community/short-links.ts';
import { enterInAdvance } from '../lottery/earlier-entries.ts';
import type { Season } from '../season/season.ts';
import { planSeason } from '../season/season.ts';
import type { SpecialCode } from '../season/special-codes.ts';
import { notSignedIn } from './errors.ts';
import type { SendMail } from './mail.ts';

/** Everything that a restart forgets. */
export interface State {
  season: Season;
  accounts: Map<UserId, Account>;
  /** Who is behind the session value that a request carries. */
  sessions: Map<string, UserId>;
  /** Installations of the app that have answered the question about push messages. */
  devices: Map<string, Device>;
  /** Seats that somebody has taken since the start. */
  seats: Map<PerformanceId, SeatHolders>;
  orders: Map<OrderId, Order>;
  /** What customers have bought for each other, by code. */
  vouchers: Map<string, SpecialCode>;
  /** The permission that each mail with a request is about, by the token of its link. */
  invitations: Map<string, number>;
  /** Links that lead into the app, by the last part of their address. */
  links: Map<string, ShortLink>;
  sendMail: SendMail;
  /** How far, in milliseconds, the ticket lotteries are ahead of the clock. */
  lotteriesAhead: number;
  /** When the sale of the latest package begins, in milliseconds. */
  packageSaleStart: number;
}

const MINUTE_MS = 60_000;

export function createState(sendMail: SendMail = () => undefined): State {
  const state: State = {
    season: planSeason(undefined, Number(process.env['SEASON_DATES']) || 0),
    accounts: new Map(),
    sessions: new Map(),
    devices: new Map(),
    seats: new Map(),
    orders: new Map(),
    vouchers: new Map(),
    invitations: new Map(),
    links: new Map(),
    sendMail,
    lotteriesAhead: 0,
    packageSaleStart: Date.now() + 30 * MINUTE_MS,
  };
  const [regular] = demoMembers().map((member) => addAccount(state, member));
  demoFriends().forEach(({ friend, status }) => introduce(regular, addAccount(state, friend), status));
  bookInAdvance(state, regular);
  enterInAdvance(state, regular);
  writeInAdvance(regular);
  inviteInAdvance(state, regular);
  return state;
}

/** Gives the account its id. */
export function addAccount(state: State, account: Account): Account {
  account.user.id = 9001 + state.accounts.size;
  state.accounts.set(account.user.id, account);
  return account;
}

/** The visitor or customer who asks. Undefined when the session is unknown, as after a restart. */
export function findAccount(state: State, c: Context): Account | undefined {
  const userId = state.sessions.get(c.req.header(AuthHeader.MVAUTHSI) ?? '');
  return userId === undefined ? undefined : state.accounts.get(userId);
}

/** Like `findAccount`, but refuses an unknown session. */
export function accountOf(state: State, c: Context): Account {
  const account = findAccount(state, c);
  if (!account) throw notSignedIn();
  return account;
}

/** The signed-in customer who asks. Visitors are turned away. */
export function customerOf(state: State, c: Context): Account {
  const account = accountOf(state, c);
  if (!account.user.authenticated) throw notSignedIn();
  return account;
}

export const findByEmail = (state: State, email?: string): Account | undefined =>
  email === undefined ? undefined : [...state.accounts.values()].find(({ user }) => user.email === email);

export const findDevice = (state: State, deviceId: string): Device =>
  state.devices.get(deviceId) ?? { deviceId, pushSetting: PushSetting.Unknown };
