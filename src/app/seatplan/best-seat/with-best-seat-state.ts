/*
 * Derives what the page shows of one performance from the app's store, without dispatching or
 * changing anything. The ids are read once while the store is built, and the selectors are bound
 * to them. Prices also depend on the selected quota, so their selectors are chosen inside
 * functions that read it. Finally, missingContent folds the request, the prices and the
 * reservation into the one state that decides whether tickets can be added.
 */
import { computed, inject } from '@angular/core';
import { signalStoreFeature, type, withComputed } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import type { EventId, PerformanceId } from '@app/core/records';
import { maxTicketsInCart, SeatState } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { injectSelect } from '@app/store/inject-select';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { isSoldOut } from '../seatplan-load';

export interface BestSeatState {
  eventId: EventId | undefined;
  performanceId: PerformanceId | undefined;
  /** The id of the next ticket. The box office knows the seats, this page only counts. */
  sequentialSeatId: number;
  /** Whether everything about the performance has been asked for. */
  request: 'waiting' | 'sent' | 'failed';
}

/** What the app's store knows of the performance. */
export function withBestSeatState() {
  return signalStoreFeature(
    { state: type<BestSeatState>() },
    withComputed((state) => {
      const store = inject(Store);
      const select = injectSelect();
      // They stand in the address of the page.
      const [eventId, performanceId] = [state.eventId() ?? 0, state.performanceId() ?? ''];

      // These selectors are created with plain ids, so they don't follow a later change of the ids
      // in the state. Another performance needs a new store.
      const eventItem = store.selectSignal(EventItemsSelectors.selectEventItem(eventId));
      const performance = store.selectSignal(PerformanceSelectors.selectPerformance(eventId, performanceId));
      const preferences = store.selectSignal(CartSelectors.selectCartPreferences(performanceId));
      const reservationState = store.selectSignal(
        PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId),
      );
      /** The reservation of a seat plan below this page. It stays in the store until this page has its own. */
      const reservationBefore = reservationState();
      // Compares by identity with the object found when the store was built. If that was R1, this
      // stays false until another object R2 with a selected reservation takes its place.
      const hasReservation = computed(
        () => !!reservationState()?.selected && reservationState() !== reservationBefore,
      );
      // Unlike their neighbours, these three take no performanceId, so they aren't limited to this
      // performance.
      const reservationIsFetching = store.selectSignal(PerformanceReservationSelectors.isFetching);
      const reservationError = store.selectSignal(PerformanceReservationSelectors.selectError);
      const paymentIsFetching = store.selectSignal(PaymentSelectors.isFetching);
      const quotasFetching = store.selectSignal(QuotaSelectors.selectQuotasFetching(performanceId));
      const selectedQuotaId = store.selectSignal(QuotaSelectors.selectSelectedQuotaId(performanceId));
      // The quota is read inside the function, so the selector changes along with it. A selector
      // built once would stay with the first quota.
      const pricesLoaded = select(() => PricesSelectors.isLoaded(performanceId, selectedQuotaId()));
      const pricesFetching = select(() => PricesSelectors.isFetching(performanceId, selectedQuotaId()));
      const sessionRegionId = store.selectSignal(RegionsSelectors.selectSessionRegionId);
      // The first group marked as default supplies ticketPrices below. Without one that list is
      // empty, and missingContent finds no seats.
      const priceGroups = select(() =>
        PricesSelectors.selectAllPriceGroupsForPerformance(performanceId, selectedQuotaId()),
      );
      /** One for each category. */
      const ticketPrices = computed(
        () => priceGroups().find(({ defaultPriceGroup }) => defaultPriceGroup)?.ticketPrices ?? [],
      );

      // In the computed for maxTicketsInCart, the bare name after ?? is the imported default, used
      // until the preferences hold a limit. The page holds back its first load until deferInit
      // sees a session region.
      return {
        eventItem,
        performance,
        reservationState,
        hasReservation,
        reservationIsFetching,
        seatReservations: store.selectSignal(
          PerformanceReservationSelectors.selectSeatReservations(performanceId),
        ),
        maxTicketsInCart: computed(() => preferences().maxTicketsInCart ?? maxTicketsInCart),
        numberOfTickets: computed(() => preferences().numberOfTickets),
        pricesLoaded,
        pricesFetching,
        priceGroups,
        ticketPrices,
        promotions: store.selectSignal(PromotionSelectors.selectPromotionsForSeatplan(performanceId)),
        quotas: store.selectSignal(QuotaSelectors.selectQuotasPerPerformance(performanceId)),
        quotasFetching,
        selectedQuotaId,
        selectedQuota: store.selectSignal(QuotaSelectors.selectSelectedQuota(performanceId)),
        deferInit: computed(() => sessionRegionId() !== undefined),
        fetching: computed(
          () => pricesFetching() || quotasFetching() || paymentIsFetching() || reservationIsFetching(),
        ),
        /** Why no ticket can be added yet. It takes prices, and a reservation to put it into. */
        missingContent: computed((): ContentState | undefined => {
          // Comes first, because after a failed fetch of the performance the other signals say
          // nothing about this try.
          if (state.request() === 'failed') return 'failed';
          // Once there is a reservation, fetching it again doesn't count as loading, so the
          // content stays in place while a ticket is added.
          const isReserving = !hasReservation() && reservationIsFetching();
          if (state.request() === 'waiting' || pricesFetching() || isReserving) return 'loading';
          const isLoaded = pricesLoaded() && hasReservation();
          // Being sold out also leaves the page without a reservation, but it is an answer and not
          // a failure, so it goes on to 'empty' below.
          if (!isLoaded && !isSoldOut(reservationError())) return 'failed';
          // One category that isn't FULL is enough. If all of them are FULL, or there are no
          // prices at all, the result is 'empty' even with a valid reservation.
          const hasSeats = ticketPrices().some(({ seatState }) => seatState !== SeatState.FULL);
          if (isLoaded && hasSeats) return undefined;
          // The quotas tell whether there are other seats.
          return quotasFetching() ? 'loading' : 'empty';
        }),
      };
    }),
  );
}
