import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventId } from '@app/core/records';

/** All events that share one name: the same play in two houses, or in two seasons. */
export interface EventsByName {
  eventIds: EventId[];
  localizedEventName: string;
}

@Injectable({ providedIn: 'root' })
export class EventsByNameService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  fetchEventsByName$(): Observable<EventsByName[]> {
    return this.http.get<EventsByName[]>(`${this.saleschannelConfig().BASE_API_URL}/events/eventsbyname`);
  }
}
