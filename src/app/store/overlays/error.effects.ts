/*
 * Passes each request for an error alert on to the ErrorProvider, without waiting for the outcome
 * before it takes the next one.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { tap } from 'rxjs';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { ErrorActions } from './error.actions';

@Injectable()
export class ErrorEffects {
  private readonly actions$ = inject(Actions);
  private readonly errorProvider = inject(ErrorProvider);

  /**
   * Since tap lets the action through, dispatch: false is essential: otherwise the same action
   * would be dispatched again and again.
   */
  readonly presentErrorAlert$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ErrorActions.presentErrorAlert),
        tap(({ error, context }) => void this.errorProvider.presentErrorAlert(error, context)),
      ),
    { dispatch: false },
  );
}
