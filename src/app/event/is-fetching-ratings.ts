import type { Signal } from '@angular/core';
import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { filter, map } from 'rxjs';
import type { EventId } from '@app/core/records';
import { RatingActions } from '@app/store/ratings/rating.actions';

/** Whether the ratings of an event are being fetched. The store's own flag is one for all events. */
export function injectIsFetchingRatings(eventId: Signal<EventId>): Signal<boolean> {
  return toSignal(
    inject(Actions).pipe(
      ofType(RatingActions.fetch, RatingActions.fetchSuccess, RatingActions.fetchError),
      filter((action) => action.eventId === eventId()),
      map(({ type }) => type === RatingActions.fetch.type),
    ),
    { initialValue: false },
  );
}
