import type { Rect, Virtualizer } from '@tanstack/angular-virtual';
import { measureElement, observeElementOffset, observeElementRect } from '@tanstack/angular-virtual';

type RowList = Virtualizer<HTMLElement, HTMLElement>;

/*
 * Ionic hides a page that another one covers, so its elements measure 0. The virtual list then keeps the sizes it
 * knows, and with them its rows and its scroll position.
 */

/** Measures to the fraction of a pixel, so that rows stay where they are when others come and go. */
export function measureRow(row: HTMLElement, entry: ResizeObserverEntry | undefined, list: RowList): number {
  return entry?.borderBoxSize[0].blockSize || measureElement(row, undefined, list);
}

export function observeVisibleOffset(
  list: RowList,
  update: (offset: number, isScrolling: boolean) => void,
): void | (() => void) {
  return observeElementOffset(list, (offset, isScrolling) =>
    update(list.scrollElement?.clientHeight ? offset : (list.scrollOffset ?? 0), isScrolling),
  );
}

export function observeVisibleRect(
  list: RowList,
  update: (rect: Rect) => void,
  hide?: () => void,
): void | (() => void) {
  return observeElementRect(list, (rect) => (rect.height ? update(rect) : hide?.()));
}
