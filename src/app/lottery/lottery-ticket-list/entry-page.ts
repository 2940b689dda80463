/*
 * Decides by status, order and deadline where a tap on an entry leads, with the current time as a
 * parameter.
 */
import type { PreOrder } from '@app/core/records';
import { PreOrderStatus } from '@app/core/records';

/** What a tap on an entry leads to. */
export type EntryPage = 'ticket' | 'orders' | 'cart' | 'confirmation' | 'too late' | 'ended';

export function entryPage(
  { status, order, paymentDueDate }: Pick<PreOrder, 'status' | 'order' | 'paymentDueDate'>,
  now = Date.now(),
): EntryPage {
  if (status === PreOrderStatus.Completed) return order?.orderItems?.length ? 'ticket' : 'orders';
  const isDrawn = status === PreOrderStatus.WaitingForUser || status === PreOrderStatus.NoReaction;
  // A deadline that is exactly now is too late. Without a deadline, WaitingForUser still leads to
  // the cart, but NoReaction falls through to 'ended'.
  if (isDrawn && paymentDueDate) return Date.parse(paymentDueDate) > now ? 'cart' : 'too late';
  if (status === PreOrderStatus.WaitingForUser) return 'cart';
  return status === PreOrderStatus.New || status === PreOrderStatus.InProgress ? 'confirmation' : 'ended';
}
