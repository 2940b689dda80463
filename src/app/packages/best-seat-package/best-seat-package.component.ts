import type { OnInit } from '@angular/core';
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { EventId, PackageId, PackageItemId, PackageReservation, PerformanceId } from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { BestSeatPriceItemComponent } from '@app/seatplan/best-seat-price-item/best-seat-price-item.component';
import type { BestSeatTicket } from '@app/seatplan/best-seat-ticket';
import { injectRefuseTicket } from '@app/seatplan/inject-refuse-ticket';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { CartActions } from '@app/store/cart/cart.actions';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { injectSelect } from '@app/store/inject-select';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { injectPackagePrices } from '../inject-package-prices';

/** Where the seats of an evening in a package are chosen by their price, without a plan. */
@Component({
  selector: 'qz-best-seat-package',
  imports: [BestSeatPriceItemComponent, ContentStateComponent, TitleComponent, TranslatePipe],
  template: `
    <qz-title>
      <h1>{{ 'package.best-seat.title' | translate }}</h1>
      <p>{{ 'package.best-seat.subtitle' | translate }}</p>
    </qz-title>
    @if (lack(); as state) {
      <qz-content-state [state]="state" (retry)="start()" />
    } @else if (priceGroup(); as group) {
      @for (ticketPrice of group.ticketPrices; track ticketPrice.ticketPriceId) {
        <section>
          <h2>{{ ticketPrice.ticketCategory }}</h2>
          <qz-best-seat-price-item
            [ticketPrice]="ticketPrice"
            [priceGroups]="priceGroups()"
            [priceGroup]="group"
            (qzAddTicket)="addToCart($event)"
          />
        </section>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      padding-top: 12px;
      /* The last price can be scrolled above the chosen tickets. */
      padding-bottom: 150px;
    }

    section {
      margin-inline: var(--qz-platform-spacing);
      padding-block: 16px 12px;
      border-bottom: 1px solid var(--ion-border-color);
    }

    h2 {
      margin: 0;
      font-size: 1.125rem;
    }
  `,
})
export class BestSeatPackageComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly fetchPrices = injectPackagePrices();
  private readonly refuseTicket = injectRefuseTicket();
  private readonly fetchEvent = injectFetchEvent();

  readonly packageId = input.required<PackageId>();
  readonly packageItemId = input.required<PackageItemId>();
  readonly packageReservation = input<PackageReservation | null>();
  readonly performanceId = input.required<PerformanceId>();
  readonly eventId = input.required<EventId>();
  readonly maxTicketsInCart = input.required<number>();

  protected readonly priceGroups = this.select(() =>
    PricesSelectors.selectListPriceGroupsForPerformance(
      this.performanceId(),
      undefined,
      NO_QUOTA,
      this.packageId(),
    ),
  );
  protected readonly priceGroup = computed(() =>
    this.priceGroups().find(({ defaultPriceGroup }) => defaultPriceGroup),
  );
  private readonly pricesFetching = this.select(() =>
    PricesSelectors.isFetching(this.performanceId(), NO_QUOTA, this.packageId()),
  );
  private readonly pricesLoaded = this.select(() =>
    PricesSelectors.isLoaded(this.performanceId(), NO_QUOTA, this.packageId()),
  );
  private readonly eventItem = this.select(() => EventItemsSelectors.selectEventItem(this.eventId()));
  private readonly performanceLoaded = this.select(() =>
    PerformanceSelectors.isLoaded(this.eventId(), this.performanceId()),
  );
  private readonly eventFetching = this.store.selectSignal(EventItemsSelectors.selectFetching);
  protected readonly lack = computed((): ContentState | undefined => {
    if (this.pricesLoaded() && this.performanceLoaded()) return undefined;
    return this.pricesFetching() || this.eventFetching() ? 'loading' : 'failed';
  });
  private readonly seats = this.select(() =>
    PackageReservationSelectors.selectSeatReservations(this.packageId(), this.packageItemId()),
  );

  /** Numbers the places that the box office is going to choose. None is used twice. */
  private sequentialSeatId = 0;

  constructor() {
    const shown = effect(() => {
      const [eventItem, performanceId] = [this.eventItem(), this.performanceId()];
      if (!eventItem || !this.performanceLoaded()) return;
      untracked(() => this.store.dispatch(PricesActions.show({ eventItem, performanceId })));
      shown.destroy();
    });
  }

  ngOnInit(): void {
    void this.start();
  }

  protected addToCart(ticket: BestSeatTicket): void {
    const most = this.maxTicketsInCart();
    if (this.seats().size < most) this.addTicket(ticket);
    else this.store.dispatch(this.refuseTicket(most));
  }

  /** The tickets that the place has already are there to be changed. They take their prices from the store. */
  protected async start(): Promise<void> {
    const [packageId, packageItemId] = [this.packageId(), this.packageItemId()];
    const performanceId = this.performanceId();
    this.fetchEvent({ eventId: this.eventId(), performanceId });
    if (!this.pricesLoaded() && !(await this.fetchPrices({ performanceId, packageId }))) return;
    this.store.dispatch(PackageReservationActions.clear({ packageId, packageItemId }));
    const item = this.packageReservation()?.selectedItems?.find(
      ({ packageItem }) => packageItem.id === packageItemId,
    );
    for (const { seat } of item?.seatsWithPrices ?? []) {
      const priceGroupId = seat.priceGroupId ?? this.priceGroup()?.id;
      if (priceGroupId === undefined) continue;
      this.addTicket({ ticketCategoryId: seat.ticketCategoryId, priceGroupId });
    }
  }

  private addTicket({ ticketCategoryId, priceGroupId }: BestSeatTicket): void {
    this.store.dispatch(
      CartActions.addFromBestseat({
        sequentialSeatId: String(this.sequentialSeatId++),
        ticketCategoryId,
        priceGroupId,
        performanceId: this.performanceId(),
        quotaId: NO_QUOTA,
        packageId: this.packageId(),
        packageItemId: this.packageItemId(),
      }),
    );
  }
}
