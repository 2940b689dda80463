import { Directive, inject, ViewContainerRef } from '@angular/core';

/** Marks the place where its owner creates components at run time. */
@Directive({ selector: '[qzDynamicComponent]' })
export class DynamicComponentDirective {
  readonly viewContainerRef = inject(ViewContainerRef);
}
