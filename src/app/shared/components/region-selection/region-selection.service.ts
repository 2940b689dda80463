/*
 * Loads the chooser's code on demand, then creates a modal around it and presents it. The whole
 * sequence goes through one shared `runAlone`.
 */
import { Injectable } from '@angular/core';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import { createRunAlone } from '@app/core/streams';

/** Opens the region chooser over the page. */
@Injectable({ providedIn: 'root' })
export class RegionSelectionService {
  private readonly modalController = injectModalController();
  private readonly runAlone = createRunAlone();

  open(from: { fromHome?: boolean; fromIntro?: boolean } = {}, cssClass?: string): Promise<void> {
    return this.runAlone(async () => {
      const { RegionSelectionComponent } = await import('./region-selection.component');
      const controller = await this.modalController();
      // `isModal` makes the chooser close itself after saving.
      const modal = await controller.create({
        component: RegionSelectionComponent,
        componentProps: { isModal: true, ...from },
        cssClass,
      });
      // The sequence ends once the modal is presented, not when it is closed.
      await modal.present();
    });
  }
}
