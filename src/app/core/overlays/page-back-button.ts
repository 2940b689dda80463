import { inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import type { Subscription } from 'rxjs';
import { hasOpenOverlay } from './has-open-overlay';

/** Gives the phone's back button to a page, until its subscription ends. What lies over the page closes first. */
export function injectPageBackButton(): (priority: number, goBack: () => void) => Subscription {
  const platform = inject(Platform);
  let held: Subscription | undefined;
  return (priority, goBack) => {
    // A swipe that is broken off lets the page below enter without leaving again.
    held?.unsubscribe();
    held = platform.backButton.subscribeWithPriority(priority, (next) => {
      if (hasOpenOverlay()) next();
      else goBack();
    });
    return held;
  };
}
