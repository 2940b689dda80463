import { Directive, ElementRef, inject } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { drawBackground } from './draw-background';

/** Gives a page the edition's decorative background, a new one each time the page is created. */
@Directive({ selector: '[qzBackground]' })
export class BackgroundDirective {
  constructor() {
    const { SALESCHANNEL, APP_CONFIG } = inject(SALESCHANNEL_CONFIG)();
    if (SALESCHANNEL !== 'lk' || !APP_CONFIG.appBackground) return;

    const { style, tagName } = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    style.setProperty(
      tagName === 'ION-CONTENT' ? '--background' : 'background',
      drawBackground(APP_CONFIG.appBackground),
    );
  }
}
