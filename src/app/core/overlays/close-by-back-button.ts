import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

/** Higher than that of any page, or modal, that holds the button for itself. */
const PRIORITY = 11;

/** Lets the phone's back button close an open list before it leaves the page or the modal that the list belongs to. */
export function closeByBackButton(isOpen: () => boolean, close: () => void): void {
  const { nativeElement: element } = inject<ElementRef<HTMLElement>>(ElementRef);
  const held = inject(Platform).backButton.subscribeWithPriority(PRIORITY, (next) => {
    if (isOpen() && !element.closest('.ion-page-hidden')) close();
    else next();
  });
  inject(DestroyRef).onDestroy(() => held.unsubscribe());
}
