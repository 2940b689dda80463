import type { AlertOptions } from '@ionic/angular';
import { createAction, props } from '@ngrx/store';

export const AlertActions = {
  /** Header, sub-header and message may be translation keys; button texts are shown as they are. */
  create: createAction('[Alert] Show', props<{ options: AlertOptions; onDidDismiss?: () => void }>()),
};
