import type {
  Contact,
  PerformanceId,
  PerformanceReservation,
  QuotaId,
  SeatReservation,
} from '../../src/app/core/records/index.ts';
import { SpecialSeatType } from '../../src/app/core/records/seatplan.ts';
import { MOST_TICKETS } from '../season/partners.ts';
import { Fault, invalid } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import {
  email,
  flag,
  listOf,
  numericId,
  oneOf,
  optional,
  record,
  text,
  wholeNumber,
} from '../server/input.ts';

/** A seat, and what its buyer has chosen for it. The sandbox knows everything else about it. */
export type Ticket = Pick<
  SeatReservation,
  | 'externalId'
  | 'ticketCategoryId'
  | 'priceRuleGroupId'
  | 'promotionId'
  | 'specialSeatType'
  | 'gapSeat'
  | 'contact'
  | 'refusedContact'
  | 'assignedUser'
>;

/** The tickets that somebody has chosen for a date. */
export interface Selection {
  quotaId?: QuotaId;
  tickets: Ticket[];
  refusedContact?: boolean;
}

/** A reservation as the back end sends it, and as the app sends it back. */
export type Reservation = PerformanceReservation<SeatReservation[]>;

export interface ReservationRequest {
  /** Given by an earlier answer. */
  id?: number;
  performanceId: PerformanceId;
  selection: Selection;
  uuid: string;
  /** The last answer without a complaint, which the app keeps. */
  previous?: Reservation;
}

export function readReservationRequest(body: Fields): ReservationRequest {
  const selected = record(body, 'selected');
  const tickets = readTickets(selected);
  if (new Set(tickets.map(({ externalId }) => externalId)).size < tickets.length) {
    throw invalid('Each seat can be reserved once.');
  }
  const tooMany = withoutGaps(tickets).slice(MOST_TICKETS);
  if (tooMany.length) {
    throw new Fault(400, 'TOO_MANY_TICKETS', `You can book up to ${MOST_TICKETS} tickets.`, {
      attachedObject: { TOO_MANY_TICKETS: tooMany.map(({ externalId }) => externalId) },
    });
  }
  const previous = optional(record, body, 'previous');
  if (previous) {
    numericId(previous, 'performanceId');
    readTickets(previous);
  }
  return {
    id: optional(wholeNumber, selected, 'id'),
    performanceId: String(numericId(selected, 'performanceId')),
    selection: {
      quotaId: optional(wholeNumber, selected, 'quotaId'),
      tickets,
      refusedContact: optional(flag, selected, 'refusedContact'),
    },
    uuid: text(body, 'uuid'),
    previous: previous as Reservation | undefined,
  };
}

/** Without the seats that only stay free beside the others. */
export const withoutGaps = <T extends { gapSeat?: boolean }>(seats: T[]): T[] =>
  seats.filter(({ gapSeat }) => !gapSeat);

const readTickets = (reservation: Fields): Ticket[] =>
  listOf(record)(reservation, 'seatReservations').map((seat) => {
    const assignedUser = optional(record, seat, 'assignedUser');
    return {
      externalId: text(seat, 'externalId'),
      ticketCategoryId: wholeNumber(seat, 'ticketCategoryId'),
      priceRuleGroupId: wholeNumber(seat, 'priceRuleGroupId'),
      promotionId: optional(wholeNumber, seat, 'promotionId'),
      specialSeatType: optional(oneOf(SpecialSeatType), seat, 'specialSeatType'),
      gapSeat: optional(flag, seat, 'gapSeat') ?? false,
      contact: optional<Contact>(record, seat, 'contact'),
      refusedContact: optional(flag, seat, 'refusedContact'),
      assignedUser: assignedUser && { userEmail: email(assignedUser, 'userEmail') },
    };
  });
