/*
 * Decides whether a lottery is open at a given moment. The pipe only hands its input on to the
 * exported function, which also accepts the moment as a plain number.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Performance } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';

type LotteryWindow = Pick<Performance, 'preOrderPresalesStart' | 'preOrderProcessingDate'>;

@Pipe({ name: 'preOrderAvailable' })
export class PreOrderAvailablePipe implements PipeTransform {
  transform(performance: LotteryWindow | null | undefined, now: DateTime | null | undefined): boolean {
    return isPreOrderAvailable(performance, now);
  }
}

/** Whether the lottery takes entries. Without a date for the draw there is no lottery. */
export function isPreOrderAvailable(
  performance: LotteryWindow | null | undefined,
  now: DateTime | number | null | undefined,
): boolean {
  if (!performance?.preOrderProcessingDate || !now) {
    return false;
  }
  const { preOrderPresalesStart, preOrderProcessingDate } = performance;
  // Both ends are exclusive. `valueOf` gives a number for either kind of `now`, comparable to the
  // milliseconds of `Date.parse`; a date that can't be parsed gives NaN, which makes the
  // comparison false.
  const hasBegun = !preOrderPresalesStart || Date.parse(preOrderPresalesStart) < now.valueOf();
  return hasBegun && now.valueOf() < Date.parse(preOrderProcessingDate);
}
