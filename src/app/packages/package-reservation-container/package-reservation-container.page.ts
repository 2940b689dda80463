import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { help, personAdd } from 'ionicons/icons';
import { exhaustMap, filter, forkJoin, of, switchMap, tap } from 'rxjs';
import { FaqComponent } from '@app/account/faq/faq.component';
import { isAhead } from '@app/catalogue/booking-rules';
import { injectAskForOtherUser } from '@app/checkout/obtain-other-user/ask-for-other-user';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import type { Package, PriceGroupId } from '@app/core/records';
import { PackageItemStatus } from '@app/core/records';
import { injectLeaveOnce } from '@app/core/routing/leave-pages';
import { PaymentDefaultPage } from '@app/payment/payment-default/payment-default.page';
import { PaymentService } from '@app/payment/payment.service';
import { hasLostTickets } from '@app/payment/steps-after-progress';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { STEP_BY_STEP } from '@app/shared/media/swiper/step-by-step';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { ProgressIndicatorComponent } from '@app/shared/progress/progress-indicator.component';
import { ProgressProvider } from '@app/shared/progress/progress.provider';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { injectHasRoom } from '../inject-has-room';
import { PackageReservationProvider } from '../package-reservation.provider';
import { PackageProvider } from '../package.provider';
import { personCount } from '../person-count';
import { PackageSelectPeopleComponent } from '../select-people/package-select-people.component';
import { PackageSelectSlotsComponent } from '../select-slots/package-select-slots.component';
import { hasEvenings } from '../select-slots/slot';
import { BookingStep, wayTo } from './booking-steps';
import { injectPreparePayment } from './prepare-payment';

/** Lower than that of the modal in which a place is filled. */
const BACK_BUTTON_PRIORITY = 5;

const BUBBLES = ['persons', 'events', 'payment'].map((name, index) => ({
  index,
  translateKey: `package.progress.${name}`,
}));

/** Books a package in three steps: the people, their evenings, the payment. The back end keeps what is chosen. */
@Component({
  selector: 'qz-package-reservation-container',
  imports: [
    BackButtonComponent,
    ContentStateComponent,
    FooterComponent,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    NgTemplateOutlet,
    PackageSelectPeopleComponent,
    PackageSelectSlotsComponent,
    PaymentDefaultPage,
    ProgressIndicatorComponent,
    SwiperComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './package-reservation-container.page.html',
  styleUrl: './package-reservation-container.page.css',
})
export class PackageReservationContainerPage implements ViewWillEnter, ViewDidEnter {
  private readonly store = inject(Store);
  private readonly navController = inject(NavController);
  private readonly leaveOnce = injectLeaveOnce();
  private readonly askForOtherUser = injectAskForOtherUser();
  private readonly hasRoom = injectHasRoom();
  private readonly preparePayment = injectPreparePayment();
  private readonly progressProvider = inject(ProgressProvider);
  private readonly packageProvider = inject(PackageProvider);
  private readonly reservationProvider = inject(PackageReservationProvider);
  private readonly paymentService = inject(PaymentService);

  protected readonly packageId = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  private readonly priceRuleGroupId = chosenOnTheWay();

  protected readonly package = this.store.selectSignal(PackageSelectors.selectPackage(this.packageId));
  protected readonly reservation = this.store.selectSignal(
    PackageReservationSelectors.selectPackageReservation(this.packageId),
  );
  private readonly isReserving = this.store.selectSignal(PackageReservationSelectors.isFetching);
  private readonly isCheckingOut = this.store.selectSignal(PaymentSelectors.isFetching);
  /** The way to the payment, while it is being checked. Going back ends it. */
  private readonly wayToPayment = signal<Promise<unknown> | undefined>(undefined);
  protected readonly isMovingOn = computed(() => !!this.wayToPayment());
  protected readonly isFetching = computed(() => this.isReserving() || this.isCheckingOut());
  private readonly isLoading = signal(true);
  /** A package that comes from a list lacks the evenings to choose from. */
  private readonly hasLoaded = signal(false);
  /** Why there is nothing to book yet. */
  protected readonly lack = computed((): ContentState | undefined => {
    const pkg = this.package();
    const isWhole = this.hasLoaded() || pkg?.packageItems.every(hasEvenings);
    if (pkg?.packageItems.length && isWhole && this.reservation()) return undefined;
    if (this.isLoading()) return 'loading';
    return pkg && !isOnSale(pkg) ? 'empty' : 'failed';
  });

  protected readonly BookingStep = BookingStep;
  protected readonly activeIndex = signal<BookingStep>(BookingStep.People);
  protected readonly swiperOptions = STEP_BY_STEP;
  private readonly swiper = viewChild(SwiperComponent);
  private readonly content = viewChild.required<IonContent>(IonContent);
  /** The payment page is created when it is first needed, and then kept as the customer leaves it. */
  protected readonly hasReachedPayment = signal(false);
  protected readonly payment = viewChild(PaymentDefaultPage);

  private hasEntered = false;
  private isNamingSomebody = false;

  /** The price category that somebody has come with is set as soon as there is a reservation. */
  protected readonly load = rxMethod<void>(
    exhaustMap(() => {
      this.isLoading.set(true);
      const reservation$ = this.reservationProvider
        .fetchReservation$(this.packageId)
        .pipe(
          switchMap((reservation) =>
            reservation && this.priceRuleGroupId !== undefined
              ? this.reservationProvider.updatePriceRuleGroup$(this.packageId, this.priceRuleGroupId)
              : of(reservation),
          ),
        );
      return forkJoin([this.packageProvider.fetchPackage$(this.packageId, true, true), reservation$]).pipe(
        tap(([pkg]) => {
          this.isLoading.set(false);
          if (pkg) this.hasLoaded.set(true);
        }),
      );
    }),
  );

  constructor() {
    addIcons({ help, personAdd });
    this.load();
    holdBackButton(BACK_BUTTON_PRIORITY, () => this.goBack());

    inject(Actions)
      .pipe(
        ofType(PaymentActions.handleOrderProgressResponse),
        filter(
          (order) => hasLostTickets(order) && order.paymentInfo.reservation.packageId === this.packageId,
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.showStep(BookingStep.Events));
  }

  ionViewWillEnter(): void {
    // There is one indicator, which the booking of another package may have had meanwhile.
    this.progressProvider.init(BUBBLES, this.activeIndex());
    // The first time it is on its way already.
    if (this.hasEntered) this.fetchReservation();
    if (this.activeIndex() === BookingStep.Payment) this.payment()?.takeBackCart();
    this.hasEntered = true;
  }

  /** Swiper stops when Ionic takes the page out of the document. */
  ionViewDidEnter(): void {
    this.swiper()?.init();
    this.swiper()?.slideTo(this.activeIndex());
  }

  protected continue(): void {
    void this.navigateToIndex(this.activeIndex() + 1);
  }

  protected async navigateToIndex(target: number): Promise<void> {
    const way = wayTo(target, this.activeIndex());
    if (!way || this.isSliding || this.isMovingOn() || this.isFetching()) return;
    if (way.check === 'people' && !this.checkPeople()) return;
    if (way.check === 'events') await this.checkOut();
    else this.showStep(way.step);
  }

  protected goBack(): void {
    if (this.isSliding) return;
    this.wayToPayment.set(undefined);
    const step = this.activeIndex();
    if (step === BookingStep.People) {
      void this.leaveOnce(() => this.leave());
    } else {
      this.showStep((step - 1) as BookingStep);
    }
  }

  protected openFaq(file: string): void {
    const options = { component: FaqComponent, componentProps: { file } };
    this.store.dispatch(ModalActions.create({ options }));
  }

  protected async addUser(): Promise<void> {
    const [pkg, reservation] = [this.package(), this.reservation()];
    if (!pkg || !reservation || this.isNamingSomebody) return;
    // The number also counts people whom nobody has named yet.
    if (!this.hasRoom(pkg, reservation.ticketAssignedPersons?.length ?? 0)) return;
    this.isNamingSomebody = true;
    const person = await this.askForOtherUser({ canAddCurrentUser: false }).catch(() =>
      this.sayUnavailable(),
    );
    this.isNamingSomebody = false;
    if (person?.email) this.reservationProvider.addUser(this.packageId, person.email);
  }

  /** The second tap of two would skip a step. */
  private get isSliding(): boolean {
    return !!this.swiper()?.swiper?.animating;
  }

  private checkPeople(): boolean {
    const reservation = this.reservation();
    const isNamed = this.package()?.namedTicketAssignments;
    if (isNamed ? reservation?.ticketAssignedPersons?.length : personCount(reservation)) return true;
    this.store.dispatch(showToast('package.select-people.toast.atleastone', { duration: 5000 }));
    return false;
  }

  private async checkOut(): Promise<void> {
    const pkg = this.package();
    if (!pkg) return;
    const way = this.preparePayment(pkg).catch(() => this.sayUnavailable());
    this.wayToPayment.set(way);
    const next = await way;
    if (this.wayToPayment() !== way) return;
    this.wayToPayment.set(undefined);
    if (next === 'payment') this.hasReachedPayment.set(true);
    if (next) this.showStep(next === 'payment' ? BookingStep.Payment : BookingStep.People);
  }

  private showStep(step: BookingStep): void {
    if (this.activeIndex() === BookingStep.Payment) void this.leavePayment();
    this.activeIndex.set(step);
    this.swiper()?.slideTo(step);
    this.progressProvider.update(step);
    void this.content().scrollToTop();
  }

  /** After an order the payment page ends, as it does elsewhere. Only then are customers told how the order has ended. */
  private async leavePayment(): Promise<void> {
    // The seats may be gone or sold.
    this.fetchReservation();
    if (await this.paymentService.getOrderReminder()) this.hasReachedPayment.set(false);
  }

  private fetchReservation(): void {
    this.reservationProvider.fetchReservation(this.packageId);
  }

  /** Leads to the page before. After a link there is none, and the package's own page opens. */
  private async leave(): Promise<void> {
    if (await this.navController.pop()) return;
    await this.navController.navigateBack(['package', this.packageId]);
  }

  /** Says that the code of a dialog can't be downloaded. The next tap tries again. */
  private sayUnavailable(): undefined {
    this.store.dispatch(showToast('loading.failed'));
  }
}

const isOnSale = ({ status, presalesStart }: Package): boolean =>
  status !== PackageItemStatus.UNAVAILABLE && !isAhead(presalesStart);

/**
 * The price category that was chosen on the page before. The browser keeps that choice with the address, and brings it
 * back when the page is loaded again, when the customer may have changed it.
 */
function chosenOnTheWay(): PriceGroupId | undefined {
  const navigation = inject(Router).currentNavigation();
  const isNew = navigation?.trigger === 'imperative' && navigation.previousNavigation;
  return isNew ? (navigation.extras.state?.['priceRuleGroupId'] as PriceGroupId | undefined) : undefined;
}
