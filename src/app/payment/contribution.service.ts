import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { Contribution, QueryResult } from '@app/core/records';

/** The back end's calls about donations. */
@Injectable({ providedIn: 'root' })
export class ContributionService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** The customer's last ten. */
  fetchContributions$(): Observable<Contribution[]> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http
      .get<QueryResult<Contribution>>(`${BASE_API_URL}/order/contributions`, {
        params: { offset: 0, limit: 10, salesChannelKey: SALESCHANNEL },
      })
      .pipe(map(({ items }) => items));
  }
}
