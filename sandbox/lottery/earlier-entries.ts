/*
 * Gives an account a fixed set of lottery entries, each with times that suit its status. Entries
 * that need seats or an order then pass through win and pay, as drawn ones do. The list replaces
 * whatever entries the account had.
 */
import type { OrderId, PerformanceId } from '../../src/app/core/records/index.ts';
import { PreOrderStatus } from '../../src/app/core/records/pre-order.ts';
import type { Account } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { usualTerms } from '../season/lotteries.ts';
import type { State } from '../server/state.ts';
import { pay, win } from './draws.ts';
import type { LotteryEntry } from './entries.ts';

const { New, InProgress, WaitingForUser, Completed } = PreOrderStatus;
const { Cancelled, NotExecutable, NoReaction, Failed } = PreOrderStatus;

/** An entry of the demo member in every state. */
const earlierEntries: { performanceId: PerformanceId; status: PreOrderStatus; orderId?: OrderId }[] = [
  { performanceId: '90601', status: WaitingForUser },
  { performanceId: '90603', status: New },
  { performanceId: '93601', status: InProgress },
  { performanceId: '93602', status: Completed },
  { performanceId: '93603', status: NotExecutable },
  { performanceId: '93604', status: NoReaction },
  { performanceId: '93605', status: Failed },
  { performanceId: '90602', status: Cancelled },
  { performanceId: '91702', status: Completed, orderId: 6912 },
];

const HOUR_MS = 3_600_000;

/** Gives the customer entries in lotteries, as if they had been made before the sandbox started. */
export function enterInAdvance(state: State, account: Account): void {
  const [price] = usualTerms.prices;
  const now = Date.now();
  account.lotteryEntries = earlierEntries.map(({ performanceId, status, orderId }, index) => {
    const date = findDate(state, performanceId);
    const draws: Partial<Record<PreOrderStatus, number>> = {
      [New]: date.lottery?.draw.toMillis(),
      [InProgress]: now,
      [WaitingForUser]: now,
    };
    // The other states were drawn a day ago. NO_REACTION was then due 22 hours ago, which matches
    // the 120 minutes to pay.
    const drawnAt = draws[status] ?? now - 24 * HOUR_MS;
    // Ids follow the order of the rows, from 601 on. Without an outcome of the lottery, an odd id
    // loses, so moving a row can change its draw.
    const entry: LotteryEntry = {
      id: 601 + index,
      date,
      status,
      items: [price, price],
      drawnAt,
      dueAt: status === NoReaction ? now - 22 * HOUR_MS : undefined,
      orderId,
    };
    // This sets even a completed entry to WAITING_FOR_USER, so the next line has to ask the status
    // of the row, not entry.status.
    if (status === WaitingForUser || (status === Completed && !orderId)) win(state, account, entry, drawnAt);
    if (status === Completed && !orderId) pay(state, account, entry);
    return entry;
  });
}
