import type { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { interval, map } from 'rxjs';
import { DateTime } from '../records/date-time';

/** The time, renewed every ten seconds as long as its owner lives: sales and lotteries open while a page is looked at. */
export function injectClock(): Signal<DateTime<true>> {
  return toSignal(interval(10_000).pipe(map(() => DateTime.now())), { initialValue: DateTime.now() });
}
