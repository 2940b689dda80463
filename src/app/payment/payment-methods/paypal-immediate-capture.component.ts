/*
 * Ties PayPal's immediate capture type to the common payment row. It looks like the express row,
 * but stands for another type.
 */
import { Component, input } from '@angular/core';
import type { PaymentProcessingType } from '@app/core/records';
import { PaymentMethodComponent } from './payment-method.component';

@Component({
  selector: 'qz-paypal-immediate-capture',
  imports: [PaymentMethodComponent],
  template: `<qz-payment-method type="PAYPAL_IMMEDIATE_CAPTURE" [radioControl]="radioControl()" />`,
})
export class PaypalImmediateCaptureComponent {
  readonly radioControl = input<PaymentProcessingType | null>(null);
}
