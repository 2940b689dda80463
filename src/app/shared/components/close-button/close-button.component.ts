import { Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { close } from 'ionicons/icons';

/** The close button in a modal's header. Belongs into the toolbar's `ion-buttons`; the modal handles the click. */
@Component({
  selector: 'qz-close-button',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <ion-button [attr.aria-label]="'button.close' | translate">
      <ion-icon slot="icon-only" name="close" aria-hidden="true" />
    </ion-button>
  `,
})
export class CloseButtonComponent {
  constructor() {
    addIcons({ close });
  }
}
