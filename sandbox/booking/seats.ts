import { SeatStatus } from '../../src/app/core/records/enums.ts';
import type { QuotaId, Seat, SeatId, TicketCategoryId, UserId } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { activeMemberships } from '../account/accounts.ts';
import { advanceSalesOf } from '../season/halls/advance-sales.ts';
import { layoutOf } from '../season/halls/layout.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { quotasOf } from '../season/on-offer.ts';
import { regularPrices } from '../season/price-lists.ts';
import type { ShowDate } from '../season/production.ts';
import { ticketCategories } from '../season/records/prices.ts';
import { Fault } from '../server/errors.ts';
import type { State } from '../server/state.ts';

/** Who has seats of a date, beyond those that were gone when the sandbox started. "sold" outlives its buyer's cart. */
export type SeatHolders = Map<SeatId, { userId: UserId; sold: boolean }>;

interface Viewer {
  language: Language;
  account?: Account;
  quotaId?: QuotaId;
}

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
    runs.flat().map(({ id, sectorId, sector, row, number, category, point }): Seat => ({
      id,
      trueExternalId: id,
      sectorId,
      sectorName: inLanguage(sector.name, language),
      seatNumber: String(number),
      row: venue.freeSeating ? '-' : row,
      rowTicketLabelType: sector.rowTicketLabelType ?? 'ROW',
      ticketCategoryId: categories[category].id,
      ticketCategoryName: categories[category].name,
      priceGroupId: quotaId ?? regularPrices.id,
      status: statusOf(id),
      specialSeatType: sector.special?.[`${row}/${number}`],
      color: categories[category].color,
      posX: Math.round(point[0] * 10) / 10,
      posY: Math.round(point[1] * 10) / 10,
      seatplanLevelExternalId: level.id,
    })),
  );
}

/**
 * Holds exactly these seats of the date for the account, and gives back the others that it held. Refuses all of them
 * with SEATNOTAVAILABLE when somebody else has one.
 */
export function holdSeats(state: State, date: ShowDate, account: Account, seatIds: SeatId[]): void {
  const memberships = activeMemberships(account);
  const open = [undefined, ...quotasOf(date).filter(({ membership }) => memberships.includes(membership.id))];
  const available = open.flatMap((quota) =>
    freeSeats(state, date, { language: 'de', account, quotaId: quota?.id }).map(({ id }) => id),
  );
  if (!seatIds.every((id) => available.includes(id))) {
    throw new Fault(400, 'SEATNOTAVAILABLE', 'Somebody else has one of these seats.');
  }
  const { id: userId } = account.user;
  const others = [...(state.seats.get(date.id) ?? [])].filter(
    ([, holder]) => holder.sold || holder.userId !== userId,
  );
  state.seats.set(
    date.id,
    new Map([...others, ...seatIds.map((id) => [id, { userId, sold: false }] as const)]),
  );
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

/** Those that the viewer can take, or has taken. */
const freeSeats = (state: State, date: ShowDate, viewer: Viewer) =>
  seatsOf(state, date, viewer).filter(
    ({ status }) => status === SeatStatus.FREE || status === SeatStatus.RESERVED,
  );

/** The longest rows of neighbours, the foremost first. */
function sideBySide(seats: Seat[], count: number): Seat[] {
  for (let size = count; size > 0; size--) {
    const start = seats.findIndex((_, index) => {
      const party = seats.slice(index, index + size);
      return (
        party.length === size && party.every((seat, place) => !place || areNeighbours(party[place - 1], seat))
      );
    });
    if (start >= 0) {
      const party = seats.splice(start, size);
      return [...party, ...sideBySide(seats, count - size)];
    }
  }
  return [];
}

const areNeighbours = (a: Seat, b: Seat) =>
  a.sectorId === b.sectorId && a.row === b.row && Math.hypot(a.posX - b.posX, a.posY - b.posY) < 30;
