import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import type { Observable } from 'rxjs';
import { startWith, switchMap, take } from 'rxjs';
import { AuthActions } from '@app/store/auth/auth.actions';

/** An answer that is on its way when somebody signs in speaks of the visitor, so the back end is asked again. */
export function injectRepeatAfterSignIn(): <Answer>(call$: Observable<Answer>) => Observable<Answer> {
  const signedIn$ = inject(Actions).pipe(ofType(AuthActions.resetAfterAuth));
  return (call$) =>
    signedIn$.pipe(
      startWith(undefined),
      switchMap(() => call$),
      take(1),
    );
}
