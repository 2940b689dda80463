import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, throwError } from 'rxjs';
import { injectStillHere } from './still-here';

/** Drops an answer or a failure that comes when another page is on top, as what follows from it would happen there. */
export function injectWhileHere(): <T>(call$: Observable<T>) => Observable<T> {
  const rememberPage = injectStillHere();
  return (call$) =>
    defer(() => {
      const isStillHere = rememberPage();
      return call$.pipe(
        catchError((error: unknown) => (isStillHere() ? throwError(() => error) : EMPTY)),
        filter(isStillHere),
      );
    });
}
