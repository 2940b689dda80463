import type { OnDestroy, Signal } from '@angular/core';
import {
  computed,
  Directive,
  effect,
  ElementRef,
  inject,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationCancel, NavigationError, Router } from '@angular/router';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { Actions, ofType } from '@ngrx/effects';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import type { Subscription } from 'rxjs';
import { asapScheduler, filter, observeOn, pipe, startWith, switchMap, take, tap } from 'rxjs';
import { SpecialCodeComponent } from '@app/checkout/special-code/special-code.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import type { PaymentInfo } from '@app/core/records';
import { CartType, PaymentProcessingType, purposeOf } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { injectWhileHere } from '@app/core/routing/while-here';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectRead } from '@app/store/inject-read';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PurchaseChoicesService } from '@app/store/payment/purchase-choices.service';
import { PayoneActions } from '@app/store/payone/payone.actions';
import { CartCheckService } from './cart-check.service';
import { injectLeavePayment } from './leave-payment';
import { paymentFooter } from './payment-footer';
import { PaymentService } from './payment.service';
import { PaymentStore } from './payment.store';
import type { PayPalButtonConfig } from './paypal-button/paypal-button-config';
import { loadThanks } from './steps-after-progress';

/** Above the app's own handler, which knows nothing of the way back to the event. */
const BACK_BUTTON_PRIORITY = 3;

/** What every edition's payment page does. It provides a `PaymentStore` of its own. */
@Directive()
export abstract class PaymentPageBase implements ViewWillEnter, ViewDidLeave, OnDestroy {
  protected readonly store = inject(PaymentStore);
  protected readonly appStore = inject(Store);
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly read = injectRead();
  protected readonly cartCheck = inject(CartCheckService);
  private readonly choices = inject(PurchaseChoicesService);
  private readonly paymentService = inject(PaymentService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly leavePayment = injectLeavePayment();
  private readonly whileHere = injectWhileHere();
  private readonly router = inject(Router);
  private readonly routerService = inject(RouterService);
  private readonly path = this.routerService.currentPath;

  /** In pixels. */
  protected abstract readonly payPalButtonHeight: number;
  /** Undefined when the cart can't be paid with PayPal's own button: PayPal's SDK isn't loaded then. */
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
  /** The donation that is marked as chosen. Once the back end has answered, it is the one in the cart. */
  protected readonly donation = linkedSignal<{ amount: number; isChanging: boolean }, number | undefined>({
    source: () => ({
      amount: this.existingContribution()?.executedSalesPriceBrutto ?? 0,
      isChanging: this.store.loading(),
    }),
    computation: ({ amount, isChanging }, previous) =>
      previous && (isChanging || (previous.value ?? 0) === amount) ? previous.value : amount,
  });

  protected readonly declinesDonation = (paymentInfo: PaymentInfo): boolean =>
    !!this.choices.of(purposeOf(paymentInfo)).declinesDonation;

  private readonly codes = viewChild(SpecialCodeComponent);
  /** A donation or a code is on its way, and nothing can be bought before it shows in the sum. */
  protected readonly isChanging = computed(() => this.store.loading() || !!this.codes()?.isRedeeming());

  /** Why there is no cart to show. */
  protected readonly lack = signal<ContentState>('loading');

  private cartSearch?: Subscription;
  private hasEntered = false;
  private isFirstPaymentInfo = true;
  private isLeaving = false;

  /**
   * The cart may have changed on the page above, or another payment have been open there. A swipe back shows this page
   * before the router leads here, and may be broken off.
   */
  readonly takeBackCart = rxMethod<void>(
    pipe(
      switchMap(() =>
        this.router.events.pipe(
          startWith(undefined),
          filter(() => this.isOnTop()),
          take(1),
        ),
      ),
      tap(() => this.layOutOwnCart()),
    ),
  );

  constructor() {
    holdBackButton(BACK_BUTTON_PRIORITY, () => void this.goBack());
    effect(() => {
      const [paymentInfo, isFetching] = [this.store.paymentInfo(), this.store.paymentInfoFetching()];
      untracked(() => this.setupPaymentPage(paymentInfo, isFetching));
    });
    inject(AppShellPort)
      .stateChanges$.pipe(
        // Ionic hides the page below another one, and a package's steps are inert but for the one that is shown.
        filter(
          ({ isActive }) => isActive && !this.element.nativeElement.closest('.ion-page-hidden, [inert]'),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.cartCheck.refreshAfterBreak());
    const actions$ = inject(Actions);
    actions$
      .pipe(
        ofType(EventsActions.fetchError),
        filter(({ eventId }) => eventId === this.store.eventId()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.lack.set('failed'));
    // The late answer for a purchase that the customer has gone back from lays out its cart here.
    actions$
      .pipe(
        ofType(PaymentActions.isBookableSuccess),
        filter(({ navigation }) => !navigation.redirectUrl?.length),
        // What is dispatched earlier would wait, and the other cart be compared with the back end's.
        observeOn(asapScheduler),
        filter(() => !!this.store.paymentInfo() && !this.holdsCart() && this.isOnTop()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.takeBackCart());
    // The thanks take a while to appear. Whoever went back meanwhile would find an empty cart, and never see them.
    actions$
      .pipe(
        ofType(PaymentActions.finished),
        filter(() => this.isOnTop()),
        tap(() => this.block(true)),
        switchMap(() => this.router.events),
        filter((event) => event instanceof NavigationCancel || event instanceof NavigationError),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.block(false));
  }

  ionViewWillEnter(): void {
    this.isLeaving = false;
    // The step before has laid out the cart of a new page.
    if (this.hasEntered) this.takeBackCart();
    this.hasEntered = true;
    if (!this.store.paymentInfo() && !this.store.eventId()) this.findCart();
  }

  ionViewDidLeave(): void {
    this.appStore.dispatch(PayoneActions.clear());
  }

  /** Clears the cart in the app's store, unless the page below has taken back its own by now. */
  ngOnDestroy(): void {
    this.cartSearch?.unsubscribe();
    if (this.holdsCart()) this.paymentService.clearPaymentInfo();
  }

  /**
   * Looks for the cart after a reload, and after the browser's forward button. Tickets are found on the page of their
   * event.
   */
  protected findCart(): void {
    this.lack.set('loading');
    if (this.store.eventId()) {
      this.leavePayment.goBackToEvent(this.booking());
      return;
    }
    // A second answer would take the cart away from a purchase that has begun with the first.
    this.cartSearch?.unsubscribe();
    this.cartSearch = this.whileHere(this.paymentService.fetchPaymentInfo$()).subscribe({
      next: (paymentInfo) =>
        this.appStore.dispatch(
          PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } }),
        ),
      error: (error: unknown) =>
        this.lack.set(apiErrorOf(error).errorStatusLabel === 'EMPTYCART' ? 'empty' : 'failed'),
    });
  }

  /** Runs once, when the cart is there. */
  protected onPaymentInfo(paymentInfo: PaymentInfo): void {
    if (paymentInfo.eventInfo) this.appStore.dispatch(PaymentActions.show({ paymentInfo }));
  }

  protected buy(): void {
    // An iPhone leaves the focus in the field for a free amount, which reports it when it is left.
    this.element.nativeElement.querySelector<HTMLElement>('qz-contribution-selection input:focus')?.blur();
    if (this.isChanging()) return;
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
      // Loaded before the purchase, which then doesn't wait for it. Some browsers never ask again for code that they
      // couldn't get once.
      Promise.all([
        import('./order-run.service'),
        import('./order-progress/order-progress.component'),
        loadThanks(paymentInfo),
      ]).catch(() => undefined);
      void this.loadingProvider.dismiss();
    } else if (this.store.eventId() && !isFetching) {
      this.findCart();
      void this.loadingProvider.dismiss();
    }
  }

  private layOutOwnCart(): void {
    const paymentInfo = this.store.paymentInfo();
    if (paymentInfo) {
      const purpose = purposeOf(paymentInfo);
      const selected = this.choices.selectedCredits(
        purpose,
        paymentInfo.reservation.executedTicketPriceAmount,
      );
      this.appStore.dispatch(CreditsActions.selectFor({ purpose, selected }));
    }
    if (paymentInfo && !this.holdsCart()) {
      const { openCredits: existingCredits } = this.choices;
      this.appStore.dispatch(
        PaymentActions.isBookableSuccess({
          paymentInfo: { ...paymentInfo, existingCredits },
          navigation: { redirectUrl: null },
        }),
      );
    }
    void this.cartCheck.refresh();
  }

  /** Makes the whole page inert, including a package's page around this one. */
  private block(isBlocked: boolean): void {
    this.element.nativeElement.closest('.ion-page')?.toggleAttribute('inert', isBlocked);
  }

  /** Judged by the address: while one page takes the place of another, both can be seen. */
  private isOnTop(): boolean {
    return this.routerService.currentPath === this.path && !this.element.nativeElement.closest('[inert]');
  }

  /** Whether the app's store has the cart of this page, and not that of another payment. */
  private holdsCart(): boolean {
    return this.read(PaymentSelectors.selectPaymentInfo) === this.store.paymentInfo();
  }

  /** The `ion-content` of this page, or else of the page around it. */
  private get content(): HTMLIonContentElement | null {
    const { nativeElement } = this.element;
    return nativeElement.querySelector('ion-content') ?? nativeElement.closest('ion-content');
  }

  private booking() {
    return { eventId: this.store.eventId(), performanceId: this.store.performanceId() };
  }
}
