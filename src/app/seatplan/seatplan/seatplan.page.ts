import { ChangeDetectorRef, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { ofType } from '@ngrx/effects';
import { TranslatePipe } from '@ngx-translate/core';
import type { List } from 'immutable';
import { filter, map } from 'rxjs';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import type { SeatReservation } from '@app/core/records';
import { injectIsShown } from '@app/core/routing/is-shown';
import { RouterService } from '@app/core/routing/router.service';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { CheckoutFooterComponent } from '../checkout-footer/checkout-footer.component';
import { injectContinueWithReservation } from '../continue-with-reservation';
import { keepSeats } from '../kept-seats';
import { LoadingComponent } from '../loading/loading.component';
import { PromotionHighlightComponent } from '../promotion-highlight/promotion-highlight.component';
import { areSameSeats, queriedSeats } from '../queried-id';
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

interface Marks {
  seats?: List<SeatReservation>;
  isShown: boolean;
}

/** Where seats are chosen: the house as a map, and below it the tickets so far. */
@Component({
  selector: 'qz-seatplan',
  imports: [
    CheckoutFooterComponent,
    ContentStateComponent,
    IonButton,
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
    TranslatePipe,
  ],
  templateUrl: './seatplan.page.html',
  styleUrls: ['../plan-layout.css', './seatplan.page.css'],
})
export class SeatplanPage extends SeatplanPageBase implements ViewWillEnter, ViewDidLeave {
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  private readonly changeDetector = inject(ChangeDetectorRef);

  protected readonly view = injectSeatplanView(this.eventId(), this.performanceId());
  protected readonly eventItem = this.view.eventItem;
  protected readonly menuId = RESERVATION_MENU;

  private readonly hasEntered = signal(false);
  protected readonly isShown = injectIsShown();
  /** The seats that the plan marks. They change only while the page is shown: the drawing of a hidden one is out of reach. */
  protected readonly markedSeats = linkedSignal<Marks, Marks['seats']>({
    source: () => ({
      seats: this.view.reservationState()?.selected?.seatReservations,
      isShown: this.isShown(),
    }),
    computation: ({ seats, isShown }, previous) => (isShown ? seats : previous?.value),
  });
  protected readonly readyToRender = computed(() => this.hasEntered() && !this.view.missingPlan());
  /** From the first plan on, or its failure, the quotas can be switched. */
  protected readonly firstReadyToRender = stayingTrue(
    () => this.hasEntered() && this.view.missingPlan() !== 'loading',
  );

  protected readonly continueWithReservation = injectContinueWithReservation({
    performanceId: this.performanceId(),
    eventItem: this.eventItem,
    noTickets: 'seatplan.toast.notickets',
  });
  private readonly loadOfQuota = keepSeats({
    eventId: this.eventId(),
    performanceId: this.performanceId(),
    reload: () => this.resume(),
  });

  constructor() {
    super();
    // An open menu takes the button for itself.
    holdBackButton(BACK_BUTTON_PRIORITY, () => this.leave());

    // Another plan that lay on top of this page takes the effects and the store's plan along when it closes.
    this.actions$
      .pipe(
        ofType(SeatplanActions.disableEffects),
        filter(() => this.isShown()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.resume());

    // Ionic returns to this page when a link leads to other seats of the same date.
    inject(ActivatedRoute)
      .queryParamMap.pipe(
        map((queryParamMap) => queriedSeats({ queryParamMap })),
        filter((queried) => !areSameSeats(queried, this.queried)),
        takeUntilDestroyed(),
      )
      .subscribe((queried) => this.showOtherSeats(queried));
  }

  ionViewWillEnter(): void {
    if (this.hasEntered()) this.resume();
    this.hasEntered.set(true);
  }

  ionViewDidLeave(): void {
    // Takes the menu away: that of the next page has the same name.
    this.changeDetector.detectChanges();
  }

  protected override load(): void {
    this.loadOfQuota(this.selectedQuotaId(), () => super.load());
  }

  /** Keeps the plan that is there. What is missing is loaded again, such as a reservation that has been paid meanwhile. */
  protected resume(): void {
    // The plan that lay on top is about to close, which this page hears of.
    if (this.view.isPlanOfAnother()) return;
    this.store.dispatch(SeatplanActions.enableEffects());
    if (this.view.missingPlan() === 'failed') this.store.dispatch(SeatplanActions.reset());
    this.load();
  }

  /** Leads to the page without a plan. Screen readers need it, but a browser doesn't tell whether one is running. */
  protected chooseBestSeats(): void {
    const { highlightSeatsWithPromotionId, highlightSeatsWithPriceGroupId } = this.view.preferences();
    void this.navController.navigateForward(['/bestseat', this.eventId(), this.performanceId()], {
      queryParams: {
        promotionId: highlightSeatsWithPromotionId,
        priceGroupId: highlightSeatsWithPriceGroupId,
        quotaId: this.view.selectedQuota()?.id,
      },
    });
  }

  /** Below another page there is nothing to leave; coming back loads the plan again. */
  protected override cancelInitSeatplan(): void {
    if (this.isShown()) this.leave();
  }

  protected leave(): void {
    this.routerService.goBack(
      this.routerOutlet,
      `app/home/performances/${this.eventId()}/${this.performanceId()}`,
    );
  }
}
