import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { CartPreferences, PerformanceId, PerformanceReservationState } from '@app/core/records';
import { maxTicketsInCart } from '@app/core/records';
import { PerformanceReservationActions } from '../performance-reservation/performance-reservation.actions';
import { SeatplanActions } from '../seatplan/seatplan.actions';
import { CartActions } from './cart.actions';

export interface CartState {
  /** The cart under the seat plan is folded. */
  collapsed: boolean;
  cartPreferences: Map<PerformanceId, CartPreferences>;
}

export const initialCartState: CartState = { collapsed: true, cartPreferences: Map() };

export const cartReducer = createReducer(
  initialCartState,
  on(CartActions.toggle, (state) => ({ ...state, collapsed: !state.collapsed })),
  on(CartActions.setMaxTicketInCart, (state, { performanceId, maxTicketsInCart }) =>
    change(state, performanceId, { maxTicketsInCart }),
  ),
  on(CartActions.updateNumberOfTickets, (state, { performanceId, set, increment }) =>
    change(state, performanceId, {
      numberOfTickets: set || step(state.cartPreferences.get(performanceId), increment),
    }),
  ),
  on(PerformanceReservationActions.addItem, (state, { performanceId, seedSeatId }) =>
    change(state, performanceId, { seedSeatId }),
  ),
  on(PerformanceReservationActions.fetchSuccess, (state, { performanceId, performanceReservation }) =>
    performanceReservation.selected?.seatGapConfiguration
      ? change(state, performanceId, blockOf(performanceReservation))
      : state,
  ),
  // Either of the two replaces both.
  on(
    SeatplanActions.filterSeats,
    SeatplanActions.setHighlightSeats,
    (state, { performanceId, promotionId, priceGroupId }) =>
      change(state, performanceId, {
        highlightSeatsWithPromotionId: promotionId,
        highlightSeatsWithPriceGroupId: priceGroupId,
      }),
  ),
  on(SeatplanActions.removeHighlightSeats, (state, { performanceId }) =>
    change(state, performanceId, {
      highlightSeatsWithPromotionId: undefined,
      highlightSeatsWithPriceGroupId: undefined,
    }),
  ),
);

function change(state: CartState, performanceId: PerformanceId, changes: CartPreferences): CartState {
  return {
    ...state,
    cartPreferences: state.cartPreferences.update(performanceId, {}, (preferences) => ({
      ...preferences,
      ...changes,
    })),
  };
}

/** One ticket more or less. */
function step(
  { numberOfTickets = 0, maxTicketsInCart: most = maxTicketsInCart }: CartPreferences = {},
  increment?: boolean,
): number {
  return increment ? Math.min(numberOfTickets + 1, most) : Math.max(numberOfTickets - 1, 1);
}

/** What the user has chosen under a gap rule; the seats beside the block are no tickets. */
function blockOf({ selected }: PerformanceReservationState): CartPreferences {
  const tickets = selected?.seatReservations.filter(({ gapSeat }) => !gapSeat);
  return { seedSeatId: tickets?.first()?.externalId, numberOfTickets: tickets?.size || undefined };
}
