/*
 * Watches the child nodes of its host from creation to destruction and emits once for each
 * recorded change.
 */
import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Tells when HTML bound into its element has been rendered. */
@Directive({ selector: '[qzInnerHtmlObserver]' })
export class InnerHtmlObserverDirective {
  readonly innerHtmlRendered = output();

  constructor() {
    const observer = new MutationObserver((changes) => changes.forEach(() => this.innerHtmlRendered.emit()));
    // Starting in the constructor, before bindings are applied, catches the first HTML too.
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, { childList: true });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
