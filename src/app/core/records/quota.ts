import type { Html } from './common';
import type { EventId, PerformanceId, QuotaId } from './ids';
import type { Subscription } from './subscription';

/** A contingent of seats that only members may book. */
export interface Quota {
  id: QuotaId;
  label: string;
  description?: Html;
  ctaLabel?: string;
  /** The signed-in user may book from it. */
  eligible: boolean;
  /** The highest comes first. */
  priority: number;
  /** The membership that grants it. */
  subscription?: Pick<Subscription, 'id' | 'requiredSubscriptions'>;
}

export interface PerformanceQuotas {
  eventId?: EventId;
  performanceId?: PerformanceId;
  availableQuotaIds: QuotaId[];
  fetching: boolean;
  /** Which quota the user may book from is still being found out. */
  checking?: boolean;
  /** Unset until the user has chosen; `NO_QUOTA` for the regular seats. */
  selectedQuotaId?: QuotaId;
}
