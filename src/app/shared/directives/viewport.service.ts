import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class ViewportService {
  /** Reports at once and on every change. The caller disconnects the observer. */
  isElementFullyInView({
    element,
    root,
    callback,
  }: {
    element: Element;
    /** The scrolling area around the element. */
    root: Element;
    callback: (isFullyInView: boolean) => void;
  }): IntersectionObserver {
    const observer = new IntersectionObserver(([entry]) => callback(entry.intersectionRatio === 1), {
      root,
      threshold: 1,
    });
    observer.observe(element);
    return observer;
  }
}
