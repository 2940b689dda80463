import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { fromEvent, merge } from 'rxjs';

export const OVERLAYS = 'ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover';
const ENDS = ['Alert', 'ActionSheet', 'Loading', 'Modal', 'Popover'].map((name) => `ion${name}DidDismiss`);

/** Each overlay that has closed. */
export const closedOverlays = (): Observable<Event> => merge(...ENDS.map((end) => fromEvent(document, end)));

/**
 * Ionic hides the app from screen readers while an overlay lies over it. When two overlays leave at once, each takes the
 * other for one that stays, and the app would remain hidden. Works as long as the caller lives.
 */
export function releaseAppAfterOverlays(): void {
  closedOverlays()
    .pipe(takeUntilDestroyed())
    .subscribe(({ target }) => {
      const isLast = [...document.querySelectorAll(OVERLAYS)].every(
        (overlay) => overlay === target || overlay.classList.contains('overlay-hidden'),
      );
      if (!isLast) return;
      document.querySelector('ion-app ion-router-outlet')?.removeAttribute('aria-hidden');
      document.body.classList.remove('backdrop-no-scroll');
    });
}
