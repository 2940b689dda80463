/*
 * Checks how many seats a tap asks for, and which actions put the resulting block into the
 * reservation, by calling the two pure functions without a store.
 */
import { expect, it } from 'vitest';
import type { CartPreferences, SeatReservation } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { sizeOfBlock, takeBlock } from './gap-block';

/**
 * The two rules differ in one flag, so a different result can come from nothing else.
 */
const asked = { userDecidesTicketAmount: true, seatSelectionValidation: 'EAST' } as const;
const unasked = { ...asked, userDecidesTicketAmount: false };

it.each<[string, typeof asked | typeof unasked, CartPreferences, number]>([
  ['one person, before anybody has said a number', asked, { maxTicketsInCart: 4 }, 1],
  ['as many as the user has said', asked, { numberOfTickets: 3, maxTicketsInCart: 4 }, 3],
  ['as many as one may book', unasked, { numberOfTickets: 3, maxTicketsInCart: 4 }, 4],
  ['six without a limit', unasked, {}, 6],
])('wants seats for %s', (_who, rule, preferences, size) => {
  expect(sizeOfBlock(rule, preferences)).toBe(size);
});

const action = CartActions.addFromSeatplan({ performanceId: '12', seatId: 'A2', reserve: true });
const [gap, ticket] = [{ gapSeat: true }, { gapSeat: false }] as SeatReservation[];
const number = (set: number) => CartActions.updateNumberOfTickets({ performanceId: '12', set });

// Gap seats don't count as tickets: [gap, ticket, ticket] makes 2. For 2 people nothing is
// corrected, for 3 the number is first set to 2. Where the user isn't asked, a difference is left
// alone.
it.each([
  { block: [gap, ticket, ticket], rule: asked, numberOfTickets: 2, first: [] },
  { block: [gap, ticket, ticket], rule: asked, numberOfTickets: 3, first: [number(2)] },
  { block: [gap, ticket], rule: asked, numberOfTickets: undefined, first: [number(1)] },
  { block: [gap, ticket], rule: unasked, numberOfTickets: 3, first: [] },
])('takes $block.length seats for $numberOfTickets people', ({ block, rule, numberOfTickets, first }) => {
  // All seats of the block go in, the gap seat too. `isBookable` is undefined because the tap
  // carries none.
  const addBlock = PerformanceReservationActions.addItem({
    performanceId: '12',
    seatReservations: block,
    reset: true,
    seedSeatId: 'A2',
    reserve: true,
    isBookable: undefined,
  });
  expect(takeBlock(action, block, rule, { numberOfTickets })).toEqual([...first, addBlock]);
});

// One gap seat leaves 0 tickets, so not even `addItem` is returned and the earlier choice stays.
it('takes no block without a ticket', () => {
  expect(takeBlock(action, [gap], asked, {})).toEqual([]);
});
