/*
 * Looks up the seat state of the first entry with the given quota id; an absent list or an unknown
 * id gives undefined.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { QuotaId, QuotaSeatState, SeatState } from '@app/core/records';

@Pipe({ name: 'quotaSeatState' })
export class QuotaSeatStatePipe implements PipeTransform {
  transform(
    quotaSeatStates: readonly QuotaSeatState[] | null | undefined,
    quotaId: QuotaId,
  ): SeatState | undefined {
    return quotaSeatStates?.find((state) => state.quotaId === quotaId)?.seatState;
  }
}
