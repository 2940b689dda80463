/*
 * Checks where decideOnReserved sends the buyer after the back end has answered a reservation. The
 * table runs from the strongest reason to the weakest, and most cases also contain a weaker one,
 * so swapping two checks in the function makes a case fail. The function is pure, so no setup is
 * needed.
 */
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { PerformanceReservation, SeatReservation } from '@app/core/records';
import { decideOnReserved } from './reserve-outcome';

/**
 * Has two reasons, of which the first must win. It differs from the NO_TICKETS of the whole
 * reservation, which shows whose reason was taken.
 */
const refusedSeat = { applicabilityFailReasons: ['TOO_MANY_TICKETS', 'NO_TICKETS'], promotionLabel: 'U27' };
/**
 * The list starts with a seat that has no refusal, so the search has to look beyond the first
 * seat.
 */
const reservation = ({ seats = [], ...more }: Partial<PerformanceReservation> & { seats?: object[] }) =>
  ({ ...more, seatReservations: List([{}, ...seats] as SeatReservation[]) }) as PerformanceReservation;

/** Each case has what the next one leads to as well, so the order shows. */
it.each([
  {
    why: 'a membership is missing',
    selected: reservation({ errors: ['SUBSCRIPTION_REQUIRED'], seats: [refusedSeat] }),
    outcome: { next: 'explanation' },
  },
  {
    why: "a seat's promotion is refused",
    selected: reservation({ seats: [refusedSeat], applicabilityFailReasons: ['NO_TICKETS'] }),
    outcome: { next: 'refusal', reason: 'TOO_MANY_TICKETS', promotionLabel: 'U27' },
  },
  {
    why: 'the promotion of all seats is refused',
    selected: reservation({ applicabilityFailReasons: ['NO_TICKETS'], needsConfiguration: true }),
    outcome: { next: 'refusal', reason: 'NO_TICKETS', promotionLabel: undefined },
  },
  {
    why: 'a code is missing',
    selected: reservation({
      errors: ['APPLICABILITY'],
      applicabilityFailReasons: ['EMPTY_PROMOTION_CODE'],
      needsConfiguration: true,
    }),
    outcome: { next: 'configuration' },
  },
  {
    why: 'a discount needs a name',
    selected: reservation({ errors: ['APPLICABILITY'], needsConfiguration: true }),
    outcome: { next: 'configuration' },
  },
  {
    why: 'seats are missing',
    selected: reservation({ errors: ['NOTENOUGHSEATS'], needsConfiguration: true }),
    outcome: { next: 'explanation' },
  },
  {
    why: 'there is a cheaper offer',
    selected: reservation({}),
    alternatives: [reservation({})],
    outcome: { next: 'configuration' },
  },
  { why: 'nothing is left to say', selected: reservation({}), outcome: { next: 'payment' } },
  {
    why: 'a ticket in the cart has changed',
    selected: reservation({ needsConfiguration: true }),
    isBookable: false,
    outcome: { next: 'stay' },
  },
])('leads to $outcome.next when $why', ({ selected, alternatives = [], isBookable = true, outcome }) => {
  // Unless a case says otherwise, there are no alternatives and the buyer wants to pay.
  expect(decideOnReserved(selected, List(alternatives), isBookable)).toEqual(outcome);
});
