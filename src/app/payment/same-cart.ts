import type { PaymentInfo } from '@app/core/records';

/**
 * What a cart is for. Several payments may be open at once, and each page keeps to its own cart. Vouchers and donations
 * share a page, since they have the same address.
 */
export const purposeOf = ({ eventInfo, reservation }: PaymentInfo): string =>
  reservation.packageId
    ? `package ${reservation.packageId}`
    : (eventInfo?.selectedPerformance?.id ?? 'no event');

/** Whether two answers of the back end show the same things at the same prices. */
export const isSameCart = (one: PaymentInfo, other: PaymentInfo): boolean =>
  JSON.stringify(contentOf(one)) === JSON.stringify(contentOf(other));

const contentOf = ({ reservation, currency }: PaymentInfo) => [
  currency,
  reservation.executedShoppingCartAmount,
  reservation.executedTicketPriceAmount,
  reservation.lineItems,
  // The lines need not name the seats.
  reservation.reservationItems
    ?.flatMap(({ seatReservations }) => seatReservations.map(({ externalId }) => externalId))
    .sort(),
];
