import type { Signal } from '@angular/core';
import { inject } from '@angular/core';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, exhaustMap, of, pipe, tap, timeout } from 'rxjs';
import { LoginService } from '@app/account/login.service';
import { EventService } from '@app/catalogue/event.service';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { EventItem, PerformanceId, PerformanceQuery } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { injectWhileHere } from '@app/core/routing/while-here';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';
import { EventsActions } from '@app/store/event-items/events.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { decideOnLottery } from './booking-decision';

const EVENT_TIMEOUT_MS = 8000;

/**
 * Opens the ticket lottery of a date, where the customer's entry stands. Only a signed-in customer has one, so the event
 * is fetched again after a sign-in.
 */
export function injectLotteryEntry(page: {
  eventItem: Signal<EventItem | undefined>;
  performanceId: Signal<PerformanceId | null | undefined>;
  eventQuery: Signal<PerformanceQuery | undefined>;
  _request: Signal<string>;
}) {
  const store = inject(Store);
  const eventService = inject(EventService);
  const loginService = inject(LoginService);
  const routerService = inject(RouterService);
  const whileLoading = injectWhileLoading();
  const whileHere = injectWhileHere();
  const known = injectKnownKey();
  /** The page still shows the event as a visitor sees it, which can't be entered. */
  let isForVisitor = false;

  function fetchEvent$(): Observable<EventItem> {
    const query = page.eventQuery();
    if (!query) return EMPTY;
    return whileLoading(eventService.fetchPerformance$(query).pipe(timeout(EVENT_TIMEOUT_MS))).pipe(
      tap((eventItem) => {
        isForVisitor = false;
        store.dispatch(EventsActions.fetchSuccess({ eventItem, performanceId: query.performanceId }));
      }),
    );
  }

  return rxMethod<void>(
    pipe(
      loginService.checkAuthentication(),
      exhaustMap(({ justLoggedIn }) => {
        // The page asks for the event after a sign-in, too, and has more patience.
        isForVisitor = justLoggedIn || (isForVisitor && page._request() !== 'answered');
        if (!isForVisitor) return of(page.eventItem());
        return whileHere(fetchEvent$()).pipe(
          catchError(() => {
            store.dispatch(showToast('loading.failed'));
            return EMPTY;
          }),
        );
      }),
      tap((event) => {
        if (!event) return;
        store.dispatch(decideOnLottery(event, page.performanceId(), routerService.currentTab, known));
      }),
    ),
  );
}
