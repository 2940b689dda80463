import type { Context } from 'hono';
import { renderSVG } from 'uqr';
import { roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type {
  OrderId,
  OrderItem,
  SeatReservation,
  Ticket,
  TicketInfo,
} from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import type { Language, Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { partnerOf } from '../season/partners.ts';
import { priceLists } from '../season/price-lists.ts';
import type { ShowDate } from '../season/production.ts';
import type { Delivery } from '../season/venues.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { ordersOf } from './order-run.ts';

/** A date for which a customer has tickets. */
export interface Booking {
  id: OrderId;
  date: ShowDate;
  describeSeats: (c: Context) => BookedSeat[];
}

export type BookedSeat = SeatReservation & Partial<Pick<Ticket, 'cancelled' | 'ticketComment'>>;

/** What the customer has tickets for: the next date first, or the one that was last. */
export function bookingsOf(state: State, account: Account, isPast: boolean): Booking[] {
  const direction = isPast ? -1 : 1;
  return allBookingsOf(state, account)
    .filter(({ date }) => isOver(date) === isPast)
    .sort((a, b) => direction * (a.date.start.toMillis() - b.date.start.toMillis()));
}

export const allBookingsOf = (state: State, account: Account): Booking[] => [
  ...(account.earlierBookings ?? []),
  ...ordersOf(state, account).flatMap(({ id, isSold, paymentInfo }): Booking[] => {
    const performanceId = paymentInfo.eventInfo?.selectedPerformance?.id;
    const seats =
      paymentInfo.reservation.reservationItems?.flatMap(({ seatReservations }) => seatReservations) ?? [];
    return isSold && performanceId
      ? [{ id, date: findDate(state, performanceId), describeSeats: () => seats }]
      : [];
  }),
];

/** Whoever comes late still needs the ticket. */
const isOver = ({ start, production }: ShowDate) =>
  start.plus({ minutes: production.work.minutes }).toMillis() < Date.now();

export function toOrderItem(state: State, c: Context, account: Account): (booking: Booking) => OrderItem {
  const describe = personalItems(state, c, { additional: true, details: true });
  const language = languageOf(c);
  return ({ id, date, describeSeats }) => {
    const { production } = date;
    const seats = describeSeats(c);
    return {
      id,
      orderId: id,
      partnerOrderId: `${partnerOf(production).id}-${id}`,
      eventItem: describe(date),
      tickets: seats.map((seat, index) => {
        const ticketId = `${id}-${index + 1}`;
        return {
          ticketId,
          barcodeBase64: `data:image/svg+xml;base64,${btoa(renderSVG(ticketId, { border: 4 }))}`,
          freeSeating: production.venue.freeSeating ?? false,
          ticketInfos: production.venue.includesTransport ? [transportNotice(language)] : undefined,
          ...toTicket(seat, account, language),
        };
      }),
      ticketCount: seats.length,
      customerFirstName: account.user.firstname,
      customerLastName: account.user.lastname,
      customerExternalId: String(account.user.id),
      ...toDeliveryOptions(production.venue.delivery, language),
    };
  };
}

function toDeliveryOptions(
  { phone = false, print = false, boxOffice = false }: Delivery = { phone: true, print: true },
  language: Language,
): Partial<OrderItem> {
  const commentOn = (way: boolean | Localized) =>
    typeof way === 'boolean' ? undefined : inLanguage(way, language);
  return {
    deliveryOptionPhoneActive: !!phone,
    deliveryOptionPrintActive: !!print,
    deliveryOptionBoxOfficeActive: !!boxOffice,
    commentDeliveryOptionPhone: commentOn(phone),
    commentDeliveryOptionPrint: commentOn(print),
    commentDeliveryOptionBoxOffice: commentOn(boxOffice),
  };
}

const transportNotice = (language: Language): TicketInfo => ({
  type: 'PUBLICTRANSPORTTICKET',
  info: inLanguage(
    {
      de: 'Gilt am Tag der Vorstellung für Bus und Bahn in ganz Marenau, bis Betriebsschluss.',
      en: 'Valid on all buses and trams in Marenau on the day of the performance, until the last one runs.',
    },
    language,
  ),
});

function toTicket(seat: BookedSeat, account: Account, language: Language) {
  const { executedPriceBrutto = 0, fee = 0, feeInclusive, assignedUser } = seat;
  const priceList = priceLists.find(({ id }) => id === seat.priceRuleGroupId);
  const guest = account.friends?.find(({ email }) => email === assignedUser?.userEmail);
  return {
    cancelled: seat.cancelled ?? false,
    ticketCategory: seat.ticketCategoryName,
    sectionName: seat.sectorName,
    rowTicketLabelType: seat.rowTicketLabelType,
    row: seat.row,
    seat: seat.number,
    seatComment: seat.comment,
    ticketComment: seat.ticketComment,
    reductionLabel: seat.promotionLabel ?? seat.priceRuleGroupLabel,
    reductionTicketInfo:
      seat.promotionSelectionInfoLabel ?? (priceList?.reminder && inLanguage(priceList.reminder, language)),
    usedPriceGroup: seat.validPriceRuleGroups?.find(({ id }) => id === seat.priceRuleGroupId)?.groupName,
    ticketPrice: roundToCents(executedPriceBrutto + (feeInclusive ? 0 : fee)),
    currencySymbol: seat.currency,
    showPriceOnTicket: true,
    assignedTicket: !!assignedUser,
    assignedCustomerFirstName: guest?.firstname,
    assignedCustomerLastName: guest?.lastname,
  } satisfies Partial<Ticket>;
}
