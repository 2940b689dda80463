/*
 * Opens the modal component with a barcode as a data URL, once for each way of drawing it, and
 * closes it with a tap. Both ways must end in an img element with the unchanged address.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { ImageModalComponent } from './image-modal.component';

const BARCODE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>';

it.each([true, false])(
  'shows a picture and closes with a tap on it, as a resource: %s',
  async (isResource) => {
    const dismiss = vi.fn();
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: ModalController, useValue: { dismiss } }],
    });
    const fixture = TestBed.createComponent(ImageModalComponent);
    fixture.componentRef.setInput('src', BARCODE);
    // Chooses the template branch: a plain img behind the resource pipe, or the app's own image
    // component.
    fixture.componentRef.setInput('ressourceUrl', isResource);
    await fixture.whenStable();

    const image = (fixture.nativeElement as HTMLElement).querySelector('img')!;
    expect(image.getAttribute('src')).toBe(BARCODE);
    // The click bubbles from the picture to the host, where the component listens.
    image.click();
    expect(dismiss).toHaveBeenCalledOnce();
  },
);
