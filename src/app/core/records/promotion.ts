import type { Html } from './common';
import type { PerformanceId, PromotionId, QuotaId, SubscriptionId } from './ids';
import type { QueryItem } from './query-item';

export const PromotionPosition = {
  HIDDEN: 'PosHide',
  PERFORMANCE: 'PosPerf',
  EVENT: 'PosEvent',
  LIST: 'PosBoth',
} as const;
export type PromotionPosition = (typeof PromotionPosition)[keyof typeof PromotionPosition];

export const EPromotionInfoPosition = { Ticket: 'TICKET', ShoppingCart: 'SHOPPING_CART' } as const;
export type EPromotionInfoPosition = (typeof EPromotionInfoPosition)[keyof typeof EPromotionInfoPosition];

export interface Promotion {
  id: PromotionId;
  promotionLabel?: string;
  tagLabel?: string;
  promotionDescription?: Html;
  promotionPosition?: PromotionPosition;
  showAsBookingOption?: boolean;
  /** Applied to new seats while the plan highlights this promotion's seats. */
  preselectable?: boolean;
  checksAssignedUser?: boolean;
  highlightOnCalendar?: boolean;
  highlightColor?: string;
  /** Labels are shown in ascending order. */
  priority?: number;
  /** Limits the promotion to these quotas. */
  quotaIds?: QuotaId[];
  /** Limits the promotion to seats of these allocations. */
  allocationIds?: number[];
  subscriptionIds?: SubscriptionId[];
  queryItem?: PromotionLinkTarget;
  queryItemRedirection?: string;
  /** The link of each edition, by its key. */
  allQueryItemLinks?: Record<string, PromotionLink>;
}

export type PromotionLinkTarget = Partial<QueryItem>;

export interface PromotionLink {
  queryItem?: PromotionLinkTarget;
  /** The button's text. */
  queryItemRedirection?: string;
}

/** Ties a promotion (`b`) to a performance (`a`) and to an event, a ticket category or a quota (`c`). */
export interface PromotionTriplet {
  a: PerformanceId;
  b: PromotionId;
  c: number;
}

export interface PerformancePromotion {
  promotions: Record<PromotionId, Promotion>;
  performancePromotionEvent: PromotionTriplet[];
  performancePromotionTicketCategory: PromotionTriplet[];
  performancePromotionQuota: PromotionTriplet[];
}
