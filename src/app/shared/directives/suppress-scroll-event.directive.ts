import { Directive, ElementRef, inject } from '@angular/core';

/** Keeps the touch moves of a scrolling area from the gestures of the elements around it. */
@Directive({ selector: '[qzSuppressScrollEvent]' })
export class SuppressScrollEventDirective {
  constructor() {
    // A listener in the template could not be passive, and scrolling would wait for it.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener(
      'touchmove',
      (move) => move.stopPropagation(),
      { passive: true },
    );
  }
}
