import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';
import { injectText } from '@app/core/overlays/inject-text';

/**
 * Names what Ionic calls "search text" and "reset" in every language: the field of an `ion-searchbar`, and the button that
 * empties it or an `ion-input`.
 */
@Directive({
  selector: '[qzFieldNames]',
  // A field that was disabled gets its button anew.
  host: { '(focusin)': 'translateNames()' },
})
export class FieldNamesDirective {
  private readonly field =
    inject<ElementRef<HTMLIonInputElement | HTMLIonSearchbarElement>>(ElementRef).nativeElement;
  private readonly text = injectText();

  constructor() {
    afterNextRender(() => void this.translateNames());
  }

  protected async translateNames(): Promise<void> {
    const input = await this.field.getInputElement();
    if (this.field.matches('ion-searchbar')) input.setAttribute('aria-label', input.placeholder);
    this.field
      .querySelector('.input-clear-icon, .searchbar-clear-button')
      ?.setAttribute('aria-label', this.text('button.clear'));
  }
}
