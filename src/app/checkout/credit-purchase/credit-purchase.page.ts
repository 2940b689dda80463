/*
 * Takes a gift voucher from choice to payment. The kinds of vouchers come in through the store and
 * are copied to a signal; a kind and one amount, offered or typed, make up a purchase.
 * purchaseVoucher() then reserves the voucher, has visitors sign in, and dispatches the action
 * that leads to the payment, in this order. Two guards keep a second purchase from starting
 * meanwhile: isPurchasing, which also covers the sign-in while the overlay is down, and the
 * overlay, which can outlast isPurchasing.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, DestroyRef, inject, model, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, firstValueFrom, Subject } from 'rxjs';
import { LoginService } from '@app/account/login.service';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { VoucherType } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { CurrencyInputComponent } from '@app/shared/forms/currency-input/currency-input.component';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { VoucherPurchaseSelectors } from '@app/store/voucher-purchase/voucher-purchase.selectors';
import { VoucherProvider } from '../voucher.provider';

/** Above the app's own handler, which would leave the page while the voucher is on its way to the cart. */
const BACK_BUTTON_PRIORITY = 2;

/** A gift voucher: its kind and its amount are chosen here, and the payment follows. */
@Component({
  selector: 'qz-page-credit-purchase',
  imports: [
    ContentStateComponent,
    CurrencyInputComponent,
    CurrencyPipe,
    FooterComponent,
    IonContent,
    IonHeader,
    IonItem,
    IonRadio,
    IonRadioGroup,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './credit-purchase.page.html',
  styleUrl: './credit-purchase.page.css',
})
export class CreditPurchasePage {
  private readonly store = inject(Store);
  private readonly destroyRef = inject(DestroyRef);
  private readonly routerService = inject(RouterService);
  /**
   * Optional, so the page can also be created outside an outlet; goBack() then gets null.
   */
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  private readonly loginService = inject(LoginService);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly voucherProvider = inject(VoucherProvider);
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly selectedVoucherTypeId = model<VoucherType['id']>();
  readonly selectedCurrency = model<string>();

  protected readonly defaultHref = 'app/user';
  protected readonly possibleAmounts = [25, 50, 100, 200];
  /** One of the possible amounts. It and the custom one exclude each other. */
  protected readonly voucherAmount = signal<number | undefined>(undefined);
  protected readonly customAmount = signal<number | undefined>(undefined);
  /**
   * The fallback is taken on undefined but not on 0. After setAmount(50) the result is 50, after
   * setCustomAmount(30) it is 30, and 0 means that nothing can be bought.
   */
  protected readonly amount = computed(() => this.customAmount() ?? this.voucherAmount() ?? 0);
  /**
   * A signal set to undefined twice tells nobody the second time. This fires on every setAmount(),
   * even if digits have been typed but not reported yet, so that customAmount is still undefined.
   */
  protected readonly clearCustomAmount = new Subject<void>();

  /**
   * Keeps the last list that had entries, because the constructor filters out empty ones.
   */
  protected readonly voucherTypes = signal<VoucherType[]>([]);
  private readonly isFetching = this.store.selectSignal(VoucherPurchaseSelectors.isFetching);
  private readonly hasFailed = signal(false);
  /** Why there are no vouchers to choose from. */
  protected readonly lack = computed((): ContentState => {
    // Comes before the fetching state, so a failure stays visible until fetchVoucherTypes() clears
    // it.
    if (this.hasFailed()) return 'failed';
    return this.isFetching() ? 'loading' : 'empty';
  });

  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private isPurchasing = false;

  constructor() {
    holdBackButton(BACK_BUTTON_PRIORITY, () =>
      this.routerService.goBack(this.routerOutlet, this.defaultHref),
    );
    this.store
      .select(VoucherPurchaseSelectors.selectVoucherTypes)
      .pipe(
        filter((types) => types.length > 0),
        takeUntilDestroyed(),
      )
      .subscribe((types) => {
        // Has to be set before a sole type is chosen: selectVoucherType() looks up the currency in
        // this list.
        this.voucherTypes.set(types);
        if (types.length === 1) this.selectVoucherType(types[0].id);
      });
    this.fetchVoucherTypes();
  }

  /**
   * Only the failure is handled here; the types arrive through the store subscription in the
   * constructor. Clearing the flag first lets a new try show as loading.
   */
  protected fetchVoucherTypes(): void {
    this.hasFailed.set(false);
    this.voucherProvider.fetchVoucherTypes().subscribe({ error: () => this.hasFailed.set(true) });
  }

  protected selectVoucherType(id: VoucherType['id']): void {
    this.selectedVoucherTypeId.set(id);
    this.selectedCurrency.set(this.voucherTypes().find((type) => type.id === id)?.currency);
  }

  protected setAmount(amount: number): void {
    this.voucherAmount.set(amount);
    this.customAmount.set(undefined);
    this.clearCustomAmount.next();
  }

  protected setCustomAmount(amount: number): void {
    this.voucherAmount.set(undefined);
    this.customAmount.set(amount);
  }

  /** Puts the voucher into the cart, and the cart on its way to the payment page. */
  protected async purchaseVoucher(): Promise<void> {
    // Closes the keyboard, and lets an amount be told that has just been typed.
    (document.activeElement as HTMLElement | null)?.blur();
    // The overlay lasts until the payment page is there. The sign-in takes a while to cover this page.
    if (this.loadingProvider.isUp || this.isPurchasing) return;
    // Read after the blur, which may have changed the amount, and then kept for the whole
    // purchase.
    const [voucherTypeId, amount] = [this.selectedVoucherTypeId(), this.amount()];
    if (voucherTypeId === undefined || !amount) return;

    this.isPurchasing = true;
    // Not awaited, so the request goes out without waiting for the overlay.
    void this.loadingProvider.present();
    try {
      const reservation$ = this.voucherProvider.addReservationItem$(amount, voucherTypeId);
      // Outside an injection context takeUntilDestroyed() needs the reference. When the page is
      // destroyed it completes the stream, and firstValueFrom() rejects with an EmptyError if no
      // value came before, which leads to the catch block.
      await firstValueFrom(reservation$.pipe(takeUntilDestroyed(this.destroyRef)));
      if (!this.authenticated()) {
        // Awaited, so that the overlay is gone before the sign-in opens.
        await this.loadingProvider.dismiss();
        // A declined sign-in ends here with the choice unchanged; the finally block still runs and
        // allows another tap.
        if (!(await this.loginService.loginWithModal())) return;
      }
      const navigation = { redirectUrl: ['payment', 'checkout'] };
      // For a customer who was signed in from the start the overlay is still up here, and goes on
      // blocking taps after isPurchasing is reset.
      this.store.dispatch(PaymentActions.isBookable({ navigation }));
    } catch (error) {
      // Everything is as it was, ready to be tried again.
      void this.loadingProvider.dismiss();
      // Leaving the page ends the call, too.
      if (!this.destroyRef.destroyed) void this.errorProvider.presentErrorAlert(error);
    } finally {
      this.isPurchasing = false;
    }
  }
}
