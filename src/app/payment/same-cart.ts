import { LINE_TEXTS } from '@app/checkout/cart/line-texts';
import type { PaymentInfo } from '@app/core/records';
import { purposeOf } from '@app/core/records';

/**
 * Whether customers see the same things at the same prices in both. What the back end calls them, and in which order, may
 * differ from answer to answer.
 */
export function isSameCart(one: PaymentInfo, other: PaymentInfo): boolean {
  const [seats, otherSeats] = [seatsOf(one), seatsOf(other)];
  // Not every answer names the seats, and the lines need not do so either.
  return billOf(one) === billOf(other) && (!seats || !otherSeats || seats === otherSeats);
}

function billOf(cart: PaymentInfo): string {
  const { lineItems = [], executedShoppingCartAmount, executedTicketPriceAmount } = cart.reservation;
  const lines = lineItems.map((line) =>
    [...LINE_TEXTS.map((name) => line[name]), line.executedSalesPriceBruttoTotal].join('\n'),
  );
  return [
    purposeOf(cart),
    cart.currency,
    executedShoppingCartAmount,
    executedTicketPriceAmount,
    ...lines.sort(),
  ].join('\n');
}

const seatsOf = ({ reservation }: PaymentInfo): string | undefined =>
  reservation.reservationItems
    ?.flatMap(({ seatReservations }) => seatReservations.map(({ externalId }) => externalId))
    .sort()
    .join();
