import { ChangeDetectorRef, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { ofType } from '@ngrx/effects';
import type { Subscription } from 'rxjs';
import { filter } from 'rxjs';
import { injectPageBackButton } from '@app/core/overlays/page-back-button';
import type { SeatplanLevel } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { CheckoutFooterComponent } from '../checkout-footer/checkout-footer.component';
import { injectContinueWithReservation } from '../continue-with-reservation';
import { LoadingComponent } from '../loading/loading.component';
import { PromotionHighlightComponent } from '../promotion-highlight/promotion-highlight.component';
import { QuotaSwitcherComponent } from '../quota-switcher/quota-switcher.component';
import { ReservationContextMenuComponent } from '../reservation-context-menu/reservation-context-menu.component';
import {
  RESERVATION_MENU,
  ReservationFrameComponent,
} from '../reservation-frame/reservation-frame.component';
import { SeatplanControlComponent } from '../seatplan-control/seatplan-control.component';
import { SeatplanLevelSelectComponent } from '../seatplan-level-select/seatplan-level-select.component';
import { SeatplanPageBase } from '../seatplan-page-base';
import { SeatplanSvgComponent } from '../seatplan-svg/seatplan-svg.component';
import { stayingTrue } from '../staying-true';
import { TicketContainerComponent } from '../ticket-container/ticket-container.component';
import { injectSeatplanView } from './seatplan-view';

/** Above the app's own handler, which would go back to whatever page was there before. */
const BACK_BUTTON_PRIORITY = 3;

/** Where seats are chosen: the house as a map, and below it the tickets so far. */
@Component({
  selector: 'qz-seatplan',
  imports: [
    CheckoutFooterComponent,
    ContentStateComponent,
    IonContent,
    LoadingComponent,
    PromotionHighlightComponent,
    QuotaSwitcherComponent,
    ReservationContextMenuComponent,
    ReservationFrameComponent,
    SeatplanControlComponent,
    SeatplanLevelSelectComponent,
    SeatplanSvgComponent,
    TicketContainerComponent,
  ],
  templateUrl: './seatplan.page.html',
  styleUrl: './seatplan.page.css',
})
export class SeatplanPage extends SeatplanPageBase implements ViewWillEnter, ViewDidLeave {
  private readonly routerService = inject(RouterService);
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  private readonly takeBackButton = injectPageBackButton();
  private readonly changeDetector = inject(ChangeDetectorRef);

  protected readonly view = injectSeatplanView(this.eventId(), this.performanceId());
  protected readonly eventItem = this.view.eventItem;
  protected readonly menuId = RESERVATION_MENU;

  private readonly hasEntered = signal(false);
  /** Gone, or alive below another page. */
  protected readonly hasLeft = signal(false);
  protected readonly readyToRender = computed(() => this.hasEntered() && !this.view.missingPlan());
  protected readonly firstReadyToRender = stayingTrue(this.readyToRender);

  protected readonly continueWithReservation = injectContinueWithReservation({
    performanceId: this.performanceId(),
    eventItem: this.eventItem,
    noTickets: 'seatplan.toast.notickets',
  });
  private backButton?: Subscription;

  constructor() {
    super();
    // Another plan that lay on top of this page takes the effects and the store's plan along when it closes.
    this.actions$
      .pipe(
        ofType(SeatplanActions.disableEffects),
        filter(() => !this.hasLeft()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.resume());
  }

  ionViewWillEnter(): void {
    this.hasLeft.set(false);
    // An open menu takes the button for itself.
    this.backButton = this.takeBackButton(BACK_BUTTON_PRIORITY, () => this.leave());
    if (this.hasEntered()) this.resume();
    this.hasEntered.set(true);
  }

  ionViewDidLeave(): void {
    this.hasLeft.set(true);
    this.backButton?.unsubscribe();
    // Takes the menu away: that of the next page has the same name.
    this.changeDetector.detectChanges();
  }

  override ngOnDestroy(): void {
    this.hasLeft.set(true);
    this.backButton?.unsubscribe();
    super.ngOnDestroy();
    this.store.dispatch(PerformanceReservationActions.reset({ performanceId: this.performanceId() }));
  }

  protected selectLevel(level: SeatplanLevel): void {
    this.store.dispatch(SeatplanActions.selectLevel({ level }));
  }

  /** Keeps the plan that is there. What is missing is loaded again, such as a reservation that has been paid meanwhile. */
  protected resume(): void {
    // The plan that lay on top is about to close, which this page hears of.
    if (this.view.isPlanOfAnother()) return;
    this.store.dispatch(SeatplanActions.enableEffects());
    if (this.view.missingPlan() === 'failed') this.store.dispatch(SeatplanActions.reset());
    this.load();
  }

  /** Below another page there is nothing to leave; coming back loads the plan again. */
  protected override cancelInitSeatplan(): void {
    if (!this.hasLeft()) this.leave();
  }

  private leave(): void {
    this.routerService.goBack(
      this.routerOutlet,
      `app/home/performances/${this.eventId()}/${this.performanceId()}`,
    );
  }
}
