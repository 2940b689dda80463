import { inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import type { Subscription } from 'rxjs';
import { LoadingProvider } from './loading.provider';

/**
 * Gives the phone's back button to a page, until its subscription ends. What lies over the page closes first, and while
 * something is under way the button does nothing.
 */
export function injectPageBackButton(): (priority: number, goBack: () => void) => Subscription {
  const platform = inject(Platform);
  const loadingProvider = inject(LoadingProvider);
  return (priority, goBack) =>
    platform.backButton.subscribeWithPriority(priority, (next) => {
      if (loadingProvider.isUp) return;
      if (document.querySelector('ion-modal, ion-alert, ion-popover')) next();
      else goBack();
    });
}
