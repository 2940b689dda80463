/*
 * Feeds handmade states to the lottery selectors and checks which entries the lists hold, in which
 * order, and that the question about the draw follows the clock.
 */
import { OrderedMap } from 'immutable';
import { afterEach, expect, it, vi } from 'vitest';
import type { PreOrder } from '@app/core/records';
import { initialPreOrdersState } from './pre-orders.reducer';
import { PreOrdersSelectors } from './pre-orders.selectors';

function stateWith(...preOrders: Partial<PreOrder>[]): object {
  return {
    preOrders: {
      ...initialPreOrdersState,
      preOrders: OrderedMap(preOrders.map((preOrder) => [preOrder.id, preOrder])),
    },
  };
}

function entry(id: number, status: PreOrder['status'], date: string, expired = false): Partial<PreOrder> {
  return { id, status, expired, event: { selectedPerformance: { date } } as PreOrder['event'] };
}

afterEach(() => {
  vi.useRealTimers();
});

it('sorts the entries into their lists by the moment of the performance', () => {
  // The offsets differ: on 1 May entry 3 starts at 17:00 UTC, entry 1 at 18:00 and entry 2 at
  // 18:30, though by their text entry 2 would come first of the three.
  const state = stateWith(
    entry(1, 'NEW', '2030-05-01T20:00:00+02:00'),
    entry(2, 'COMPLETED', '2030-05-01T18:30:00Z'),
    entry(3, 'IN_PROGRESS', '2030-05-01T19:00:00+02:00'),
    entry(4, 'CANCELLED', '2030-04-01T19:00:00+02:00'),
    entry(5, 'COMPLETED', '2029-01-01T19:00:00+01:00', true),
    entry(6, 'NEW', '2029-02-01T19:00:00+01:00', true),
    entry(7, 'WAITING_FOR_USER', '2030-03-01T19:00:00+01:00'),
    entry(8, 'UNHEARD_OF' as PreOrder['status'], '2030-06-01T19:00:00+02:00'),
  );
  const idsOf = (select: typeof PreOrdersSelectors.getActivePreOrders) => [...select(state).keys()];

  expect(idsOf(PreOrdersSelectors.getActivePreOrders)).toEqual([7, 3, 1, 2, 8]);
  expect(idsOf(PreOrdersSelectors.getActiveSuccessfulPreOrders)).toEqual([7, 2]);
  // An unknown status such as that of entry 8 counts as active but not as successful, so the entry
  // still shows up here.
  expect(idsOf(PreOrdersSelectors.getActiveUpcomingPreOrders)).toEqual([3, 1, 8]);
  // Latest performance first; the cancelled entry 4 is over although its expired flag is false.
  expect(idsOf(PreOrdersSelectors.getExpiredPreOrders)).toEqual([4, 6, 5]);
});

it('looks at the clock again when the entry is opened after its draw', () => {
  const state = stateWith({ id: 1, processingDate: '2030-05-01T12:00:00Z' });

  vi.useFakeTimers({ now: Date.parse('2030-05-01T11:59:00Z') });
  expect(PreOrdersSelectors.isLotteryInFuture(1)(state)).toBe(true);

  // The state stays the same object, so a selector kept from the first call would repeat true;
  // asking isLotteryInFuture again makes a new one that reads the clock.
  vi.setSystemTime(Date.parse('2030-05-01T12:01:00Z'));
  expect(PreOrdersSelectors.isLotteryInFuture(1)(state)).toBe(false);
});
