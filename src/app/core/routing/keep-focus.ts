import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { OVERLAYS } from '@app/core/overlays/release-app';

/**
 * Ionic hides a page that is left, and the focus would be lost with it. The page that is entered gets it: what had it there
 * before, or else the heading. Works as long as the caller lives.
 */
export function keepFocus(): void {
  /** What the user focused last in each page. */
  const places = new WeakMap<Element, HTMLElement>();

  fromEvent<FocusEvent>(document, 'focusin')
    .pipe(takeUntilDestroyed())
    .subscribe((event) => {
      const path = event.composedPath() as HTMLElement[];
      // A phone would open its keyboard for a text field, and a heading is nobody's choice.
      if (path[0].matches('input, textarea, [tabindex="-1"]')) return;
      for (const element of path) {
        if (element.parentElement?.localName === 'ion-router-outlet') places.set(element, path[0]);
      }
    });

  // The event doesn't bubble.
  fromEvent(document, 'ionViewDidEnter', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(({ target }) => void moveFocus(target as HTMLElement));

  async function moveFocus(page: HTMLElement): Promise<void> {
    // Neither in a modal, nor in the first page: that one is read from its top.
    if (!page.matches('ion-router-outlet > :not(:only-child)')) return;
    // The other page is told next that it has been left. A seat plan then removes its menu, and Ionic the focus with it.
    await Promise.resolve();
    let overlay: HTMLIonModalElement | null;
    // A page's own sheets lie in the page until they open.
    while ((overlay = document.querySelector(`ion-app > :is(${OVERLAYS}):not(.overlay-hidden)`))) {
      await overlay.onDidDismiss();
    }

    const { activeElement } = document;
    const isLost = activeElement === document.body || page.parentElement?.contains(activeElement);
    if (!isLost || page.contains(activeElement)) return;

    places.get(page)?.focus({ preventScroll: true });
    focusHeading(page);
  }
}

/** Unless something there has the focus. */
export function focusHeading(page: HTMLElement): void {
  for (const heading of [...page.querySelectorAll('h1'), ...page.querySelectorAll('ion-title')]) {
    // What is hidden has not taken the focus.
    if (page.contains(document.activeElement)) return;
    // A screen reader would scroll back to it.
    if (heading.getBoundingClientRect().bottom < 0) continue;
    heading.tabIndex = -1;
    heading.focus({ preventScroll: true });
  }
}
