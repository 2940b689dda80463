import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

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
  private readonly translate = inject(TranslateService);

  constructor() {
    afterNextRender(() => void this.translateNames());
  }

  protected async translateNames(): Promise<void> {
    const input = await this.field.getInputElement();
    if (this.field.matches('ion-searchbar')) input.setAttribute('aria-label', input.placeholder);
    this.field
      .querySelector('.input-clear-icon, .searchbar-clear-button')
      ?.setAttribute('aria-label', String(this.translate.instant('button.clear')));
  }
}
