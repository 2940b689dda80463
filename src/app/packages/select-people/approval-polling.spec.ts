/*
 * Checks the pace, the limit and the end of pollForApprovals on fake timers. The helper follow
 * ties the ask callback to a BehaviorSubject, so a question is answered within the same tick.
 */
import { BehaviorSubject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { PackageReservation, TicketAssignmentStatus } from '@app/core/records';
import { pollForApprovals } from './approval-polling';

const reservationWith = (...statuses: TicketAssignmentStatus[]) =>
  ({
    ticketAssignedPersons: statuses.map((status) => ({ userEmail: 'a@b.example', status })),
  }) as PackageReservation;
const pending = () => reservationWith('APPROVED', 'PENDING');

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

function follow(answer: () => PackageReservation | undefined, canAsk = () => true) {
  const reservation$ = new BehaviorSubject(pending());
  const ask = vi.fn(() => {
    const next = answer();
    // Without an answer the subject stays silent, as after a failed request.
    if (next) reservation$.next(next);
  });
  pollForApprovals(reservation$, ask, canAsk).subscribe();
  return { reservation$, ask };
}

it('asks every half minute, ten times, until something else brings news', () => {
  const { reservation$, ask } = follow(pending);
  vi.advanceTimersByTime(29_999);
  expect(ask).not.toHaveBeenCalled();
  vi.advanceTimersByTime(3_600_000);
  expect(ask).toHaveBeenCalledTimes(10);

  // The wait after the tenth question is over by now, so this value starts a new series and its
  // first question comes 30 seconds later.
  reservation$.next(pending());
  vi.advanceTimersByTime(30_000);
  expect(ask).toHaveBeenCalledTimes(11);
});

it.each([
  { when: 'everybody has agreed', answer: () => reservationWith('APPROVED'), questions: 1 },
  { when: 'no answer ever comes', answer: () => undefined, questions: 10 },
])('ends when $when', ({ answer, questions }) => {
  const { ask } = follow(answer);
  vi.advanceTimersByTime(3_600_000);
  expect(ask).toHaveBeenCalledTimes(questions);
});

// Twenty ticks pass in 600,000 ms without a question. Blocked ticks don't count towards the ten,
// so the next tick asks.
it('waits while seats are being chosen', () => {
  let isChoosing = true;
  const { ask } = follow(pending, () => !isChoosing);
  vi.advanceTimersByTime(600_000);
  expect(ask).not.toHaveBeenCalled();
  isChoosing = false;
  vi.advanceTimersByTime(30_000);
  expect(ask).toHaveBeenCalledOnce();
});
