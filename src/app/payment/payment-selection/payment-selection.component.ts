import { Component, model } from '@angular/core';
import type { PaymentProcessingType } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-payment-selection', template: '' })
export class PaymentSelectionComponent {
  readonly paymentRadioGroup = model<PaymentProcessingType | null>(null);
}
