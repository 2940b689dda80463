import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { LegalTextType } from '@app/core/records';
import { ModalActions } from '@app/store/overlays/modal.actions';

/** Opens the terms or the privacy policy over the page. */
@Injectable({ providedIn: 'root' })
export class LegalTextService {
  private readonly store = inject(Store);

  async open(legalTextType: LegalTextType): Promise<void> {
    const { LegalTextComponent: component } = await import('./legal-text.component');
    this.store.dispatch(ModalActions.create({ options: { component, componentProps: { legalTextType } } }));
  }
}
