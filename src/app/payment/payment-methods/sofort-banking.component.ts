/*
 * Draws the row for the bank transfer, with the choice of the bank's country below it while the
 * method is chosen. The countries come from the payment info; without one there are no options.
 */
import { Component, input, model } from '@angular/core';
import type { PaymentInfo, PaymentProcessingType } from '@app/core/records';
import { BankCountryComponent } from './bank-country.component';
import { PaymentMethodComponent } from './payment-method.component';

/** An instant bank transfer. */
@Component({
  selector: 'qz-sofort-banking',
  imports: [BankCountryComponent, PaymentMethodComponent],
  template: `
    <qz-payment-method type="SOFORT" [radioControl]="radioControl()">
      <ng-template>
        <qz-bank-country
          [countries]="paymentInfo()?.sofortBankingCountries"
          [(country)]="selectedSofortBankingCountry"
        />
      </ng-template>
    </qz-payment-method>
  `,
})
export class SofortBankingComponent {
  readonly radioControl = input<PaymentProcessingType | null>(null);
  readonly paymentInfo = input<PaymentInfo>();
  /**
   * Handed on by a two-way binding, so a choice in the inner select box reaches this component's
   * parent as well.
   */
  readonly selectedSofortBankingCountry = model('');
}
