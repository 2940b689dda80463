/*
 * Tests how seats are held, found and counted, both directly on the state and through the API.
 * Each test opens its own state with openHouse, so seats held in one don't matter to another. The
 * tests take seats with holdSeats and then read the statuses again, as another person or a list
 * would see them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EventItem, PriceGroup } from '../../src/app/core/records/index.ts';
import { newVisitor } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { seatsLeft } from '../season/on-offer.ts';
import { api } from '../server/api.ts';
import { addAccount, createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { bestSeats, freeSeats, holdSeats, seatsOf, seatStatesOf } from './seats.ts';

/**
 * Gives two visitors and a view of the free seats on a fresh state. The view names no account, so
 * seats held by either of the two are missing from it, and it is counted anew on each call.
 */
function openHouse(performanceId: string) {
  const state = createState();
  const date = findDate(state, performanceId);
  const [anna, ben] = [newVisitor(), newVisitor()].map((user) => addAccount(state, { user }));
  const free = () =>
    seatsOf(state, date, { language: 'de' })
      .filter(({ status }) => status === 'FREE')
      .map(({ id }) => id);
  return { state, date, anna, ben, free };
}

test('a seat is held by one person, who can exchange it', () => {
  const { state, date, anna, ben, free } = openHouse('92701');
  const [first, second, third, ...others] = free();
  holdSeats(state, date, anna, [first, second]);
  // One taken seat refuses the whole request: third is free, yet it must not stay with ben, which
  // the next check shows.
  assert.throws(() => holdSeats(state, date, ben, [second, third]), { label: 'SEATNOTAVAILABLE' });
  assert.deepEqual(free(), [third, ...others]);

  // A new choice replaces the old one. Second is kept although anna holds it already, third is
  // added, and first becomes free again.
  holdSeats(state, date, anna, [second, third]);
  assert.deepEqual(free(), [first, ...others]);
  const status = (account: typeof anna) =>
    seatsOf(state, date, { language: 'de', account }).find(({ id }) => id === second)?.status;
  // The same seat reads differently for its holder and for others.
  assert.deepEqual([status(anna), status(ben)], ['RESERVED', 'OCCUPIED']);
});

test('the best seats are side by side and in the categories that were asked for', () => {
  const { state, date, anna } = openHouse('92701');
  const find = (...categories: number[]) => bestSeats(state, date, { language: 'de' }, categories);
  // The answer must follow the order of the request, even though the three seats of 131 are looked
  // for as one group and 130 comes between them.
  const seats = find(131, 130, 131, 131);
  assert.deepEqual(
    seats.map(({ ticketCategoryId }) => ticketCategoryId),
    [131, 130, 131, 131],
  );
  const party = seats.filter(({ ticketCategoryId }) => ticketCategoryId === 131);
  // One row and consecutive numbers show that the three sit together, for example 5, 6 and 7.
  assert.equal(new Set(party.map(({ row }) => row)).size, 1);
  const numbers = party.map(({ seatNumber }) => Number(seatNumber));
  assert.deepEqual(numbers, [numbers[0], numbers[0] + 1, numbers[0] + 2]);

  const all = seatsOf(state, date, { language: 'de' });
  const best = all.filter(({ status, ticketCategoryId }) => status === 'FREE' && ticketCategoryId === 130);
  // With every free seat of 130 held, asking for a single one must fail. The viewer has no
  // account, so anna's seats don't count as free.
  holdSeats(
    state,
    date,
    anna,
    best.map(({ id }) => id),
  );
  assert.throws(() => find(130), { label: 'NOTENOUGHSEATS' });
});

test('at the start every date has as many seats as it was planned to have', () => {
  const { state } = openHouse('92701');
  for (const date of state.season.programme) {
    const { seatState, nonQuotaSeatState, quotaSeatStates } = seatStatesOf(state, date);
    assert.deepEqual([seatState, nonQuotaSeatState], [date.seats, seatsLeft(date)], date.id);
    // Seats of a quota are counted apart from the others, so each quota is compared with its own
    // plan.
    for (const quota of quotaSeatStates) assert.equal(quota.seatState, seatsLeft(date, quota.quotaId));
  }
});

test('a date is sold out for everybody once its last seats are taken', async () => {
  const { state, date, anna, ben, free } = openHouse('90901');
  const app = openApp(api(state));
  const states = async () => {
    const event = await app.read<EventItem>('GET', '/events/909?performanceId=90901&performanceinfo=true');
    const { items } = await app.read<{ items: PriceGroup[] }>('GET', '/pricing/clientpricelist/90901');
    return [
      event.basicEventInfo.seatState,
      event.selectedPerformance?.seatState,
      ...(event.relevantPerformances ?? []).map(({ nonQuotaSeatState }) => nonQuotaSeatState),
      items[0].ticketPrices[0].seatState,
    ];
  };
  assert.deepEqual(await states(), ['ENOUGH', 'ENOUGH', 'ENOUGH', 'ENOUGH', 'ENOUGH']);
  const seats = free();
  holdSeats(state, date, anna, seats);
  // The order is event, selected date, both relevant dates, price list. The event stays ENOUGH
  // because its other date still has seats.
  assert.deepEqual(await states(), ['ENOUGH', 'FULL', 'FULL', 'ENOUGH', 'FULL']);
  assert.equal(await app.refusal('GET', '/seatplan/new/90901'), 'SEATPLANFULL');

  const next = findDate(state, '90902');
  const others = freeSeats(state, next, { language: 'de' }).map(({ id }) => id);
  holdSeats(state, next, ben, others);
  // Only when the second date is taken as well does the event itself become FULL.
  assert.equal((await states())[0], 'FULL');

  // Holding all but the first seat gives that one back, and a single free seat makes the date LOW.
  holdSeats(state, date, anna, seats.slice(1));
  assert.equal((await states())[1], 'LOW');
});
