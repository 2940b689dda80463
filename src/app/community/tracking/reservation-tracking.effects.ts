/*
 * Reports trouble and choices on the way to a reservation: errors, the cart configuration and
 * special codes. Two error actions share toReservationError, which like the client-side row
 * addresses CleverTap alone. Special codes go to Branch and CleverTap, the cart configuration to
 * Facebook as well.
 */
import { apiErrorOf } from '@app/core/errors/error.provider';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { SpecialCodeTrackingActions } from '@app/store/tracking/special-code-tracking.actions';
import { toBoth, toCleverTap, toFacebook } from './tracking-events';
import { promotionTrackingParams } from './tracking-records';
import type { TrackingContext, TrackingRow } from './tracking-table';
import { track } from './tracking-table';

export const ReservationTrackingEffects: TrackingRow[] = [
  track(PerformanceReservationActions.fetchError, toReservationError),
  track(PaymentActions.isBookableError, toReservationError),
  track(PerformanceReservationActions.catchClientErrorCartConfig, ({ errors }) => [
    toCleverTap(
      'Reservation Error Client-side',
      Object.fromEntries([...errors].map(([place, { errorMessage }]) => [place, errorMessage])),
    ),
  ]),
  track(PerformanceReservationActions.openCartConfig, ({ fromPayment, reservationState }) => {
    const { selected } = reservationState;
    // An empty list would give '--' as the ids, so the promotion keys are added below only when
    // something is selected.
    const { promotionIds, promotionLabels } = promotionTrackingParams(selected ? [selected] : []);
    const parameters = {
      fromPaymentPage: fromPayment,
      ...(selected && { promotionId: promotionIds, promotionLabel: promotionLabels }),
    };
    return [
      ...toBoth('Show Cart Configuration', parameters),
      toFacebook('Show Cart Configuration', parameters),
    ];
  }),
  track(SpecialCodeTrackingActions.addSuccess, ({ specialCode }) =>
    toBoth('Added Special Code', { specialCode }),
  ),
  track(SpecialCodeTrackingActions.addError, ({ error, specialCode }) => {
    // An error in which apiErrorOf finds no status is not told.
    const { errorStatus } = apiErrorOf(error);
    return errorStatus ? toBoth('Failed Special Code', { statusCode: errorStatus, specialCode }) : [];
  }),
];

/**
 * Two rows take this function itself as their builder, so its parameters must stay in the order of
 * action, then context. Without an error the message still goes out, but with no parameters.
 */
function toReservationError({ error }: { error: unknown }, { errorMessage }: TrackingContext) {
  return [
    toCleverTap(
      'Reservation Error',
      error
        ? { clientErrorMessage: errorMessage(error), attachment: apiErrorOf(error).attachedObject }
        : undefined,
    ),
  ];
}
