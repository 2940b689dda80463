import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { PackageId, PerformanceId, PriceGroup, QuotaId } from '@app/core/records';

/** The back end's price lists. */
@Injectable({ providedIn: 'root' })
export class PricesProvider {
  private readonly api = inject(Api);

  fetchPrices$({
    performanceId,
    packageId,
    quotaId,
  }: {
    performanceId: PerformanceId;
    packageId?: PackageId;
    quotaId?: QuotaId;
  }): Observable<{ items: PriceGroup[] }> {
    return this.api.get<{ items: PriceGroup[] }>(`/pricing/clientpricelist/${performanceId}`, {
      type: 'appticketprice',
      params: { ...(packageId && { packageId }), ...(quotaId && quotaId > 0 && { quotaId }) },
      withChannel: true,
    });
  }
}
