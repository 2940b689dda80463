/*
 * Defines the messages by which a seat plan is opened, loaded, drawn, used and closed, together
 * with the payload types they share. Loading steps come as a request with a success and an error,
 * and the answers repeat the ids of the request, so a receiver can tell which performance or
 * sector they belong to. Single performances and package items share many actions through
 * `PlanContext`; actions meant for packages alone ask for it with all ids filled in.
 */
import { createAction, props } from '@ngrx/store';
import type {
  EventId,
  EventItem,
  PackageId,
  PackageItemId,
  PerformanceId,
  PerformanceQuery,
  PriceGroupId,
  PromotionId,
  QuotaId,
  ReservationContext,
  Seat,
  SeatId,
  Seatplan,
  SeatplanLevel,
  SeatplanLevelOptions,
  SeatReservation,
  SectorId,
  SpecialSeatType,
} from '@app/core/records';

/**
 * Taken from the record, so it follows any change to the type of a level's id.
 */
type LevelId = SeatplanLevel['id'];

/** A performance, or the performance of a package item. */
export interface PlanContext {
  performanceId: PerformanceId;
  /**
   * Left out for a single performance. The type does not tie the two package ids together, so one
   * can be given without the other; `Required<PlanContext>` is what demands both, as in
   * `selectSeatForPackage` and `restoreReservationPackage`.
   */
  packageId?: PackageId;
  packageItemId?: PackageItemId;
}

/**
 * The intersection makes event and performance mandatory, whatever the reservation context leaves
 * open. A quota comes in through that context: the same performance with another `quotaId` is a
 * new query, yet the plan on show stays until its answer has come.
 */
export type SeatplanQuery = ReservationContext & { eventId: EventId; performanceId: PerformanceId };

/**
 * The wishes with which a plan is opened. `refetchPerformance` takes this payload along as
 * `initPayload` and its success hands it back, so quota, highlight and ticket limit are still at
 * hand once the event has been loaded anew.
 */
export interface SeatplanInitPayload extends PlanContext {
  eventId: EventId;
  quotaId?: QuotaId;
  highlightPromotionId?: PromotionId;
  /**
   * Has the same type as `priceGroupId` in `setHighlightSeats`, as `highlightPromotionId` has that
   * of its `promotionId`.
   */
  highlightPriceRuleGroupId?: PriceGroupId;
  /** Overrides the organiser's own maximum. */
  maxTicketsInCart?: number;
  /** The event has just been fetched again; don't fetch it a second time. */
  refetch?: boolean;
}

/**
 * Sectors have an order of their own: `fetchSector`, then its success with the seats, then
 * `showSector`, which may hide another sector to make room. Reservations are noted per sector
 * through `addReservationToSector`, and they decide which sectors may not be hidden, so they have
 * to be noted before a further sector is shown.
 */
export const SeatplanActions = {
  enableEffects: createAction('[Seatplan] Enable Effects'),
  disableEffects: createAction('[Seatplan] Disable Effects'),
  initialize: createAction('[Seatplan] Initialize', props<SeatplanInitPayload>()),
  refetchPerformance: createAction(
    '[Seatplan] Refetch Performance',
    props<{ queryData: PerformanceQuery; initPayload: SeatplanInitPayload }>(),
  ),
  refetchPerformanceSuccess: createAction(
    '[Seatplan] Refetch Performance Success',
    props<{ eventItem: EventItem; performanceId: PerformanceId; initPayload: SeatplanInitPayload }>(),
  ),
  refetchPerformanceError: createAction(
    '[Seatplan] Refetch Performance Error',
    props<{ eventId: EventId; performanceId: PerformanceId }>(),
  ),
  show: createAction('[Seatplan] Show', props<{ eventItem: EventItem; performanceId: PerformanceId }>()),

  fetch: createAction('[Seatplan] Fetch', props<{ queryData: SeatplanQuery }>()),
  /** `timing` is how long the load took, in milliseconds. */
  fetchSuccess: createAction(
    '[Seatplan] Fetch Success',
    props<{ eventId: EventId; performanceId: PerformanceId; seatplan: Seatplan; timing: number }>(),
  ),
  fetchError: createAction(
    '[Seatplan] Fetch Error',
    props<{
      eventId: EventId;
      performanceId: PerformanceId;
      /**
       * Present when the plan belonged to a package, which `performanceId` alone would not tell.
       */
      packageId?: PackageId;
      timing: number;
      /**
       * Typed `unknown` because anything can be thrown, so a receiver has to narrow it before
       * reading a status or message.
       */
      error?: unknown;
    }>(),
  ),
  handleError: createAction(
    '[Seatplan] Handle Error',
    props<{
      error?: unknown;
      performanceId: PerformanceId;
      /**
       * The event itself, where `fetchError` has just its id, so whoever handles the error need
       * not look it up.
       */
      eventItem: EventItem;
      selectedQuotaId?: QuotaId;
    }>(),
  ),

  /** Seats whose state has changed since the plan was drawn. */
  refreshSeats: createAction(
    '[Seatplan] Refresh Seats',
    props<{ performanceId: PerformanceId; seats: Seat[] }>(),
  ),

  setupSVG: createAction(
    '[Seatplan] Setup SVG',
    props<PlanContext & { eventId: EventId; levelId?: LevelId }>(),
  ),
  setupSVGSuccess: createAction(
    '[Seatplan] Setup SVG Success',
    props<
      PlanContext & { eventId: EventId; levelId?: LevelId; seatplanLevelOptions: SeatplanLevelOptions }
    >(),
  ),
  selectLevel: createAction('[Seatplan] Select Level', props<{ level: SeatplanLevel }>()),

  fetchSector: createAction('[Seatplan] Fetch Sector', props<{ sectorId: SectorId }>()),
  fetchSectorSuccess: createAction(
    '[Seatplan] Fetch Sector Success',
    props<{ sectorId: SectorId; seats: Seat[] }>(),
  ),
  fetchSectorError: createAction('[Seatplan] Fetch Sector Error', props<{ sectorId: SectorId }>()),
  showSector: createAction('[Seatplan] Show Sector', props<PlanContext & { sectorId: SectorId }>()),
  addReservationToSector: createAction(
    '[Seatplan] Add Reservation To Sector',
    props<{ seatId: SeatId; sectorId: SectorId }>(),
  ),
  removeReservationFromSector: createAction(
    '[Seatplan] Remove Reservation From Sector',
    props<{ seatId: SeatId; sectorId: SectorId }>(),
  ),

  /** `specialSeatType` is set once the user has confirmed the special seat. */
  selectSeatForSinglePerformance: createAction(
    '[Seatplan] Select seat for single performance',
    props<{ seatId: SeatId; performanceId: PerformanceId; specialSeatType?: SpecialSeatType }>(),
  ),
  selectSeatForPackage: createAction(
    '[Seatplan] Select seat for package',
    props<Required<PlanContext> & { seatId: SeatId }>(),
  ),
  confirmSpecialSeatType: createAction(
    '[Seatplan] Confirm Special Seat Type',
    props<{
      seatId: SeatId;
      performanceId: PerformanceId;
      specialSeatType: SpecialSeatType;
      /**
       * The browser's own event object. It does not survive being turned into JSON, so this action
       * cannot be stored and replayed like one with plain data.
       */
      clickEvent: Event;
    }>(),
  ),

  filterSeats: createAction(
    '[Seatplan] Filter Seats',
    props<{
      performanceId: PerformanceId;
      /**
       * The three criteria are optional and independent, so a payload with one, several or none of
       * them is valid.
       */
      promotionId?: PromotionId;
      priceGroupId?: PriceGroupId;
      quotaId?: QuotaId;
    }>(),
  ),
  setHighlightSeats: createAction(
    '[Seatplan] Set Highlight Seats With PromotionId or PriceGroupId',
    props<{ performanceId: PerformanceId; promotionId?: PromotionId; priceGroupId?: PriceGroupId }>(),
  ),
  removeHighlightSeats: createAction(
    '[Seatplan] Remove Highlight Seats',
    props<{ performanceId: PerformanceId }>(),
  ),
  markOnSeatplan: createAction(
    '[Seatplan] Mark On Seatplan',
    props<{ seatReservations: SeatReservation[] }>(),
  ),
  unmarkOnSeatplan: createAction(
    '[Seatplan] Unmark On Seatplan',
    props<{ seat: Pick<Seat, 'id'>; gapSeat: boolean }>(),
  ),

  restoreReservation: createAction(
    '[Seatplan] Restore Reservation',
    props<PlanContext & { eventId: EventId; levelId?: LevelId }>(),
  ),
  restoreReservationPerformance: createAction(
    '[Seatplan] Restore Reservation Performance',
    props<{ eventId: EventId; performanceId: PerformanceId; levelId?: LevelId }>(),
  ),
  restoreReservationPackage: createAction(
    '[Seatplan] Restore Reservation Package',
    props<Required<PlanContext>>(),
  ),

  zoomIn: createAction('[Seatplan] Zoom In'),
  zoomOut: createAction('[Seatplan] Zoom Out'),
  resetZoom: createAction('[Seatplan] Reset Zoom'),
  removeAllClickListener: createAction('[Seatplan] Remove All Click Listener'),
  enableErrorReporting: createAction('[Seatplan] Enable Error Reporting'),
  disableErrorReporting: createAction('[Seatplan] Disable Error Reporting'),
  cancelSeatplan: createAction('[Seatplan] Cancel Seatplan'),
  closeSeatplanPage: createAction('[Seatplan] Close Seatplan Page'),
  reset: createAction('[Seatplan] Reset'),

  /** One event for a performance, all events of the package for a package. */
  selectedTickets: createAction(
    '[Tracking] Selected Tickets',
    props<{ eventItems: EventItem[]; ticketCount: number; performanceId?: PerformanceId }>(),
  ),
};
