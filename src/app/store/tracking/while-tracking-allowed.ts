import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import { filter, map, withLatestFrom } from 'rxjs';

/** Lets an action through only while the user agrees to analytics. What is dropped is never sent later. */
export function whileTrackingAllowed<T>(
  allowTracking$: Observable<boolean | undefined>,
): MonoTypeOperatorFunction<T> {
  return (actions$) =>
    actions$.pipe(
      withLatestFrom(allowTracking$),
      filter(([, allowTracking]) => allowTracking === true),
      map(([action]) => action),
    );
}
