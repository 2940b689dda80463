/*
 * Reads the cart's event, performance and quota from a snapshot of the route, so later changes of
 * the address don't reach the returned object.
 */
import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { EventId, PerformanceId, QuotaId } from '@app/core/records';

/** What the address of the cart says. */
export interface CartRoute {
  eventId: EventId;
  performanceId: PerformanceId;
  quotaId?: QuotaId;
}

/**
 * Needs an injection context. A quota that is missing, zero or no number becomes undefined, but a
 * missing event becomes 0.
 */
export function injectCartRoute(): CartRoute {
  const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
  return {
    eventId: Number(paramMap.get('eventId')),
    performanceId: paramMap.get('performanceId') ?? '',
    quotaId: Number(queryParamMap.get('quotaId')) || undefined,
  };
}
