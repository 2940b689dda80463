import type { Observable } from 'rxjs';
import { timer } from 'rxjs';

const FIRST_PAUSE_MS = 5000;
const LONGEST_PAUSE_MS = 160_000;

/**
 * Emits when it is time to try again, later after each failure. The moment is random: a whole hall may have lost its answers
 * at once.
 */
export const pauseAfter$ = (failures: number, longest = LONGEST_PAUSE_MS): Observable<unknown> =>
  timer(Math.min(FIRST_PAUSE_MS * 2 ** (failures - 1), longest) * (1 + Math.random()));
