/*
 * Joins the ids from the route, the signals derived from the app's store and the loading methods.
 * The features build on each other: the methods need the signals, and the signals need the ids.
 */
import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { signalStore, withState } from '@ngrx/signals';
import { withDevtools } from '@app/store/with-devtools';
import { withBestSeatInitialization } from './with-best-seat-initialization';
import type { BestSeatState } from './with-best-seat-state';
import { withBestSeatState } from './with-best-seat-state';

/** The performance for which the box office chooses the seats, and what the page shows of it. */
export const BestSeatStore = signalStore(
  { protectedState: false },
  withState((): BestSeatState => {
    const { paramMap } = inject(ActivatedRoute).snapshot;
    // A missing eventId becomes 0 and a malformed one NaN, and both end up as undefined, on which
    // initialize leaves the page.
    return {
      eventId: Number(paramMap.get('eventId')) || undefined,
      performanceId: paramMap.get('performanceId') || undefined,
      sequentialSeatId: 0,
      request: 'waiting',
    };
  }),
  withBestSeatState(),
  withBestSeatInitialization(),
  withDevtools('BestSeatStore'),
);
