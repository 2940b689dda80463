import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { PerformanceId, Quota, QuotaId, PerformanceQuotas } from '@app/core/records';

export interface QuotaState {
  quotas: Map<QuotaId, Quota>;
  quotasPerPerformance: Map<PerformanceId, PerformanceQuotas>;
}

export const initialQuotaState: QuotaState = { quotas: Map(), quotasPerPerformance: Map() };

export const quotaReducer = createReducer(initialQuotaState);
