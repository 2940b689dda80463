import { inject } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, defer, of, tap } from 'rxjs';

interface Load<Answer> {
  start: Action;
  request: Observable<Answer>;
  success: (answer: Answer) => Action;
  failure: (error: unknown) => Action;
}

/** Sends a request and dispatches what becomes of it. The caller gets the answer, or null after a failure. */
export function injectLoad(): <Answer>(load: Load<Answer>) => Observable<Answer | null> {
  const store = inject(Store);
  return ({ start, request, success, failure }) =>
    defer(() => {
      store.dispatch(start);
      return request;
    }).pipe(
      tap((answer) => store.dispatch(success(answer))),
      catchError((error: unknown) => {
        store.dispatch(failure(error));
        return of(null);
      }),
    );
}
