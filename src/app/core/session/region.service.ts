import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { RegionId } from '@app/core/records';

@Injectable({ providedIn: 'root' })
export class RegionService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Tells the back end which region the user looks at, signed in or not. */
  updateRegion$(regionId: RegionId): Observable<unknown> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http.put(`${BASE_API_URL}/user/region`, null, {
      params: { regionId, salesChannelKey: SALESCHANNEL },
    });
  }
}
