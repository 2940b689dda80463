import type { Signal } from '@angular/core';
import { effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';

/**
 * Loads what belongs to the signed-in customer as soon as that is possible, and again once a visitor has signed in: the
 * store has then forgotten what it held. Whoever comes back after an hour gets it anew, too.
 */
export function loadForCustomer(isPossible: Signal<boolean>, load: () => void): void {
  const lastRenewal = toSignal(
    inject(Actions).pipe(ofType(AuthActions.resetAfterAuth, NativeShellActions.renewLists)),
  );
  effect(() => {
    lastRenewal();
    if (isPossible()) untracked(load);
  });
}
