/*
 * Collects what a page needs to enter a lottery: the ids from the route, the matching signals from
 * the store, and the reason if there is nothing to enter. If the date lacks its lottery, the event
 * is fetched once as soon as the session is ready, and the page can call the same fetch to try
 * again. It has to be called in an injection context, because it injects services and creates an
 * effect.
 */
import { computed, effect, inject, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { currentEntry } from '@app/catalogue/booking-rules';
import type { EventId } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { injectFetchState } from '@app/shared/components/content-state/fetch-state';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { PreOrderService } from './pre-order.service';

/** The date of the route, whose lottery somebody is about to enter. */
export function injectLotteryDate() {
  const store = inject(Store);
  const fetchEvent = injectFetchEvent();
  const { datesBeingEntered } = inject(PreOrderService);
  // A snapshot, so the ids stay as they were when the page was created.
  const { paramMap } = inject(ActivatedRoute).snapshot;
  const eventId = Number(paramMap.get('eventId'));
  const performanceId = paramMap.get('performanceId') ?? '';

  const performance = store.selectSignal(PerformanceSelectors.selectPerformance(eventId, performanceId));
  const hasSession = store.selectSignal(AuthSelectors.selectInitialized);
  // Fetches of other events run through the same actions and must not change the state of this
  // page.
  const fetchState = injectFetchState(
    EventsActions.fetch,
    EventsActions.fetchSuccess,
    EventsActions.fetchError,
    (action) => eventIdOf(action) === eventId,
  );

  const fetch = () => fetchEvent({ eventId, performanceId });

  // The event's page has fetched the lottery already. A date that comes from a list may lack it.
  let isFetched = false;
  // The flag is set before the fetch, so an answer that still has no preOrderType doesn't start
  // another one. It doesn't block a fetch that the page asks for.
  effect(() => {
    if (isFetched || !hasSession() || performance()?.preOrderType) return;
    isFetched = true;
    // Signals that the fetch reads must not make the effect run again.
    untracked(fetch);
  });

  return {
    eventId,
    performanceId,
    eventItem: store.selectSignal(EventItemsSelectors.selectEventItem(eventId)),
    performance,
    cart: store.selectSignal(PreOrdersSelectors.getLotteryCart(performanceId)),
    isBeingEntered: computed(() => datesBeingEntered().includes(performanceId)),
    /** Why there is no lottery to enter. */
    lack: computed((): ContentState | undefined => {
      // An existing entry comes first: even if the lottery is known, there is nothing left to
      // enter.
      if (currentEntry(performance())) return 'empty';
      return performance()?.preOrderType ? undefined : fetchState();
    }),
    fetch,
  };
}

/**
 * Finds the event that an action belongs to by the fields it carries. The former id takes
 * precedence: a success with formerId 7 for an item with id 12 still answers the request for 7.
 */
function eventIdOf(
  action: ReturnType<
    typeof EventsActions.fetch | typeof EventsActions.fetchSuccess | typeof EventsActions.fetchError
  >,
): EventId | undefined {
  if ('queryData' in action) return action.queryData.eventId;
  return 'eventItem' in action ? (action.formerId ?? action.eventItem.id) : action.eventId;
}
