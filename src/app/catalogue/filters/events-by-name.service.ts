import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { EventId } from '@app/core/records';

/** All events that share one name: the same play in two houses, or in two seasons. */
export interface EventsByName {
  eventIds: EventId[];
  localizedEventName: string;
}

@Injectable({ providedIn: 'root' })
export class EventsByNameService {
  private readonly api = inject(Api);

  fetchEventsByName$(): Observable<EventsByName[]> {
    return this.api.get<EventsByName[]>('/events/eventsbyname', { empty: [] });
  }
}
