import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api, BOX_OFFICE_TIMEOUT_MS } from '@app/core/http/api';
import type { PriceGroup } from '@app/core/records';
import type { PricesQuery } from '@app/store/prices/prices-query';

/** The back end's price lists. */
@Injectable({ providedIn: 'root' })
export class PricesProvider {
  private readonly api = inject(Api);

  fetchPrices$({ performanceId, packageId, quotaId }: PricesQuery): Observable<{ items: PriceGroup[] }> {
    return this.api.getList<PriceGroup>(`/pricing/clientpricelist/${performanceId}`, {
      type: 'appticketprice',
      params: { ...(packageId && { packageId }), ...(quotaId && quotaId > 0 && { quotaId }) },
      withChannel: true,
      timeout: BOX_OFFICE_TIMEOUT_MS,
      // Nobody can buy without prices, so that this should be tried again.
      empty: undefined,
    });
  }
}
