import { Component } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';

/** The heading at the top of a page's content, over as many lines as it needs. */
@Component({
  selector: 'qz-title',
  imports: [IonItem, IonLabel],
  template: `
    <ion-item lines="none">
      <ion-label class="ion-text-wrap ion-no-margin"><ng-content /></ion-label>
    </ion-item>
  `,
})
export class TitleComponent {}
