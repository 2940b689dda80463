import { Component, computed, inject, model } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircleOutline } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { Runtime } from '@app/core/platform/runtime';
import { RUNTIME } from '@app/core/platform/runtime';
import type { PaymentProcessingType } from '@app/core/records';
import { PaymentPlatform } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { injectRead } from '@app/store/inject-read';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { ApplePayComponent } from '../payment-methods/apple-pay.component';
import { CreditCardComponent } from '../payment-methods/credit-card.component';
import { GooglePayComponent } from '../payment-methods/google-pay.component';
import { PayoneBluecodeComponent } from '../payment-methods/payone-bluecode.component';
import { PaypalExpressComponent } from '../payment-methods/paypal-express.component';
import { PaypalImmediateCaptureComponent } from '../payment-methods/paypal-immediate-capture.component';
import { SofortBankingComponent } from '../payment-methods/sofort-banking.component';
import { StripeCreditCardComponent } from '../payment-methods/stripe-credit-card.component';
import { StripeSofortBankingComponent } from '../payment-methods/stripe-sofort-banking.component';
import { shownMethods } from './shown-methods';

/** The ways to pay for the cart, as far as this device has them. */
@Component({
  selector: 'qz-payment-selection',
  imports: [
    ApplePayComponent,
    CreditCardComponent,
    FormsModule,
    GooglePayComponent,
    IonIcon,
    IonRadioGroup,
    PayoneBluecodeComponent,
    PaypalExpressComponent,
    PaypalImmediateCaptureComponent,
    SofortBankingComponent,
    StripeCreditCardComponent,
    StripeSofortBankingComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-selection.component.html',
  styleUrl: './payment-selection.component.css',
})
export class PaymentSelectionComponent {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly paymentRadioGroup = model<PaymentProcessingType | null>(null);

  protected readonly paymentInfo = this.store.selectSignal(PaymentSelectors.selectPaymentInfo);
  protected readonly options = this.store.selectSignal(
    PaymentSelectors.selectPaymentProcessingTypes(platformOf(inject(RUNTIME))),
  );
  protected readonly methods = computed(() => shownMethods(this.options()));
  protected readonly showForeignChargeNotice = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.paymentPage?.showForeignChargeNotice,
  );

  constructor() {
    addIcons({ alertCircleOutline });
    // The first one is proposed. From then on the customer decides, until a changed cart can't be paid that way.
    this.store
      .select(PaymentSelectors.selectPaymentMethod)
      .pipe(filterNotNull(), takeUntilDestroyed())
      .subscribe((method) => {
        const isOffered = this.options()?.some(({ type }) => type === this.paymentRadioGroup());
        if (!isOffered) this.paymentRadioGroup.set(method);
      });
  }

  protected updatePaymentMethod(paymentMethod: PaymentProcessingType): void {
    this.paymentRadioGroup.set(paymentMethod);
    if (paymentMethod === this.read(PaymentSelectors.selectPaymentMethod)) return;
    this.store.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod }));
  }
}

/** A browser is offered every method. */
function platformOf({ isNative, platform }: Runtime): PaymentPlatform | undefined {
  if (!isNative) return undefined;
  return platform === 'ios' ? PaymentPlatform.Ios : PaymentPlatform.Android;
}
