import { Component, computed, DestroyRef, inject, model } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Actions, ofType } from '@ngrx/effects';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircleOutline, cardOutline } from 'ionicons/icons';
import { take } from 'rxjs';
import { CartComponent } from '@app/checkout/cart/cart.component';
import { SpecialCodeComponent } from '@app/checkout/special-code/special-code.component';
import type { PaymentInfo } from '@app/core/records';
import { PaymentProcessingType } from '@app/core/records';
import { LotteryCountdownComponent } from '@app/lottery/lottery-countdown/lottery-countdown.component';
import { LotteryDateHeaderComponent } from '@app/lottery/lottery-date-header/lottery-date-header.component';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { ContributionSelectionComponent } from '../contribution-selection/contribution-selection.component';
import { OfficialPaymentPartnerComponent } from '../official-payment-partner/official-payment-partner.component';
import { FaqLineComponent } from '../payment-agb/faq-line.component';
import { NewsletterBoxComponent } from '../payment-agb/newsletter-box.component';
import { TermsBoxComponent } from '../payment-agb/terms-box.component';
import { TermsSentenceComponent } from '../payment-agb/terms-sentence.component';
import { PaymentPageBase } from '../payment-page-base';
import { PaymentStore } from '../payment.store';
import { PaypalButtonComponent } from '../paypal-button/paypal-button.component';
import { StoredCardsComponent } from '../stored-cards/stored-cards.component';
import { injectWalletAvailable } from '../wallet-available';
import { logoButtons } from './logo-buttons';

/** The last page before an order, with the picture of the event and a button for each way to pay. */
@Component({
  selector: 'qz-payment-page',
  imports: [
    BackButtonComponent,
    CartComponent,
    ContentStateComponent,
    ContributionSelectionComponent,
    FaqLineComponent,
    FooterComponent,
    IonContent,
    IonHeader,
    IonIcon,
    LotteryCountdownComponent,
    LotteryDateHeaderComponent,
    NewsletterBoxComponent,
    OfficialPaymentPartnerComponent,
    PaypalButtonComponent,
    SafeHtmlPipe,
    SpecialCodeComponent,
    StoredCardsComponent,
    TermsBoxComponent,
    TermsSentenceComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-page.component.html',
  styleUrl: './payment-page.component.css',
  providers: [PaymentStore],
})
export class PaymentPageComponent extends PaymentPageBase {
  private readonly actions$ = inject(Actions);
  private readonly fetchEvent = injectFetchEvent();
  private readonly destroyRef = inject(DestroyRef);
  protected readonly paymentPageConfig = this.saleschannelConfig().APP_CONFIG.pages.paymentPage;

  readonly newsletterModel = model(false);
  readonly termsAndConditionsAccepted = model(!this.paymentPageConfig?.explicitTermsAndConditionsApproval);

  protected readonly termsAccepted = this.termsAndConditionsAccepted;
  protected readonly payPalButtonHeight = 50;
  protected readonly cardLogos = [
    'mastercard-logo_without-text.svg',
    'visa-logo.svg',
    'discover-logo.png',
    'amex-logo.svg',
  ];

  private readonly isApplePayAvailable = injectWalletAvailable('ApplePay');
  private readonly isGooglePayAvailable = injectWalletAvailable('GooglePay');
  protected readonly logoButtons = computed(() =>
    logoButtons(this.store.paymentInfo()?.paymentProcessingTypes, {
      applePay: this.isApplePayAvailable(),
      googlePay: this.isGooglePayAvailable(),
    }),
  );
  protected readonly offersCards = computed(() =>
    this.store
      .paymentInfo()
      ?.paymentProcessingTypes.some(({ type }) => type === PaymentProcessingType.StripeCC),
  );
  /** Without any, the purchase itself asks for a card. */
  protected readonly showsStoredCards = computed(
    () =>
      this.store.paymentMethod() === PaymentProcessingType.StripeCC &&
      !!this.store.paymentInfo()?.existingCreditCardInfos?.length,
  );
  protected readonly isPayPal = computed(() => {
    const method = this.store.paymentMethod();
    return method === PaymentProcessingType.PP || method === PaymentProcessingType.PaypalImmediateCapture;
  });

  constructor() {
    super();
    addIcons({ alertCircleOutline, cardOutline });
  }

  protected override onPaymentInfo(paymentInfo: PaymentInfo): void {
    super.onPaymentInfo(paymentInfo);
    if (paymentInfo.preOrder) this.listenForSuccessAndRefetchEventItem();
  }

  protected updatePaymentMethod(paymentMethod: PaymentProcessingType): void {
    if (paymentMethod !== this.store.paymentMethod()) {
      this.appStore.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod }));
    }
  }

  /** The event still says that its lottery entry has to be paid. */
  private listenForSuccessAndRefetchEventItem(): void {
    const date = { eventId: this.store.eventId(), performanceId: this.store.performanceId() };
    this.actions$
      .pipe(ofType(PaymentActions.finished), take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.fetchEvent(date));
  }
}
