/*
 * Ties the Bluecode type to the common payment row and hands the chosen method through, by which
 * the row knows its state.
 */
import { Component, input } from '@angular/core';
import type { PaymentProcessingType } from '@app/core/records';
import { PaymentMethodComponent } from './payment-method.component';

@Component({
  selector: 'qz-payone-bluecode',
  imports: [PaymentMethodComponent],
  template: `<qz-payment-method type="PAYONE_BLUECODE" [radioControl]="radioControl()" />`,
})
export class PayoneBluecodeComponent {
  readonly radioControl = input<PaymentProcessingType | null>(null);
}
