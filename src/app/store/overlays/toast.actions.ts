import type { ToastOptions } from '@ionic/angular';
import { createAction, props } from '@ngrx/store';

export const ToastActions = {
  /** `onDidDismiss` names a callback for each role the toast may close with: "cancel", "timeout" or a button's. */
  create: createAction(
    '[Toast] Show',
    props<{ options: ToastOptions; onDidDismiss?: Record<string, () => void> }>(),
  ),
};

/** Every toast appears at the top, and most for three seconds. */
export const toastOptions = (message: string, options?: ToastOptions): ToastOptions => ({
  message,
  position: 'top',
  duration: 3000,
  ...options,
});

/** The action for a toast that needs no answer. The message may be a translation key. */
export const showToast = (message: string, options?: ToastOptions) =>
  ToastActions.create({ options: toastOptions(message, options) });
