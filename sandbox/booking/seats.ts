import type { Context } from 'hono';
import type { SeatState } from '../../src/app/core/records/enums.ts';
import type {
  Performance,
  QuotaId,
  Seat,
  SeatId,
  TicketCategoryId,
  UserId,
} from '../../src/app/core/records/index.ts';
import { SeatStatus } from '../../src/app/core/records/seatplan.ts';
import type { Account } from '../account/accounts.ts';
import { activeMemberships } from '../account/accounts.ts';
import { loseSeats } from '../packages/bookings.ts';
import { advanceSalesOf, fullness, mostOf } from '../season/halls/advance-sales.ts';
import { SEAT_WIDTH } from '../season/halls/bow.ts';
import { seatNotes } from '../season/halls/hall.ts';
import { layoutOf } from '../season/halls/layout.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { quotasOf } from '../season/on-offer.ts';
import { regularPrices } from '../season/price-lists.ts';
import type { ShowDate } from '../season/production.ts';
import { FRONT_ROW } from '../season/promotions.ts';
import { ticketCategories } from '../season/records/prices.ts';
import { Fault, notFound } from '../server/errors.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { findAccount } from '../server/state.ts';

export interface SeatHolder {
  userId: UserId;
  /** A sold seat stays taken when its buyer chooses other seats, while a held one becomes free. */
  sold: boolean;
}

/** Who has seats of a date, beyond those that were gone when the sandbox started. */
export type SeatHolders = Map<SeatId, SeatHolder>;

export interface Viewer {
  language: Language;
  account?: Account;
  quotaId?: QuotaId;
}

export const viewerOf = (state: State, c: Context): Viewer => ({
  language: languageOf(c),
  account: findAccount(state, c),
});

/** All seats of a date. Those that the account holds are RESERVED, those outside the quota BLOCKED. */
export function seatsOf(state: State, date: ShowDate, { language, account, quotaId }: Viewer): Seat[] {
  const { venue } = date.production;
  const categories = ticketCategories(venue, language);
  const { gone, quotas } = advanceSalesOf(date);
  const holders = state.seats.get(date.id);
  const statusOf = (id: SeatId): SeatStatus => {
    if (quotas.get(id) !== quotaId) return SeatStatus.BLOCKED;
    const holder = holders?.get(id);
    if (holder && !holder.sold && holder.userId === account?.user.id) return SeatStatus.RESERVED;
    return holder || gone.has(id) ? SeatStatus.OCCUPIED : SeatStatus.FREE;
  };
  return layoutOf(venue.hall).flatMap(({ level, runs }) =>
    runs
      .flat()
      .map(({ id, sectorId, sector, row, number, category, special, point: [posX, posY] }): Seat => ({
        id,
        trueExternalId: id,
        sectorId,
        sectorName: inLanguage(sector.name, language),
        seatNumber: String(number),
        row: venue.freeSeating ? '-' : row,
        rowTicketLabelType: sector.rowTicketLabelType ?? 'ROW',
        comment: special && inLanguage(seatNotes[special], language),
        ticketCategoryId: categories[category].id,
        ticketCategoryName: categories[category].name,
        priceGroupId: quotaId ?? regularPrices.id,
        status: statusOf(id),
        specialSeatType: special,
        color: categories[category].color,
        posX,
        posY,
        seatAllocationIds: sectorId === 1 && row === '1' ? [FRONT_ROW] : [],
        seatplanLevelExternalId: level.id,
      })),
  );
}

/**
 * Holds exactly these seats of the date for the account, and gives back the others that it held, by themselves or in a
 * package. Refuses all of them with SEATNOTAVAILABLE when one belongs to somebody else, or not to the quota.
 */
export function holdSeats(
  state: State,
  date: ShowDate,
  account: Account,
  seatIds: SeatId[],
  quotaId?: QuotaId,
): void {
  checkQuota(date, account, quotaId);
  const free = new Set(freeSeats(state, date, { language: 'de', account, quotaId }).map(({ id }) => id));
  const taken = seatIds.filter((id) => !free.has(id));
  if (taken.length) {
    const message = 'Somebody else has one of these seats.';
    throw new Fault(400, 'SEATNOTAVAILABLE', message, { attachedObject: { SEATNOTAVAILABLE: taken } });
  }
  const { id: userId } = account.user;
  const holders = state.seats.get(date.id) ?? (new Map() as SeatHolders);
  for (const [id, holder] of holders) {
    if (holder.userId === userId && !holder.sold) holders.delete(id);
  }
  account.reservations?.delete(date.id);
  for (const { evenings } of account.packageBookings?.values() ?? []) {
    evenings.filter(({ performanceId }) => performanceId === date.id).forEach(loseSeats);
  }
  for (const id of seatIds) holders.set(id, { userId, sold: false });
  state.seats.set(date.id, holders);
}

/**
 * The best free seats of these categories, in the same order and side by side where possible. NOTENOUGHSEATS when a
 * category has too few.
 */
export function bestSeats(
  state: State,
  date: ShowDate,
  viewer: Viewer,
  categoryIds: TicketCategoryId[],
): Seat[] {
  const free = freeSeats(state, date, viewer).filter(({ specialSeatType }) => !specialSeatType);
  const found = new Map(
    [...new Set(categoryIds)].map((category) => {
      const suitable = free.filter(({ ticketCategoryId }) => ticketCategoryId === category);
      const count = categoryIds.filter((id) => id === category).length;
      if (suitable.length < count) throw new Fault(400, 'NOTENOUGHSEATS', 'There are not enough seats left.');
      return [category, sideBySide(suitable, count)];
    }),
  );
  return categoryIds.flatMap((category) => found.get(category)?.shift() ?? []);
}

/** Refuses a quota that the date doesn't have, or the account may not book from. */
export function checkQuota(date: ShowDate, account?: Account, quotaId?: QuotaId): void {
  if (!quotaId) return;
  const quota = quotasOf(date).find(({ id }) => id === quotaId);
  if (!quota) throw notFound(`The performance ${date.id} has no quota ${quotaId}.`);
  if (!activeMemberships(account).includes(quota.membership.id)) {
    throw new Fault(403, 'ACCESS_DENIED', 'These seats are kept for members.');
  }
}

/** How many of these seats are left to the one whom they are shown to. */
export function seatStateOf(seats: Seat[]): SeatState {
  const open = seats.filter(({ status }) => status !== SeatStatus.BLOCKED);
  return fullness(open.filter(isFree).length, open.length);
}

/** What lists say of a date, counted anew. */
export function seatStatesOf(state: State, date: ShowDate, account?: Account) {
  const stateIn = (quotaId?: QuotaId) =>
    seatStateOf(seatsOf(state, date, { language: 'de', account, quotaId }));
  const nonQuotaSeatState = stateIn();
  const quotaSeatStates = quotasOf(date).map(({ id }) => ({ quotaId: id, seatState: stateIn(id) }));
  return {
    seatState: mostOf([nonQuotaSeatState, ...quotaSeatStates.map(({ seatState }) => seatState)]),
    nonQuotaSeatState,
    quotaSeatStates,
  } satisfies Partial<Performance>;
}

const isFree = ({ status }: Seat) => status === SeatStatus.FREE || status === SeatStatus.RESERVED;

export const freeSeats = (state: State, date: ShowDate, viewer: Viewer) =>
  seatsOf(state, date, viewer).filter(isFree);

/** As many neighbours as possible, the foremost first. */
function sideBySide(seats: Seat[], count: number): Seat[] {
  for (let size = count; size > 0; size--) {
    const start = seats.findIndex((_, index) => isParty(seats.slice(index, index + size), size));
    if (start >= 0) return [...seats.splice(start, size), ...sideBySide(seats, count - size)];
  }
  return [];
}

const isParty = (seats: Seat[], size: number) =>
  seats.length === size &&
  seats.every((seat, index) => {
    const { sectorId, row, posX, posY } = seats[index - 1] ?? seat;
    return (
      seat.sectorId === sectorId &&
      seat.row === row &&
      Math.hypot(seat.posX - posX, seat.posY - posY) < 1.5 * SEAT_WIDTH
    );
  });
