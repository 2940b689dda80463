/*
 * Lets a winner pay for reserved seats until the payment is due, and leaves as soon as the entry's
 * state no longer allows that. The base class hands over each new state of the entry in the store
 * while the page is shown; depending on status and due time the page fetches, waits, or goes back.
 * Paying starts with a reserve action, and when that fails the entry is fetched again, which
 * brings its new state round to the same decision.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Actions, ofType } from '@ngrx/effects';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { EMPTY, tap } from 'rxjs';
import type { SwiperOptions } from 'swiper/types';
import { closeOverlays } from '@app/core/overlays/close-overlays';
import type { PreOrder, SeatReservation } from '@app/core/records';
import { PreOrderStatus } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { atMoment$ } from '@app/core/streams/at-moment';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { EntryPageBase } from '../entry-page-base';
import { isNear } from '../is-near';
import { LotteryCartHeaderComponent } from '../lottery-cart-header/lottery-cart-header.component';
import { LotteryCartComponent } from '../lottery-cart/lottery-cart.component';
import { LotteryCountdownComponent } from '../lottery-countdown/lottery-countdown.component';
import { LotteryDateHeaderComponent } from '../lottery-date-header/lottery-date-header.component';

/** What somebody has won, as long as it can be paid. */
@Component({
  selector: 'qz-lottery-cart-page',
  imports: [
    BackButtonComponent,
    FooterComponent,
    IonContent,
    IonHeader,
    LotteryCartComponent,
    LotteryCartHeaderComponent,
    LotteryCountdownComponent,
    LotteryDateHeaderComponent,
    SwiperComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './lottery-cart.page.html',
  styleUrl: './lottery-cart.page.css',
})
export class LotteryCartPage extends EntryPageBase {
  private readonly routerService = inject(RouterService);
  private readonly isReserving = this.store.selectSignal(PreOrdersSelectors.getPreOrderReservationFetching);
  private readonly isPreparingPayment = this.store.selectSignal(PaymentSelectors.isFetching);

  /**
   * Covers both the reservation and the preparation of the payment, so a second tap during either
   * one starts nothing.
   */
  protected readonly loading = computed(() => this.isReserving() || this.isPreparingPayment());
  protected readonly seats = computed(() => this.preOrder()?.performanceReservation?.seatReservations ?? []);
  protected readonly swiperOptions: SwiperOptions = { slidesPerView: 'auto', centeredSlides: true };

  /**
   * The subscription lasts as long as the component, not just while the page is shown. It has to
   * be made here, since takeUntilDestroyed without an argument needs an injection context.
   */
  constructor() {
    super();
    // The entry may have been paid or left in another window. The page then leads on.
    inject(Actions)
      .pipe(ofType(PreOrdersActions.reserveFailure, PreOrdersActions.isBookableFailure), takeUntilDestroyed())
      .subscribe(() => this.fetch());
  }

  protected continueToPayment(): void {
    const preOrder = this.preOrder();
    if (!preOrder?.performanceReservation || this.loading()) return;
    this.store.dispatch(PreOrdersActions.reserve({ preOrder }));
  }

  /**
   * Row 5 and number 12 give "5 - 12"; without a row it is just "12", with no stray dash.
   */
  protected placeOf({ row, number }: SeatReservation): string {
    return [row, number].filter(Boolean).join(' - ');
  }

  /**
   * The base class drops the observable of the previous state when a new one arrives, so a timer
   * for an old due time never fires.
   */
  protected override follow(preOrder?: PreOrder): Observable<unknown> {
    if (!preOrder) {
      // Nothing to wait for here: once the fetched entry is in the store, this method runs again
      // with it.
      this.fetch();
      return EMPTY;
    }
    const { status, paymentDueDate = '' } = preOrder;
    // Without a due date this is NaN, and both comparisons with it fail. A waiting entry then
    // stays open with no timer.
    const dueAt = Date.parse(paymentDueDate);
    const isWaiting = status === PreOrderStatus.WaitingForUser;
    // The due time counts only for an entry that still waits; a paid one goes back without the
    // message, even after that time. Due in 2 hours sets a timer, due in 13 sets none.
    if (status === PreOrderStatus.NoReaction || (isWaiting && dueAt <= Date.now())) this.endForLatecomer();
    else if (!isWaiting) this.goBack();
    else if (isNear(dueAt)) return atMoment$(dueAt + 100).pipe(tap(() => this.endForLatecomer()));
    return EMPTY;
  }

  protected override track(preOrder: PreOrder): void {
    this.store.dispatch(PreOrdersActions.showPreOrderCart({ preOrder }));
  }

  protected override goBack(): void {
    // The time to pay may end while the organiser's form is open.
    closeOverlays({ keepAlerts: true });
    void this.wayOut.leave(`/app/${this.routerService.currentTab}`);
  }

  /**
   * Following stops first, so that a later change of the entry can't show the message a second
   * time.
   */
  private endForLatecomer(): void {
    this.pause();
    this.store.dispatch(showToast('lottery-ticket-list.payment-too-late', { duration: 4000 }));
    this.goBack();
  }
}
