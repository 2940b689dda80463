import type { ContributionRequest, PerformanceId } from '../../src/app/core/records/index.ts';

/** What a customer is about to pay. The tickets themselves lie in the account's reservations. */
export interface Cart {
  /** A donation may lie in a cart of its own. */
  performanceId?: PerformanceId;
  contribution?: ContributionRequest;
  /** A code that makes the tickets cheaper. */
  promotionCode?: string;
}
