/*
 * Ties PayPal's express type to the common payment row. Its label is the same object that the
 * immediate capture type uses.
 */
import { Component, input } from '@angular/core';
import type { PaymentProcessingType } from '@app/core/records';
import { PaymentMethodComponent } from './payment-method.component';

@Component({
  selector: 'qz-paypal',
  imports: [PaymentMethodComponent],
  template: `<qz-payment-method type="PAYPALEXPRESS" [radioControl]="radioControl()" />`,
})
export class PaypalExpressComponent {
  readonly radioControl = input<PaymentProcessingType | null>(null);
}
