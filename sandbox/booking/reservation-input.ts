import { SpecialSeatType } from '../../src/app/core/records/enums.ts';
import type {
  Contact,
  PerformanceId,
  PerformanceReservation,
  QuotaId,
  SeatReservation,
} from '../../src/app/core/records/index.ts';
import { invalid } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { email, flag, listOf, oneOf, optional, record, text, wholeNumber } from '../server/input.ts';

/** A seat, and what its buyer has chosen for it. Everything else about it is known here. */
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

export interface Order {
  quotaId?: QuotaId;
  tickets: Ticket[];
  refusedContact?: boolean;
}

export interface OrderRequest {
  performanceId: PerformanceId;
  order: Order;
  uuid: string;
  /** The last answer without a complaint, as the app keeps it. */
  previous?: PerformanceReservation<SeatReservation[]>;
}

export function readOrderRequest(body: Fields): OrderRequest {
  const selected = record(body, 'selected');
  const tickets = readTickets(selected);
  if (new Set(tickets.map(({ externalId }) => externalId)).size < tickets.length) {
    throw invalid('Each seat can be reserved once.');
  }
  const previous = optional(record, body, 'previous');
  if (previous) readTickets(previous);
  return {
    performanceId: text(selected, 'performanceId'),
    order: {
      quotaId: optional(wholeNumber, selected, 'quotaId'),
      tickets,
      refusedContact: optional(flag, selected, 'refusedContact'),
    },
    uuid: text(body, 'uuid'),
    previous: previous as OrderRequest['previous'],
  };
}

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
