/*
 * Places the stored cards of this type in a template inside the payment row. The row draws that
 * template only while its method is chosen, so the list of cards isn't created before then.
 */
import { Component, input } from '@angular/core';
import type { PaymentProcessingType } from '@app/core/records';
import { StoredCardsComponent } from '../stored-cards/stored-cards.component';
import { PaymentMethodComponent } from './payment-method.component';

/** Cards that were entered in Payone's form. */
@Component({
  selector: 'qz-credit-card',
  imports: [PaymentMethodComponent, StoredCardsComponent],
  template: `
    <qz-payment-method type="CREDITCARD" [radioControl]="radioControl()">
      <ng-template>
        <qz-stored-cards type="CREDITCARD" />
      </ng-template>
    </qz-payment-method>
  `,
})
export class CreditCardComponent {
  readonly radioControl = input<PaymentProcessingType | null>(null);
}
