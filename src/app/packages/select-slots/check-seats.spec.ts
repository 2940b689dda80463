/*
 * Passes plain reservation items to checkSeats, without any Angular setup. The table turns the
 * resulting statuses into one mark per place and compares them together with the request count.
 * The last test hands each returned count to the next call, as a caller has to, until the limit
 * ends the run.
 */
import { expect, it } from 'vitest';
import type { PackageReservationItem, PackageSeatWithPrice } from '@app/core/records';
import { evening, filledPlace } from '@testing/evening';
import { checkSeats } from './check-seats';

const seat = (id: string, ticketCategoryId = 1): PackageSeatWithPrice => ({
  seat: { id, sectorId: 1, ticketCategoryId },
  price: 20,
  currency: 'EUR',
});
const date = evening('11', '2030-05-06T19:00:00+02:00');
const place = (id: number, status: PackageReservationItem['status'], seats?: PackageSeatWithPrice[]) =>
  filledPlace(id, date, { status, seatsWithPrices: seats });
const confirmed = place(1, 'RESERVED_EXTERNAL', [seat('a')]);
const unconfirmed = place(2, 'RESERVED_MV', [seat('b')]);
/**
 * An empty list counts as having no seats, so this place becomes 'generating' with best seats and
 * 'settled' without them.
 */
const seatless = place(3, 'DEFAULT', []);

it.each<{ what: string; items: PackageReservationItem[]; best?: boolean; waits: string; isDue: boolean }>([
  { what: 'confirmed seats', items: [confirmed], waits: '-', isDue: false },
  { what: 'an organiser who has yet to confirm', items: [confirmed, unconfirmed], waits: '-R', isDue: true },
  {
    what: 'seats that the box office chooses',
    items: [confirmed, seatless],
    best: true,
    waits: '-G',
    isDue: true,
  },
  { what: 'seats that the customer chooses', items: [seatless], waits: '-', isDue: false },
  {
    what: 'seats that have been lost',
    items: [place(3, 'SEATS_NOT_AVAILABLE', [])],
    best: true,
    waits: '-',
    isDue: false,
  },
  {
    what: 'one evening without enough seats',
    items: [unconfirmed, place(4, 'NOTENOUGHSEATS', [])],
    best: true,
    waits: 'R-',
    isDue: false,
  },
])('knows what to do about $what', ({ items, best = false, waits, isDue }) => {
  const { statuses, requests } = checkSeats(items, { usesBestSeats: best, requests: 0 });
  // The map keeps the order of the items, so '-R' reads as first place settled, second one
  // reserving.
  const marks = [...statuses.values()].map((status) =>
    status.isGenerating ? 'G' : status.isReserving ? 'R' : '-',
  );
  // The count starts at 0, so a request that is due makes it 1. In 'R-' the first place still
  // waits, but the blocked second one keeps the count at 0.
  expect([marks.join(''), requests]).toEqual([waits, Number(isDue)]);
});

it('asks four times in a row for a confirmation, and then gives up', () => {
  const counts = [0];
  for (let answer = 0; answer < 5; answer++) {
    counts.push(checkSeats([unconfirmed], { usesBestSeats: false, requests: counts.at(-1)! }).requests);
  }
  expect(counts).toEqual([0, 1, 2, 3, 4, 0]);
});
