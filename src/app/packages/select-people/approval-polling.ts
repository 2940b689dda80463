import type { Observable } from 'rxjs';
import { concat, exhaustMap, filter, interval, race, skip, take, takeUntil, tap, timer } from 'rxjs';
import type { PackageReservation } from '@app/core/records';
import { TicketAssignmentStatus } from '@app/core/records';

const PAUSE_MS = 30_000;
const MOST_QUESTIONS = 10;

const awaitsApproval = ({ ticketAssignedPersons }: PackageReservation): boolean =>
  !!ticketAssignedPersons?.some(({ status }) => status === TicketAssignmentStatus.PENDING);

/**
 * Asks anew from time to time, as long as somebody has yet to agree to be booked for. After ten questions it waits until
 * something else brings an answer.
 */
export const pollForApprovals = (
  reservation$: Observable<PackageReservation>,
  ask: () => void,
  canAsk: () => boolean,
): Observable<unknown> =>
  reservation$.pipe(
    filter(awaitsApproval),
    exhaustMap(() =>
      concat(
        interval(PAUSE_MS).pipe(filter(canAsk), take(MOST_QUESTIONS), tap(ask)),
        // Waits for the answer to the last question, which must not begin a new series.
        race(reservation$.pipe(skip(1)), timer(PAUSE_MS)).pipe(take(1)),
      ).pipe(takeUntil(reservation$.pipe(filter((reservation) => !awaitsApproval(reservation))))),
    ),
  );
