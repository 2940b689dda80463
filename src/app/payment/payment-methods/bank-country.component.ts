/*
 * Lets the customer pick a country from the codes it is given, and reports the choice in two
 * directions: to the surrounding component through a two-way binding, and to the app's store
 * through an action. Only a change in the select box takes this path. A country that is set from
 * outside alters what is shown, but dispatches nothing.
 */
import { Component, inject, input, model } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { KnownPipe } from '@app/shared/pipes/known.pipe';
import { PaymentActions } from '@app/store/payment/payment.actions';

/** A bank transfer needs to know where the customer's bank is. */
@Component({
  selector: 'qz-bank-country',
  imports: [IonItem, IonSelect, IonSelectOption, KnownPipe, TranslatePipe],
  template: `
    <p>{{ 'payment.options.sofort.choosecountry' | translate }}</p>
    <ion-item>
      <ion-select
        name="sofortBankingSelect"
        interface="alert"
        [interfaceOptions]="{ cssClass: 'scroll-shadow' }"
        [label]="'payment.options.sofort.country' | translate"
        [okText]="'button.ok' | translate"
        [cancelText]="'button.cancel' | translate"
        [value]="country()"
        (ionChange)="setSofortBankingCountry($event.detail.value)"
      >
        @for (code of countries(); track code) {
          <ion-select-option [value]="code">
            <span>{{ 'payment.options.sofort.countrycodes.' + code | known: code | translate }}</span>
          </ion-select-option>
        }
      </ion-select>
    </ion-item>
  `,
  styles: `
    p {
      margin: 0;
    }

    ion-item {
      --padding-start: 0;
      --padding-end: 0;

      margin-bottom: 16px;
    }
  `,
})
export class BankCountryComponent {
  private readonly store = inject(Store);

  /** Two-letter codes */
  readonly countries = input<string[]>();
  /**
   * Written from both sides. The value decides which option is marked: 'AT' marks the option whose
   * code is 'AT', provided that `countries` contains it.
   */
  readonly country = model('');

  protected setSofortBankingCountry(country: string): void {
    // Both steps are needed: the model updates the select box and the bound parent, neither of
    // which is told by the action here.
    this.country.set(country);
    this.store.dispatch(PaymentActions.updateSofortBankingCountry({ country }));
  }
}
