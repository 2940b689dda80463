import { inject } from '@angular/core';
import type { AlertOptions } from '@ionic/angular';
import { AlertService } from './alert.service';

/** Tells something in an alert. A double tap asks for the same one twice. */
export function injectNotice(): (options: AlertOptions) => Promise<void> {
  const alerts = inject(AlertService);
  let isShown = false;
  return async (options) => {
    if (isShown) return;
    isShown = true;
    await alerts.ask({ buttons: ['OK'], ...options }).finally(() => (isShown = false));
  };
}
