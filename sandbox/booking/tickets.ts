import type { Context } from 'hono';
import { renderSVG } from 'uqr';
import { roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type { OrderItem, SeatReservation, Ticket } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import type { ShowDate } from '../season/production.ts';
import type { State } from '../server/state.ts';
import type { Order } from './order-run.ts';
import { ordersOf } from './order-run.ts';

interface BookedDate {
  order: Order;
  date: ShowDate;
}

/** What the customer has tickets for: the next one first, or the one that was last. */
export function bookedDates(state: State, account: Account, isPast: boolean): BookedDate[] {
  const direction = isPast ? -1 : 1;
  return ordersOf(state, account)
    .flatMap((order): BookedDate[] => {
      const performanceId = order.paymentInfo.eventInfo?.selectedPerformance?.id;
      return order.isSold && performanceId ? [{ order, date: findDate(state, performanceId) }] : [];
    })
    .filter(({ date }) => isOver(date) === isPast)
    .sort((a, b) => direction * (a.date.start.toMillis() - b.date.start.toMillis()));
}

/** Whoever comes late still needs the ticket. */
const isOver = ({ start, production }: ShowDate) =>
  start.plus({ minutes: production.work.minutes }).toMillis() < Date.now();

export function toOrderItem(state: State, c: Context): (booked: BookedDate) => OrderItem {
  const describe = personalItems(state, c, { additional: true, details: true });
  return ({ order, date }) => {
    const { id, account, paymentInfo } = order;
    const seats = paymentInfo.reservation.reservationItems?.flatMap((item) => item.seatReservations) ?? [];
    return {
      id,
      orderId: id,
      partnerOrderId: `${date.production.venue.partnerId}-${id}`,
      eventItem: describe(date),
      tickets: seats.map((seat, index) => toTicket(seat, `${id}-${index + 1}`, date)),
      ticketCount: seats.length,
      customerFirstName: account.user.firstname,
      customerLastName: account.user.lastname,
      customerExternalId: String(account.user.id),
      deliveryOptionPhoneActive: true,
    };
  };
}

function toTicket(seat: SeatReservation, ticketId: string, { production }: ShowDate): Ticket {
  const { executedPriceBrutto = 0, fee = 0, feeInclusive, assignedUser } = seat;
  return {
    ticketId,
    cancelled: false,
    barcodeBase64: `data:image/svg+xml;base64,${btoa(renderSVG(ticketId, { border: 4 }))}`,
    ticketCategory: seat.ticketCategoryName,
    freeSeating: production.venue.freeSeating ?? false,
    sectionName: seat.sectorName,
    rowTicketLabelType: seat.rowTicketLabelType,
    row: seat.row,
    seat: seat.number,
    seatComment: seat.comment,
    reductionLabel: seat.promotionLabel ?? undefined,
    usedPriceGroup: seat.validPriceRuleGroups?.find(({ id }) => id === seat.priceRuleGroupId)?.groupName,
    ticketPrice: roundToCents(executedPriceBrutto + (feeInclusive ? 0 : fee)),
    currencySymbol: seat.currency,
    showPriceOnTicket: true,
    assignedTicket: !!assignedUser,
    assignedCustomerFirstName: assignedUser?.user?.firstname,
    assignedCustomerLastName: assignedUser?.user?.lastname,
  };
}
