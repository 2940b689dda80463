import { inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import type { Subscription } from 'rxjs';
import { hasOpenOverlay } from './has-open-overlay';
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
      if (hasOpenOverlay()) next();
      else goBack();
    });
}
