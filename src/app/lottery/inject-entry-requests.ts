import { inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import type { Action } from '@ngrx/store';
import { filter, firstValueFrom, map, merge } from 'rxjs';
import type { PreOrder, PreOrderId } from '@app/core/records';
import { injectAsk } from '@app/store/inject-ask';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';

const { fetchPreOrder, fetchPreOrderSuccess, fetchPreOrderFailure } = PreOrdersActions;
const { deletePreOrder, deletePreOrderSuccess, deletePreOrderFailure } = PreOrdersActions;

const FETCHED = [fetchPreOrderSuccess, fetchPreOrderFailure];
const DELETED = [deletePreOrderSuccess, deletePreOrderFailure];
type AnswerCreator = (typeof FETCHED | typeof DELETED)[number];

/**
 * Sends a request for an entry and waits for its answer, which may come between the answers for others. Undefined when it
 * fails or takes too long, null when the user has gone elsewhere meanwhile.
 */
export function injectEntryRequests() {
  const ask = injectAsk();
  const leaving$ = inject(Router).events.pipe(
    filter((event) => event instanceof NavigationStart),
    map(() => null),
  );

  async function send(id: PreOrderId, request: Action, answers: AnswerCreator[]) {
    const asked = ask(
      request,
      answers,
      (answer) => ('preOrder' in answer ? answer.preOrder : answer).id === id,
    );
    const answer = await firstValueFrom(merge(asked, leaving$));
    return answer && ('preOrder' in answer ? answer.preOrder : undefined);
  }

  return {
    fetch: (id: PreOrderId) => send(id, fetchPreOrder({ id }), FETCHED),
    delete: (preOrder: PreOrder) => send(preOrder.id, deletePreOrder({ preOrder }), DELETED),
  };
}
