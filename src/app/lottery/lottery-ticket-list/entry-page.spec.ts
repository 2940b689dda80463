/*
 * Checks entryPage against a table of entries, each with the page that a tap should lead to. The
 * rows combine statuses with a deadline that has passed, one that is still to come, or none.
 */
import { expect, it } from 'vitest';
import type { PreOrder } from '@app/core/records';
import type { EntryPage } from './entry-page';
import { entryPage } from './entry-page';

const now = Date.parse('2031-03-01T12:00:00Z');
/**
 * One second on either side of now.
 */
const [before, after] = ['2031-03-01T11:59:59Z', '2031-03-01T12:00:01Z'];
const order = { orderItems: [{ id: 8 }] } as PreOrder['order'];

it.each<Partial<PreOrder> & { leadsTo: EntryPage }>([
  { status: 'COMPLETED', order, paymentDueDate: before, leadsTo: 'ticket' },
  { status: 'COMPLETED', order: { orderItems: [] }, leadsTo: 'orders' },
  { status: 'WAITING_FOR_USER', paymentDueDate: after, leadsTo: 'cart' },
  { status: 'WAITING_FOR_USER', paymentDueDate: before, leadsTo: 'too late' },
  { status: 'WAITING_FOR_USER', leadsTo: 'cart' },
  { status: 'NO_REACTION', paymentDueDate: before, leadsTo: 'too late' },
  { status: 'NEW', leadsTo: 'confirmation' },
  { status: 'IN_PROGRESS', paymentDueDate: after, leadsTo: 'confirmation' },
  { status: 'CANCELLED', leadsTo: 'ended' },
  { status: 'NOT_EXECUTABLE', paymentDueDate: before, leadsTo: 'ended' },
])('a tap on a $status entry due at $paymentDueDate leads to "$leadsTo"', ({ leadsTo, ...preOrder }) => {
  // The rest pattern keeps leadsTo out of the entry, and the fixed time makes the result
  // independent of the day the test runs.
  expect(entryPage(preOrder as PreOrder, now)).toBe(leadsTo);
});
