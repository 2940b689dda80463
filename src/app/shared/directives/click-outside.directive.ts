import { Directive, ElementRef, inject, output } from '@angular/core';

/** Reports clicks anywhere else on the page. */
@Directive({ selector: '[qzClickOutside]', host: { '(document:click)': 'reportOutside($event)' } })
export class ClickOutsideDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly qzClickOutside = output<MouseEvent>();

  protected reportOutside(click: MouseEvent): void {
    // The path is that of the moment of the click: what was clicked may have left the page since.
    if (!click.composedPath().includes(this.host)) this.qzClickOutside.emit(click);
  }
}
