/*
 * Describes the opening and closing of Ionic modals; dismiss takes positional arguments, so data
 * can be given alone.
 */
import type { ModalOptions } from '@ionic/angular';
import { createAction, props } from '@ngrx/store';

export const ModalActions = {
  create: createAction('[Modal] Create', props<{ options: ModalOptions }>()),
  /** Without an id the topmost modal closes. */
  dismiss: createAction('[Modal] Dismiss', (data?: unknown, role?: string, id?: string) => ({
    data,
    role,
    id,
  })),
};
