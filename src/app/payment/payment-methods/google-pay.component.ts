/*
 * Draws the row for Google Pay only while the wallet check gives a yes. Otherwise nothing appears,
 * and unlike with Apple Pay there is no way to a setup.
 */
import { Component, input } from '@angular/core';
import type { PaymentProcessingType } from '@app/core/records';
import { injectWalletAvailable } from '../wallet-available';
import { PaymentMethodComponent } from './payment-method.component';

@Component({
  selector: 'qz-google-pay',
  imports: [PaymentMethodComponent],
  template: `
    @if (isAvailable()) {
      <qz-payment-method type="STRIPE_GOOGLE_PAY" [radioControl]="radioControl()" />
    }
  `,
})
export class GooglePayComponent {
  readonly radioControl = input<PaymentProcessingType | null>(null);

  protected readonly isAvailable = injectWalletAvailable('GooglePay');
}
