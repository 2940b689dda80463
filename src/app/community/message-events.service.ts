import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { forkJoin } from 'rxjs';
import { EventService } from '@app/catalogue/event.service';
import { Api } from '@app/core/http/api';
import type { EventId, EventItem } from '@app/core/records';
import { singlePerformanceQuery } from '@app/core/records';

/** The events that a message presents. */
@Injectable({ providedIn: 'root' })
export class MessageEventsService {
  private readonly eventService = inject(EventService);
  private readonly api = inject(Api);

  /** Fetches all of these events, in the same order. Without any ids it completes without a value. */
  fetch$(eventIds: EventId[]): Observable<EventItem[]> {
    return forkJoin(
      eventIds.map((eventId) =>
        this.eventService.fetchPerformance$(
          singlePerformanceQuery({ eventId, saleschannel: this.api.channel }),
        ),
      ),
    );
  }
}
