/*
 * Shows a translated line about the payment partner, with an image in front of it if the sales
 * channel's configuration names one.
 */
import { Component, computed, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/** The badge of the company that handles the edition's payments. */
@Component({
  selector: 'qz-official-payment-partner',
  imports: [IonItem, IonLabel, TranslatePipe],
  template: `
    <ion-item lines="none" [detail]="false">
      @if (image(); as image) {
        <img slot="start" alt="" [src]="image" />
      }
      <ion-label class="ion-text-wrap">{{ 'payment.official-partner' | translate }}</ion-label>
    </ion-item>
  `,
  styles: `
    img {
      width: 50px;
    }
  `,
})
export class OfficialPaymentPartnerComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /**
   * The configuration is a signal, so the image follows when it changes. An edition without a
   * payment page or partner gives undefined, and the template then leaves out the image but keeps
   * the text.
   */
  protected readonly image = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.paymentPage?.officialPaymentPartner?.image,
  );
}
