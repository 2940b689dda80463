import type { OnDestroy, Signal } from '@angular/core';
import { computed, Directive, effect, ElementRef, inject, linkedSignal, untracked } from '@angular/core';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { Store } from '@ngrx/store';
import type { Subscription } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { injectPageBackButton } from '@app/core/overlays/page-back-button';
import type { PaymentInfo } from '@app/core/records';
import { CartType, PaymentProcessingType } from '@app/core/records';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PayoneActions } from '@app/store/payone/payone.actions';
import { injectLeavePayment } from './leave-payment';
import { paymentFooter } from './payment-footer';
import { PaymentService } from './payment.service';
import { PaymentStore } from './payment.store';
import type { PayPalButtonConfig } from './paypal-button/paypal-button-config';

/** Above the app's own handler, which knows nothing of the way back to the event. */
const BACK_BUTTON_PRIORITY = 3;

/** What every edition's payment page does. It provides a `PaymentStore` of its own. */
@Directive()
export abstract class PaymentPageBase implements ViewWillEnter, ViewDidLeave, OnDestroy {
  protected readonly store = inject(PaymentStore);
  protected readonly appStore = inject(Store);
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly paymentService = inject(PaymentService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly takeBackButton = injectPageBackButton();
  private readonly leavePayment = injectLeavePayment();

  /** In pixels. */
  protected abstract readonly payPalButtonHeight: number;
  /** Only a cart that can be paid so loads PayPal's SDK. */
  private readonly payPalCurrency = computed(() => {
    const { paymentProcessingTypes, currency } = this.store.paymentInfo() ?? {};
    const isOffered = paymentProcessingTypes?.some(
      ({ type }) => type === PaymentProcessingType.PaypalImmediateCapture,
    );
    return isOffered ? currency : undefined;
  });
  protected readonly payPalConfig = computed((): PayPalButtonConfig | undefined => {
    const currency = this.payPalCurrency();
    const { paypalClientId: clientId = '' } = this.saleschannelConfig().payment;
    return currency ? { clientId, currency, style: { height: this.payPalButtonHeight } } : undefined;
  });
  protected abstract readonly termsAccepted: Signal<boolean>;
  protected readonly showsCredits = computed(
    () =>
      this.store.paymentInfo()?.reservation.bookingType !== CartType.VOUCHER &&
      !this.saleschannelConfig().APP_CONFIG.hideCreditRedemption,
  );
  protected readonly footer = computed(() =>
    paymentFooter({
      termsAccepted: this.termsAccepted(),
      paymentMethod: this.store.paymentMethod(),
      needsNoPayment: this.store.needsNoPayment(),
      payableWithCredits: this.store.payableWithCredits(),
      price: this.store.paymentInfo()?.reservation.executedShoppingCartAmount ?? 0,
    }),
  );
  protected readonly existingContribution = computed(() => {
    const { contributionOption, reservation } = this.store.paymentInfo() ?? {};
    return reservation?.contributionItems?.find(
      ({ contributionOptionId }) => contributionOptionId === contributionOption?.id,
    );
  });
  /** The amount that the picker marks. One that the cart hasn't taken is taken back. */
  protected readonly donation = linkedSignal<unknown, number | undefined>({
    source: this.store.loadingState,
    computation: (state, previous) =>
      typeof state === 'object'
        ? (untracked(this.existingContribution)?.executedSalesPriceBrutto ?? 0)
        : previous
          ? previous.value
          : 0,
  });

  private isFirstPaymentInfo = true;
  private isLeaving = false;
  private backButton?: Subscription;

  constructor() {
    effect(() => {
      const [paymentInfo, isFetching] = [this.store.paymentInfo(), this.store.paymentInfoFetching()];
      untracked(() => this.setupPaymentPage(paymentInfo, isFetching));
    });
  }

  ionViewWillEnter(): void {
    this.isLeaving = false;
    this.backButton = this.takeBackButton(BACK_BUTTON_PRIORITY, () => void this.goBack());
  }

  ionViewDidLeave(): void {
    this.appStore.dispatch(PayoneActions.clear());
    this.backButton?.unsubscribe();
  }

  ngOnDestroy(): void {
    this.paymentService.clearPaymentInfo();
    this.backButton?.unsubscribe();
  }

  /** Runs once, when the cart is there. */
  protected onPaymentInfo(paymentInfo: PaymentInfo): void {
    if (paymentInfo.eventInfo) this.appStore.dispatch(PaymentActions.show({ paymentInfo }));
  }

  protected buy(): void {
    if (this.termsAccepted()) this.checkPaymentMethod();
    else void this.showTermsAndConditionsCheckbox();
  }

  protected checkPaymentMethod(): void {
    void this.paymentService.startPaymentProcess();
  }

  /** A second tap would lead past the page before. */
  protected async goBack(): Promise<void> {
    if (this.isLeaving) return;
    this.isLeaving = true;
    await this.leavePayment.goBack(this.booking());
  }

  /** Draws the eye to the box that has still to be ticked. */
  protected async showTermsAndConditionsCheckbox(): Promise<void> {
    await this.content?.scrollToBottom(300);
    this.errorProvider.startRippleAnimation('#termsAndConditionCheckbox');
  }

  private setupPaymentPage(paymentInfo: PaymentInfo | undefined, isFetching: boolean): void {
    if (paymentInfo) {
      if (!this.isFirstPaymentInfo) return;
      this.isFirstPaymentInfo = false;
      this.onPaymentInfo(paymentInfo);
      void this.loadingProvider.dismiss();
    } else if (this.store.eventId() && !isFetching) {
      this.leavePayment.goBackToEvent(this.booking());
      void this.loadingProvider.dismiss();
    }
  }

  /** The page's own, or that of the page around it. */
  private get content(): HTMLIonContentElement | null {
    const { nativeElement } = this.element;
    return nativeElement.querySelector('ion-content') ?? nativeElement.closest('ion-content');
  }

  private booking() {
    return { eventId: this.store.eventId(), performanceId: this.store.performanceId() };
  }
}
