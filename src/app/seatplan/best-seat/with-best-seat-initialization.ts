/*
 * Loads what the page needs and finds the way out when that is impossible. With the performance at
 * hand, initialize sends a batch of actions to the app's store. Otherwise it hands over to
 * refetchPerformance, which stores the fetched event and calls initialize again with refetch set,
 * so a second miss leads away instead of fetching forever. The request in the state tells the page
 * how far this has come.
 */
import { HttpErrorResponse } from '@angular/common/http';
import type { Signal } from '@angular/core';
import { inject } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { patchState, signalStoreFeature, type, withMethods } from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, switchMap, tap } from 'rxjs';
import { EventService } from '@app/catalogue/event.service';
import { rollbar } from '@app/core/errors/rollbar';
import { Api } from '@app/core/http/api';
import type {
  EventItem,
  Performance,
  PerformanceId,
  PerformanceReservationState,
  QuotaId,
} from '@app/core/records';
import { maxTicketsInCart, NO_QUOTA, singlePerformanceQuery } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { CartActions } from '@app/store/cart/cart.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { isChosenHere } from '../seatplan-load';
import type { BestSeatState } from './with-best-seat-state';

/**
 * Signals that an earlier feature of the same store has to provide. The type check on
 * signalStoreFeature enforces that order.
 */
interface KnownPerformance {
  eventItem: Signal<EventItem | undefined>;
  performance: Signal<Performance | undefined>;
  selectedQuotaId: Signal<QuotaId | undefined>;
  reservationState: Signal<PerformanceReservationState | undefined>;
  hasReservation: Signal<boolean>;
}

interface Start {
  /** True once the performance has been fetched. If it is still unknown then, it doesn't exist. */
  refetch: boolean;
}

/** Asks for everything that the page needs, and leads away from a performance that doesn't exist. */
export function withBestSeatInitialization() {
  return signalStoreFeature(
    { state: type<BestSeatState>(), props: type<KnownPerformance>() },
    withMethods((store) => {
      const appStore = inject(Store);
      const eventService = inject(EventService);
      const routerService = inject(RouterService);
      const routerOutlet = inject(IonRouterOutlet, { optional: true });
      const { channel: saleschannel } = inject(Api);
      const reporting = inject(rollbar);
      // Kept per store and outside its state, as nothing on the page shows it. Loading quota A,
      // trying A again and then switching to B makes a new view for the first and the third load,
      // but not for the second.
      let shownQuotaId: QuotaId | undefined;

      function leave(): void {
        const href = `app/home/performances/${store.eventId()}/${store.performanceId()}`;
        routerService.goBack(routerOutlet, href);
      }

      function initialize({ refetch }: Start): void {
        const [eventId, performanceId] = [store.eventId(), store.performanceId()];
        const [eventItem, performance] = [store.eventItem(), store.performance()];
        // The app's store may not know the performance yet, for instance when the page is opened
        // straight from a link.
        if (!refetch && !performance && eventId && performanceId) {
          refetchPerformance({ performanceId, refetch: true });
          return;
        }
        // Reached when an id is missing, or when the event or performance is still unknown after
        // the fetch.
        if (!eventId || !performanceId || !eventItem || !performance) {
          leave();
          return;
        }

        const quotaId = store.selectedQuotaId() ?? NO_QUOTA;
        const { maxTicketsPerOrder } = eventItem.additionalEventInfo?.partnerInformation ?? {};
        // Another try shows the same prices.
        const isNewView = quotaId !== shownQuotaId;
        shownQuotaId = quotaId;
        // Tickets already reserved here for this quota are kept. After refetchPerformance the
        // request is 'waiting', so the reservation is then fetched anew.
        const hasOwnTickets =
          store.request() === 'sent' &&
          store.hasReservation() &&
          isChosenHere(store.reservationState(), quotaId);
        // The whole list is built before the first dispatch, so its conditions see the state as it
        // was. A maxTicketsPerOrder of 0 counts as not set and falls back to the general limit.
        for (const action of [
          ...(isNewView ? [PricesActions.show({ eventItem, performanceId })] : []),
          CartActions.setMaxTicketInCart({
            performanceId,
            maxTicketsInCart: maxTicketsPerOrder || maxTicketsInCart,
          }),
          ...(performance.quotas?.length ? [QuotaActions.fetch({ eventId, performanceId })] : []),
          PricesActions.fetch({ performanceId, quotaId }),
          ...(hasOwnTickets
            ? []
            : [PerformanceReservationActions.fetch({ performanceId, bestSeat: true, quotaId })]),
        ]) {
          appStore.dispatch(action);
        }
        // Comes after the dispatches, because with 'sent' and neither prices nor a fetch under
        // way, missingContent would report 'failed'.
        patchState(store, { request: 'sent' });
      }

      // A newer call cancels the request of the one before, so a late answer can't overwrite it.
      const refetchPerformance = rxMethod<Start & { performanceId: PerformanceId }>(
        switchMap(({ performanceId, refetch }) => {
          patchState(store, { request: 'waiting' });
          const eventId = store.eventId() ?? 0;
          return eventService
            .fetchPerformance$(singlePerformanceQuery({ eventId, performanceId, saleschannel }))
            .pipe(
              tap((eventItem) => {
                // Must come before initialize, which looks up the event and the performance in the
                // app's store.
                appStore.dispatch(EventsActions.fetchSuccess({ eventItem, performanceId }));
                initialize({ refetch });
              }),
              catchError((error: unknown) => {
                reporting.info('The performance could not be fetched.', error);
                // Only a 404 means that there is no such performance. After other errors the page
                // stays, and entering it again makes another try.
                if (error instanceof HttpErrorResponse && error.status === 404) leave();
                else patchState(store, { request: 'failed' });
                // Ends just this one fetch. The error is caught inside switchMap, so the outer
                // stream lives on and later calls still work.
                return EMPTY;
              }),
            );
        }),
      );

      return { initialize, refetchPerformance, leave };
    }),
  );
}
