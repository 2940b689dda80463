import { Component, input, model, output } from '@angular/core';
import type { PaymentInfo } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-payment-agb', template: '' })
export class PaymentAgbComponent {
  readonly paymentInfo = input.required<PaymentInfo>();
  readonly newsletterModel = model(false);
  readonly termsAndConditionsAccepted = model(false);
  readonly acceptedTermsAndConditions = output<boolean>();
}
