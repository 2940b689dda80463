import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { hasOpenOverlay } from './has-open-overlay';

/**
 * Gives the phone's back button to a page, as long as it is on top. What lies over the page closes first. A page that takes
 * no taps takes no press either.
 */
export function holdBackButton(priority: number, goBack: () => void): void {
  const { nativeElement: page } = inject<ElementRef<HTMLElement>>(ElementRef);
  // Ionic keeps a page alive below others, and puts a new one into the document before it appears.
  const isOnTop = () => !page.closest('.ion-page-hidden, .ion-page-invisible') && !hasOpenOverlay();
  const held = inject(Platform).backButton.subscribeWithPriority(priority, (next) => {
    if (!isOnTop()) next();
    else if (!page.closest('[inert]')) goBack();
  });
  inject(DestroyRef).onDestroy(() => held.unsubscribe());
}
