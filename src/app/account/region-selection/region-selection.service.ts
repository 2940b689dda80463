/*
 * Shows the region chooser as a modal; `open` resolves once it is presented, not when it closes,
 * and tells nothing of the choice.
 */
import { Injectable } from '@angular/core';
import { injectModalController } from '@app/core/overlays/overlay-controllers';

/** Opens the region chooser over the page. */
@Injectable({ providedIn: 'root' })
export class RegionSelectionService {
  private readonly modalController = injectModalController();

  async open(from: { fromHome?: boolean; fromIntro?: boolean } = {}, cssClass?: string): Promise<void> {
    // Loaded only when needed; if the import fails, `open` rejects before a modal exists.
    const { RegionSelectionComponent } = await import('./region-selection.component');
    const controller = await this.modalController();
    const modal = await controller.create({
      component: RegionSelectionComponent,
      componentProps: { isModal: true, ...from },
      cssClass,
    });
    await modal.present();
  }
}
