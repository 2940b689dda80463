import type { Observable } from 'rxjs';
import { defer, first, map, repeat, timer } from 'rxjs';

/** How many milliseconds may pass between two looks at the clock. */
const LONGEST_PAUSE = 1000;

/**
 * Emits once, as soon as a moment has come. A phone that sleeps stops all timers, so the clock is looked at each second.
 */
export const atMoment$ = (moment: number): Observable<void> =>
  defer(() => timer(Math.min(Math.max(moment - Date.now(), 0), LONGEST_PAUSE))).pipe(
    repeat(),
    first(() => Date.now() >= moment),
    map(() => undefined),
  );
