import type { Action } from '@ngrx/store';
import type { EventItem, RouteExtras } from '@app/core/records';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';

/** Puts the membership that comes with an event into the cart. Its payment takes the place of the current page. */
export function buyMembership(
  { id: eventId, selectedPerformance }: EventItem,
  navigationOptions: RouteExtras = { replaceUrl: true },
): Action[] {
  if (!selectedPerformance) return [];
  const { id: performanceId } = selectedPerformance;
  const redirectUrl = ['payment', 'checkout', eventId, performanceId];
  const navigation = { redirectUrl, navigationOptions };
  return [PerformanceReservationActions.startSimplePurchaseFlow({ eventId, performanceId, navigation })];
}
