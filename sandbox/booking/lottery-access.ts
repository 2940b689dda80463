/*
 * Tells whether an account may enter the lottery of a date. Entries that are still running count
 * against the limit of the lottery, and the first obstacle found is the one reported.
 */
import { PreOrderStatus } from '../../src/app/core/records/enums.ts';
import type { Performance } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';

const running: PreOrderStatus[] = [
  PreOrderStatus.New,
  PreOrderStatus.InProgress,
  PreOrderStatus.WaitingForUser,
];

/** What a date with a lottery tells the one who asks: their entry, and whether they may take part. */
export function lotteryAccess(account: Account | undefined, { id, preOrderType }: Performance) {
  if (!preOrderType) return undefined;
  const { lotteryEntries = {}, user } = account ?? {};
  const entries = Object.values(lotteryEntries).filter(({ status }) => running.includes(status));
  const activePreOrder = lotteryEntries[id];
  // Without a limit, the number of running entries never stands in the way. With a limit of 2, the
  // second running entry already closes the door.
  const { maxActivePreOrders = Infinity } = preOrderType;
  // The order matters: whoever isn't logged in hears that first, and an entry for this date is
  // named before the limit.
  const preOrderNotAvailableError =
    (!user?.authenticated && 'UNAUTHORIZED') ||
    (activePreOrder && 'ALREADY_PRE_ORDERED') ||
    (entries.length >= maxActivePreOrders && 'MAX_ACTIVE_PRE_ORDERS_REACHED') ||
    undefined;
  return {
    activePreOrder,
    preOrderAvailableForCustomer: !preOrderNotAvailableError,
    preOrderNotAvailableError,
  } satisfies Partial<Performance>;
}
