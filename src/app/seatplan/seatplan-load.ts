import type { Action } from '@ngrx/store';
import { apiErrorOf } from '@app/core/errors/error.provider';
import type {
  EventItem,
  PerformanceId,
  PerformanceReservationState,
  PriceGroup,
  Seatplan,
} from '@app/core/records';
import { maxTicketsInCart, SeatState } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import type { SeatplanInitPayload, SeatplanQuery } from '@app/store/seatplan/seatplan.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';

/** Opens the plan of a performance. Nothing comes back when the event doesn't know of that date. */
export function openSeatplan(
  { eventId, performanceId, quotaId, packageId, packageItemId, maxTicketsInCart: most }: SeatplanInitPayload,
  eventItem: EventItem | undefined,
): Action[] | undefined {
  const performance = eventItem?.relevantPerformances?.find(({ id }) => id === performanceId);
  if (!eventItem || !performance) return undefined;

  const { maxTicketsPerOrder } = eventItem.additionalEventInfo?.partnerInformation ?? {};
  const context = packageId && packageItemId ? { packageId, packageItemId } : {};
  return [
    SeatplanActions.show({ eventItem, performanceId }),
    CartActions.setMaxTicketInCart({
      performanceId,
      maxTicketsInCart: most ?? maxTicketsPerOrder ?? maxTicketsInCart,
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
}

/** Shows the plan, as long as there are prices and a reservation to put its seats into. */
export function followLoad(
  { eventId, performanceId, packageId }: SeatplanQuery,
  { seatplan, prices, reservation }: SeatplanAnswers,
  timing: number,
): Action[] {
  if (!prices?.length || !(reservation || packageId)) {
    return [SeatplanActions.fetchError({ eventId, performanceId, timing })];
  }
  return [
    ...(reservation ? followReservation(performanceId, reservation) : []),
    PricesActions.fetchSuccess({ performanceId, ticketpriceGroups: prices }),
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
    SeatplanActions.enableErrorReporting(),
  ];
}

/** A quota that is sold out leaves the choice between the others. All other failures lead back. */
export function followFailedLoad(error: unknown, performanceId: PerformanceId, eventItem: EventItem): Action {
  const hasSeatsInQuota = eventItem.selectedPerformance?.quotaSeatStates?.some(
    ({ seatState }) => seatState && seatState !== SeatState.FULL,
  );
  return hasSeatsInQuota && apiErrorOf(error).errorStatusLabel === 'SEATPLANFULL'
    ? QuotaActions.fetch({ eventId: eventItem.id, performanceId })
    : SeatplanActions.cancelSeatplan();
}
