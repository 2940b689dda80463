import { DestroyRef, inject } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { filter, map } from 'rxjs';
import { EventService } from '@app/catalogue/event.service';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import type { Performance } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { firstInTime } from '@app/core/streams';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { injectRead } from '@app/store/inject-read';
import { injectCartRoute } from './cart-route';

/** The ways back from the cart: to the page before, or to where its seats are chosen. */
export function injectLeaveCart() {
  const { eventId, performanceId, quotaId } = injectCartRoute();
  const fetchEvent = injectFetchEvent();
  const read = injectRead();
  const actions$ = inject(Actions);
  const destroyRef = inject(DestroyRef);
  const navController = inject(NavController);
  const routerService = inject(RouterService);
  const eventService = inject(EventService);
  const outlet = inject(IonRouterOutlet, { optional: true });

  /** How its seats are chosen was known before there was a cart, unless the app has been loaded anew. */
  function findPerformance(): Promise<Performance | undefined> {
    const known = read(PerformanceSelectors.selectPerformance(eventId, performanceId));
    if (known) return Promise.resolve(known);
    const answer$ = actions$.pipe(
      ofType(EventsActions.fetchSuccess, EventsActions.fetchError),
      filter((answer) => answer.performanceId === performanceId),
      map((answer) => ('eventItem' in answer ? answer.eventItem.selectedPerformance : undefined)),
    );
    const answer = firstInTime(answer$, { owner: destroyRef, limit: ANSWER_TIMEOUT_MS });
    fetchEvent({ eventId, performanceId });
    return answer;
  }

  /** To the event, if nobody can tell. False when the user stays. */
  async function goToSeats(): Promise<boolean> {
    const performance = await findPerformance();
    const page = performance && ['/', await eventService.getSeatPage(performance)];
    if (destroyRef.destroyed) return true;
    return navController.navigateBack([...(page ?? ['app/home/performances']), eventId, performanceId], {
      queryParams: { quotaId },
    });
  }

  /** Whoever was led here from home has not chosen the seats there. */
  function goBack(): Promise<boolean> {
    const canPop = outlet?.canGoBack() && routerService.previousUrl !== '/app/home';
    return canPop ? navController.pop() : goToSeats();
  }

  return { goBack, goToSeats };
}
