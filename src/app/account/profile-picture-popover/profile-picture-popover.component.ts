/*
 * Shows a list with two buttons, one to edit and one to remove the picture, and hands the choice
 * to whoever opened the popover. It changes nothing itself: a click passes an object to `dismiss`,
 * and acting on it is left to the opener.
 */
import { Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeCircleOutline, pencilOutline } from 'ionicons/icons';
import { PopoverController } from '@app/core/overlays/popover-controller';

/** Closes with what shall happen to the picture: `{ edit: true }` or `{ remove: true }`. */
@Component({
  selector: 'qz-profile-picture-popover',
  imports: [IonItem, IonLabel, IonList, TranslatePipe],
  template: `
    <ion-list lines="none">
      <ion-item button detail detailIcon="pencil-outline" (click)="close({ edit: true })">
        <ion-label>{{ 'button.edit' | translate }}</ion-label>
      </ion-item>
      <ion-item button detail detailIcon="close-circle-outline" (click)="close({ remove: true })">
        <ion-label>{{ 'button.remove' | translate }}</ion-label>
      </ion-item>
    </ion-list>
  `,
})
export class ProfilePicturePopoverComponent {
  private readonly popoverController = inject(PopoverController);

  constructor() {
    // Registers the icons under the names that the template uses, so `closeCircleOutline` is found
    // as `close-circle-outline`.
    addIcons({ closeCircleOutline, pencilOutline });
  }

  protected close(choice: ProfilePictureChoice): void {
    void this.popoverController.dismiss(choice);
  }
}

/**
 * Each button sets one of the two flags and leaves the other undefined.
 */
export interface ProfilePictureChoice {
  edit?: boolean;
  remove?: boolean;
}
