import type { PackageId, PerformanceId, QuotaId } from '@app/core/records';

/** Whose prices are meant: the regular ones of a performance, those of one of its quotas, or those in a package. */
export interface PricesQuery {
  performanceId: PerformanceId;
  packageId?: PackageId;
  quotaId?: QuotaId;
}

/** Names the place of a price list in the store. No two queries that the back end answers differently share one. */
export const pricesKey = ({ performanceId, packageId, quotaId = 0 }: PricesQuery): string =>
  [performanceId, packageId && `package ${packageId}`, quotaId > 0 && `quota ${quotaId}`]
    .filter(Boolean)
    .join(' ');
