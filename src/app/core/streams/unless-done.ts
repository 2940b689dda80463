import type { Observable, OperatorFunction } from 'rxjs';
import { catchError, EMPTY, filter, throwIfEmpty, timeout } from 'rxjs';
import { PATIENCE_MS } from '../platform/patience';

/**
 * For a call that changes something. When its answer gets lost the change has been made all the same, and the back end
 * refuses the next try. So `look` finds out after every failure how things stand, and the failure counts only if it finds
 * nothing.
 */
export const unlessDone = <Answer, Found>(
  look: (failure: unknown) => Observable<Found | false | undefined>,
): OperatorFunction<Answer, Answer | Found> =>
  catchError((failure: unknown) =>
    look(failure).pipe(
      timeout(PATIENCE_MS),
      filter((found): found is Found => !!found),
      catchError(() => EMPTY),
      throwIfEmpty(() => failure),
    ),
  );
