import { DestroyRef, inject } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { EventService } from '@app/catalogue/event.service';
import { Api } from '@app/core/http/api';
import type { Performance } from '@app/core/records';
import { singlePerformanceQuery } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { injectRead } from '@app/store/inject-read';
import { injectCartRoute } from './cart-route';

/** The ways back from the cart: to the page before, or to where its seats are chosen. */
export function injectLeaveCart() {
  const { eventId, performanceId, quotaId } = injectCartRoute();
  const { channel: saleschannel } = inject(Api);
  const ask = injectAsk();
  const read = injectRead();
  const destroyRef = inject(DestroyRef);
  const navController = inject(NavController);
  const routerService = inject(RouterService);
  const eventService = inject(EventService);
  const outlet = inject(IonRouterOutlet, { optional: true });

  /** The cart's date, which says how its seats are chosen. Fetched only after the app was loaded anew. */
  async function findPerformance(): Promise<Performance | undefined> {
    const known = read(PerformanceSelectors.selectPerformance(eventId, performanceId));
    if (known) return known;
    const { fetch, fetchSuccess, fetchError } = EventsActions;
    const answer = await ask(
      fetch({ queryData: singlePerformanceQuery({ eventId, performanceId, saleschannel }) }),
      [fetchSuccess, fetchError],
      (each) => each.performanceId === performanceId,
    );
    return answer?.type === fetchSuccess.type ? answer.eventItem.selectedPerformance : undefined;
  }

  /** Opens the seat plan or the best-seat page, or the event if the date can't be found. False when the user stays. */
  async function goToSeats(): Promise<boolean> {
    const performance = await findPerformance();
    const page = performance && ['/', await eventService.getSeatPage(performance)];
    if (destroyRef.destroyed) return true;
    return navController.navigateBack([...(page ?? ['app/home/performances']), eventId, performanceId], {
      queryParams: { quotaId },
    });
  }

  /** Leads to the page before or, if there is none or it is the home page, to where the seats are chosen. */
  function goBack(): Promise<boolean> {
    const canPop = outlet?.canGoBack() && routerService.previousUrl !== '/app/home';
    return canPop ? navController.pop() : goToSeats();
  }

  return { goBack, goToSeats };
}
