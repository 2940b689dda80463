/*
 * Asks for a partner's status through `Api`, so the call has its default timeout of 30 seconds,
 * and an answer without content counts as a failure.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { PartnerId, PartnerStatusRecord } from '@app/core/records';

@Injectable({ providedIn: 'root' })
export class MonitoringService {
  private readonly api = inject(Api);

  /** Whether the ticketing of an organiser answers. */
  checkPartnerStatus$(partnerId: PartnerId): Observable<PartnerStatusRecord> {
    return this.api.get<PartnerStatusRecord>(`/partners/${partnerId}/status`);
  }
}
