import { Directive, ElementRef, inject } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/** Gives a card of the UI kit the edition's look. It reads its mode as it enters the page: a binding would be too late. */
@Directive({ selector: '[qzCardMode]' })
export class CardModeDirective {
  constructor() {
    const cardMode = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.mode?.cardMode;
    if (cardMode) inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.setAttribute('mode', cardMode);
  }
}
