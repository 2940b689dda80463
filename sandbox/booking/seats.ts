/* eslint-disable @typescript-eslint/no-unused-vars -- Only an outline yet. */
import type { QuotaId, Seat, SeatId, UserId } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import type { Language } from '../season/language.ts';
import type { ShowDate } from '../season/production.ts';
import type { State } from '../server/state.ts';

/** Who has seats of a date, beyond those that were gone when the sandbox started. "sold" outlives its buyer's cart. */
export type SeatHolders = Map<SeatId, { userId: UserId; sold: boolean }>;

interface Viewer {
  language: Language;
  account?: Account;
  quotaId?: QuotaId;
}

/** Follows. All seats of a date. Those that the account holds are RESERVED, those outside the quota BLOCKED. */
export function seatsOf(_state: State, _date: ShowDate, _viewer: Viewer): Seat[] {
  return [];
}

/**
 * Follows. Holds exactly these seats of the date for the account, and gives back the others that it held. Refuses all of
 * them with SEATNOTAVAILABLE when somebody else has one.
 */
export function holdSeats(_state: State, _date: ShowDate, _account: Account, _seatIds: SeatId[]): void {
  // Follows.
}

/** Follows. The best free seat of each category in turn; NOTENOUGHSEATS when a category has too few. */
export function bestSeats(_state: State, _date: ShowDate, _viewer: Viewer, _categoryIds: number[]): Seat[] {
  return [];
}
