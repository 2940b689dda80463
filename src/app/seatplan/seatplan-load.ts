import type { Action } from '@ngrx/store';
import { apiErrorOf } from '@app/core/errors/error.provider';
import type {
  EventItem,
  PerformanceId,
  PerformanceReservationState,
  PriceGroup,
  QuotaId,
  Seatplan,
} from '@app/core/records';
import { maxTicketsInCart, NO_QUOTA, SeatState } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import type { SeatplanInitPayload, SeatplanQuery } from '@app/store/seatplan/seatplan.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { hasRegularSeats } from './quota-options';

/** Opens the plan of a performance. Undefined when the event doesn't know of that date. */
export function openSeatplan(
  { eventId, performanceId, quotaId, packageId, packageItemId, maxTicketsInCart: most }: SeatplanInitPayload,
  eventItem: EventItem | undefined,
): Action[] | undefined {
  const performance = eventItem?.relevantPerformances?.find(({ id }) => id === performanceId);
  if (!eventItem || !performance) return undefined;

  const { maxTicketsPerOrder } = eventItem.additionalEventInfo?.partnerInformation ?? {};
  const context = packageId && packageItemId !== undefined ? { packageId, packageItemId } : {};
  return [
    SeatplanActions.show({ eventItem, performanceId }),
    CartActions.setMaxTicketInCart({
      performanceId,
      maxTicketsInCart: most ?? (maxTicketsPerOrder || maxTicketsInCart),
    }),
    ...(performance.quotas?.length ? [QuotaActions.fetch({ eventId, performanceId })] : []),
    SeatplanActions.fetch({ queryData: { performanceId, eventId, quotaId, ...context } }),
  ];
}

/** All that was fetched for a plan. A package keeps its seats in a reservation of its own. */
export interface SeatplanAnswers {
  seatplan: Seatplan;
  prices: PriceGroup[] | undefined;
  reservation: PerformanceReservationState | undefined;
  /** The reservation that the store has once everything is fetched. */
  held?: PerformanceReservationState;
}

/** Shows the plan, as long as there are prices and a reservation to put its seats into. */
export function followLoad(
  { eventId, performanceId, packageId, quotaId }: SeatplanQuery,
  { seatplan, prices, reservation, held }: SeatplanAnswers,
  timing: number,
): Action[] {
  if (!prices?.length || !(reservation || packageId)) {
    return [SeatplanActions.fetchError({ eventId, performanceId, timing })];
  }
  return [
    ...(reservation && !isChosenHere(held, quotaId) ? followReservation(performanceId, reservation) : []),
    ...(reservation ? [SeatplanActions.enableErrorReporting()] : []),
    PricesActions.fetchSuccess({ performanceId, packageId, quotaId, ticketpriceGroups: prices }),
    SeatplanActions.fetchSuccess({ eventId, performanceId, seatplan, timing }),
  ];
}

function followReservation(
  performanceId: PerformanceId,
  performanceReservation: PerformanceReservationState,
): Action[] {
  const { seatReservations, seatGapConfiguration } = performanceReservation.selected ?? {};
  return [
    PerformanceReservationActions.fetchSuccess({
      performanceId,
      performanceReservation,
      checkForAlternatives: true,
    }),
    ...(seatReservations?.size && seatGapConfiguration?.userDecidesTicketAmount
      ? [PerformanceReservationActions.askUserForTicketAmount({ performanceId })]
      : []),
  ];
}

/** The back end doesn't know of seats that the user has yet to go on with. Each change of them bears a `uuid`. */
export function isChosenHere(held?: PerformanceReservationState, quotaId = NO_QUOTA): boolean {
  return !!held?.uuid && (held.selected?.quotaId ?? NO_QUOTA) === quotaId;
}

/** The back end has no seat left of those that were asked for. */
export const isSoldOut = (error: unknown): boolean =>
  ['SEATPLANFULL', 'CONTINGENTEXCEEDED'].includes(apiErrorOf(error).errorStatusLabel ?? '');

/** Seats that are sold out, or kept for others, leave the choice between those that remain. All other failures lead back. */
export function followFailedLoad(
  error: unknown,
  performanceId: PerformanceId,
  eventItem: EventItem,
  quotaId: QuotaId = NO_QUOTA,
): Action {
  const { selectedPerformance } = eventItem;
  const isQuota = quotaId !== NO_QUOTA;
  const isDenied = isQuota && apiErrorOf(error).errorStatusLabel === 'ACCESS_DENIED';
  const hasSeats =
    (isQuota && !!selectedPerformance && hasRegularSeats(selectedPerformance)) ||
    selectedPerformance?.quotaSeatStates?.some(({ seatState }) => seatState && seatState !== SeatState.FULL);
  return hasSeats && (isSoldOut(error) || isDenied)
    ? QuotaActions.fetch({ eventId: eventItem.id, performanceId })
    : SeatplanActions.cancelSeatplan();
}
