import type { PerformanceReservationState } from '@app/core/records';

type Marked = Pick<PerformanceReservationState, 'uuid'>;

/** Whether an answer belongs to the newest request for its performance. */
export function isSameReservation(held: Marked | undefined, answer: Marked | undefined): boolean {
  return held?.uuid === answer?.uuid;
}
