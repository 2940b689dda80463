import { Component, computed, effect, inject, model, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/** Where the edition wants an explicit yes to the terms, they are accepted by a tick; elsewhere by buying. */
@Component({
  selector: 'qz-terms-box',
  imports: [FormsModule, IonCheckbox, IonItem, TranslatePipe],
  template: `
    @if (isAsked()) {
      <ion-item id="termsAndConditionCheckbox" lines="none">
        <ion-checkbox
          required
          justify="start"
          labelPlacement="end"
          [class.missing]="!termsAndConditionsAccepted()"
          [mode]="radioMode()"
          [(ngModel)]="termsAndConditionsAccepted"
        >
          {{ 'payment.legal.terms-and-conditions' | translate }}
        </ion-checkbox>
      </ion-item>
    }
  `,
  styleUrl: './consent-box.css',
})
export class TermsBoxComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly appConfig = computed(() => this.saleschannelConfig().APP_CONFIG);

  readonly termsAndConditionsAccepted = model(false);
  /** Tells at the start, and after each change, whether the cart may be paid. */
  readonly acceptedTermsAndConditions = output<boolean>();

  protected readonly isAsked = computed(
    () => !!this.appConfig().pages.paymentPage?.explicitTermsAndConditionsApproval,
  );
  protected readonly radioMode = computed(() => this.appConfig().mode?.radioMode);

  constructor() {
    effect(() => this.acceptedTermsAndConditions.emit(!this.isAsked() || this.termsAndConditionsAccepted()));
  }
}
