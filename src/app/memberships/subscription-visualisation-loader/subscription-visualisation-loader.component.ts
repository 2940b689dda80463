import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import type { User, UserSubscription } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** Shows that somebody is a member. */
@Component({
  selector: 'qz-subscription-visualisation-loader',
  imports: [IonItem, IonLabel, SafeHtmlPipe],
  template: `
    <ion-item lines="none">
      <ion-label>
        <h3><strong [innerHTML]="subscription().label | safeHtml"></strong></h3>
      </ion-label>
    </ion-item>
  `,
  styles: `
    ion-item {
      --min-height: 0;
    }

    ion-label {
      margin-bottom: 0;
    }
  `,
})
export class SubscriptionVisualisationLoaderComponent {
  readonly user = input.required<User>();
  readonly subscription = input.required<UserSubscription>();
}
