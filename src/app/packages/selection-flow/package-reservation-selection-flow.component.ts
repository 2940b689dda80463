import type { OnInit } from '@angular/core';
import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Platform } from '@ionic/angular/platform';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { concat, filter, firstValueFrom, map, of, switchMap, tap, timer } from 'rxjs';
import { EventProvider } from '@app/catalogue/event.provider';
import { injectNotice } from '@app/core/overlays/inject-notice';
import { injectText } from '@app/core/overlays/inject-text';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { EventItem, PackageId, PackageItemId, QueryItem } from '@app/core/records';
import { defaultEventListFilter } from '@app/core/records';
import { focusHeading } from '@app/core/routing/keep-focus';
import { DOUBLE_TAP_MS } from '@app/core/streams';
import { CheckoutFooterComponent } from '@app/seatplan/checkout-footer/checkout-footer.component';
import { SeatplanPackageComponent } from '@app/seatplan/seatplan-package/seatplan-package.component';
import { TicketContainerComponent } from '@app/seatplan/ticket-container/ticket-container.component';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { injectSelect } from '@app/store/inject-select';
import { showToast } from '@app/store/overlays/toast.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { PricesActions } from '@app/store/prices/prices.actions';
import { BestSeatPackageComponent } from '../best-seat-package/best-seat-package.component';
import { filterEvents, hasSeveralDates } from '../events-on-offer';
import { PackageReservationProvider } from '../package-reservation.provider';
import { PackageProvider } from '../package.provider';
import { personCount } from '../person-count';
import { PackageSelectDateComponent } from '../select-date/package-select-date.component';
import { PackageSelectEventsComponent } from '../select-events/package-select-events.component';
import { injectChooseEvening } from './choose-evening';
import type { FlowPage, FlowStep } from './flow-step';
import { stepBack, stepForward } from './flow-step';
import { isReserved } from './is-reserved';
import { matchingEvents, mustBeOnOneDay } from './same-day';

/** What the modal begins with. */
export interface FlowOptions {
  /** The place's number in the package, counted from 1. */
  index: number;
  packageId: PackageId;
  packageItemId: PackageItemId;
  page?: FlowPage;
  /** What fills the place so far, for a page that changes its date or its seats. */
  eventItem?: EventItem;
}

/** Higher than that of the page below. */
const BACK_BUTTON_PRIORITY = 10;

const TITLES: Record<FlowPage, string> = {
  'select-events': 'package.select-events.title',
  'select-date': 'package.select-performances.title',
  'select-seats': 'package.select-slots.action-sheet.seats',
  'best-seat': 'package.select-slots.action-sheet.category',
};

/**
 * The modal in which a place of the package is filled: with an event, one of its dates, and seats. The back end learns of
 * the date at once, and of the seats when the customer confirms them.
 */
@Component({
  selector: 'qz-page-package-reservation-selection-flow',
  imports: [
    BackButtonComponent,
    BestSeatPackageComponent,
    CheckoutFooterComponent,
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    PackageSelectDateComponent,
    PackageSelectEventsComponent,
    SeatplanPackageComponent,
    TicketContainerComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './package-reservation-selection-flow.component.html',
  styleUrl: './package-reservation-selection-flow.component.css',
  host: { '[class.settling]': 'isSettling()' },
})
export class PackageReservationSelectionFlowComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly text = injectText();
  private readonly notice = injectNotice();
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly packageProvider = inject(PackageProvider);
  private readonly reservationProvider = inject(PackageReservationProvider);
  private readonly chooseEvening = injectChooseEvening();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly index = input.required<number>();
  readonly packageId = input.required<PackageId>();
  readonly packageItemId = input.required<PackageItemId>();
  readonly page = input<FlowPage>();
  readonly eventItem = input<EventItem>();

  protected readonly package = this.select(() => PackageSelectors.selectPackage(this.packageId()));
  protected readonly reservation = this.select(() =>
    PackageReservationSelectors.selectPackageReservation(this.packageId()),
  );
  protected readonly isReserving = this.store.selectSignal(PackageReservationSelectors.isFetching);
  private readonly seats = this.select(() =>
    PackageReservationSelectors.selectSeatReservations(this.packageId(), this.packageItemId()),
  );
  protected readonly people = computed(() => personCount(this.reservation()));
  /** The seats may have been reserved although the answer got lost. */
  private isUnsure = false;

  protected readonly step = linkedSignal((): FlowStep => ({
    page: this.page() ?? 'select-events',
    eventItem: this.eventItem(),
  }));
  /** A page that has just appeared lies where the tap was, and the second one of a double tap would choose something. */
  protected readonly isSettling = toSignal(
    toObservable(this.step).pipe(
      switchMap(() => concat(of(true), timer(DOUBLE_TAP_MS).pipe(map(() => false)))),
    ),
    { initialValue: true },
  );
  protected readonly title = computed(() => TITLES[this.step().page]);
  /** The date whose seats are being chosen. */
  protected readonly evening = computed(() => {
    const { page, eventItem } = this.step();
    const performanceId = eventItem?.selectedPerformance?.id;
    return performanceId && (page === 'select-seats' || page === 'best-seat')
      ? { eventItem, eventId: eventItem.id, performanceId }
      : undefined;
  });

  /** What can fill the place, with an entry for each date. */
  protected readonly events = signal<EventItem[]>([]);
  /** The dates of a chosen event that isn't listed with all of them. */
  private readonly moreDates = signal<EventItem[]>([]);
  protected readonly dates = computed(() => (this.moreDates().length ? this.moreDates() : this.events()));
  protected readonly hasFailed = signal(false);
  protected readonly matchingEvents = computed(() => {
    const [pkg, reservation] = [this.package(), this.reservation()];
    return pkg && reservation && mustBeOnOneDay(pkg) ? matchingEvents(reservation, this.dates()) : [];
  });

  protected readonly fetchEvents = rxMethod<void>(
    switchMap(() => {
      this.hasFailed.set(false);
      // For another date, only those of the same event are of interest.
      const eventId = this.page() === 'select-date' ? this.eventItem()?.id : undefined;
      return this.packageProvider.fetchEventsForPackageItem$(this.packageItemId(), eventId).pipe(
        tap((events) => {
          this.hasFailed.set(!events);
          if (events) this.events.set(events);
        }),
      );
    }),
  );

  protected readonly selectFilter = rxMethod<QueryItem>(
    switchMap(({ queryData, queryUri }) => {
      const regions = queryData?.region ? [queryData.region] : [];
      const eventFilter = { ...defaultEventListFilter(), regions };
      const step = this.step();
      return this.packageProvider
        .fetchEventsForQueryItem$(this.packageItemId(), { eventFilter, queryData, queryUri })
        .pipe(
          // The user may have found an event by the search meanwhile, and gone on with it.
          filter(() => this.step() === step),
          map((events) => (events && queryData?.allPerformances ? asSingleDates(events) : events)),
          tap((events) => this.showFiltered(events)),
        );
    }),
  );

  /** A search lists an event once, however many dates it has. Without an answer, that one can be chosen all the same. */
  private readonly fetchDates = rxMethod<EventItem>(
    switchMap((event) => {
      const step = this.step();
      return this.whileLoading(
        this.packageProvider.fetchEventsForPackageItem$(this.packageItemId(), event.id),
      ).pipe(
        filter(() => this.step() === step),
        tap((dates) => {
          this.moreDates.set(dates?.length ? dates : [event]);
          const hasOnlyThis =
            dates?.length === 1 && dates[0].selectedPerformance?.id === event.selectedPerformance?.id;
          if (hasOnlyThis) void this.selectDate(event);
          else this.goForward('select-date', event);
        }),
      );
    }),
  );

  constructor() {
    // Each step removes the button that has led to it. The focus then falls to the document, or to the modal that is just
    // opening, unless an alert has taken it.
    effect(() => {
      const page = this.element.nativeElement;
      if (!this.isSettling() && document.activeElement?.contains(page)) focusHeading(page);
    });
    const eventProvider = inject(EventProvider);
    const backButton = inject(Platform).backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () =>
      this.goBack(),
    );
    inject(DestroyRef).onDestroy(() => {
      backButton.unsubscribe();
      eventProvider.clearOther();
      this.reservationProvider.resetSeatReservations(this.packageId(), this.packageItemId());
      if (this.isUnsure) this.reservationProvider.fetchReservation(this.packageId());
    });
  }

  ngOnInit(): void {
    const { page } = this.step();
    const hasEvents = this.package()?.packageItems.find(({ id }) => id === this.packageItemId())?.events;
    if (page === 'select-date' || (page === 'select-events' && hasEvents?.length)) this.fetchEvents();
    // Since the seats were chosen, categories may have sold out.
    const [packageId, performanceId] = [this.packageId(), this.step().eventItem?.selectedPerformance?.id];
    if (performanceId) this.store.dispatch(PricesActions.clear({ performanceId, packageId }));
  }

  protected goBack(): void {
    if (this.loadingProvider.isUp) return;
    const from = this.step();
    const events = [...this.events(), ...this.moreDates()];
    const hasNewEvents = filterEvents(this.reservation(), events).some((event) => !event.alreadyChosen);
    const step = stepBack(from, hasNewEvents);
    if (!step) return this.dismiss();
    // From the events of a filter to the filters.
    if (from.page === 'select-events') this.events.set([]);
    this.step.set(step);
  }

  protected selectEvent(event: EventItem): void {
    this.moreDates.set([]);
    const hasMoreDates = event.morePerformancesAvailable || event.morePerformancesAvailableRemapped;
    if (hasSeveralDates(this.events(), event)) this.goForward('select-date', event);
    else if (hasMoreDates) this.fetchDates(event);
    else void this.selectDate(event);
  }

  protected async selectDate(eventItem: EventItem): Promise<void> {
    const pkg = this.package();
    if (!pkg) return;
    const next = await this.chooseEvening(eventItem, { pkg, packageItemId: this.packageItemId() });
    if (next === 'close') this.dismiss();
    else if (next === 'confirm') await this.confirmSeatsForPackage();
    else if (next) this.goForward(next, eventItem);
  }

  /** The modal stays, with the seats, until the back end has them. */
  protected async confirmSeatsForPackage(): Promise<void> {
    if (this.isReserving()) return;
    const [seats, number] = [this.seats().toArray(), this.people()];
    if (seats.length < number) {
      const subHeader = this.text('seatplan.toast.package.toolittle', { number });
      return this.notice({ subHeader });
    }
    const [packageId, packageItemId] = [this.packageId(), this.packageItemId()];
    const item = this.reservation()?.selectedItems?.find(
      ({ packageItem }) => packageItem.id === packageItemId,
    );
    const isDone =
      (item && isReserved(item, seats)) ||
      (await firstValueFrom(
        this.reservationProvider.updateSeatsOnPackageItem$(packageId, packageItemId, seats),
      ));
    this.isUnsure = !isDone;
    if (isDone) this.dismiss();
  }

  /** Closes this modal, whatever else lies over it. */
  protected dismiss(): void {
    void this.element.nativeElement.closest('ion-modal')?.dismiss();
  }

  private goForward(page: FlowPage, eventItem?: EventItem): void {
    this.step.update((from) => stepForward(from, page, eventItem));
  }

  private showFiltered(events: EventItem[] | null): void {
    if (events?.length) {
      this.events.set(events);
      this.goForward('select-events');
    } else {
      this.store.dispatch(showToast(events ? 'package.select-events.no-events' : 'loading.failed'));
    }
  }
}

/** Whoever chooses an event of which a filter lists a single date wants that one, and not to be asked for another. */
function asSingleDates(events: EventItem[]): EventItem[] {
  return events.map((event) =>
    hasSeveralDates(events, event) ? event : { ...event, morePerformancesAvailable: false },
  );
}
