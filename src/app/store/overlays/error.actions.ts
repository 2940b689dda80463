/*
 * Carries an error and its context to ErrorEffects, which has it shown.
 */
import { createAction, props } from '@ngrx/store';
import type { ErrorContext } from '@app/core/records';

export const ErrorActions = {
  presentErrorAlert: createAction(
    '[Error] Present Alert',
    props<{ error: unknown; context: ErrorContext }>(),
  ),
};
