/*
 * Judges how far a package booking has come, first for a single evening and then for the whole.
 * The booking's check runs the evening's check on its evenings and goes on only if each comes back
 * as RESERVED_EXTERNAL, so that code stands for success here although it belongs to an enum of
 * errors. No result is kept: the sale's state and the clock are read on each call, so the same
 * booking can get another answer later.
 */
import { PartnerStatus } from '../../src/app/core/records/enums.ts';
import { PackageReservationState } from '../../src/app/core/records/package.ts';
import { ReservationErrorCode } from '../../src/app/core/records/refusals.ts';
import { TicketAssignmentStatus } from '../../src/app/core/records/reservation.ts';
import { freeSeats } from '../booking/seats.ts';
import { findDate } from '../catalogue/events.ts';
import { partnerOf, partnerStatus } from '../season/partners.ts';
import type { ShowDate } from '../season/production.ts';
import { endOfSale } from '../season/records/performances.ts';
import type { PackageEvening, PackageSale } from './bookings.ts';
import { describePerson } from './persons.ts';

const { DEFAULT, NO_SEATS_SELECTED, PERFORMANCENOTBOOKABLE, RESERVED_EXTERNAL, RESERVED_MV } =
  ReservationErrorCode;

/** How well the organiser's own ticketing works. */
export const ticketingOf = ({ production }: ShowDate): PartnerStatus =>
  partnerStatus.get(partnerOf(production).id) ?? PartnerStatus.OK;

/** Everybody who comes has a seat. */
export const isSeated = ({ booking: { persons } }: PackageSale, { seatIds }: PackageEvening): boolean =>
  persons.length > 0 && seatIds.length === persons.length;

/**
 * The order of the checks decides which code wins. An evening that is off sale says so even when
 * its seats are chosen and confirmed, and a stored problem shows only while seats and persons
 * differ in number.
 */
export function statusOfEvening(sale: PackageSale, evening: PackageEvening): ReservationErrorCode {
  const { state, account, offer } = sale;
  const date = findDate(state, evening.performanceId);
  const isOnSale =
    endOfSale(date).toMillis() > Date.now() && freeSeats(state, date, { language: 'de', account }).length > 0;
  if (!isOnSale) return PERFORMANCENOTBOOKABLE;
  if (isSeated(sale, evening)) return evening.isConfirmed ? RESERVED_EXTERNAL : RESERVED_MV;
  return evening.problem ?? (offer.useBestSeatReservation ? DEFAULT : NO_SEATS_SELECTED);
}

export function statusOfBooking(sale: PackageSale): PackageReservationState {
  const { state, offer, booking } = sale;
  const { persons, evenings } = booking;
  // An empty entry in the list passes as a person without an address, yet still counts towards the
  // seats that an evening needs. An empty list does not pass.
  const isPersonMissing =
    !persons.length ||
    persons.some(
      (email) => email && describePerson(sale, email, 'de').status !== TicketAssignmentStatus.APPROVED,
    );
  const isEveningMissing = offer.items.some(
    ({ id, isOptional }) => !isOptional && !evenings.some(({ itemId }) => itemId === id),
  );
  if (
    isPersonMissing ||
    isEveningMissing ||
    evenings.some((evening) => statusOfEvening(sale, evening) !== RESERVED_EXTERNAL)
  ) {
    return PackageReservationState.INCOMPLETE;
  }
  // Days are compared as calendar dates in the zone of each start: 15:00 and 20:00 on one date
  // leave one entry in the set, while a start after midnight adds a second.
  const days = new Set(evenings.map(({ performanceId }) => findDate(state, performanceId).start.toISODate()));
  return offer.isForOneDay && days.size > 1
    ? PackageReservationState.INVALID_DUE_TO_RESTRICTION
    : PackageReservationState.BOOKABLE;
}
