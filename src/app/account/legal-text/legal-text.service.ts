/*
 * Opens the legal text component as a modal and passes it the kind of text as an input.
 */
import { Injectable } from '@angular/core';
import type { LegalTextType } from '@app/core/records';
import { injectOpenModal } from '@app/store/overlays/open-modal';

/** Opens the terms or the privacy policy over the page. */
@Injectable({ providedIn: 'root' })
export class LegalTextService {
  private readonly openModal = injectOpenModal();

  open(legalTextType: LegalTextType): Promise<void> {
    // The dynamic import keeps the component's code out of whatever uses this service.
    return this.openModal(async () => ({
      component: (await import('./legal-text.component')).LegalTextComponent,
      componentProps: { legalTextType },
    }));
  }
}
