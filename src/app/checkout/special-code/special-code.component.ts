import { CurrencyPipe } from '@angular/common';
import {
  Component,
  computed,
  DEFAULT_CURRENCY_CODE,
  DestroyRef,
  inject,
  input,
  LOCALE_ID,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { defaultIfEmpty, finalize, take } from 'rxjs';
import { AlertService } from '@app/core/overlays/alert.service';
import type {
  Credit,
  PaymentInfo,
  PerformanceId,
  PerformanceReservation,
  SpecialCodeValidation,
} from '@app/core/records';
import { CartType, isSpendable, SpecialCodeType } from '@app/core/records';
import { DOUBLE_TAP_MS } from '@app/core/streams';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { ticketAmountOf } from '@app/store/performance-reservation/total-of';
import { CreditComponent } from '../credit/credit.component';
import { SpecialCodeInputComponent } from '../special-code-input/special-code-input.component';
import { SpecialCodeProvider } from '../special-code.provider';

/** Redeems codes for the cart, and lets people choose the credits that they want to spend on it. */
@Component({
  selector: 'qz-special-code',
  imports: [CreditComponent, IonCheckbox, IonItem, IonList, SpecialCodeInputComponent, TranslatePipe],
  templateUrl: './special-code.component.html',
  styleUrl: './special-code.component.css',
  host: { '[class.settling]': 'isSettling()' },
})
export class SpecialCodeComponent {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly actions$ = inject(Actions);
  private readonly alerts = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly specialCodeProvider = inject(SpecialCodeProvider);
  private readonly currencyPipe = new CurrencyPipe(inject(LOCALE_ID), inject(DEFAULT_CURRENCY_CODE));

  /** What is being booked, before there is a cart to pay. */
  readonly reservation = input<PerformanceReservation>();
  readonly paymentInfo = input<PaymentInfo>();
  readonly performanceId = input<PerformanceId | null>();
  readonly selectable = input(true);
  /** The cart may have changed, and no answer says how: it has got lost, or names no cart. */
  readonly qzCartUnknown = output();

  private readonly codeInput = viewChild.required(SpecialCodeInputComponent);
  private readonly isCreditComing = signal(false);
  /** True from the tap until the answer, which may change what is to be paid. */
  readonly isRedeeming = computed(() => this.codeInput().showLoading() || this.isCreditComing());
  protected readonly credits = this.store.selectSignal(CreditsSelectors.selectOpenCredits);
  protected readonly selectedCredits = this.store.selectSignal(CreditsSelectors.selectSelectedCredits);
  private readonly ticketAmount = computed(
    () => this.paymentInfo()?.reservation.executedTicketPriceAmount ?? ticketAmountOf(this.reservation()),
  );
  /** The cart above grows with a credit, so that the second tap of a double one meets something else. */
  protected readonly isSettling = signal(false);

  protected redeemCode({ type, specialCode }: SpecialCodeValidation): void {
    if (this.isCovered()) {
      this.codeInput().giveBack(specialCode);
    } else if (type === SpecialCodeType.CREDIT) {
      this.redeemCreditCode(specialCode);
    } else if (this.paymentInfo()?.reservation.bookingType === CartType.PACKAGE) {
      const texts = 'specialcode.popup';
      void this.alerts.show({
        header: `${texts}.title`,
        message: `${texts}.notapplicable`,
        buttons: ['OK'],
      });
    } else {
      this.redeemPromotionCode(specialCode);
    }
  }

  /** Selects the welcome credit for this purchase. The back end doesn't name it, so it is what the list gains. */
  protected selectWelcomeCredit(): void {
    const held = this.credits();
    this.isCreditComing.set(true);
    this.actions$
      .pipe(
        ofType(CreditsActions.fetchSuccess, CreditsActions.fetchError),
        take(1),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((answer) => {
        this.isCreditComing.set(false);
        if (answer.type === CreditsActions.fetchError.type || this.isCovered()) return;
        const gained = answer.credits.filter(({ id }) => !held.has(id));
        if (gained.length === 1) this.selectCredit(gained[0]);
      });
  }

  protected toggleCredit(credit: Credit, { target }: Event): void {
    const { id } = credit;
    if (!this.isSettling()) {
      this.isSettling.set(true);
      setTimeout(() => this.isSettling.set(false), DOUBLE_TAP_MS);
      if (this.selectedCredits().has(id)) {
        this.store.dispatch(CreditsActions.toggle({ id }));
        this.specialCodeProvider.showToast('specialcode.credits.removed');
      } else {
        this.selectCredit(credit);
      }
    }
    // The box has changed with the tap, whatever came of it.
    (target as HTMLIonCheckboxElement).checked = this.selectedCredits().has(id);
  }

  /** A new credit is meant for this purchase. */
  private redeemCreditCode(code: string): void {
    this.isCreditComing.set(true);
    this.specialCodeProvider
      .redeemCreditCode$(code)
      .pipe(
        defaultIfEmpty(undefined),
        finalize(() => this.isCreditComing.set(false)),
      )
      .subscribe((credit) => {
        if (this.destroyRef.destroyed) return;
        if (!credit) {
          this.codeInput().giveBack(code);
          return;
        }
        if (this.isCovered()) return;
        // The list of credits may take a while, or fail. A credit that it lacks would not be spent.
        const credits = [...this.credits().values(), credit];
        this.store.dispatch(CreditsActions.fetchSuccess({ credits }));
        this.selectCredit(credit);
      });
  }

  /** Once the page has been left, the answer could only change a cart that it knows nothing of. */
  private redeemPromotionCode(code: string): void {
    this.specialCodeProvider
      .redeemPromotionCode$(code, this.paymentInfo()?.eventInfo?.id, this.performanceId())
      .pipe(defaultIfEmpty(undefined), takeUntilDestroyed(this.destroyRef))
      .subscribe((redemption) => {
        if (!redemption) this.codeInput().giveBack(code);
        const { reservation, performanceReservationWrapper } = redemption ?? {};
        if (this.paymentInfo() && reservation) {
          this.store.dispatch(PaymentActions.updateReservation({ reservation }));
        }
        const isKnown = this.paymentInfo() ? reservation : performanceReservationWrapper?.selected;
        if (!isKnown) this.qzCartUnknown.emit();
      });
  }

  /** Another payment has been opened above this one. What is chosen now is chosen for its cart. */
  private isCovered(): boolean {
    const [own, latest] = [this.paymentInfo(), this.read(PaymentSelectors.selectPaymentInfo)];
    return !!own && !!latest && own !== latest;
  }

  private selectCredit(credit: Credit): void {
    const ticketAmount = this.ticketAmount();
    if (!this.selectable() || ticketAmount === undefined) return;
    if (isSpendable(credit, ticketAmount)) {
      this.store.dispatch(CreditsActions.select({ id: credit.id }));
      this.specialCodeProvider.showToast('specialcode.credits.added');
    } else {
      const amount = this.currencyPipe.transform(credit.minimumPayment, credit.currency, 'symbol');
      this.specialCodeProvider.showToast('specialcode.credits.minimum', { amount });
    }
  }
}
