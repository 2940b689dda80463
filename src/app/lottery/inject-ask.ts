import { inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { filter, firstValueFrom, map, merge, timer } from 'rxjs';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import type { PreOrder, PreOrderId } from '@app/core/records';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';

const { fetchPreOrderSuccess, fetchPreOrderFailure, deletePreOrderSuccess, deletePreOrderFailure } =
  PreOrdersActions;

/** The requests for one entry that somebody waits for, with their answers. */
const FETCH = { success: fetchPreOrderSuccess, failure: fetchPreOrderFailure };
const DELETE = { success: deletePreOrderSuccess, failure: deletePreOrderFailure };

/**
 * Sends a request for an entry and waits for its answer, which may come between the answers for others. Undefined when it
 * fails or takes too long, null when the user has gone elsewhere meanwhile.
 */
export function injectAsk() {
  const store = inject(Store);
  const actions$ = inject(Actions);
  const router = inject(Router);

  function ask(id: PreOrderId, request: Action, answers: typeof FETCH | typeof DELETE) {
    const answer$ = merge(
      actions$.pipe(
        ofType(answers.success),
        map(({ preOrder }) => preOrder),
        filter((preOrder) => preOrder.id === id),
      ),
      merge(
        actions$.pipe(
          ofType(answers.failure),
          filter((failure) => failure.id === id),
        ),
        timer(ANSWER_TIMEOUT_MS),
      ).pipe(map(() => undefined)),
      router.events.pipe(
        filter((event) => event instanceof NavigationStart),
        map(() => null),
      ),
    );
    const answer = firstValueFrom(answer$);
    store.dispatch(request);
    return answer;
  }

  return {
    fetch: (id: PreOrderId): Promise<PreOrder | null | undefined> =>
      ask(id, PreOrdersActions.fetchPreOrder({ id }), FETCH),
    delete: (preOrder: PreOrder): Promise<PreOrder | null | undefined> =>
      ask(preOrder.id, PreOrdersActions.deletePreOrder({ preOrder }), DELETE),
  };
}
