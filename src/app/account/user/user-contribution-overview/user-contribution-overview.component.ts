/*
 * Displays contributions that the parent hands in, with the currency pipe at hand for its
 * template; it requests and changes nothing itself.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import type { Contribution } from '@app/core/records';

/** What the user has donated. */
@Component({
  selector: 'qz-user-contribution-overview',
  imports: [CurrencyPipe, IonItem, IonLabel, IonList, TranslatePipe],
  templateUrl: './user-contribution-overview.component.html',
})
export class UserContributionOverviewComponent {
  /**
   * Undefined until the parent binds a list, which is different from an empty list.
   */
  readonly contributions = input<Contribution[]>();
}
