import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { EMPTY, firstValueFrom, switchMap } from 'rxjs';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { ApiError, PaymentInfo } from '@app/core/records';
import { availableCredit, purposeOf } from '@app/core/records';
import { PreOrderService } from '@app/lottery/pre-order.service';
import { PackageReservationProvider } from '@app/packages/package-reservation.provider';
import { ReservationProvider } from '@app/seatplan/reservation.provider';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PaymentService } from './payment.service';
import { isSameCart } from './same-cart';

/**
 * Compares the cart on the screen with the one that the back end would sell. That may have changed on the page before, in
 * another window or on another device, and nobody buys what they haven't seen.
 */
@Injectable({ providedIn: 'root' })
export class CartCheckService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly modalController = inject(ModalController);
  private readonly paymentService = inject(PaymentService);
  private readonly reservationProvider = inject(ReservationProvider);
  private readonly packageReservationProvider = inject(PackageReservationProvider);
  private readonly preOrderService = inject(PreOrderService);

  /**
   * The cart as the back end has it, if the customer sees just that. Otherwise they are shown the new one and told of it,
   * and nothing comes back. Fails when there is no such cart any more, or nobody can tell.
   */
  async confirm(
    shown: PaymentInfo,
    notice: Action,
    cart$ = this.fetch$(shown),
  ): Promise<PaymentInfo | undefined> {
    const current = await firstValueFrom(cart$, { defaultValue: undefined });
    // The customer may have changed the cart while it was asked for, or have left it.
    const isOpen = this.read(PaymentSelectors.selectPaymentInfo)?.reservation === shown.reservation;
    if (!current || !isOpen) return undefined;
    if (purposeOf(current) !== purposeOf(shown)) throw takenOut();
    if (isSameCart(current, shown) && this.hasSelectedCredits(current)) return current;
    this.replace(current);
    await this.loadingProvider.dismiss();
    this.store.dispatch(notice);
    return undefined;
  }

  /** Says nothing unless the cart has changed. */
  async refresh(cart$?: Observable<PaymentInfo>): Promise<void> {
    const shown = this.read(PaymentSelectors.selectPaymentInfo);
    if (shown) await this.confirm(shown, showToast('payment.cart.changed'), cart$).catch(() => undefined);
  }

  /** The app has been in the background. While an order runs, the back end has no cart to compare. */
  async refreshAfterBreak(): Promise<void> {
    if (this.loadingProvider.isUp || (await this.modalController.getTop())) return;
    const { packageId } = this.read(PaymentSelectors.selectPaymentInfo)?.reservation ?? {};
    // The network may return later than the app, and a package's own call would report that.
    await this.refresh(packageId ? this.paymentService.fetchPaymentInfo$() : undefined);
  }

  /** Another cart may have been laid out since, so the back end is told which one is meant. */
  private fetch$({ eventInfo, preOrder, reservation }: PaymentInfo): Observable<PaymentInfo> {
    const { packageId } = reservation;
    const performanceId = eventInfo?.selectedPerformance?.id;
    if (packageId) {
      // A failure has been explained there.
      return this.packageReservationProvider
        .isBookable$(packageId)
        .pipe(switchMap((booking) => (booking ? this.paymentService.fetchPaymentInfo$() : EMPTY)));
    }
    if (performanceId && !preOrder) return this.reservationProvider.isBookable$(performanceId);
    const reservationId = preOrder?.performanceReservation?.id;
    return performanceId && reservationId
      ? this.preOrderService.isBookable$({ performanceId, reservationId })
      : this.paymentService.fetchPaymentInfo$();
  }

  /** Another purchase may have spent them. */
  private hasSelectedCredits({ existingCredits }: PaymentInfo): boolean {
    const selectedCredits = this.read(CreditsSelectors.selectSelectedCredits).valueSeq();
    return (
      !existingCredits ||
      selectedCredits.every((selected) =>
        existingCredits.some(
          (open) => open.id === selected.id && availableCredit(open) === availableCredit(selected),
        ),
      )
    );
  }

  /** What the customer has entered and chosen on the page stays. */
  private replace(current: PaymentInfo): void {
    const { paymentInfo, selectedCreditCard } = this.read(PaymentSelectors.selectPaymentState);
    const { existingCreditCardInfos, newsletterSend, selectedSofortBankingCountry } = paymentInfo!;
    const { existingCredits: credits } = current;
    if (credits) this.store.dispatch(CreditsActions.fetchSuccess({ credits }));
    this.store.dispatch(
      PaymentActions.isBookableSuccess({
        paymentInfo: {
          ...current,
          existingCreditCardInfos,
          newsletterSend,
          selectedSofortBankingCountry,
          selectedCredits: undefined,
        },
        navigation: { redirectUrl: null },
      }),
    );
    if (selectedCreditCard) {
      this.store.dispatch(PaymentActions.selectCreditCard({ creditCardInfo: selectedCreditCard }));
    }
  }
}

/** A voucher or a donation can't be laid out again. */
const takenOut = () =>
  Object.assign(new Error('Another cart has taken its place.'), {
    error: { errorStatusLabel: 'INVALIDITEM' } satisfies ApiError,
  });
