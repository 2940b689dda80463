import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type {
  PerformanceId,
  Seat,
  SeatId,
  SeatplanLevel,
  SeatReservation,
  SectorId,
} from '@app/core/records';
import { SeatplanType } from '@app/core/records';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import type { PlanContext } from '@app/store/seatplan/seatplan.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import type { LevelOptions, PlanTaps } from './drawing/svg-helper';
import { SvgHelper } from './drawing/svg-helper';
import type { SectorContext } from './seatplan.provider';
import { SeatplanProvider } from './seatplan.provider';

/** Draws what the store knows of the open plan, and turns taps on it into actions. */
@Injectable({ providedIn: 'root' })
export class SeatplanDrawingService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly svgHelper = inject(SvgHelper);
  private readonly seatplanProvider = inject(SeatplanProvider);

  /** Brings the drawing of the house to life, which stands in its container by now. */
  setUp(context: PlanContext, levelId?: SeatplanLevel['id']): LevelOptions {
    const levelOptions = this.svgHelper.enableZoom({
      levelId,
      onZoom: () => this.loadSectorsInView(context),
    });
    this.svgHelper.attachZoomRef(levelOptions);
    this.svgHelper.translateStage();
    const taps: PlanTaps = {
      seat: (seatId, clickEvent) => this.answerTap(seatId, clickEvent, context),
      sector: (sectorId) => void this.openSector({ ...context, sectorId }),
    };
    this.svgHelper.addClickListener(taps, levelOptions.zoomRef);
    this.svgHelper.removeAllSeats();
    if (this.isLayered) this.showSectors(context);
    else this.drawSeats(context);
    return levelOptions;
  }

  /** Shows the seats of the sectors on show. Of all others, only the outline stays. */
  showSectors(context: PlanContext): void {
    for (const [sectorId, { visible }] of this.seatplanProvider.getSectors()) {
      if (!visible) {
        this.svgHelper.hideSeats(sectorId);
      } else {
        if (!this.svgHelper.hasSeats(sectorId)) this.drawSeats(context, sectorId);
        this.svgHelper.showSeats(sectorId);
      }
    }
  }

  /** Shows a sector, and fetches its seats before that if need be. Says whether they are there. */
  async loadSector(context: SectorContext): Promise<boolean> {
    const { sectorId } = context;
    const { fetching, loaded, visible } = this.seatplanProvider.getSector(sectorId) ?? {};
    if (loaded && !visible) this.store.dispatch(SeatplanActions.showSector(context));
    if (loaded || fetching) return true;

    this.svgHelper.addLoadingIndicator(sectorId);
    const isLoaded = await this.seatplanProvider.loadSector(context);
    // Another plan may have a sector of the same id, which is still loading.
    if (isLoaded !== undefined) this.svgHelper.removeLoadingIndicator(sectorId);
    return isLoaded !== false;
  }

  /** Waits until the sectors of some seats are there, or have failed to come. A simple plan has none. */
  async loadSectors(seats: Iterable<{ sectorId?: SectorId }>, context: PlanContext): Promise<void> {
    if (!this.isLayered) return;
    const sectorIds = new Set([...seats].flatMap(({ sectorId }) => sectorId ?? []));
    await Promise.all([...sectorIds].map((sectorId) => this.loadSector({ ...context, sectorId })));
  }

  /** Seats on other levels and in closed sectors get their marks when they are drawn. */
  markSeats(seatReservations: Iterable<SeatReservation>): void {
    const options = this.read(SeatplanSelectors.selectDrawOptions);
    for (const reservation of seatReservations) {
      const seat = this.seatplanProvider.getSeatById(reservation.externalId);
      if (seat) this.svgHelper.selectSeat(seat, reservation, options);
    }
  }

  unmarkSeat(mark: { seat: Pick<Seat, 'id'>; gapSeat: boolean }): void {
    this.svgHelper.deselectSeat(mark);
  }

  redrawSeats(performanceId: PerformanceId, seats: Seat[]): void {
    this.svgHelper.redrawSeats({ seats, options: this.read(SeatplanSelectors.selectDrawOptions) });
    this.highlightSeats(performanceId, seats);
  }

  /** Dims the seats that the chosen promotion or price group doesn't cover. */
  highlightSeats(
    performanceId: PerformanceId,
    seats: Iterable<Seat> = this.seatplanProvider.getSeats().values(),
  ): void {
    const { highlightSeatsWithPromotionId: promotionId, highlightSeatsWithPriceGroupId: priceGroupId } =
      this.read(CartSelectors.selectCartPreferences(performanceId));
    const quotaId = this.read(QuotaSelectors.selectSelectedQuotaId(performanceId));
    // The chosen quota may not sell at the price group's prices. Then no seat is better than another.
    const ticketCategoryIds = this.read(
      promotionId
        ? PromotionSelectors.selectTicketCategoryIdsForPromotionId(promotionId, performanceId)
        : PricesSelectors.selectTicketCategoryIdsForPriceGroupId(priceGroupId ?? 0, performanceId, quotaId),
    );
    const reserved = this.read(PerformanceReservationSelectors.selectSeatReservations(performanceId));
    this.svgHelper.filterSeats({
      enable: !!ticketCategoryIds,
      ticketCategoryIds: ticketCategoryIds ?? [],
      allocationIds: promotionId
        ? this.read(PerformanceSelectors.selectAllocationIdsForPromotionId(performanceId, promotionId))
        : [],
      seats,
      gapSeatIds: new Set(reserved?.filter(({ gapSeat }) => gapSeat).map(({ externalId }) => externalId)),
    });
  }

  zoom(step: 'zoomIn' | 'zoomOut'): void {
    const { levelOptions } = this;
    if (levelOptions) this.svgHelper[step](levelOptions);
  }

  resetZoom(): void {
    this.svgHelper.resetZoom(this.levelOptions?.zoomRef);
  }

  /** The plan no longer answers to taps and gestures. */
  close(): void {
    this.svgHelper.removeAllClickListener(this.levelOptions?.zoomRef);
  }

  /** Whether the plan's seats are fetched by sector. The drawings of other plans may name sectors as well. */
  private get isLayered(): boolean {
    return this.read(SeatplanSelectors.selectSeatPlanType) === SeatplanType.COMPLEX;
  }

  private get levelOptions(): LevelOptions | undefined {
    const { selectLevel, selectUniqueSeatplanLevelOptions: selectOptions } = SeatplanSelectors;
    return this.read(selectOptions(this.read(selectLevel)?.id)) as LevelOptions | undefined;
  }

  private drawSeats(context: PlanContext, sectorId?: SectorId): void {
    const levelId = this.read(SeatplanSelectors.selectLevel)?.id;
    const onLevel = this.read(SeatplanSelectors.selectSeatsForLevel(levelId));
    const seats = sectorId === undefined ? onLevel : onLevel.filter((seat) => seat.sectorId === sectorId);
    const options = this.read(SeatplanSelectors.selectDrawOptions);
    this.svgHelper.drawSeats({ seats: seats.values(), options, sectorId });
    this.markSeats(this.seatplanProvider.getReservation(context)?.seatReservations ?? []);
    this.highlightSeats(context.performanceId, seats.values());
  }

  private answerTap(
    seatId: SeatId,
    clickEvent: Event,
    { performanceId, packageId, packageItemId }: PlanContext,
  ): void {
    const specialSeatType = this.seatplanProvider.getSeatById(seatId)?.specialSeatType;
    if (packageId && packageItemId !== undefined) {
      this.store.dispatch(
        SeatplanActions.selectSeatForPackage({ seatId, performanceId, packageId, packageItemId }),
      );
    } else if (specialSeatType) {
      this.store.dispatch(
        SeatplanActions.confirmSpecialSeatType({ seatId, performanceId, specialSeatType, clickEvent }),
      );
    } else {
      this.store.dispatch(SeatplanActions.selectSeatForSinglePerformance({ seatId, performanceId }));
    }
  }

  private async openSector(context: SectorContext): Promise<void> {
    if (this.isLayered && !(await this.loadSector(context))) this.store.dispatch(showToast('loading.failed'));
  }

  /** A sector that has failed waits for a tap: every move of a finger would ask for it again. */
  private loadSectorsInView(context: PlanContext): void {
    if (!this.isLayered) return;
    const needsNothing = (sectorId: SectorId) => {
      const sector = this.seatplanProvider.getSector(sectorId);
      return !!sector && (sector.visible || !sector.loaded);
    };
    for (const sectorId of this.svgHelper.sectorsInView(needsNothing)) {
      void this.loadSector({ ...context, sectorId });
    }
  }
}
