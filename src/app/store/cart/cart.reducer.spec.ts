import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { PerformanceReservation, SeatReservation } from '@app/core/records';
import { PerformanceReservationActions } from '../performance-reservation/performance-reservation.actions';
import { SeatplanActions } from '../seatplan/seatplan.actions';
import { CartActions } from './cart.actions';
import { cartReducer, initialCartState } from './cart.reducer';

const performanceId = '12';
const { updateNumberOfTickets, setMaxTicketInCart } = CartActions;
const { addItem, fetchSuccess } = PerformanceReservationActions;

const set = (number: number) => updateNumberOfTickets({ performanceId, set: number });
const more = updateNumberOfTickets({ performanceId, increment: true });
const less = updateNumberOfTickets({ performanceId, increment: false });
const atMost = (maxTicketsInCart: number) => setMaxTicketInCart({ performanceId, maxTicketsInCart });
const add = (seedSeatId?: string) => addItem({ performanceId, seatReservations: [], seedSeatId });

function fetched(seats: Partial<SeatReservation>[], hasGapRule = true) {
  const selected = {
    seatReservations: List(seats),
    ...(hasGapRule && { seatGapConfiguration: {} }),
  } as PerformanceReservation;
  return fetchSuccess({
    performanceId,
    performanceReservation: { selected, alternatives: List() },
    checkForAlternatives: true,
  });
}
const block = [
  { externalId: 'A1', gapSeat: true },
  { externalId: 'A2' },
  { externalId: 'A3', gapSeat: false },
];

it.each([
  ['the first ticket', [more], { numberOfTickets: 1 }],
  ['never less than one', [less, less], { numberOfTickets: 1 }],
  ['up to six', [set(6), more], { numberOfTickets: 6 }],
  ['or to a limit of its own', [atMost(2), set(2), more], { numberOfTickets: 2, maxTicketsInCart: 2 }],
  ['none is one less', [set(3), set(0)], { numberOfTickets: 2 }],
  ['the seat of the last block', [add('A1'), add()], { seedSeatId: undefined }],
  ['a block that is there already', [fetched(block)], { seedSeatId: 'A2', numberOfTickets: 2 }],
  ['an emptied block', [fetched(block), fetched([])], { seedSeatId: undefined, numberOfTickets: undefined }],
  ['seats without a gap rule', [set(4), fetched(block, false)], { numberOfTickets: 4 }],
  [
    'one highlight at a time',
    [
      SeatplanActions.setHighlightSeats({ performanceId, promotionId: 5 }),
      SeatplanActions.filterSeats({ performanceId, priceGroupId: 7 }),
    ],
    { highlightSeatsWithPromotionId: undefined, highlightSeatsWithPriceGroupId: 7 },
  ],
])('keeps %s', (_what, actions, preferences) => {
  const { cartPreferences } = actions.reduce(cartReducer, initialCartState);
  expect(cartPreferences.get(performanceId)).toEqual(preferences);
});
