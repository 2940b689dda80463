import { inject, Injectable } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { AlertController } from '@ionic/angular/alert-controller';
import { ModalController } from '@app/core/overlays/modal-controller';
import { PopoverController } from '@app/core/overlays/popover-controller';

/** Finds the topmost overlay. Import it lazily: Ionic's controllers bring their whole components along. */
@Injectable({ providedIn: 'root' })
export class TopOverlayService {
  /** An alert lies over an action sheet, and so on. */
  private readonly controllers = [
    inject(AlertController),
    inject(ActionSheetController),
    inject(PopoverController),
    inject(ModalController),
  ];

  /** Closes the topmost overlay, if there is one, as its own cancel button would. */
  async dismiss(): Promise<boolean> {
    for (const controller of this.controllers) {
      const overlay = await controller.getTop().catch(() => undefined);
      if (overlay) {
        await overlay.dismiss(undefined, 'cancel');
        return true;
      }
    }
    return false;
  }
}
