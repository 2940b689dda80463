import { inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import type { Subscription } from 'rxjs';
import { hasOpenOverlay } from './has-open-overlay';

/** Gives the phone's back button to a page, until its subscription ends. What lies over the page closes first. */
export function injectPageBackButton(): (priority: number, goBack: () => void) => Subscription {
  const platform = inject(Platform);
  return (priority, goBack) =>
    platform.backButton.subscribeWithPriority(priority, (next) => {
      if (hasOpenOverlay()) next();
      else goBack();
    });
}
