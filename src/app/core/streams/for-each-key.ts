import type { OperatorFunction } from 'rxjs';
import { groupBy, mergeMap, pipe } from 'rxjs';

/**
 * Handles the values of each key apart from all others, so that a slow request for one date holds up no other date. The
 * operator says what happens to values of the same key that overlap: with `exhaustMap` the one under way goes on, with
 * `switchMap` the latest takes its place.
 */
export const forEachKey = <T, R>(
  toKey: (value: T) => unknown,
  handle: OperatorFunction<T, R>,
): OperatorFunction<T, R> =>
  pipe(
    groupBy(toKey),
    mergeMap((values$) => values$.pipe(handle)),
  );
