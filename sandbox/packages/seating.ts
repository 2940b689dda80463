/*
 * Keeps the evenings of a package booking and the seats held for them in step. Customers pick
 * evenings, then pick seats or have them found, and a change in the party or the evening gives
 * seats back. New seats are obtained through `takeSeats`, and seats are released through
 * `keepSeats`; both tell `holdSeats` which seats the account holds for a date and then update the
 * evening. A shortage of seats is noted on the evening instead of failing the request, so the
 * other evenings stay usable.
 */
import { PartnerStatus } from '../../src/app/core/records/enums.ts';
import type {
  PackageItemId,
  PerformanceId,
  SeatId,
  SeatReservation,
} from '../../src/app/core/records/index.ts';
import { ReservationErrorCode } from '../../src/app/core/records/refusals.ts';
import { isLeftToUs } from '../booking/reservation-prices.ts';
import { bestSeats, freeSeats, holdSeats, seatsOf } from '../booking/seats.ts';
import { findDate } from '../catalogue/events.ts';
import { datesOf } from '../season/packages.ts';
import type { ShowDate } from '../season/production.ts';
import { ticketCategories } from '../season/records/prices.ts';
import { Fault, invalid, notFound } from '../server/errors.ts';
import type { PackageEvening, PackageSale } from './bookings.ts';
import { isSeated, ticketingOf } from './status.ts';

export type WantedSeat = Pick<SeatReservation, 'externalId' | 'ticketCategoryId'>;

/** How the answer tells what has gone wrong with the seats of one evening. */
const problems: Record<string, ReservationErrorCode> = {
  SEATNOTAVAILABLE: ReservationErrorCode.SEATS_NOT_AVAILABLE,
  NOTENOUGHSEATS: ReservationErrorCode.NOTENOUGHSEATS,
};

/** Those who stay keep their seats, unless it is the box office that seats the whole party side by side. */
export function changePersons(sale: PackageSale, persons: PackageSale['booking']['persons']): void {
  const { offer, booking } = sale;
  // Has to be worked out before the new list is stored, or both lengths would be equal.
  const isMoved = offer.useBestSeatReservation && persons.length !== booking.persons.length;
  booking.persons = persons;
  for (const evening of booking.evenings) {
    // Must come before the seats are given back, since it asks whether there were any. The
    // customer is told only if seats were really lost.
    if (isMoved && evening.seatIds.length) evening.seatsChanged = true;
    // When 4 people become 3, the first 3 seats stay; with seating by the box office all 4 go. A
    // growing party keeps what it has and lacks seats for the newcomers.
    keepSeats(sale, evening, isMoved ? 0 : persons.length);
    // `keepSeats` returns early when nothing has to go and then leaves an old problem in place, so
    // it is cleared here.
    evening.problem = undefined;
  }
}

/** Another evening begins without seats. To choose the same again is to try again. */
export function chooseEvening(sale: PackageSale, itemId: PackageItemId, performanceId: PerformanceId): void {
  const { state, offer, booking } = sale;
  const item = offer.items.find(({ id }) => id === itemId);
  if (!item) throw notFound(`The package ${offer.id} has no place ${itemId}.`);
  if (!datesOf(state.season, item).some(({ id }) => id === performanceId)) {
    throw notFound(`The performance ${performanceId} isn’t offered here.`);
  }
  // Searches all places, because a performance may be part of the package only once.
  const chosen = booking.evenings.find((evening) => evening.performanceId === performanceId);
  // The same choice at the same place clears the problem and keeps the seats.
  if (chosen?.itemId === itemId) {
    chosen.problem = undefined;
    return;
  }
  if (chosen) throw new Fault(400, 'INVALIDITEM', 'This performance is part of the package already.');
  // Comes after all the checks, so a refused choice doesn't cost the customer the old evening and
  // its seats.
  dropEvening(sale, itemId);
  booking.evenings.push({ itemId, performanceId, seatIds: [] });
  // Evenings are kept in the order of their places, whatever order they were chosen in.
  booking.evenings.sort((a, b) => a.itemId - b.itemId);
}

export function dropEvening(sale: PackageSale, itemId: PackageItemId): void {
  const { booking } = sale;
  const dropped = booking.evenings.find((evening) => evening.itemId === itemId);
  if (!dropped) return;
  // The seats must be given back while the evening still names its performance; after that it can
  // be removed.
  keepSeats(sale, dropped, 0);
  booking.evenings = booking.evenings.filter((evening) => evening !== dropped);
}

/** Takes these seats from the seat plan, or lets the box office find some in the wanted categories. */
export function chooseSeats(sale: PackageSale, itemId: PackageItemId, wanted: WantedSeat[]): void {
  const { state, account, booking } = sale;
  const evening = booking.evenings.find((each) => each.itemId === itemId);
  if (!evening) throw notFound(`There is no evening at the place ${itemId} yet.`);
  const date = findDate(state, evening.performanceId);
  const seatIds = wanted.map(({ externalId }) => externalId);
  // Applies to both ways of choosing, so requests for seats in a category need different ids as
  // well.
  if (new Set(seatIds).size < seatIds.length) throw invalid('Each seat can be reserved once.');
  const categoryIds = wanted.map(({ ticketCategoryId }) => ticketCategoryId);
  // One such entry is enough to have the whole party seated by category; seats named next to it
  // are then not used as such.
  if (wanted.some(isLeftToUs)) {
    checkAll(categoryIds, ticketCategories(date.production.venue, 'de'));
    const viewer = { language: 'de', account } as const;
    takeSeats(sale, evening, date, () => bestSeats(state, date, viewer, categoryIds).map(({ id }) => id));
  } else {
    // Unknown seats are refused outside `takeSeats`, so they fail the request instead of becoming
    // a problem of the evening. An empty list passes and gives up all seats.
    checkAll(seatIds, seatsOf(state, date, { language: 'de' }));
    takeSeats(sale, evening, date, () => seatIds);
  }
  evening.seatsChanged = false;
}

function checkAll<Id>(wanted: Id[], known: { id: Id }[]): void {
  // Compared with undefined below because an id of 0 would count as false.
  const foreign = wanted.find((id) => !known.some((each) => each.id === id));
  if (foreign !== undefined) throw notFound(`There is no seat or category ${String(foreign)}.`);
}

/** Seats those who have no seat yet where that is up to the box office, and asks organisers about the others again. */
export function generateSeats(sale: PackageSale): void {
  const { state, offer, booking } = sale;
  for (const evening of booking.evenings) {
    const date = findDate(state, evening.performanceId);
    if (isSeated(sale, evening)) {
      // An evening confirmed once stays so and isn't asked about again. Here anything but an error
      // confirms it, whereas `takeSeats` needs a clear OK.
      evening.isConfirmed ||= ticketingOf(date) !== PartnerStatus.ERROR;
    } else if (offer.useBestSeatReservation && booking.persons.length) {
      takeSeats(sale, evening, date, () => seatsForAll(sale, date));
    }
  }
}

/** Finds seats in the best category that has room for everybody. */
function seatsForAll({ state, account, booking: { persons } }: PackageSale, date: ShowDate): SeatId[] {
  const viewer = { language: 'de', account } as const;
  // Special seats are left out of the count, so they can't make a category look roomier than it is
  // for this party.
  const free = freeSeats(state, date, viewer).filter(({ specialSeatType }) => !specialSeatType);
  const categories = ticketCategories(date.production.venue, 'de').map(({ id }) => id);
  // The categories are tried in the order of the list. For 3 people, with 2 free seats in the
  // first and 5 in the second, all go to the second. If none has room, the first is requested and
  // `bestSeats` decides what happens.
  const roomy = categories.find(
    (id) => free.filter(({ ticketCategoryId }) => ticketCategoryId === id).length >= persons.length,
  );
  return bestSeats(
    state,
    date,
    viewer,
    persons.map(() => roomy ?? categories[0]),
  ).map(({ id }) => id);
}

/**
 * Runs the search inside the `try`, which is why it is passed as a function: a shortage found
 * while searching is treated like one found while holding.
 */
function takeSeats(sale: PackageSale, evening: PackageEvening, date: ShowDate, find: () => SeatId[]): void {
  try {
    const seatIds = find();
    holdSeats(sale.state, date, sale.account, seatIds);
    // Written only after the seats are held, so the evening doesn't list seats the account failed
    // to get.
    Object.assign(evening, {
      seatIds,
      isConfirmed: ticketingOf(date) === PartnerStatus.OK,
      problem: undefined,
    });
  } catch (error) {
    const problem = error instanceof Fault ? problems[error.label] : undefined;
    // Only the shortages listed in `problems` are absorbed; other errors go on to the caller.
    if (!problem) throw error;
    // The earlier seats are given up as well. The problem is set afterwards because `keepSeats`
    // clears it.
    keepSeats(sale, evening, 0);
    evening.problem = problem;
  }
}

/** Gives back all but the first ones. */
function keepSeats({ state, account }: PackageSale, evening: PackageEvening, count: number): void {
  // `holdSeats` is given the seats that remain, not those that go. A count of 0 leaves none, and
  // one above the number of seats changes nothing.
  const seatIds = evening.seatIds.slice(0, count);
  if (seatIds.length === evening.seatIds.length) return;
  holdSeats(state, findDate(state, evening.performanceId), account, seatIds);
  Object.assign(evening, { seatIds, problem: undefined });
}
