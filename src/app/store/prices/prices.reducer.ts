import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { PriceGroup, PricesEntry } from '@app/core/records';
import { uniqueBy } from '@app/core/records';
import type { PricesQuery } from './prices-query';
import { pricesKey } from './prices-query';
import { PricesActions } from './prices.actions';

export interface PricesState {
  /** The regular prices stand under the id of their performance, those of a quota or a package beside them. */
  pricesPerPerformance: Map<string, PricesEntry>;
}

export const initialPricesState: PricesState = { pricesPerPerformance: Map() };

const NO_PRICES: PricesEntry = { ticketpriceGroups: [], loaded: false, fetching: false };

export const pricesReducer = createReducer(
  initialPricesState,
  on(PricesActions.fetch, (state, query) => change(state, query, { fetching: true })),
  on(PricesActions.fetchSuccess, (state, { ticketpriceGroups = [], ...query }) =>
    change(state, query, {
      ticketpriceGroups: inOrder(ticketpriceGroups),
      loaded: true,
      fetching: false,
    }),
  ),
  on(PricesActions.fetchError, (state, query) => change(state, query, { loaded: false, fetching: false })),
  on(PricesActions.clear, (state, query) => change(state, query, NO_PRICES)),
);

function change(state: PricesState, query: PricesQuery, changes: Partial<PricesEntry>): PricesState {
  return {
    pricesPerPerformance: state.pricesPerPerformance.update(pricesKey(query), NO_PRICES, (entry) => ({
      ...entry,
      ...changes,
    })),
  };
}

/** The default group comes last. Of several, the one that is for everybody comes before those of quotas. */
function inOrder(groups: PriceGroup[]): PriceGroup[] {
  const rank = ({ defaultPriceGroup, quotaId }: PriceGroup) => (defaultPriceGroup ? (quotaId ? 2 : 1) : 0);
  return uniqueBy(groups, 'id')
    .sort((a, b) => rank(a) - rank(b))
    .map((group) => (group.ticketPrices ? group : { ...group, ticketPrices: [] }));
}
