import { computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, map } from 'rxjs';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';

/** The date of the route, whose lottery somebody is about to enter. */
export function injectLotteryDate() {
  const store = inject(Store);
  const fetchEvent = injectFetchEvent();
  const { paramMap } = inject(ActivatedRoute).snapshot;
  const eventId = Number(paramMap.get('eventId'));
  const performanceId = paramMap.get('performanceId') ?? '';

  const performance = store.selectSignal(PerformanceSelectors.selectPerformance(eventId, performanceId));
  const hasSession = store.selectSignal(AuthSelectors.selectInitialized);
  const hasFailed = toSignal(
    inject(Actions).pipe(
      ofType(EventsActions.fetch, EventsActions.fetchSuccess, EventsActions.fetchError),
      filter((action) => action.type !== EventsActions.fetchError.type || action.eventId === eventId),
      map(({ type }) => type === EventsActions.fetchError.type),
    ),
    { initialValue: false },
  );

  const fetch = () => fetchEvent({ eventId, performanceId });

  // Whoever comes from the event brings it along.
  effect(() => {
    if (hasSession() && !performance()) untracked(fetch);
  });

  return {
    eventId,
    performanceId,
    eventItem: store.selectSignal(EventItemsSelectors.selectEventItem(eventId)),
    performance,
    cart: store.selectSignal(PreOrdersSelectors.getLotteryCart(performanceId)),
    /** Why there is no lottery to enter. */
    lack: computed((): ContentState | undefined => {
      if (performance()?.preOrderType) return undefined;
      if (performance()) return 'empty';
      return hasFailed() ? 'failed' : 'loading';
    }),
    fetch,
  };
}
