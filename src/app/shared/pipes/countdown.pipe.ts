import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Observable } from 'rxjs';
import { interval, map, of, startWith } from 'rxjs';
import { DateTime } from '@app/core/records/date-time';

export type CountdownUnit = 'years' | 'months' | 'days' | 'hours' | 'minutes' | 'seconds' | 'milliseconds';

/** One number for each unit that was asked for; below 0 once the moment has passed. */
export type Countdown = Partial<Record<CountdownUnit, number>>;

const DEFAULT_UNITS: readonly CountdownUnit[] = ['days', 'hours', 'minutes', 'seconds'];

/** Counts down to a moment second by second; null when it lies in the past from the start. */
@Pipe({ name: 'countdown' })
export class CountdownPipe implements PipeTransform {
  transform(isoDate: string | null | undefined, units = DEFAULT_UNITS): Observable<Countdown | null> {
    const target = DateTime.fromISO(isoDate ?? '');
    if (!isoDate || target < DateTime.now()) {
      return of(null);
    }
    // The smallest unit takes the fractions, which keeps the others whole.
    const withRest = [...new Set<CountdownUnit>([...units, 'milliseconds'])];
    return interval(1000).pipe(
      startWith(null),
      map(() => target.diffNow(withRest).toObject()),
    );
  }
}
