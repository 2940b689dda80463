import { Component, input } from '@angular/core';
import type { PaymentInfo } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-add-cc-modal', template: '' })
export class AddCreditCardModalComponent {
  readonly paymentInfo = input<PaymentInfo>();
  /** Keeps the card in the account, outside a purchase. */
  readonly remember = input(false);
  readonly saveWithoutPayment = input(false);
  readonly isModal = input(true);
}
