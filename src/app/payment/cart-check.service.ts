import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { firstValueFrom, map, switchMap, throwError } from 'rxjs';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { ApiError, CartReservation, PaymentInfo } from '@app/core/records';
import { availableCredit, isMembership, purposeOf } from '@app/core/records';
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
import { hasSameMethods, hasSameWords, isSameCart, isWorthTheSame } from './same-cart';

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

  /** The customer has been told that this cart has taken the place of another. */
  private announced?: CartReservation;

  /**
   * The cart as the back end has it, if the customer sees just that. Otherwise undefined: they are shown the new one
   * and told of it. Fails with `TAKEN_OUT` when the back end has a cart for something else, and in some other way when
   * nobody can tell.
   *
   * A back end may put each answer into other words. Whoever has been told of a change is not told of words alone at
   * the next tap: nobody could ever buy.
   */
  async confirm(shown: PaymentInfo, notice: Action): Promise<PaymentInfo | undefined> {
    const current = await firstValueFrom(this.fetch$(shown));
    if (!this.isOpen(shown)) return undefined;
    if (purposeOf(current) !== purposeOf(shown)) throw TAKEN_OUT;
    const isSame = this.announced === shown.reservation ? isWorthTheSame : isSameCart;
    if (isSame(current, shown) && this.hasSelectedCredits(current)) return current;
    this.announced = current.reservation;
    this.replace(current);
    void this.loadingProvider.dismiss();
    this.store.dispatch(notice);
    return undefined;
  }

  /** Whether the back end would still sell this cart. */
  isStillThere(shown: PaymentInfo): Promise<boolean> {
    return firstValueFrom(this.fetch$(shown)).then(
      (current) => isWorthTheSame(current, shown),
      () => false,
    );
  }

  /** The customer may have changed the cart while it was asked for, or have left it. */
  isOpen({ reservation }: PaymentInfo): boolean {
    return this.read(PaymentSelectors.selectPaymentInfo)?.reservation === reservation;
  }

  /** Tells the customer only of changes. In a package the texts count too: they alone may name another evening. */
  async refresh(): Promise<void> {
    this.announced = undefined;
    const shown = this.read(PaymentSelectors.selectPaymentInfo);
    if (!shown) return;
    const current = await this.confirm(shown, showToast('payment.cart.changed')).catch(() => undefined);
    // The same things may be told in newer words, such as until when they are kept, or be paid in other ways.
    // An order that has begun meanwhile is for the cart that is shown.
    const isIdle = !this.loadingProvider.isUp && this.isOpen(shown);
    if (!current || !isIdle) return;
    if (!hasSameWords(current, shown) || !hasSameMethods(current, shown)) this.replace(current);
  }

  /** The app has been in the background. While an order runs, the back end has no cart to compare. */
  async refreshAfterBreak(): Promise<void> {
    if (!this.loadingProvider.isUp && !(await this.modalController.getTop())) await this.refresh();
  }

  /** Another cart may have been laid out since, so the back end is told which one is meant. */
  private fetch$(shown: PaymentInfo): Observable<PaymentInfo> {
    const { eventInfo, preOrder, reservation } = shown;
    const { packageId } = reservation;
    const performanceId = eventInfo?.selectedPerformance?.id;
    if (packageId) {
      return this.packageReservationProvider
        .layOut$(packageId)
        .pipe(switchMap(() => this.paymentService.fetchPaymentInfo$()));
    }
    if (!performanceId) return this.paymentService.fetchPaymentInfo$();
    // Answers may say less of the event, or nothing.
    const name = (cart: PaymentInfo) => ({ ...cart, eventInfo: { ...eventInfo, ...cart.eventInfo } });
    // A membership has no seats to ask about, and its cart may have made way for another one.
    if (isMembership(eventInfo)) {
      const isMeant = (cart: PaymentInfo) =>
        cart.eventInfo ? cart.eventInfo.id === eventInfo.id : isWorthTheSame(name(cart), shown);
      return this.paymentService.fetchPaymentInfo$().pipe(map((cart) => (isMeant(cart) ? name(cart) : cart)));
    }
    if (!preOrder) return this.reservationProvider.isBookable$(performanceId).pipe(map(name));
    const { performanceReservation } = preOrder;
    const reservationId = performanceReservation?.id;
    // Without an id there is no way to ask for these seats, so the order itself has to tell whether they can be had.
    if (!reservationId) return throwError(() => new Error('The won seats have no id.'));
    return this.preOrderService.isBookable$({ performanceId, reservationId }).pipe(
      map((cart) => ({
        ...name(cart),
        preOrder: { ...preOrder, ...cart.preOrder, performanceReservation },
      })),
    );
  }

  /** Another purchase may have spent them. An answer that lists none leaves it open which there are. */
  private hasSelectedCredits({ existingCredits }: PaymentInfo): boolean {
    const selectedCredits = this.read(CreditsSelectors.selectSelectedCredits).valueSeq();
    return (
      !existingCredits?.length ||
      selectedCredits.every((selected) =>
        existingCredits.some(
          (open) => open.id === selected.id && availableCredit(open) === availableCredit(selected),
        ),
      )
    );
  }

  /** What the customer has entered and chosen on the page stays. A free cart may have come without cards and country. */
  private replace(current: PaymentInfo): void {
    const { paymentInfo, selectedCreditCard } = this.read(PaymentSelectors.selectPaymentState);
    const { existingCreditCardInfos, newsletterSend, selectedSofortBankingCountry } = paymentInfo!;
    const { existingCredits: credits } = current;
    if (credits?.length) this.store.dispatch(CreditsActions.fetchSuccess({ credits }));
    this.store.dispatch(
      PaymentActions.isBookableSuccess({
        paymentInfo: {
          ...current,
          existingCreditCardInfos: existingCreditCardInfos ?? current.existingCreditCardInfos,
          newsletterSend,
          selectedSofortBankingCountry: selectedSofortBankingCountry ?? current.selectedSofortBankingCountry,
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

/**
 * The back end has a cart for something else than the voucher, the donation or the membership on the screen, which can't be
 * laid out again. Only a membership may still be on sale beside it.
 */
export const TAKEN_OUT = Object.assign(new Error('Another cart has taken its place.'), {
  error: { errorStatusLabel: 'INVALIDITEM' } satisfies ApiError,
});
