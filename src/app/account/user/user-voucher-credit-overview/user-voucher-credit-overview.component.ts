/*
 * Leads to the pages for buying credit, redeeming it and referring others, all through one private
 * method that navigates relative to the current route. Whether the referral is active comes from
 * the store, while the configuration is handed to the template as it is.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { ReferralSelectors } from '@app/store/referral/referral.selectors';

/** The ways to give, use and earn credits. */
@Component({
  selector: 'qz-user-voucher-credit-overview',
  imports: [IonItem, IonLabel, IonList, SafeHtmlPipe, TranslatePipe],
  templateUrl: './user-voucher-credit-overview.component.html',
})
export class UserVoucherCreditOverviewComponent {
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);

  /**
   * Not private like the services above, because templates can reach protected members but not
   * private ones.
   */
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  /**
   * The store is needed just for this signal and isn't kept. `inject` works here because field
   * initialisers run in an injection context.
   */
  protected readonly isReferralActive = inject(Store).selectSignal(ReferralSelectors.isReferralActive);

  protected openCreditPurchase(): void {
    this.open('voucherpurchase');
  }

  protected openCreditRedeem(): void {
    this.open('voucherredeem');
  }

  protected openReferral(): void {
    this.open('referral');
  }

  /**
   * Relative to the route of this component, so the names passed in must be paths that exist
   * beside or below it; a leading slash would make them absolute.
   */
  private open(page: string): void {
    void this.navController.navigateForward([page], { relativeTo: this.route });
  }
}
