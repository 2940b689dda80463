import type { Signal } from '@angular/core';
import { effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { AuthActions } from '@app/store/auth/auth.actions';

/**
 * Loads what belongs to the signed-in customer as soon as that is possible, and again once a visitor has signed in: the
 * store has then forgotten what it held.
 */
export function loadForCustomer(isPossible: Signal<boolean>, load: () => void): void {
  const lastSignIn = toSignal(inject(Actions).pipe(ofType(AuthActions.resetAfterAuth)));
  effect(() => {
    lastSignIn();
    if (isPossible()) untracked(load);
  });
}
