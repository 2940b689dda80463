import { Component, input } from '@angular/core';
import type { PaymentInfo } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-stripe-add-cc-modal', template: '' })
export class StripeAddCreditCardModalComponent {
  readonly paymentInfo = input<PaymentInfo>();
  readonly remember = input(false);
  /** Keeps the card in the account, outside a purchase. */
  readonly saveWithoutPayment = input(false);
  readonly isModal = input(true);
}
