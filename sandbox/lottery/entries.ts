import type {
  AccessibilityRequest,
  CreditCard,
  OrderId,
  PerformanceId,
  PreOrderId,
  SeatId,
} from '../../src/app/core/records/index.ts';
import { PreOrderStatus } from '../../src/app/core/records/pre-order.ts';
import type { Account } from '../account/accounts.ts';
import type { LotteryPrice } from '../season/lotteries.ts';
import type { ShowDate } from '../season/production.ts';

/** What a customer has entered a ticket lottery with, and what has become of it. */
export interface LotteryEntry {
  id: PreOrderId;
  date: ShowDate;
  status: PreOrderStatus;
  items: LotteryPrice[];
  accessibilityRequest?: AccessibilityRequest;
  /** Pays by itself if the entry is drawn. */
  card?: CreditCard;
  drawnAt: number;
  /** From the draw on, if the entry has won. */
  seats?: SeatId[];
  /** Until when a won entry has to be paid. */
  dueAt?: number;
  orderId?: OrderId;
}

const { New, InProgress, WaitingForUser, Completed, Cancelled } = PreOrderStatus;

const RUNNING: PreOrderStatus[] = [New, InProgress, WaitingForUser];

export const isRunning = ({ status }: LotteryEntry): boolean => RUNNING.includes(status);

/** Whether there is nothing to wait for any more: no draw, no payment and no evening with the tickets. */
export const isSettled = (entry: LotteryEntry): boolean =>
  !isRunning(entry) && (entry.status !== Completed || entry.date.start.toMillis() < Date.now());

/** The latest entry that wasn't cancelled, as a lottery that was left can be entered again. */
export const currentEntry = (account: Account | undefined, performanceId: PerformanceId) =>
  account?.lotteryEntries?.findLast(({ date, status }) => date.id === performanceId && status !== Cancelled);
