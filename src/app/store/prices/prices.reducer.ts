import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { PerformanceId, PricesEntry } from '@app/core/records';

export interface PricesState {
  pricesPerPerformance: Map<PerformanceId, PricesEntry>;
}

export const initialPricesState: PricesState = { pricesPerPerformance: Map() };

export const pricesReducer = createReducer(initialPricesState);
