import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';
import { EMPTY, Observable, switchMap } from 'rxjs';
import { injectShown$ } from '../routing/is-shown';
import { hasOpenOverlay } from './has-open-overlay';

/**
 * Gives the phone's back button to the page while it is shown. What lies over the page closes first. Ionic doesn't tell a
 * page in a tab when another one covers all tabs.
 */
export function holdBackButton(priority: number, goBack: () => void): void {
  const { backButton } = inject(Platform);
  const { nativeElement: page } = inject<ElementRef<HTMLElement>>(ElementRef);
  const isCovered = () => hasOpenOverlay() || page.closest('.ion-page-hidden');
  const held$ = new Observable<never>(() =>
    backButton.subscribeWithPriority(priority, (next) => (isCovered() ? next() : goBack())),
  );
  injectShown$()
    .pipe(
      switchMap((isShown) => (isShown ? held$ : EMPTY)),
      takeUntilDestroyed(),
    )
    .subscribe();
}
