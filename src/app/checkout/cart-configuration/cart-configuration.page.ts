/*
 * Leads from the reservation to the payment. On each entry the page reads from the navigation
 * state whether the payment opened it, resets its flags and requests what it needs; what it shows
 * is then derived from store selectors. User changes go out as actions and return through the same
 * selectors. Two listeners on the action stream fetch the reservation again when it was reset or a
 * change was refused. Going on first validates all tickets, then asks whether they are bookable
 * and passes the payment's route along.
 */
import { CurrencyPipe, Location } from '@angular/common';
import { Component, computed, effect, ElementRef, inject, model, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { AlertService } from '@app/core/overlays/alert.service';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { PerformanceReservation, RouteExtras, SeatId, Subscription, User } from '@app/core/records';
import { createUuid, losesSingleTickets } from '@app/core/records';
import { injectIsShown } from '@app/core/routing/is-shown';
import { isRefused } from '@app/seatplan/reservation-follow-ups';
import { ReservationProvider } from '@app/seatplan/reservation.provider';
import { SeatplanProvider } from '@app/seatplan/seatplan.provider';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { FilterGapSeatsPipe } from '@app/shared/pipes/filter-gap-seats.pipe';
import { OrderSeatReservationsPipe } from '@app/shared/pipes/order-seat-reservations.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CartActions } from '@app/store/cart/cart.actions';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PurchaseChoicesService } from '@app/store/payment/purchase-choices.service';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { ticketAmountOf, totalOf } from '@app/store/performance-reservation/total-of';
import { PermissionsActions } from '@app/store/permission/permissions.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import type { TicketPrices } from '../cart-config-element/cart-config-element.component';
import { CartConfigElementComponent } from '../cart-config-element/cart-config-element.component';
import { SpecialCodeComponent } from '../special-code/special-code.component';
import { CartOverviewComponent } from './cart-overview.component';
import { injectCartRoute } from './cart-route';
import { injectLeaveCart } from './leave-cart';
import { injectPriceChooser } from './price-chooser';
import { TicketHoldersService } from './ticket-holders.service';

/** How the payment's page opens this one. */
interface FromPayment {
  /**
   * Missing counts as false, as when the page is opened from elsewhere.
   */
  fromPayment?: boolean;
  /** How the way back to the payment's page is animated. */
  animationDirection?: RouteExtras['animationDirection'];
}

/**
 * The tickets that are reserved, before they are paid: whom they are for, at what price, and what they still lack. Shows
 * what the back end holds; each change is sent there and comes back as a new reservation.
 */
@Component({
  selector: 'qz-page-cart-configuration',
  imports: [
    BackButtonComponent,
    CartConfigElementComponent,
    CartOverviewComponent,
    ContentStateComponent,
    CurrencyPipe,
    DynamicHeaderDirective,
    FooterComponent,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    SpecialCodeComponent,
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './cart-configuration.page.html',
  styleUrls: ['../../shared/sticky-segments.css', './cart-configuration.page.css'],
  providers: [TicketHoldersService],
})
export class CartConfigurationPage implements ViewWillEnter, ViewDidEnter {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly location = inject(Location);
  private readonly alerts = inject(AlertService);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly reservationProvider = inject(ReservationProvider);
  private readonly seatplanProvider = inject(SeatplanProvider);
  private readonly fetchEvent = injectFetchEvent();
  /**
   * Ionic can keep a page alive below another one, so the listeners in the constructor ask this
   * before they fetch.
   */
  private readonly isShown = injectIsShown();
  private readonly leaveCart = injectLeaveCart();
  private readonly choosePrice = injectPriceChooser();
  private readonly choices = inject(PurchaseChoicesService);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  /**
   * Provided by this component, so each page instance has its own.
   */
  protected readonly holders = inject(TicketHoldersService);
  /**
   * Held as a field because a template can't call an imported function directly.
   */
  protected readonly totalOf = totalOf;
  protected readonly hideCredits = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.hideCreditRedemption;

  private readonly route = injectCartRoute();
  /**
   * Read once from the route. The selectors below are built with it a single time, so an instance
   * stays with one performance.
   */
  protected readonly performanceId = this.route.performanceId;
  readonly segmentModel = model<'tickets' | 'credits'>('tickets');

  protected readonly state = this.store.selectSignal(
    PerformanceReservationSelectors.selectReservationByPerformanceId(this.performanceId),
  );
  protected readonly selected = computed(() => this.state()?.selected);
  protected readonly promotions = this.store.selectSignal(
    PromotionSelectors.selectPromotionsForPerformance(this.performanceId, this.route.quotaId),
  );
  protected readonly selectedCredits = this.store.selectSignal(CreditsSelectors.selectSelectedCredits);
  protected readonly customer = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly isReservationFetching = this.store.selectSignal(
    PerformanceReservationSelectors.isFetching,
  );
  private readonly isPaymentFetching = this.store.selectSignal(PaymentSelectors.isFetching);
  /**
   * Covers the payment too, because `isBookable` is under way while the user is still on this
   * page.
   */
  protected readonly isFetching = computed(() => this.isReservationFetching() || this.isPaymentFetching());
  private readonly error = this.store.selectSignal(PerformanceReservationSelectors.selectError);
  /** The last call has failed, so the back end may hold other tickets than the page shows. */
  protected readonly isOutdated = computed(() => !!this.error() && !this.isReservationFetching());

  /** The latest seat comes first, but after those that have a holder. */
  protected readonly tickets = computed(() => {
    // `reverse` on an immutable List gives a new list and leaves the store's own as it is. Seats
    // reserved as a, b, c are handed on as c, b, a.
    const seats = this.selected()?.seatReservations.reverse();
    // The pipes are used as plain classes here. Gap seats are dropped first, so they never show up
    // as tickets.
    return [...new OrderSeatReservationsPipe().transform(new FilterGapSeatsPipe().transform(seats))];
  });
  protected readonly canRemove = computed(() => losesSingleTickets(this.selected()));

  /**
   * Needs its value at creation, because the constructor picks the back button's priority by it.
   * `location` has to be declared above for this to work. Each entry sets it again.
   */
  protected readonly fromPayment = signal(!!this.readOrigin().fromPayment);
  private wayBackToPayment?: FromPayment['animationDirection'];
  /** From the first attempt to go on, what is missing is told at each ticket. */
  private readonly enableValidation = signal(false);
  /**
   * The bare read of `promotions` makes them a dependency. They aren't handed to `validate`, but
   * the errors are worked out again once they arrive.
   */
  protected readonly errors = computed(() => {
    // Says whose holders are checked.
    this.promotions();
    // While validation is off, undefined is passed in place of the reservation, so the tickets
    // show no errors.
    return this.reservationProvider.validate(
      this.enableValidation() ? this.state() : undefined,
      this.performanceId,
    );
  });
  /**
   * Keeps a second press of the back button from leaving twice.
   */
  private isLeaving = false;

  constructor() {
    // Above the payment's own, which is still there when that page has opened this one.
    holdBackButton(this.fromPayment() ? 5 : 3, () => void this.goBack());
    // Waits until both the reservation and at least one promotion are there, reports the view and
    // ends itself. Later changes of either therefore don't count again.
    const tracking = effect(() => {
      // Both signals are read before the check. If the promotions were read only after a
      // reservation was found, the effect would not yet depend on them.
      const [reservationState, promotions] = [this.state(), this.promotions()];
      if (!reservationState || !promotions.length) return;
      // Comes before the dispatch, so that nothing the action changes can run the effect again.
      tracking.destroy();
      const fromPayment = untracked(this.fromPayment);
      this.store.dispatch(
        PerformanceReservationActions.openCartConfig({ fromPayment, reservationState, promotions }),
      );
    });
    // Ionic may close a seat plan after this page has opened, and the plan takes the reservation along.
    inject(Actions)
      .pipe(
        ofType(PerformanceReservationActions.reset),
        filter(({ performanceId }) => performanceId === this.performanceId && this.isShown()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.fetchReservation());
    // After a change that can't be booked, the back end holds what it held before. An attempt with other prices comes first.
    inject(Actions)
      .pipe(
        ofType(PerformanceReservationActions.reserveSuccess),
        filter(
          ({ performanceId, performanceReservation: { selected } }) =>
            performanceId === this.performanceId && !!selected && !isAccepted(selected) && this.isShown(),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.fetchReservation());
  }

  /**
   * Runs on each entry, also when the user returns to an instance that was kept, while the
   * constructor runs once. What must start afresh with each visit is therefore reset here.
   */
  ionViewWillEnter(): void {
    const { fromPayment = false, animationDirection } = this.readOrigin();
    this.fromPayment.set(fromPayment);
    // A direction without `fromPayment` is dropped, as there is no payment page to go back to.
    this.wayBackToPayment = fromPayment ? animationDirection : undefined;
    // Still true if the last visit ended by going back; without the reset the back button would
    // stay dead.
    this.isLeaving = false;
    // A returning user sees no errors until the next attempt to go on.
    this.enableValidation.set(false);
    this.fetch();
    void this.loadingProvider.dismiss();
  }

  /** Selects the credits that were chosen for this cart, as another purchase or a closed payment page clears them. */
  ionViewDidEnter(): void {
    const purpose = this.performanceId;
    // As long as the amount isn't known, Infinity is passed, so the missing amount sets no limit.
    // An amount of 0 is kept, since `??` replaces only null and undefined.
    const selected = this.choices.selectedCredits(purpose, ticketAmountOf(this.selected()) ?? Infinity);
    this.store.dispatch(CreditsActions.selectFor({ purpose, selected }));
  }

  /**
   * Takes whatever value the segment reports; anything but 'credits' leads to the tickets.
   */
  protected selectSegment(segment: unknown): void {
    this.segmentModel.set(segment === 'credits' ? 'credits' : 'tickets');
  }

  protected fetchReservation(): void {
    const { performanceId, quotaId } = this.route;
    this.store.dispatch(PerformanceReservationActions.fetch({ performanceId, quotaId }));
  }

  /** Takes a cheaper offer for the same seats. */
  protected updateReservation(performanceReservation: PerformanceReservation): void {
    // The offer was made for the reservation on display, which a running call may be about to
    // replace.
    if (this.isFetching()) return;
    // The reservation carries its performance as a number and the action as a string, so 12
    // becomes '12'.
    this.store.dispatch(
      PerformanceReservationActions.reserve({
        performanceId: String(performanceReservation.performanceId),
        performanceReservation,
        checkForAlternatives: false,
        uuid: createUuid(),
        isBookable: false,
        navigation: { redirectUrl: null },
      }),
    );
  }

  protected async editSeatReservation(prices: TicketPrices): Promise<void> {
    const discounts = await this.choosePrice(prices);
    // Without an answer from the chooser nothing is sent, and the ticket keeps its price.
    if (!discounts) return;
    const { performanceId } = this;
    const { externalId: seatId } = prices.seatReservation;
    this.store.dispatch(
      CartActions.update({ performanceId, seatId, discounts, reserve: true, isBookable: false }),
    );
  }

  protected async removeTicket(seatId: SeatId): Promise<void> {
    // Asked before anything else, so a refusal leaves both the store and the page untouched.
    const isSure = await this.alerts.confirm({
      subHeader: 'cart-configuration.ticket.remove-confirmation',
      no: 'button.no',
      yes: 'button.yes',
    });
    if (!isSure) return;
    const { performanceId } = this;
    // A smaller party needs other seats, and without the plan nobody can choose them here.
    const needsPlan = this.selected()?.seatGapConfiguration && !this.seatplanProvider.getSeatById(seatId);
    // The ticket isn't removed on this path; the user is sent to the seats instead. If the plan
    // knows the seat, or there is no gap configuration, the removal goes out directly and reserves
    // the remaining tickets.
    if (needsPlan) await this.leaveCart.goToSeats();
    else this.store.dispatch(CartActions.remove({ performanceId, seatId, reserve: true, isBookable: false }));
  }

  protected signUpUser(person: { subscription: Subscription; user: User }): void {
    this.store.dispatch(SubscriptionActions.signUpUser(person));
  }

  /**
   * The order matters: a running call blocks, an outdated reservation is fetched first, and only
   * then are the tickets validated. The payment is asked for only without errors.
   */
  protected continueToPayment(): void {
    if (this.isFetching()) return;
    // Ends here even if the fetch succeeds; the user has to press again, now with the current
    // tickets in view.
    if (this.isOutdated()) return this.fetchReservation();
    // Has to be set before `errors` is read. The computed depends on it and gives the new result
    // in the very next line.
    this.enableValidation.set(true);
    const errors = this.errors();
    if (!errors.size) return this.askForPayment();
    // The errors are shown at the tickets, which the credits segment would hide.
    this.segmentModel.set('tickets');
    this.store.dispatch(PerformanceReservationActions.catchClientErrorCartConfig({ errors }));
    // Besides the entries for single seats, the map may hold one under 'toast' that sums them up.
    // It counts towards `errors.size` as well.
    const summary = errors.get('toast');
    if (summary) this.store.dispatch(showToast(summary.errorMessage));
  }

  /**
   * The lock takes over the answer of `leaveCart.goBack`: true keeps it closed until the next
   * entry, false lets the user try again. Unlike the other handlers, this one is not held up by a
   * running payment call.
   */
  protected async goBack(): Promise<void> {
    if (this.isReservationFetching() || this.isLeaving) return;
    this.isLeaving = true;
    this.isLeaving = await this.leaveCart.goBack();
  }

  private readOrigin(): FromPayment {
    // The state can be null, for instance if the page was loaded directly; the empty object then
    // reads as not coming from the payment.
    return this.location.getState() ?? {};
  }

  /**
   * The reservation, credits and permissions are requested on every entry, as they may have
   * changed meanwhile. Prices and the event are requested only if the store lacks them.
   */
  private fetch(): void {
    const { eventId, performanceId } = this.route;
    this.fetchReservation();
    this.store.dispatch(CreditsActions.fetch());
    this.store.dispatch(PermissionsActions.fetch());
    if (!this.read(PricesSelectors.isLoaded(performanceId))) {
      this.store.dispatch(PricesActions.fetch({ performanceId }));
    }
    if (!this.read(PerformanceSelectors.isLoaded(eventId, performanceId))) {
      this.fetchEvent({ eventId, performanceId });
    }
  }

  /** The payment's page may lie below this one, and is then what the user comes back to. */
  private askForPayment(): void {
    const { eventId, performanceId, quotaId } = this.route;
    // The route travels with the question, so the page itself doesn't navigate. Spreading false
    // adds nothing: opened from elsewhere, the options hold only the quota, while `{ fromPayment:
    // true, animationDirection: 'back' }` adds 'back'.
    this.store.dispatch(
      PaymentActions.isBookable({
        eventId,
        performanceId,
        navigation: {
          redirectUrl: ['payment', 'checkout', eventId, performanceId],
          navigationOptions: {
            queryParams: { quotaId },
            ...(this.fromPayment() && { animationDirection: this.wayBackToPayment }),
          },
        },
      }),
    );
  }
}

/**
 * All three must hold: no errors, no refusal of the whole, and none of a single seat. A missing or
 * empty error list counts as no errors, and a reservation without seats has none that is refused.
 * Being declared after the class is no problem, as it is called only once actions arrive.
 */
const isAccepted = (reservation: PerformanceReservation): boolean =>
  !reservation.errors?.length && !isRefused(reservation) && !reservation.seatReservations.some(isRefused);
