import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { contentType } from '@app/core/http/media-type';
import type {
  EventId,
  PerformanceAlert,
  PerformanceAlertCustomerItem,
  PerformanceAlertRequest,
} from '@app/core/records';

const HEADERS = contentType('performancealert');

/** The back end's calls about the alerts that a customer has set: for seats, or for a promotion. */
@Injectable({ providedIn: 'root' })
export class PerformanceAlertProvider {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** All of the customer's alerts, together with the favourites. */
  fetchPerformanceAlertsCustomer$(): Observable<PerformanceAlertCustomerItem[]> {
    return this.http.get<PerformanceAlertCustomerItem[]>(this.url(), {
      headers: HEADERS,
      params: { salesChannelKey: this.saleschannelConfig().SALESCHANNEL },
    });
  }

  fetchPerformanceAlertsEvent$(eventId: EventId): Observable<PerformanceAlert[]> {
    return this.http.get<PerformanceAlert[]>(this.url(eventId), { headers: HEADERS });
  }

  /** Replaces what the customer has chosen for the event. There is no answer when no alert is left. */
  setPerformanceAlert$(
    eventId: EventId,
    request: PerformanceAlertRequest,
  ): Observable<PerformanceAlert | null> {
    return this.http.post<PerformanceAlert | null>(this.url(eventId), request, { headers: HEADERS });
  }

  private url(eventId?: EventId): string {
    const url = `${this.saleschannelConfig().BASE_API_URL}/performancealert/client`;
    return eventId === undefined ? url : `${url}/${eventId}`;
  }
}
