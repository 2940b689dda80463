/*
 * Works like the row for the other card type, but passes its own type both to the row and to the
 * stored cards. The two have to agree, or the row would list another type's cards.
 */
import { Component, input } from '@angular/core';
import type { PaymentProcessingType } from '@app/core/records';
import { StoredCardsComponent } from '../stored-cards/stored-cards.component';
import { PaymentMethodComponent } from './payment-method.component';

/** Cards at Stripe. */
@Component({
  selector: 'qz-stripe-credit-card',
  imports: [PaymentMethodComponent, StoredCardsComponent],
  template: `
    <qz-payment-method type="STRIPE_CREDITCARD" [radioControl]="radioControl()">
      <ng-template>
        <qz-stored-cards type="STRIPE_CREDITCARD" />
      </ng-template>
    </qz-payment-method>
  `,
})
export class StripeCreditCardComponent {
  readonly radioControl = input<PaymentProcessingType | null>(null);
}
