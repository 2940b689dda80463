import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { isVisible } from '@app/core/device/is-visible';
import { closedOverlays, OVERLAYS } from '@app/core/overlays/release-app';
import { nextTask } from '@app/core/streams/next-task';

const LAYERS = `ion-router-outlet > *, ion-app > :is(${OVERLAYS})`;

/**
 * Keeps the focus on what the user sees. Ionic hides a page that is left, and the focus would be lost with it. The page
 * that is entered gets the focus, where it was there before or else on the heading. So does whatever lies on top when
 * an overlay has closed, unless Ionic could give the focus back. Works as long as the caller lives.
 */
export function keepFocus(): void {
  /** What the user focused last in each page and overlay. */
  const places = new WeakMap<Element, HTMLElement>();

  fromEvent<FocusEvent>(document, 'focusin')
    .pipe(takeUntilDestroyed())
    .subscribe((event) => {
      const path = event.composedPath() as HTMLElement[];
      // A phone would open its keyboard for a text field.
      if (path[0].matches('input, textarea')) return;
      // A heading is nobody's choice, but an overlay as a whole has the focus at first.
      const layers = path[0].matches('[tabindex="-1"]') ? OVERLAYS : LAYERS;
      for (const element of path) {
        if (element instanceof Element && element.matches(layers)) places.set(element, path[0]);
      }
    });

  // The event doesn't bubble.
  fromEvent(document, 'ionViewDidEnter', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(({ target }) => void moveFocus(target as HTMLElement));

  closedOverlays()
    .pipe(takeUntilDestroyed())
    .subscribe(() => void findFocus());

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

    giveFocus(page);
  }

  async function findFocus(): Promise<void> {
    // Ionic gives the focus back first. What had it before may be gone or disabled by now, or lie below an alert.
    await nextTask();
    const top = [...document.querySelectorAll<HTMLElement>(LAYERS)].findLast(isVisible);
    const { activeElement } = document;
    if (!top || top.contains(activeElement)) return;
    // An overlay that is just opening takes the focus by itself, and the tabs lie beside their pages.
    const isLost = top.matches(OVERLAYS) ? places.has(top) : activeElement === document.body;
    if (isLost) giveFocus(top);
  }

  function giveFocus(layer: HTMLElement): void {
    places.get(layer)?.focus({ preventScroll: true });
    focusHeading(layer);
  }
}

/** Moves the focus to the page's heading, unless something in the page has it already. */
export function focusHeading(page: HTMLElement): void {
  for (const heading of [...page.querySelectorAll('h1'), ...page.querySelectorAll('ion-title')]) {
    // What is hidden has not taken the focus.
    if (page.contains(document.activeElement)) return;
    // A screen reader would scroll back to it.
    if (heading.getBoundingClientRect().bottom < 0) continue;
    if (!heading.hasAttribute('tabindex')) {
      heading.tabIndex = -1;
      // After an overlay, Ionic gives the focus back to whatever can take it, and scrolls there.
      heading.onblur = () => {
        if (document.activeElement !== heading) heading.removeAttribute('tabindex');
      };
    }
    heading.focus({ preventScroll: true });
  }
}
