import type { OnDestroy, OnInit, Signal } from '@angular/core';
import { computed, Directive, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { EMPTY, switchMap } from 'rxjs';
import type {
  EventId,
  EventItem,
  PackageId,
  PackageItemId,
  PerformanceId,
  SeatplanLevel,
} from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { injectSelect } from '@app/store/inject-select';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import type { QueriedSeats } from './queried-id';
import { queriedSeats } from './queried-id';
import type { QuotaChoice } from './quota-choice';
import { stayingTrue } from './staying-true';

/** What every page with a drawn seat plan does: it loads the plan of the chosen quota, and closes it when it goes. */
@Directive()
export abstract class SeatplanPageBase implements OnInit, OnDestroy {
  protected readonly store = inject(Store);
  protected readonly select = injectSelect();
  protected readonly actions$ = inject(Actions);
  private readonly route = inject(ActivatedRoute).snapshot;

  readonly eventId: Signal<EventId> = signal(Number(this.route.paramMap.get('eventId')));
  readonly performanceId: Signal<PerformanceId> = signal(this.route.paramMap.get('performanceId') ?? '');
  readonly packageId: Signal<PackageId | undefined> = signal(undefined);
  readonly packageItemId: Signal<PackageItemId | undefined> = signal(undefined);
  readonly maxTicketsInCart: Signal<number | undefined> = signal(undefined);
  protected abstract readonly eventItem: Signal<EventItem | undefined>;

  protected queried = queriedSeats(this.route);

  protected readonly levels = this.store.selectSignal(SeatplanSelectors.selectLevels);
  protected readonly selectedLevel = this.store.selectSignal(SeatplanSelectors.selectLevel);
  private readonly svg = this.store.selectSignal(SeatplanSelectors.selectSVG);
  private readonly plannedId = this.store.selectSignal(SeatplanSelectors.selectPerformanceId);
  /** The house, or the tier of it that is on show. The store has room for one plan, which may be that of another page. */
  protected readonly drawing = computed(() => {
    if (this.plannedId() !== this.performanceId()) return undefined;
    return this.levels().isEmpty() ? this.svg() : this.selectedLevel()?.backgroundSVG;
  });
  protected readonly quotasFetching = this.select(() =>
    QuotaSelectors.selectQuotasFetching(this.performanceId()),
  );
  /** The seats of a package are in no quota. The one that was chosen for single tickets stays as it is. */
  protected readonly selectedQuotaId = computed(() =>
    this.packageId()
      ? NO_QUOTA
      : this.store.selectSignal(QuotaSelectors.selectSelectedQuotaId(this.performanceId()))(),
  );

  private readonly sessionRegionId = this.store.selectSignal(RegionsSelectors.selectSessionRegionId);
  /** A quota from the address is checked first. Until then the plan would be that of the regular seats. */
  private readonly canLoad = stayingTrue(
    () => this.sessionRegionId() !== undefined && !(this.queried.quotaId && this.quotasFetching()),
  );
  private readonly eventItemId = computed(() => this.eventItem()?.id);

  constructor() {
    // It is meant for the page that has asked for its plan last.
    this.actions$
      .pipe(
        ofType(SeatplanActions.initialize),
        switchMap(({ performanceId }) =>
          performanceId === this.performanceId()
            ? this.actions$.pipe(ofType(SeatplanActions.cancelSeatplan))
            : EMPTY,
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.cancelInitSeatplan());

    // Every quota has a plan of its own.
    effect(() => {
      this.selectedQuotaId();
      this.eventItemId();
      if (this.canLoad()) untracked(() => this.load());
    });
  }

  ngOnInit(): void {
    this.store.dispatch(SeatplanActions.enableEffects());
    this.initializeSeatplan();
  }

  ngOnDestroy(): void {
    this.store.dispatch(SeatplanActions.closeSeatplanPage());
  }

  /** Called when the plan could not be had, or may not be booked. */
  protected abstract cancelInitSeatplan(): void;

  /** Loads the plan, unless it is there already. */
  protected load(): void {
    this.store.dispatch(
      SeatplanActions.initialize({
        eventId: this.eventId(),
        performanceId: this.performanceId(),
        quotaId: this.selectedQuotaId(),
        packageId: this.packageId(),
        packageItemId: this.packageItemId(),
        maxTicketsInCart: this.maxTicketsInCart(),
        highlightPromotionId: this.queried.promotionId,
        highlightPriceRuleGroupId: this.queried.priceGroupId,
      }),
    );
  }

  /** Follows an address that has changed while the page was there. */
  protected showOtherSeats(queried: QueriedSeats): void {
    this.queried = queried;
    this.initializeSeatplan();
    this.store.dispatch(SeatplanActions.filterSeats({ performanceId: this.performanceId(), ...queried }));
  }

  protected selectQuota({ quotaId, eventId, performance }: QuotaChoice): void {
    this.removeHighlight();
    this.store.dispatch(
      QuotaActions.checkEligibility({ quotaId, eventId, performanceId: performance.id, fetchQuotas: false }),
    );
  }

  protected removeHighlight(): void {
    this.store.dispatch(SeatplanActions.removeHighlightSeats({ performanceId: this.performanceId() }));
  }

  protected changeNumberOfPersons(change: { performanceId: PerformanceId; increment?: boolean }): void {
    this.store.dispatch(CartActions.updateNumberOfTickets({ increment: false, ...change }));
  }

  protected selectLevel(level: SeatplanLevel): void {
    this.store.dispatch(SeatplanActions.selectLevel({ level }));
  }

  protected zoomIn(): void {
    this.store.dispatch(SeatplanActions.zoomIn());
  }

  protected zoomOut(): void {
    this.store.dispatch(SeatplanActions.zoomOut());
  }

  protected setupSVGAndDrawSeats(): void {
    this.store.dispatch(
      SeatplanActions.setupSVG({
        eventId: this.eventId(),
        performanceId: this.performanceId(),
        packageId: this.packageId(),
        packageItemId: this.packageItemId(),
        levelId: this.selectedLevel()?.id,
      }),
    );
  }

  private initializeSeatplan(): void {
    const [eventId, performanceId] = [this.eventId(), this.performanceId()];
    const { quotaId, promotionId, priceGroupId } = this.queried;
    if (!this.packageId()) {
      this.store.dispatch(
        quotaId
          ? QuotaActions.checkEligibility({ quotaId, eventId, performanceId, fetchQuotas: true })
          : QuotaActions.resetSelectedQuota({ performanceId }),
      );
    }
    this.store.dispatch(SeatplanActions.setHighlightSeats({ priceGroupId, promotionId, performanceId }));
  }
}
