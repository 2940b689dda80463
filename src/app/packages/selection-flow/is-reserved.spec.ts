/*
 * Compares the seats that a place already has with newly chosen ones, by seat id or, with free
 * seating, by ticket category. Each case runs under two statuses, as only RESERVED_EXTERNAL may
 * give true.
 */
import { expect, it } from 'vitest';
import type { PackageSeatWithPrice, ReservationErrorCode, SeatReservation } from '@app/core/records';
import { evening, filledPlace } from '@testing/evening';
import { isReserved } from './is-reserved';

const seat = (id: string, ticketCategoryId = 1): PackageSeatWithPrice => ({
  seat: { id, sectorId: 1, ticketCategoryId },
  price: 20,
  currency: 'EUR',
});
/**
 * Both fields count: an active seat plan would bring the comparison back to seat ids.
 */
const free = { seatPlanActive: false, freeSeating: true };
/**
 * A string stands for a seat id, a number for a category. Numbers share the externalId '0', so 2
 * and 1 match the seats 'a' and 'b' by category only.
 */
const choose = (...seats: (string | number)[]) =>
  seats.map((each) =>
    typeof each === 'number' ? { externalId: '0', ticketCategoryId: each } : { externalId: each },
  ) as SeatReservation[];

it.each([
  { what: 'the same seats', had: [seat('a'), seat('b')], chosen: choose('b', 'a'), same: true },
  { what: 'another seat', had: [seat('a'), seat('b')], chosen: choose('a', 'c'), same: false },
  { what: 'one seat less', had: [seat('a'), seat('b')], chosen: choose('a'), same: false },
  { what: 'the same categories', free, had: [seat('a', 1), seat('b', 2)], chosen: choose(2, 1), same: true },
  { what: 'one more of a category', free, had: [seat('a', 1)], chosen: choose(1, 1), same: false },
  { what: 'another mix', free, had: [seat('a', 1), seat('b', 2)], chosen: choose(1, 1), same: false },
  { what: 'the first seats', had: undefined, chosen: choose('a'), same: false },
])('tells whether $what are news', ({ free: fields, had, chosen, same }) => {
  // Cases without free leave the fields undefined and are compared by seat id.
  const performance = evening('11', '2030-05-06T19:00:00+02:00', fields);
  const isKnown = (status: ReservationErrorCode) =>
    isReserved(filledPlace(1, performance, { status, seatsWithPrices: had }), chosen);
  expect(isKnown('RESERVED_EXTERNAL')).toBe(same);
  // Whoever is asked to try again later does so with the same seats.
  expect(isKnown('CONNECTIONPROBLEM')).toBe(false);
});
