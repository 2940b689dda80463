/*
 * Turns what a customer has bought into bookings, and bookings into the order items that the app
 * shows. bookingsOf collects them from the account's other bookings and from sold orders,
 * currentOrPast picks and sorts them by date, and toOrderItem describes one with its event,
 * tickets and ways of delivery. Nothing is stored here: bookings are worked out anew on each call,
 * so their ids and ticket ids have to come out the same every time from the same order.
 */
import type { Context } from 'hono';
import { roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type {
  OrderId,
  OrderItem,
  OrderItemId,
  SeatReservation,
  Ticket,
  TicketInfo,
} from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import { drawCode } from '../images/tickets.ts';
import type { Language, Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { partnerOf } from '../season/partners.ts';
import { priceLists } from '../season/price-lists.ts';
import type { ShowDate } from '../season/production.ts';
import type { Delivery } from '../season/venues.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import type { Order } from './order-run.ts';
import { ordersOf } from './order-run.ts';

/** A date for which a customer has tickets. */
export interface Booking {
  /**
   * The ticket ids and the partner's order id are built from this.
   */
  id: OrderItemId;
  /** By default the same as the booking's id. The evenings of a package have one order in common. */
  orderId?: OrderId;
  date: ShowDate;
  /**
   * A function, because the texts of a seat may depend on the reader's language.
   */
  seats: (language: Language) => BookedSeat[];
}

/**
 * The extras are optional; describeSeat takes a missing cancelled as false.
 */
export type BookedSeat = SeatReservation &
  Partial<Pick<Ticket, 'cancelled' | 'additionalSectionInfo' | 'ticketComment'>>;

/**
 * Orders that are not sold yet are left out, so a cart never shows up as tickets.
 */
export const bookingsOf = (state: State, account: Account): Booking[] => [
  ...(account.otherBookings ?? []),
  ...ordersOf(state, account)
    .filter(({ isSold }) => isSold)
    .flatMap((order) => bookingsIn(state, order)),
];

/** One booking for each evening of an order. An order without seats, such as one for a gift voucher, has none. */
function bookingsIn(state: State, { id: orderId, evenings, paymentInfo }: Order): Booking[] {
  const { eventInfo, reservation } = paymentInfo;
  // Items and evenings belong together by position. Order 7 with two evenings gives the bookings
  // 701 and 702; without evenings, its booking is 7 and the date comes from the selected
  // performance.
  return (reservation.reservationItems ?? []).map(({ seatReservations }, index) => ({
    id: evenings ? orderId * 100 + index + 1 : orderId,
    orderId,
    date: findDate(state, evenings?.[index] ?? eventInfo?.selectedPerformance?.id ?? ''),
    // The seats are those of the reservation, whatever language is asked for.
    seats: () => seatReservations,
  }));
}

/** The bookings for evenings to come, the next one first, or for past ones, the latest first. */
export function currentOrPast(bookings: Booking[], isPast: boolean): Booking[] {
  // Turns the comparison round for past evenings. An evening at 19:30 that lasts 150 minutes
  // counts as past from 22:00. The filter makes a new array, so sorting leaves the caller's list
  // alone.
  const direction = isPast ? -1 : 1;
  return bookings
    .filter(({ date }) => isOver(date) === isPast)
    .sort((a, b) => direction * (a.date.start.toMillis() - b.date.start.toMillis()));
}

/** Not before the end of the evening: somebody who comes late still needs the ticket. */
const isOver = ({ start, production }: ShowDate) =>
  start.plus({ minutes: production.work.minutes }).toMillis() < Date.now();

/** What the organiser's own ticketing calls an order, and one of its tickets. */
export const partnerOrderIdOf = ({ id, date }: Booking) => `${partnerOf(date.production).id}-${id}`;
/**
 * Counts from 1: the first ticket of booking 701 is 701-1. It rests on the seat's position, so the
 * order of the seats must not change.
 */
export const ticketIdOf = ({ id }: Booking, index: number) => `${id}-${index + 1}`;

/**
 * Returns a function so that language and event description are set up once for a whole list of
 * bookings.
 */
export function toOrderItem(state: State, c: Context, account: Account): (booking: Booking) => OrderItem {
  const describe = personalItems(state, c, { additional: true, details: true });
  const language = languageOf(c);
  return (booking) => {
    const { id, orderId = id, date } = booking;
    const { delivery, freeSeating = false, includesTransport } = date.production.venue;
    const seats = booking.seats(language);
    return {
      id,
      orderId,
      partnerOrderId: partnerOrderIdOf(booking),
      eventItem: describe(date),
      tickets: seats.map((seat, index) => {
        // The code is drawn from this id, so the same ticket keeps the same picture. btoa takes
        // only characters up to U+00FF, which the drawing has to respect.
        const ticketId = ticketIdOf(booking, index);
        return {
          ticketId,
          barcodeBase64: `data:image/svg+xml;base64,${btoa(drawCode(ticketId))}`,
          freeSeating,
          ticketInfos: includesTransport ? [transportInfo(language)] : [],
          ...describeSeat(seat, language),
        };
      }),
      ticketCount: seats.length,
      customerFirstName: account.user.firstname,
      customerLastName: account.user.lastname,
      customerExternalId: String(account.user.id),
      ...toDeliveryOptions(delivery, language),
    };
  };
}

function describeSeat(seat: BookedSeat, language: Language) {
  // Missing amounts count as 0. A price of 40 with a fee of 2.50 is shown as 42.50, or as 40 if
  // feeInclusive says that the fee is already in it.
  const { cancelled = false, executedPriceBrutto = 0, fee = 0, feeInclusive, assignedUser } = seat;
  // Undefined if no price list matches or the list has no reminder; a promotion's own text goes
  // before it.
  const reminder = priceLists.find(({ id }) => id === seat.priceRuleGroupId)?.reminder;
  // Checked with satisfies, which keeps the exact types: as a plain Partial<Ticket>, every field
  // would become optional where it is spread into the ticket.
  return {
    cancelled,
    // Where there are no rows, there is only one category.
    ticketCategory: seat.row ? seat.ticketCategoryName : undefined,
    sectionName: seat.sectorName,
    rowTicketLabelType: seat.rowTicketLabelType,
    row: seat.row,
    seat: seat.number,
    seatComment: seat.comment,
    additionalSectionInfo: seat.additionalSectionInfo,
    ticketComment: seat.ticketComment,
    reductionLabel: seat.promotionLabel ?? seat.priceRuleGroupLabel,
    reductionTicketInfo: seat.promotionSelectionInfoLabel ?? (reminder && inLanguage(reminder, language)),
    usedPriceGroup: seat.validPriceRuleGroups?.find(({ id }) => id === seat.priceRuleGroupId)?.groupName,
    ticketPrice: roundToCents(executedPriceBrutto + (feeInclusive ? 0 : fee)),
    currencySymbol: seat.currency,
    showPriceOnTicket: true,
    assignedTicket: !!assignedUser,
    assignedCustomerFirstName: assignedUser?.user?.firstname,
    assignedCustomerLastName: assignedUser?.user?.lastname,
  } satisfies Partial<Ticket>;
}

const transportInfo = (language: Language): TicketInfo => ({
  type: 'PUBLICTRANSPORTTICKET',
  info: inLanguage(
    {
      de: 'Gilt am Tag der Vorstellung in Bus und Straßenbahn, bis zur letzten Fahrt.',
      en: 'Valid on buses and trams on the day of the performance, until the last one runs.',
    },
    language,
  ),
});

/**
 * The default for the whole object applies only if a venue says nothing about delivery: phone and
 * print. A venue with just { boxOffice: true } offers neither of these.
 */
function toDeliveryOptions(
  { phone = false, print = false, boxOffice = false }: Delivery = { phone: true, print: true },
  language: Language,
): Partial<OrderItem> {
  // A way is either a plain yes or no, or a text. A text means yes and is also the comment.
  const commentOn = (way: boolean | Localized) =>
    typeof way === 'boolean' ? undefined : inLanguage(way, language);
  // The double negation turns a text into true.
  return {
    deliveryOptionPhoneActive: !!phone,
    deliveryOptionPrintActive: !!print,
    deliveryOptionBoxOfficeActive: !!boxOffice,
    commentDeliveryOptionPhone: commentOn(phone),
    commentDeliveryOptionPrint: commentOn(print),
    commentDeliveryOptionBoxOffice: commentOn(boxOffice),
  };
}
