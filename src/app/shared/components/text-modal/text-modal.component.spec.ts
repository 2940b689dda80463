/*
 * Checks that the modal translates its heading, renders its text as HTML without event handlers,
 * and closes on a tap.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { provideTestConfig } from '@testing/saleschannel-config';
import { TextModalComponent } from './text-modal.component';

describe('TextModalComponent', () => {
  // A heading appears twice, in `ion-title` and in `qz-title`, hence the array of two.
  it.each([
    { heading: 'performance.concertProgram', headings: Array(2).fill('Konzert\u00ADprogramm') },
    { heading: undefined, headings: [] },
  ])('shows its text under the heading $heading', async ({ heading, headings }) => {
    const dismiss = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        provideTestConfig(),
        provideTranslateService({ lang: 'de' }),
        { provide: ModalController, useValue: { dismiss } },
      ],
    });
    // The translation holds the entity `&shy;`, while the expected heading holds the character
    // itself. This proves that entities are decoded rather than shown as text.
    TestBed.inject(TranslateService).setTranslation('de', {
      performance: { concertProgram: 'Konzert&shy;programm' },
    });
    const fixture = TestBed.createComponent(TextModalComponent);
    fixture.componentRef.setInput('heading', heading);
    fixture.componentRef.setInput('text', 'Von <b>Mozart</b><img src="x" onerror="alert()">');
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;

    const shown = [...element.querySelectorAll('ion-title, qz-title')];
    // Title elements without text are dropped, so the case without a heading expects an empty
    // list.
    expect(shown.map(({ textContent }) => textContent.trim()).filter(Boolean)).toEqual(headings);
    expect(element.querySelector('p b')?.textContent).toBe('Mozart');
    // The bold markup must survive, but the `onerror` attribute must not.
    expect(element.querySelector('[onerror]')).toBeNull();

    element.querySelector('ion-button')!.click();
    expect(dismiss).toHaveBeenCalledOnce();
  });
});
