import { inject } from '@angular/core';
import type { AlertOptions } from '@ionic/angular';
import { AlertService } from './alert.service';

/** Tells something in an alert, and waits until it has closed. */
export function injectNotice(): (options: AlertOptions) => Promise<void> {
  const alerts = inject(AlertService);
  return async (options) => {
    await alerts.ask({ buttons: ['OK'], ...options });
  };
}
