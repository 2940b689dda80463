import { LINE_TEXTS } from '@app/checkout/cart/line-texts';
import type { PaymentInfo, SeatReservation } from '@app/core/records';
import { purposeOf, roundToCents } from '@app/core/records';

/** Tells one cart from the next: each that is laid out brings a new list of ways to pay, and changes to it keep that list. */
export const identityOf = (cart?: PaymentInfo): unknown => cart?.paymentProcessingTypes;

/**
 * Whether customers see the same things at the same prices in both. What the back end calls them, and in which order, may
 * differ from answer to answer. In a package, these words alone may name another evening.
 */
export const isSameCart = (one: PaymentInfo, other: PaymentInfo): boolean =>
  one.reservation.packageId
    ? isWorthTheSame(one, other) && hasSameWords(one, other)
    : isSamePurchase(one, other) &&
      TICKET_FIELDS.every((field) => agree(ticketsOf(one, field), ticketsOf(other, field)));

export const hasSameWords = (one: PaymentInfo, other: PaymentInfo): boolean =>
  agree(linesOf(one), linesOf(other));

export const hasSameMethods = (one: PaymentInfo, other: PaymentInfo): boolean =>
  methodsOf(one) === methodsOf(other);

/**
 * Whether an order for the one has bought the other. Its lines may say so in other words by then, as with the app's language,
 * and count only where no seats are named.
 */
export const isSamePurchase = (one: PaymentInfo, other: PaymentInfo): boolean =>
  isWorthTheSame(one, other) && (!!(seatsOf(one) && seatsOf(other)) || agree(linesOf(one), linesOf(other)));

/** Whether both cost the same and hold the same seats, whatever their lines say. */
export const isWorthTheSame = (one: PaymentInfo, other: PaymentInfo): boolean =>
  purposeOf(one) === purposeOf(other) &&
  one.reservation.bookingType === other.reservation.bookingType &&
  pricesOf(one) === pricesOf(other) &&
  agree(one.currency, other.currency) &&
  agree(seatsOf(one), seatsOf(other)) &&
  agree(donationsOf(one), donationsOf(other));

/** Whether both say the same, or one says nothing: not every answer of the back end names everything. */
const agree = (one?: string, other?: string): boolean => !one || !other || one === other;

const pricesOf = ({ reservation }: PaymentInfo): string => {
  const { executedShoppingCartAmount, executedTicketPriceAmount = 0 } = reservation;
  return [executedShoppingCartAmount, executedTicketPriceAmount].map(roundToCents).join();
};

/** Free tickets may come without any, or with one of their own. */
const methodsOf = ({ paymentProcessingTypes = [] }: PaymentInfo): string =>
  paymentProcessingTypes.map(({ type }) => type).join();

const linesOf = ({ reservation: { lineItems = [] } }: PaymentInfo): string =>
  lineItems
    .map((line) =>
      [...LINE_TEXTS.map((name) => line[name]), roundToCents(line.executedSalesPriceBruttoTotal)].join('\n'),
    )
    .sort()
    .join('\n');

const donationsOf = ({ reservation }: PaymentInfo): string | undefined =>
  reservation.contributionItems
    ?.map(({ contributionOptionId }) => contributionOptionId)
    .sort()
    .join();

const seatsOf = (cart: PaymentInfo): string | undefined =>
  describeSeats(cart, ({ externalId }) => externalId);

/** Which seat costs what. The id of a best seat may only count the places, and not every answer names everything. */
const TICKET_FIELDS = ['row', 'number', 'priceRuleGroupId', 'promotionId'] as const;

const ticketsOf = (cart: PaymentInfo, field: (typeof TICKET_FIELDS)[number]): string | undefined =>
  describeSeats(cart, (seat) => (seat[field] ? [seat.externalId, seat[field]].join() : ''));

const describeSeats = (
  { reservation }: PaymentInfo,
  describe: (seat: SeatReservation) => string,
): string | undefined =>
  reservation.reservationItems
    ?.flatMap(({ seatReservations = [] }) => seatReservations.map(describe))
    .filter(Boolean)
    .sort()
    .join();
