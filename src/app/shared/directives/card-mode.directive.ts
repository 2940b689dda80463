import { Directive, ElementRef, inject } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/**
 * Gives an `ion-card` the edition's mode. Ionic reads the mode when the card enters the page, so a binding would be too
 * late.
 */
@Directive({ selector: '[qzCardMode]' })
export class CardModeDirective {
  constructor() {
    const cardMode = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.mode?.cardMode;
    if (cardMode) inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.setAttribute('mode', cardMode);
  }
}
