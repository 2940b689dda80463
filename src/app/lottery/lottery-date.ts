import { computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, map } from 'rxjs';
import type { EventId } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';

const STATES: Record<string, ContentState> = {
  [EventsActions.fetch.type]: 'loading',
  [EventsActions.fetchSuccess.type]: 'empty',
  [EventsActions.fetchError.type]: 'failed',
};

/** The date of the route, whose lottery somebody is about to enter. */
export function injectLotteryDate() {
  const store = inject(Store);
  const fetchEvent = injectFetchEvent();
  const { paramMap } = inject(ActivatedRoute).snapshot;
  const eventId = Number(paramMap.get('eventId'));
  const performanceId = paramMap.get('performanceId') ?? '';

  const performance = store.selectSignal(PerformanceSelectors.selectPerformance(eventId, performanceId));
  const hasSession = store.selectSignal(AuthSelectors.selectInitialized);
  /** What has become of the latest request for the event. */
  const answer = toSignal(
    inject(Actions).pipe(
      ofType(EventsActions.fetch, EventsActions.fetchSuccess, EventsActions.fetchError),
      filter((action) => eventIdOf(action) === eventId),
      map(({ type }) => STATES[type]),
    ),
    { initialValue: 'loading' },
  );

  const fetch = () => fetchEvent({ eventId, performanceId });

  // Whoever comes from the event brings it along. Lists may tell less of it.
  let isFetched = false;
  effect(() => {
    if (isFetched || !hasSession() || performance()?.preOrderType) return;
    isFetched = true;
    untracked(fetch);
  });

  return {
    eventId,
    performanceId,
    eventItem: store.selectSignal(EventItemsSelectors.selectEventItem(eventId)),
    performance,
    cart: store.selectSignal(PreOrdersSelectors.getLotteryCart(performanceId)),
    /** Why there is no lottery to enter. */
    lack: computed((): ContentState | undefined => {
      const { preOrderType, activePreOrder } = performance() ?? {};
      if (activePreOrder) return 'empty';
      return preOrderType ? undefined : answer();
    }),
    fetch,
  };
}

function eventIdOf(
  action: ReturnType<
    typeof EventsActions.fetch | typeof EventsActions.fetchSuccess | typeof EventsActions.fetchError
  >,
): EventId | undefined {
  if ('queryData' in action) return action.queryData.eventId;
  return 'eventItem' in action ? action.eventItem.id : action.eventId;
}
