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
      const heading = modal.querySelector('ion-title, h1, h2')?.textContent.trim();
      if (heading) modal.shadowRoot?.querySelector('[role=dialog]')?.setAttribute('aria-label', heading);
    });
    return modal;
  }
}
