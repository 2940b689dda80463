import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of } from 'rxjs';
import { EventService } from '@app/catalogue/event.service';
import { Api } from '@app/core/http/api';
import type { EventId, EventItem } from '@app/core/records';
import { singlePerformanceQuery } from '@app/core/records';

/** The events that a message presents. */
@Injectable({ providedIn: 'root' })
export class MessageEventsService {
  private readonly eventService = inject(EventService);
  private readonly api = inject(Api);

  /** These events, in the same order. One that can't be had, as it is gone, doesn't keep back the others. */
  fetch$(eventIds: EventId[]): Observable<EventItem[]> {
    return forkJoin(
      eventIds.map((eventId) =>
        this.eventService
          .fetchPerformance$(singlePerformanceQuery({ eventId, saleschannel: this.api.channel }))
          .pipe(catchError(() => of(undefined))),
      ),
    ).pipe(map((events) => events.filter((event) => event !== undefined)));
  }
}
