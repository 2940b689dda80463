import { inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { filter, take, takeUntil } from 'rxjs';
import type { EventId, PerformanceId } from '@app/core/records';
import { isMembership } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { filterNotNull } from '@app/core/streams';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectRead } from '@app/store/inject-read';

interface Booking {
  eventId?: EventId;
  performanceId?: PerformanceId | null;
}

/** The ways out of a payment page. */
export function injectLeavePayment() {
  const router = inject(Router);
  const routerService = inject(RouterService);
  const navController = inject(NavController);
  const store = inject(Store);
  const read = injectRead();

  /** Leads to the page where the event is booked, once the event is known. The user may go elsewhere before. */
  function goBackToEvent({ eventId = 0, performanceId }: Booking): void {
    const hasLeft$ = router.events.pipe(filter((event) => event instanceof NavigationStart));
    store
      .select(EventItemsSelectors.selectEventItem(eventId))
      .pipe(filterNotNull(), take(1), takeUntil(hasLeft$))
      .subscribe((event) => {
        const page = isMembership(event)
          ? ['app/home/subscription-info/event', eventId]
          : ['app/home/performances', eventId, performanceId];
        void navController.navigateBack(page, { replaceUrl: true });
      });
    const parts = { basic: true, additional: true, performanceinfo: true };
    const queryData = { eventId, performanceId: performanceId ?? undefined, ...parts };
    store.dispatch(EventsActions.fetch({ queryData }));
  }

  /** Leads back to where the user came from. */
  async function goBack(booking: Booking): Promise<void> {
    if (await navController.pop()) return;
    // The page before may be one that the user has left to come here. After the browser's way forward it is all there is.
    const page = routerService.trail.at(-2) ?? routerService.previousUrl;
    if (page && (await navController.navigateBack(page))) return;
    const event = read(EventItemsSelectors.selectEventItem(booking.eventId ?? 0));
    // An event that could not be fetched would keep the user here.
    if (event && booking.performanceId) goBackToEvent(booking);
    else await navController.navigateBack('app/home', { replaceUrl: true });
  }

  return { goBack, goBackToEvent };
}
