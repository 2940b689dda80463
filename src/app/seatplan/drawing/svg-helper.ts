import { inject, Injectable } from '@angular/core';
import { pointer, select } from 'd3-selection';
import 'd3-transition';
import { zoomTransform } from 'd3-zoom';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { injectText } from '@app/core/overlays/inject-text';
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
import { canBeTaken, findShapes, iconBox, seatPen } from './draw-seat';
import { addMark, removeMark } from './marks';
import {
  LOADING_INDICATOR,
  MARKER,
  PLAN_CONTAINER,
  SEAT,
  SEAT_GROUP,
  svgElement,
  ZOOM_LAYER,
} from './plan-elements';
import type { ZoomRef } from './plan-zoom';
import { addGround, calculateMaxZoomLevel, createZoomRef, viewBoxOf } from './plan-zoom';
import { addLoadingIndicator, seatsOf, sectorsInView, tappedSector, toggleSeats } from './sectors';
import { seatIdOf, tappedShape } from './tapped-seat';

export type LevelOptions = SeatplanLevelOptions<ZoomRef>;

/** What happens when somebody taps the plan. A drag is no tap. */
export interface PlanTaps {
  seat: (seatId: SeatId, tap: MouseEvent) => void;
  /** The outline of a sector whose seats are not on show. */
  sector: (sectorId: SectorId) => void;
}

interface Drawing {
  seats: Iterable<Seat>;
  options: SeatDrawOptions;
}

const ZOOM_STEP = 1.8;
const ZOOM_DURATION_MS = 300;

/** In pixels on the screen. A finger can't tell seats apart that are narrower. */
const NARROWEST_SEAT = 4;
/** How wide, in pixels, a tap makes seats that are too narrow. */
const CLOSE_SEAT = 12;
/** As long as a slow double tap, whose second half isn't meant for the seat that has come below the finger. */
const COMING_CLOSER_MS = 500;

const DIMMED = 'dimmed';
const GAP_SEAT_COLOR = '#ffffff';
const DIMMED_GAP_SEAT_COLOR = 'lightgrey';

/**
 * Draws the seats of a plan into the SVG that the page has put into its container, and lets people zoom and pan it. Knows
 * no store: its callers say what to draw, and are told what was tapped.
 */
@Injectable({ providedIn: 'root' })
export class SvgHelper {
  private readonly text = injectText();
  private readonly edition = inject(SALESCHANNEL_CONFIG)().APP_CONFIG;
  private readonly look = this.edition.pages.seatplan ?? {};
  /** Where the buttons are just zooming to. Quick taps on them add up. */
  private goal = { scale: 1, reachedAt: 0 };
  /** The end of the time in which taps choose no seat, as the plan is still coming closer. */
  private comingCloserUntil = 0;

  /**
   * Ionic keeps a page under the one that covers it, and both may hold a plan. Below a page without one, the plan still gets
   * the seats that come late.
   */
  private get plan(): SVGSVGElement | null | undefined {
    const containers = [...document.querySelectorAll(`#${PLAN_CONTAINER}`)];
    const onShow = containers.findLast((container) => !container.closest('.ion-page-hidden'));
    return (onShow ?? containers.at(-1))?.querySelector('svg');
  }

  /**
   * Measures the plan that stands in the container. `onZoom` is called while the plan is zoomed or panned, at most once a
   * frame and never while the whole plan is on show.
   */
  enableZoom({ levelId, onZoom }: { levelId?: SeatplanLevel['id']; onZoom?: () => void }): LevelOptions {
    const { plan } = this;
    if (!plan) return { levelId, maxZoom: 1, dimensions: [0, 0] };
    const viewBox = viewBoxOf(plan);
    const { x, y, width, height } = viewBox;
    const dimensions: LevelOptions['dimensions'] = [width + 2 * Math.max(x, 0), height + 2 * Math.max(y, 0)];
    const maxZoom = calculateMaxZoomLevel(dimensions);
    return { levelId, maxZoom, dimensions, zoomRef: createZoomRef(viewBox, maxZoom, onZoom) };
  }

  attachZoomRef({ zoomRef }: LevelOptions): void {
    const { plan } = this;
    if (!plan || !zoomRef) return;
    addGround(plan);
    // Quick taps choose seats: two of them don't zoom.
    select(plan).call(zoomRef).on('dblclick.zoom', null);
  }

  zoomIn(options: LevelOptions): void {
    this.zoomBy(ZOOM_STEP, options);
  }

  zoomOut(options: LevelOptions): void {
    this.zoomBy(1 / ZOOM_STEP, options);
  }

  resetZoom(zoomRef?: ZoomRef): void {
    const { plan } = this;
    if (plan) zoomRef?.scaleTo(select(plan), 1);
  }

  /** One listener for the whole plan, which takes the place of the last one. */
  addClickListener(taps: PlanTaps, zoomRef?: ZoomRef): void {
    const { plan } = this;
    if (!plan) return;
    plan.onclick = (tap) => {
      const shape = tappedShape(tap);
      if (shape && zoomRef && this.bringCloser(plan, shape, tap, zoomRef)) return;
      const seatId = seatIdOf(shape);
      const sectorId = tappedSector(plan, tap);
      if (seatId !== undefined) taps.seat(seatId, tap);
      else if (sectorId !== undefined) taps.sector(sectorId);
    };
  }

  /** With a zoom behaviour, gestures no longer move the plan either. */
  removeAllClickListener(zoomRef?: ZoomRef): void {
    const { plan } = this;
    if (!plan) return;
    plan.onclick = null;
    if (zoomRef) select(plan).on('.zoom', null);
  }

  /** Draws the seats, those of a named sector in a group of their own. A highlight has to be applied afterwards. */
  drawSeats({ seats, options, sectorId }: Drawing & { sectorId?: SectorId }): void {
    const { plan } = this;
    if (!plan) return;
    const group = svgElement('g', { id: `${SEAT_GROUP}${sectorId ?? ''}` });
    // Dimmed seats share a group: an opacity for each would make every frame of a gesture three times as long.
    group.append(svgElement('g', { class: DIMMED, opacity: this.look.filteredSeatOpacity ?? 0.4 }));
    const draw = this.seatPen(options);
    for (const seat of seats) group.append(...draw(seat));
    plan.getElementById(group.id)?.remove();
    plan.getElementById(ZOOM_LAYER)?.append(group);
  }

  /** Removes seats, crosses and markers. */
  removeAllSeats(): void {
    const drawn = `[id^=${SEAT_GROUP}], [id^=${MARKER}]`;
    for (const element of this.plan?.parentElement?.querySelectorAll(drawn) ?? []) element.remove();
  }

  /**
   * Draws seats anew whose state has changed, of those that are on the plan: other levels and sectors are left out. A seat
   * that can't be taken any more loses its marker. A highlight has to be applied afterwards.
   */
  redrawSeats({ seats, options }: Drawing): void {
    const { plan } = this;
    if (!plan) return;
    const draw = this.seatPen(options);
    for (const seat of seats) {
      const shapes = findShapes(plan, seat.id);
      const couldBeTaken = shapes[0]?.id.startsWith(SEAT);
      if (!shapes.length || couldBeTaken === canBeTaken(seat)) continue;
      shapes[0].closest(`[id^=${SEAT_GROUP}]`)?.append(...draw(seat));
      for (const shape of shapes) shape.remove();
      if (couldBeTaken) this.deselectSeat({ seat });
    }
  }

  /**
   * Marks a seat as the user's, if it is on the plan. A circle keeps its own colour in its attributes; what marks it are
   * styles on top.
   */
  selectSeat(seat: Seat, { gapSeat }: SeatReservation, options: SeatDrawOptions): void {
    const { plan } = this;
    const [shape] = plan ? findShapes(plan, seat.id) : [];
    if (!plan || !shape) return;
    const { seatColorSelected } = this.look;
    if (seat.specialSeatType) {
      const href = this.edition.icons[`${seat.specialSeatType}-selected`];
      addMark(plan, { id: MARKER + seat.id, href, ...iconBox(seat, options) });
    } else if (gapSeat) {
      shape.style.fill = GAP_SEAT_COLOR;
    } else if (seatColorSelected) {
      shape.style.fill = shape.style.stroke = seatColorSelected;
    } else {
      const { radius, xOffset, yOffset } = options;
      addMark(plan, {
        id: MARKER + seat.id,
        class: 'minitickets',
        href: 'assets/images/seatplan/miniticket.png',
        x: seat.posX + xOffset - 0.83333 * radius,
        y: seat.posY + yOffset - 0.83333 * radius,
        width: 1.6666 * radius,
        height: 1.6666 * radius,
      });
    }
  }

  deselectSeat({ seat, gapSeat }: { seat: Pick<Seat, 'id'>; gapSeat?: boolean }): void {
    const { plan } = this;
    if (!plan) return;
    removeMark(plan, MARKER + seat.id);
    const [shape] = findShapes(plan, seat.id);
    if (!shape) return;
    // Under a highlight, a gap seat has a grey ring, and stays grey until the highlight changes.
    if (!gapSeat) shape.style.stroke = '';
    shape.style.fill = shape.style.stroke;
  }

  /** Dims what a promotion or price group doesn't cover. */
  filterSeats({
    enable,
    ticketCategoryIds,
    allocationIds,
    seats,
    gapSeatIds,
  }: {
    enable: boolean;
    ticketCategoryIds: TicketCategoryId[];
    allocationIds: number[];
    seats: Iterable<Seat>;
    gapSeatIds: ReadonlySet<SeatId>;
  }): void {
    const { plan } = this;
    if (!plan) return;
    // Most people see no highlight, and have thousands of seats that are fine as they are.
    if (!enable && !gapSeatIds.size && !plan.querySelector(`.${DIMMED} > *`)) return;
    const isCovered = ({ ticketCategoryId, seatAllocationIds = [] }: Seat) =>
      ticketCategoryIds.includes(ticketCategoryId) &&
      (!allocationIds.length || allocationIds.some((id) => seatAllocationIds.includes(id)));
    for (const seat of seats) {
      const shape = plan.getElementById(SEAT + seat.id) as SVGElement | null;
      if (!shape) continue;
      const isDimmed = enable && !isCovered(seat);
      dim(shape, isDimmed);
      const isGapSeat = gapSeatIds.has(seat.id);
      if (isGapSeat || shape.style.stroke === DIMMED_GAP_SEAT_COLOR) {
        shape.style.fill = isGapSeat ? GAP_SEAT_COLOR : '';
        shape.style.stroke = isGapSeat && isDimmed ? DIMMED_GAP_SEAT_COLOR : '';
      }
    }
  }

  showSeats(sectorId: SectorId): void {
    if (this.plan) toggleSeats(this.plan, sectorId, true);
  }

  hideSeats(sectorId: SectorId): void {
    if (this.plan) toggleSeats(this.plan, sectorId, false);
  }

  hasSeats(sectorId: SectorId): boolean {
    return !!this.plan && !!seatsOf(this.plan, sectorId);
  }

  /** The sectors that fill the view, but for those that are on show already. */
  sectorsInView(isOnShow: (sectorId: SectorId) => boolean): SectorId[] {
    return this.plan ? sectorsInView(this.plan, isOnShow) : [];
  }

  addLoadingIndicator(sectorId: SectorId): void {
    if (this.plan) addLoadingIndicator(this.plan, sectorId);
  }

  removeLoadingIndicator(sectorId: SectorId): void {
    if (this.plan) removeMark(this.plan, LOADING_INDICATOR + sectorId);
  }

  translateStage(): void {
    const { plan } = this;
    if (!plan) return;
    const marked = [...plan.querySelectorAll('[data-stage=text]')];
    const labels = marked.length
      ? marked
      : [...plan.querySelectorAll('tspan')].filter(
          ({ textContent }) => textContent.trim().toUpperCase() === 'BÜHNE',
        );
    for (const label of labels) label.textContent = this.text('seatplan.stage');
  }

  /** Zooms in around a tap on seats that are too small to be told apart. Says whether it does. */
  private bringCloser(plan: SVGSVGElement, seat: Element, tap: MouseEvent, zoomRef: ZoomRef): boolean {
    const { width } = seat.getBoundingClientRect();
    const [, maxZoom] = zoomRef.scaleExtent();
    const isCloseEnough = width >= NARROWEST_SEAT || zoomTransform(plan).k >= maxZoom;
    if (isCloseEnough && tap.timeStamp >= this.comingCloserUntil) return false;
    this.comingCloserUntil = tap.timeStamp + COMING_CLOSER_MS;
    const motion = select(plan).transition().duration(unlessCalm(COMING_CLOSER_MS));
    zoomRef.scaleBy(motion, Math.max(CLOSE_SEAT / width, 1), pointer(tap, plan));
    return true;
  }

  private zoomBy(factor: number, { zoomRef, maxZoom }: LevelOptions): void {
    const { plan } = this;
    if (!plan) return;
    const now = performance.now();
    const scale = now < this.goal.reachedAt ? this.goal.scale : zoomTransform(plan).k;
    const duration = unlessCalm(ZOOM_DURATION_MS);
    this.goal = { scale: Math.min(Math.max(scale * factor, 1), maxZoom), reachedAt: now + duration };
    zoomRef?.scaleTo(select(plan).transition().duration(duration), this.goal.scale);
  }

  private seatPen(options: SeatDrawOptions): (seat: Seat) => SVGElement[] {
    const draw = seatPen(options);
    return (seat) =>
      draw(
        seat,
        this.look.overrideSeatColor || seat.color,
        seat.specialSeatType && this.edition.icons[seat.specialSeatType],
      );
  }
}

const unlessCalm = (duration: number) =>
  matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : duration;

/** Moves a seat into the dimmed group of its own group, or back out of it. */
function dim(seat: Element, isDimmed: boolean): void {
  const group = seat.parentElement;
  if (group?.classList.contains(DIMMED) === isDimmed) return;
  (isDimmed ? group?.querySelector(`.${DIMMED}`) : group?.parentElement)?.append(seat);
}
