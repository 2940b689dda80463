import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Api } from '@app/core/http/api';
import type { EventId, PerformanceId } from '@app/core/records';
import { singlePerformanceQuery } from '@app/core/records';
import { EventsActions } from './events.actions';

/** Asks for everything about an event and one of its dates, such as how the customer stands to it. */
export function injectFetchEvent(): (date: {
  eventId: EventId;
  performanceId?: PerformanceId | null;
}) => void {
  const store = inject(Store);
  const { channel: saleschannel } = inject(Api);
  return ({ eventId, performanceId }) => {
    const queryData = singlePerformanceQuery({ eventId, performanceId, saleschannel });
    store.dispatch(EventsActions.fetch({ queryData }));
  };
}
