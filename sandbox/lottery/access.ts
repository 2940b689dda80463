/*
 * Works out which lottery entry an account has for a date and the first reason, if there is one,
 * that keeps it from entering. When a new entry is made, readEntry turns that same reason into its
 * refusal.
 */
import type { Performance } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { currentEntry, isRunning } from './entries.ts';

/** What a date with a lottery tells the one who asks: their entry, and whether they may take part. */
export function lotteryAccess(account: Account | undefined, { id, preOrderType }: Performance) {
  if (!preOrderType) return undefined;
  const { lotteryEntries = [], user } = account ?? {};
  const entry = currentEntry(account, id);
  const { maxActivePreOrders = Infinity } = preOrderType;
  // The order decides which reason is told: a second entry for one date counts as such even if the
  // maximum is reached too. With a maximum of 2, two running entries refuse a third.
  const preOrderNotAvailableError =
    (!user?.authenticated && 'UNAUTHORIZED') ||
    (entry && 'ALREADY_PRE_ORDERED') ||
    (lotteryEntries.filter(isRunning).length >= maxActivePreOrders && 'MAX_ACTIVE_PRE_ORDERS_REACHED') ||
    undefined;
  return {
    activePreOrder: entry && {
      id: entry.id,
      status: entry.status,
      order: entry.orderId ? { orderItems: [{ id: entry.orderId }] } : undefined,
    },
    preOrderAvailableForCustomer: !preOrderNotAvailableError,
    preOrderNotAvailableError,
  } satisfies Partial<Performance>;
}
