import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type {
  EventId,
  PerformanceAlert,
  PerformanceAlertCustomerItem,
  PerformanceAlertRequest,
} from '@app/core/records';

const ALERTS = '/performancealert/client';

/** The back end's calls about the alerts that a customer has set: for seats, or for a promotion. */
@Injectable({ providedIn: 'root' })
export class PerformanceAlertProvider {
  private readonly api = inject(Api);

  /** All of the customer's alerts, together with the favourites. */
  fetchPerformanceAlertsCustomer$(): Observable<PerformanceAlertCustomerItem[]> {
    return this.api.get<PerformanceAlertCustomerItem[]>(ALERTS, {
      type: 'performancealert',
      withChannel: true,
      empty: [],
    });
  }

  fetchPerformanceAlertsEvent$(eventId: EventId): Observable<PerformanceAlert[]> {
    return this.api.get<PerformanceAlert[]>(`${ALERTS}/${eventId}`, {
      type: 'performancealert',
      empty: [],
    });
  }

  /** Replaces what the customer has chosen for the event. The answer is null when no alert is left. */
  setPerformanceAlert$(
    eventId: EventId,
    request: PerformanceAlertRequest,
  ): Observable<PerformanceAlert | null> {
    return this.api.post<PerformanceAlert | null>(`${ALERTS}/${eventId}`, request, {
      type: 'performancealert',
      empty: null,
    });
  }
}
