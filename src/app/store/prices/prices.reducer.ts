import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { PerformanceId, PriceGroup, PricesEntry } from '@app/core/records';
import { uniqueBy } from '@app/core/records';
import { PricesActions } from './prices.actions';

export interface PricesState {
  pricesPerPerformance: Map<PerformanceId, PricesEntry>;
}

export const initialPricesState: PricesState = { pricesPerPerformance: Map() };

const NO_PRICES: PricesEntry = { ticketpriceGroups: [], loaded: false, fetching: false };

export const pricesReducer = createReducer(
  initialPricesState,
  on(PricesActions.fetch, (state, { performanceId }) =>
    change(state, performanceId, (entry) => ({ ...entry, fetching: true })),
  ),
  on(PricesActions.fetchSuccess, (state, { performanceId, ticketpriceGroups = [] }) =>
    change(state, performanceId, (entry) => ({
      ticketpriceGroups: addPriceGroups(entry.ticketpriceGroups, ticketpriceGroups),
      loaded: true,
      fetching: false,
    })),
  ),
  on(PricesActions.fetchError, (state, { performanceId }) =>
    change(state, performanceId, (entry) => ({ ...entry, loaded: false, fetching: false })),
  ),
  on(PricesActions.clear, (state, { performanceId }) => change(state, performanceId, () => NO_PRICES)),
);

function change(
  state: PricesState,
  performanceId: PerformanceId,
  changed: (entry: PricesEntry) => PricesEntry,
): PricesState {
  return {
    pricesPerPerformance: state.pricesPerPerformance.update(performanceId, NO_PRICES, changed),
  };
}

/**
 * The groups of several quotas add up. One that is known keeps its prices until they are cleared, so that nothing changes
 * under a choice of seats. The default group comes last.
 */
function addPriceGroups(known: PriceGroup[], incoming: PriceGroup[]): PriceGroup[] {
  return uniqueBy([...known, ...incoming], 'id').sort(
    (a, b) => Number(!!a.defaultPriceGroup) - Number(!!b.defaultPriceGroup),
  );
}
