import { createAction, props } from '@ngrx/store';
import type { ToastOptions } from '@ionic/angular';

export const ToastActions = {
  /** `onDidDismiss` names a callback for each role the toast may close with: "cancel", "timeout" or a button's. */
  create: createAction(
    '[Toast] Show',
    props<{ options: ToastOptions; onDidDismiss?: Record<string, () => void> }>(),
  ),
};
