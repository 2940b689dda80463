import type { SeatId } from '../../src/app/core/records/index.ts';
import { PreOrderStatus } from '../../src/app/core/records/pre-order.ts';
import type { Account } from '../account/accounts.ts';
import { outcomeOf } from '../booking/card-outcomes.ts';
import { ordersOf } from '../booking/order-run.ts';
import type { SeatHolder } from '../booking/seats.ts';
import { layoutOf } from '../season/halls/layout.ts';
import type { ShowDate } from '../season/production.ts';
import type { State } from '../server/state.ts';
import type { LotteryEntry } from './entries.ts';
import { wonSeats } from './won-seats.ts';

const { New, InProgress, WaitingForUser, Completed, NotExecutable, NoReaction } = PreOrderStatus;

export const MINUTES_TO_DRAW = 15;
export const MINUTES_TO_PAY = 120;
const MINUTE_MS = 60_000;

/** The time in the lotteries, which a journey may set forward. */
export const lotteryTime = (state: State): number => Date.now() + state.lotteriesAhead;

/** Nothing runs by a timer. Before anything is answered, this does what has happened since the last request. */
export function settleLotteries(state: State): void {
  const now = lotteryTime(state);
  for (const account of state.accounts.values()) {
    for (const entry of account.lotteryEntries ?? []) {
      const { outcome } = entry.date.lottery ?? {};
      const endOfDraw = entry.drawnAt + (outcome ? 0 : MINUTES_TO_DRAW * MINUTE_MS);
      if (entry.status === New && entry.drawnAt <= now) entry.status = InProgress;
      if (entry.status === InProgress && endOfDraw <= now) draw(state, account, entry, endOfDraw);
      if (entry.status === WaitingForUser && (entry.dueAt ?? 0) <= now) giveUp(state, account, entry);
    }
  }
}

/** Every other entry wins, unless the lottery has an outcome of its own. */
function draw(state: State, account: Account, entry: LotteryEntry, time: number): void {
  const { outcome = entry.id % 2 ? 'lost' : 'won' } = entry.date.lottery ?? {};
  if (outcome === 'won') win(state, account, entry, time);
  else entry.status = NotExecutable;
}

export function win(state: State, account: Account, entry: LotteryEntry, time: number): void {
  const seats = findSeats(state, entry.date, entry.items.length);
  Object.assign(entry, { status: WaitingForUser, seats, dueAt: time + MINUTES_TO_PAY * MINUTE_MS });
  const holders = state.seats.get(entry.date.id) ?? new Map<SeatId, SeatHolder>();
  state.seats.set(entry.date.id, holders);
  for (const id of seats) holders.set(id, { userId: account.user.id, sold: true });

  const { refusal, asksBank, end } = outcomeOf(entry.card);
  // Without a card that pays unasked, the entry waits to be paid in the app.
  if (entry.card && !refusal && !asksBank && !end) pay(state, account, entry);
}

/** Pays for a won entry without asking the customer, whose account has the tickets at once. */
export function pay(state: State, account: Account, entry: LotteryEntry): void {
  // Apart from the numbers of the orders that customers make themselves.
  const orderId = 8000 + entry.id;
  Object.assign(entry, { status: Completed, orderId });
  account.otherBookings ??= [];
  account.otherBookings.push({
    id: orderId,
    date: entry.date,
    seats: (language) => wonSeats(state, account, entry, language),
  });
}

/** Frees the seats of a winner who hasn't paid in time. An order that has begun in time may take longer. */
function giveUp(state: State, account: Account, entry: LotteryEntry): void {
  if (ordersOf(state, account).some(({ purchase }) => purchase?.cart.preOrderId === entry.id)) return;
  entry.status = NoReaction;
  for (const id of entry.seats ?? []) state.seats.get(entry.date.id)?.delete(id);
}

/** Neighbours from the back rows. The house keeps some for the draw, and on the plan they look sold. */
function findSeats(state: State, { id, production }: ShowDate, count: number): SeatId[] {
  const holders = state.seats.get(id);
  const runs = layoutOf(production.venue.hall).flatMap((level) => level.runs);
  const free = runs.map((run) => run.filter((place) => !place.special && !holders?.has(place.id)));
  const row = free.findLast((run) => run.length >= count) ?? free.flat();
  return row.slice(0, count).map((place) => place.id);
}
