import type { Action } from '@ngrx/store';
import type {
  CartPreferences,
  PriceGroupId,
  PromotionId,
  SeatGapConfiguration,
  SeatId,
  SeatReservation,
} from '@app/core/records';
import { maxTicketsInCart as mostTickets } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';

/** For how many people seats are wanted. Where the user isn't asked, as many as one may book. */
export function sizeOfBlock(
  { userDecidesTicketAmount }: SeatGapConfiguration,
  { numberOfTickets = 1, maxTicketsInCart = mostTickets }: CartPreferences,
): number {
  return userDecidesTicketAmount ? numberOfTickets : maxTicketsInCart;
}

/**
 * The tickets that pass their discounts and holders on to a new block, in this order. One that is given back passes
 * nothing on, unless the block is as large as before.
 */
export const ticketsToReplace = (tickets: SeatReservation[], size: number, givenBackSeatId?: SeatId) =>
  tickets.filter(({ externalId }) => tickets.length <= size || externalId !== givenBackSeatId);

/** Whoever asks to see the seats for a discount, and then taps one, wants that discount for the tickets that they have. */
export const isOtherDiscount = (
  { priceGroupId, promotionId }: { priceGroupId?: PriceGroupId; promotionId?: PromotionId | null },
  tickets: SeatReservation[],
): boolean =>
  !!(priceGroupId || promotionId) &&
  !tickets.some((ticket) =>
    promotionId ? ticket.promotionId === promotionId : ticket.priceRuleGroupId === priceGroupId,
  );

/** The block takes the place of all seats chosen before. The number of tickets follows from it, also at the first tap. */
export function takeBlock(
  { performanceId, seatId, reserve, isBookable }: ReturnType<typeof CartActions.addFromSeatplan>,
  seatReservations: SeatReservation[],
  { userDecidesTicketAmount }: SeatGapConfiguration,
  { numberOfTickets }: CartPreferences,
): Action[] {
  const tickets = seatReservations.filter(({ gapSeat }) => !gapSeat).length;
  if (!tickets) return [];
  return [
    ...(userDecidesTicketAmount && tickets !== numberOfTickets
      ? [CartActions.updateNumberOfTickets({ performanceId, set: tickets })]
      : []),
    PerformanceReservationActions.addItem({
      performanceId,
      seatReservations,
      reset: true,
      seedSeatId: seatId,
      reserve,
      isBookable,
    }),
  ];
}
