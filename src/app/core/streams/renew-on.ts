import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import { startWith, switchMap, take } from 'rxjs';

/** Makes a request anew whenever the signal comes before its answer. */
export const renewOn =
  <Answer>(signal$: Observable<unknown>): MonoTypeOperatorFunction<Answer> =>
  (request$) =>
    signal$.pipe(
      startWith(undefined),
      switchMap(() => request$),
      take(1),
    );
