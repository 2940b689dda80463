/*
 * Checks the sold-out hint of the seat plan for several choices of quota, once with the plan
 * loaded and once while it loads.
 */
import { Map } from 'immutable';
import { expect, it } from 'vitest';
import type { EventItem } from '@app/core/records';
import { initialEventItemsState } from '../event-items/event-items.reducer';
import { initialSeatplanState } from '../seatplan/seatplan.reducer';
import { initialQuotaState } from './quota.reducer';
import { QuotaSelectors } from './quota.selectors';

// Undefined and -1 mean no quota, so the FULL state of the other seats counts. 7 is LOW and 8 is
// FULL. 9 has no seat state at all, which doesn't count as sold out.
it.each([
  { selectedQuotaId: undefined, soldOut: true },
  { selectedQuotaId: -1, soldOut: true },
  { selectedQuotaId: 7, soldOut: false },
  { selectedQuotaId: 8, soldOut: true },
  { selectedQuotaId: 9, soldOut: false },
])('with quota $selectedQuotaId chosen, sold out is $soldOut', ({ selectedQuotaId, soldOut }) => {
  const event = {
    id: 1,
    relevantPerformances: [
      {
        id: '12',
        nonQuotaSeatState: 'FULL',
        quotaSeatStates: [
          { quotaId: 7, seatState: 'LOW' },
          { quotaId: 8, seatState: 'FULL' },
        ],
      },
    ],
  } as EventItem;
  // Only the fetching flag of the seat plan varies; the quota entry stays the same.
  const stateWhile = (fetching: boolean) => ({
    eventItems: { ...initialEventItemsState, events: Map([[1, event]]) },
    quota: {
      ...initialQuotaState,
      quotasPerPerformance: Map({ '12': { availableQuotaIds: [], fetching: false, selectedQuotaId } }),
    },
    seatplan: { ...initialSeatplanState, fetching },
  });

  expect(QuotaSelectors.selectSoldOutHintSeatplan(1, '12')(stateWhile(false))).toBe(soldOut);
  // While the plan loads the hint is off, even for the full quota 8.
  expect(QuotaSelectors.selectSoldOutHintSeatplan(1, '12')(stateWhile(true))).toBe(false);
});
