import type { EventId, Performance, QuotaId } from '@app/core/records';

/** What the user has picked between the quotas of a performance; `NO_QUOTA` for its regular seats. */
export interface QuotaChoice {
  quotaId: QuotaId;
  eventId: EventId;
  performance: Performance;
}
