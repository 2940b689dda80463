/*
 * Lets people add tickets by category and price group while the seats themselves are assigned
 * elsewhere. The component reads signals from BestSeatStore and answers input by dispatching
 * actions to the app's store, whose changes come back through those signals. On start it waits for
 * deferInit, settles the quota named in the address, and then loads prices and a reservation for
 * the selected quota. Refused reservations and changed query parameters arrive as streams, and
 * where they change the selected quota, the effect in the constructor loads again.
 */
import { ChangeDetectorRef, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonAccordionGroup } from '@ionic/angular/ion-accordion-group';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { Actions, ofType } from '@ngrx/effects';
import { patchState } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map } from 'rxjs';
import { apiErrorOf } from '@app/core/errors/error.provider';
import { Api } from '@app/core/http/api';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import type { PerformanceId } from '@app/core/records';
import { singlePerformanceQuery } from '@app/core/records';
import { injectIsShown } from '@app/core/routing/is-shown';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { CartActions } from '@app/store/cart/cart.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { BestSeatCategoryItemComponent } from '../best-seat-category-item/best-seat-category-item.component';
import type { BestSeatTicket } from '../best-seat-ticket';
import { CheckoutFooterComponent } from '../checkout-footer/checkout-footer.component';
import { injectContinueWithReservation } from '../continue-with-reservation';
import { injectRefuseTicket } from '../inject-refuse-ticket';
import { keepSeats } from '../kept-seats';
import { areSameSeats, queriedSeats } from '../queried-id';
import type { QuotaChoice } from '../quota-choice';
import { hasOtherSeats } from '../quota-options';
import { QuotaSwitcherComponent } from '../quota-switcher/quota-switcher.component';
import { ReservationContextMenuComponent } from '../reservation-context-menu/reservation-context-menu.component';
import {
  RESERVATION_MENU,
  ReservationFrameComponent,
} from '../reservation-frame/reservation-frame.component';
import { stayingTrue } from '../staying-true';
import { TicketContainerComponent } from '../ticket-container/ticket-container.component';
import { BestSeatStore } from './best-seat.store';

/** Above the app's own handler, which would go back to whatever page was there before. */
const BACK_BUTTON_PRIORITY = 3;

/** Where people choose tickets by their price, and the box office chooses the seats. */
@Component({
  selector: 'qz-best-seat-page',
  imports: [
    BestSeatCategoryItemComponent,
    CheckoutFooterComponent,
    ContentStateComponent,
    IonAccordionGroup,
    IonButton,
    IonContent,
    QuotaSwitcherComponent,
    ReservationContextMenuComponent,
    ReservationFrameComponent,
    TicketContainerComponent,
    TranslatePipe,
  ],
  templateUrl: './best-seat.page.html',
  styleUrls: ['../../shared/skeleton.css', './best-seat.page.css'],
  providers: [BestSeatStore],
})
export class BestSeatPage implements ViewWillEnter, ViewDidLeave {
  protected readonly store = inject(BestSeatStore);
  private readonly appStore = inject(Store);
  private readonly refuseTicket = injectRefuseTicket();
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly saleschannel = inject(Api).channel;

  /**
   * Starts from the snapshot and is later replaced by the subscription in the constructor, which
   * also compares new parameters against it.
   */
  protected readonly queried = signal(queriedSeats(inject(ActivatedRoute).snapshot));

  protected readonly menuId = RESERVATION_MENU;
  protected readonly isShown = injectIsShown();
  /** Stays true, so that the quota switcher stays in place while another quota is loaded. */
  protected readonly firstReadyToRender = stayingTrue(
    () => this.store.request() === 'sent' && !this.store.fetching(),
  );
  /**
   * Inside the arrow function the bare name is the imported function, while this field can only be
   * reached through `this`.
   */
  protected readonly hasOtherSeats = computed(() =>
    hasOtherSeats(this.store.quotas(), this.store.performance(), this.store.selectedQuotaId()),
  );
  /**
   * The performanceId is read once, while the fields are set up. That works because the store
   * takes it from the route when it is created. The eventItem is still to be loaded perhaps, so it
   * is passed as a signal.
   */
  protected readonly continueWithReservation = injectContinueWithReservation({
    performanceId: this.store.performanceId() ?? '',
    eventItem: this.store.eventItem,
    noTickets: 'best-seat.toast.notickets',
  });

  constructor() {
    holdBackButton(BACK_BUTTON_PRIORITY, () => this.store.leave());

    // The error action is shared by the whole app, so refusals that concern another performance
    // are filtered out.
    inject(Actions)
      .pipe(
        ofType(PerformanceReservationActions.fetchError),
        filter(({ performanceId }) => performanceId === this.store.performanceId()),
        takeUntilDestroyed(),
      )
      .subscribe(({ error }) => this.followRefusal(apiErrorOf(error).errorStatusLabel));

    // Ionic returns to this page when a link leads to other seats of the same date.
    inject(ActivatedRoute)
      .queryParamMap.pipe(
        map((queryParamMap) => queriedSeats({ queryParamMap })),
        filter((queried) => !areSameSeats(queried, this.queried())),
        takeUntilDestroyed(),
      )
      .subscribe((queried) => {
        // Has to be set first, because checkQuotaOfAddress reads the quota from this signal.
        this.queried.set(queried);
        this.checkQuotaOfAddress();
      });

    const load = () => this.store.initialize({ refetch: false });
    const loadOfQuota = keepSeats({
      eventId: this.store.eventId() ?? 0,
      performanceId: this.store.performanceId() ?? '',
      reload: load,
    });
    // A plain variable and not a signal, so setting it inside the effect doesn't run the effect
    // again. It limits the check at the start to one time.
    let isQuotaKnown = false;
    // Loading may fetch the quotas again. With a plain negation, this would turn false and then
    // true once more, and the effect would load a second time for the same quota.
    const canStart = stayingTrue(() => !this.store.quotasFetching());
    effect(() => {
      if (!isQuotaKnown) {
        if (!this.store.deferInit()) return;
        isQuotaKnown = true;
        // Untracked, since the check reads the queried signal. Otherwise a change of the address
        // would also rerun this effect, although the subscription above already deals with it.
        untracked(() => this.checkQuotaOfAddress());
      }
      // Each quota has prices and seats of its own. The one of the address is checked before anything is loaded.
      const quotaId = this.store.selectedQuotaId();
      // The quota is read before this condition, so the effect depends on it even while canStart
      // is false. Loading is untracked because initialize reads the request, the event and the
      // reservation, and each change of those would start another load.
      if (canStart()) untracked(() => loadOfQuota(quotaId, load));
    });
  }

  /**
   * Ionic calls this each time the page is about to show. A first load in progress isn't started
   * twice, because a request that is still 'waiting' counts as 'loading' and not as 'failed'.
   */
  ionViewWillEnter(): void {
    // An order that was finished meanwhile has taken the reservation along.
    if (this.store.missingContent() === 'failed') this.store.initialize({ refetch: false });
  }

  ionViewDidLeave(): void {
    // Ionic doesn't repaint a page that is out of sight.
    this.changeDetector.detectChanges();
  }

  protected addToCart({ ticketCategoryId, priceGroupId, promotionId }: BestSeatTicket): void {
    const [performanceId, number] = [this.store.performanceId(), this.store.maxTicketsInCart()];
    if (!performanceId) return;
    const seats = this.store.seatReservations();
    // Without a reservation the count is 0. With a limit of 6, the sixth ticket still passes at a
    // size of 5, and the seventh is refused at a size of 6.
    if ((seats?.size ?? 0) >= number) {
      this.appStore.dispatch(this.refuseTicket(number));
      return;
    }
    // Tickets from an earlier visit may have kept their numbers.
    let sequentialSeatId = this.store.sequentialSeatId();
    // The ids are compared as strings. If the counter is at 0 and the reservation holds "0" and
    // "1", the new ticket gets "2".
    while (seats?.some(({ externalId }) => externalId === String(sequentialSeatId))) sequentialSeatId++;
    this.appStore.dispatch(
      CartActions.addFromBestseat({
        sequentialSeatId: String(sequentialSeatId),
        ticketCategoryId,
        priceGroupId,
        promotionId,
        performanceId,
        quotaId: this.store.selectedQuotaId(),
      }),
    );
    // Moves on right away instead of waiting for the reservation, so two quick taps get different
    // ids even if the first ticket isn't among the seats yet.
    patchState(this.store, { sequentialSeatId: sequentialSeatId + 1 });
  }

  /**
   * Leaves the selection itself alone. Once the check changes selectedQuotaId in the app's store,
   * the effect in the constructor loads what belongs to the new quota.
   */
  protected selectQuota({ quotaId, eventId, performance }: QuotaChoice): void {
    this.appStore.dispatch(
      QuotaActions.checkEligibility({ quotaId, eventId, performanceId: performance.id, fetchQuotas: false }),
    );
  }

  protected changeNumberOfPersons(change: { performanceId: PerformanceId; increment: boolean }): void {
    this.appStore.dispatch(CartActions.updateNumberOfTickets(change));
  }

  private followRefusal(label?: string): void {
    const [eventId, performanceId] = [this.store.eventId(), this.store.performanceId()];
    if (!eventId || !performanceId) return;
    // With a reservation of its own the page keeps the quota, as a reset would change
    // selectedQuotaId and so start a load for the regular seats.
    if (label === 'ACCESS_DENIED' && this.store.selectedQuota() && !this.store.hasReservation()) {
      // The user has lost the quota. The regular seats are still theirs to book.
      this.appStore.dispatch(QuotaActions.resetSelectedQuota({ performanceId }));
    }
    if (label === 'NOTENOUGHSEATS' || label === 'SEATNOTAVAILABLE') {
      // Both tell what has sold out since.
      const queryData = singlePerformanceQuery({ eventId, performanceId, saleschannel: this.saleschannel });
      this.appStore.dispatch(EventsActions.fetch({ queryData }));
      this.appStore.dispatch(PricesActions.fetch({ performanceId, quotaId: this.store.selectedQuotaId() }));
    }
  }

  /**
   * Runs at the start and whenever the address changes. An address without a quota resets the
   * selection, because the app's store outlives this page and may still hold a quota from an
   * earlier visit.
   */
  private checkQuotaOfAddress(): void {
    const [eventId, performanceId] = [this.store.eventId(), this.store.performanceId()];
    const { quotaId } = this.queried();
    if (!eventId || !performanceId) return;
    this.appStore.dispatch(
      quotaId
        ? QuotaActions.checkEligibility({ quotaId, eventId, performanceId, fetchQuotas: true })
        : QuotaActions.resetSelectedQuota({ performanceId }),
    );
  }
}
