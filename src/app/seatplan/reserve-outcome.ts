import type {
  ApplicabilityFailReason,
  PerformanceReservation,
  PerformanceReservationState,
} from '@app/core/records';
import { NotBookableReason, PromotionErrorCode } from '@app/core/records';
import { isRefused } from './reservation-follow-ups';

export type ReserveOutcome =
  | { next: 'explanation' | 'configuration' | 'payment' | 'stay' }
  | { next: 'refusal'; reason: ApplicabilityFailReason; promotionLabel?: string | null };

/** Where a reservation leads that the back end has answered. With `isBookable` the buyer wants to go on and pay. */
export function decideOnReserved(
  selected: PerformanceReservation,
  alternatives: PerformanceReservationState['alternatives'],
  isBookable: boolean,
): ReserveOutcome {
  const [error] = selected.errors ?? [];
  if (error === NotBookableReason.SUBSCRIPTION_REQUIRED) return { next: 'explanation' };

  const refusedSeat = selected.seatReservations.find(isRefused);
  const { applicabilityFailReasons, promotionLabel } = refusedSeat ?? selected;
  const reason = applicabilityFailReasons?.[0];
  // A promotion's code can still be entered on the next page.
  if (reason && (refusedSeat || reason !== PromotionErrorCode.EMPTY_PROMOTION_CODE)) {
    return { next: 'refusal', reason, promotionLabel };
  }
  // What else a discount needs, such as a name, can be given there too.
  const canBeSettled = error === NotBookableReason.APPLICABILITY && (reason || selected.needsConfiguration);
  if (error && !canBeSettled) return { next: 'explanation' };

  // Changes in the cart are answered here too, perhaps after the buyer has left it.
  if (!isBookable) return { next: 'stay' };
  return { next: selected.needsConfiguration || alternatives.size ? 'configuration' : 'payment' };
}
