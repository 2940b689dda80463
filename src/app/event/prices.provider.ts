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
      // An empty answer counts as a failure, which can be tried again: without prices there is nothing to buy.
      empty: undefined,
    });
  }
}
