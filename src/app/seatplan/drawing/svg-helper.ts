/* eslint-disable -- Only an outline yet. */
import { Injectable } from '@angular/core';
import type { ZoomBehavior } from 'd3-zoom';
import type {
  Seat,
  SeatDrawOptions,
  SeatId,
  SeatplanLevel,
  SeatplanLevelOptions,
  SeatReservation,
  SectorId,
  TicketCategoryId,
} from '@app/core/records';

export type ZoomRef = ZoomBehavior<SVGSVGElement, unknown>;
export type LevelOptions = SeatplanLevelOptions<ZoomRef>;

/** What happens when somebody taps the plan. A drag is no tap. */
export interface PlanTaps {
  seat: (seatId: SeatId, tap: MouseEvent) => void;
  /** The outline of a sector whose seats are not on show. */
  sector: (sectorId: SectorId) => void;
}

/**
 * Draws the seats of a plan into the SVG that the page has put into its container, and lets people zoom and pan it. Knows
 * no store: its callers say what to draw, and are told what was tapped.
 */
@Injectable({ providedIn: 'root' })
export class SvgHelper {
  /**
   * Follows. Measures the plan that stands in the container. `onZoom` is called while the plan is zoomed or panned, at
   * most once a frame and never while the whole plan is on show.
   */
  enableZoom(_plan: { levelId?: SeatplanLevel['id']; onZoom?: () => void }): LevelOptions {
    throw new Error('Follows');
  }
  /** Follows. */
  attachZoomRef(_options: LevelOptions): void {}
  /** Follows. */
  zoomIn(_options: LevelOptions): void {}
  /** Follows. */
  zoomOut(_options: LevelOptions): void {}
  /** Follows. */
  resetZoom(_zoomRef?: ZoomRef): void {}

  /** Follows. One listener for the whole plan. */
  addClickListener(_taps: PlanTaps): void {}
  /** Follows. With a zoom behaviour, gestures no longer move the plan either. */
  removeAllClickListener(_zoomRef?: ZoomRef): void {}

  /** Follows. Into a group of the sector's own when one is named. A highlight has to be applied afterwards. */
  drawSeats(_drawing: { seats: Iterable<Seat>; options: SeatDrawOptions; sectorId?: SectorId }): void {}
  /** Follows. Seats, crosses and markers. */
  removeAllSeats(): void {}
  /**
   * Follows. Draws seats anew whose state has changed, of those that are on the plan: other levels and sectors are left
   * out. A seat that can't be taken any more loses its marker. A highlight has to be applied afterwards.
   */
  redrawSeats(_drawing: { seats: Iterable<Seat>; options: SeatDrawOptions }): void {}

  /** Follows. Marks a seat as the user's. */
  selectSeat(_seat: Seat, _reservation: SeatReservation, _options: SeatDrawOptions): void {}
  /** Follows. */
  deselectSeat(_mark: { seat: Pick<Seat, 'id'> & Partial<Seat>; gapSeat?: boolean }): void {}
  /** Follows. Dims what a promotion or price group doesn't cover. */
  filterSeats(_filter: {
    enable: boolean;
    ticketCategoryIds: TicketCategoryId[];
    allocationIds: number[];
    seats: Iterable<Seat>;
    gapSeatIds: ReadonlySet<SeatId>;
  }): void {}

  /** Follows. */
  showSeats(_sectorId: SectorId): void {}
  /** Follows. */
  hideSeats(_sectorId: SectorId): void {}
  /** Follows. */
  hasSeats(_sectorId: SectorId): boolean {
    return false;
  }
  /** Follows. The sectors that fill the view, but for those that are on show already. */
  sectorsInView(_isOnShow: (sectorId: SectorId) => boolean): SectorId[] {
    return [];
  }
  /** Follows. */
  addLoadingIndicator(_sectorId: SectorId): void {}
  /** Follows. */
  removeLoadingIndicator(_sectorId: SectorId): void {}
  /** Follows. */
  translateStage(): void {}
}
