import type { EventItem } from './event';
import type { EventId } from './ids';

export const PerformanceAlertType = {
  PromoAvailable: 'PROMO_AVAILABLE',
  SeatAvailable: 'SEAT_AVAILABLE',
} as const;
export type PerformanceAlertType = (typeof PerformanceAlertType)[keyof typeof PerformanceAlertType];

/** Tells the user when seats or a promotion become available. Its performance ids travel as numbers. */
export interface PerformanceAlert {
  eventId: EventId;
  alertType: PerformanceAlertType;
  performanceIds?: number[];
  /** Covers every future performance of the event. */
  anyPerformance: boolean;
  /** Empty for seat alerts. */
  promotionTagLabel?: string;
}

/** Sets the user's whole choice for one event. */
export interface PerformanceAlertRequest {
  /** Absent when any performance will do. */
  performanceIds?: number[];
  promotionTagLabel: string;
  alertType: PerformanceAlertType;
  salesChannelKey: string;
  anyPerformance: boolean;
}

/** An entry of the user's alerts, which are the wish list as well. */
export interface PerformanceAlertCustomerItem {
  event: EventItem;
  performanceAlerts: PerformanceAlert[];
  favourite: boolean;
}
