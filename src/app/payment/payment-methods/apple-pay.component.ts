/*
 * Draws the row for Apple Pay where the wallet check says yes, and a disabled row with a setup
 * button where it says no and an iOS app has nothing else to offer. The two cases exclude each
 * other, because setup asks for a check that came out as exactly false.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { RUNTIME } from '@app/core/platform/runtime';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { PaymentProcessingOption, PaymentProcessingType } from '@app/core/records';
import { injectWalletAvailable } from '../wallet-available';
import { PaymentMethodComponent } from './payment-method.component';

/** Shown where it can pay. An iPhone that has no other way to pay is led to setting it up. */
@Component({
  selector: 'qz-apple-pay',
  imports: [IonButton, IonIcon, PaymentMethodComponent, TranslatePipe],
  template: `
    @if (isActive() || needsSetup()) {
      <qz-payment-method type="STRIPE_APPLE_PAY" [radioControl]="radioControl()" [disabled]="needsSetup()" />
    }
    @if (needsSetup()) {
      <ion-button class="ion-margin" expand="block" fill="outline" (click)="openApplePaySetupPage()">
        {{ 'payment.button.setupApplePay' | translate }}
        <ion-icon slot="end" name="arrow-forward" [attr.aria-label]="'button.setup' | translate" />
      </ion-button>
    }
  `,
})
export class ApplePayComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly runtime = inject(RUNTIME);

  readonly radioControl = input<PaymentProcessingType | null>(null);
  /** All methods that this device is offered. */
  readonly paymentProcessingTypes = input<PaymentProcessingOption[]>();

  protected readonly isActive = injectWalletAvailable('ApplePay');
  /**
   * Undefined is not taken for a no, so setup isn't offered on a check without a result. One
   * offered method gives a length of 1 and can lead to setup; with a card beside it the length is
   * 2, and neither row nor button is drawn. A list that isn't set yet gives undefined, which isn't
   * 1 either.
   */
  protected readonly needsSetup = computed(
    () =>
      this.isActive() === false &&
      this.runtime.isNative &&
      this.runtime.platform === 'ios' &&
      this.paymentProcessingTypes()?.length === 1,
  );

  constructor() {
    // Makes the icon known to ion-icon, which the template asks for as 'arrow-forward'.
    addIcons({ arrowForward });
  }

  protected openApplePaySetupPage(): void {
    void this.systemBrowser.open(this.saleschannelConfig().services.applePaySetupUrl ?? '');
  }
}
