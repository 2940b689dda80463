import { DestroyRef, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import type { Action, ActionCreator } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { ANSWER_TIMEOUT_MS, BOX_OFFICE_TIMEOUT_MS } from '@app/core/http/api';
import { firstInTime } from '@app/core/streams/first-in-time';

/**
 * Longer than a request's calls can take, as their failure is an answer, too. There may be two: one reads the record
 * that the other changes, or looks how things stand after a failure. The box office may take as long for one.
 */
const LIMIT_MS = Math.max(2 * ANSWER_TIMEOUT_MS, BOX_OFFICE_TIMEOUT_MS) + 5000;

/**
 * Dispatches a request and waits for the action that answers it. The result is undefined when that takes too long, or
 * when the caller is destroyed before.
 */
export function injectAsk() {
  const store = inject(Store);
  const actions$ = inject(Actions);
  const owner = inject(DestroyRef);
  return <Creator extends ActionCreator>(
    request: Action,
    answers: readonly Creator[],
    isAnswer: (action: ReturnType<Creator>) => boolean = () => true,
  ): Promise<ReturnType<Creator> | undefined> => {
    const answer$ = actions$.pipe(ofType(...answers), filter(isAnswer));
    const answer = firstInTime(answer$, { owner, limit: LIMIT_MS });
    store.dispatch(request);
    return answer;
  };
}
