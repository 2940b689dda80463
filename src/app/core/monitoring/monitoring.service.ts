import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { PartnerId, PartnerStatusRecord } from '@app/core/records';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';

@Injectable({ providedIn: 'root' })
export class MonitoringService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Whether the ticketing of an organiser answers. */
  checkPartnerStatus$(partnerId: PartnerId): Observable<PartnerStatusRecord> {
    const { BASE_API_URL } = this.saleschannelConfig();
    return this.http.get<PartnerStatusRecord>(`${BASE_API_URL}/partners/${partnerId}/status`);
  }
}
