import { Injectable } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { ModalController as IonicModalController } from '@ionic/angular/modal-controller';

/** Ionic's `ModalController`. Importing it brings all of `ion-modal` along, so the first page loads it on demand. */
@Injectable({ providedIn: 'root' })
export class ModalController extends IonicModalController {
  /** Screen readers announce a modal by its heading. */
  override async create(options: ModalOptions): Promise<HTMLIonModalElement> {
    const modal = await super.create(options);
    modal.addEventListener('ionModalWillPresent', () => {
      // A toolbar without a title leaves it to the page's heading.
      const headings = Array.from(modal.querySelectorAll('ion-title, h1, h2'), (found) =>
        found.textContent.trim(),
      );
      const heading = headings.find(Boolean);
      if (heading) modal.shadowRoot?.querySelector('[role=dialog]')?.setAttribute('aria-label', heading);
    });
    return modal;
  }
}
