/*
 * Gathers store state about one performance into signals for the page, and derives from them what
 * to highlight and whether a plan can be shown. Most values come straight from selectors bound to
 * the ids passed in, while the state of the last load is followed through the actions themselves.
 * Since the store holds a single plan, which may belong to another performance, the derived values
 * compare its id with this one before relying on it. The function has to be called in an injection
 * context.
 */
import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, map } from 'rxjs';
import type { EventId, PerformanceId } from '@app/core/records';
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
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import { hasOtherSeats } from '../quota-options';
import { isSoldOut } from '../seatplan-load';

/** What the seat-plan page shows of a performance. */
export function injectSeatplanView(eventId: EventId, performanceId: PerformanceId) {
  const store = inject(Store);
  const select = injectSelect();
  const performance = store.selectSignal(PerformanceSelectors.selectPerformance(eventId, performanceId));
  const quotas = store.selectSignal(QuotaSelectors.selectQuotasPerPerformance(performanceId));
  const quotasFetching = store.selectSignal(QuotaSelectors.selectQuotasFetching(performanceId));
  const selectedQuotaId = store.selectSignal(QuotaSelectors.selectSelectedQuotaId(performanceId));
  const isQuotaSoldOut = store.selectSignal(
    QuotaSelectors.selectSelectedQuotaSoldOut(eventId, performanceId),
  );
  const promotions = store.selectSignal(PromotionSelectors.selectPromotionsForSeatplan(performanceId));
  // The selector depends on the selected quota, so it is built in a function that reads that
  // signal; a selector built once would keep the quota of the first moment.
  const priceGroups = select(() =>
    PricesSelectors.selectListPriceGroupsForPerformance(performanceId, undefined, selectedQuotaId()),
  );
  const preferences = store.selectSignal(CartSelectors.selectCartPreferences(performanceId));

  const reservationState = store.selectSignal(
    PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId),
  );
  // This selector takes no performance, unlike reservationState, so the flag by itself doesn't
  // tell whose reservation is being fetched.
  const reservationFetching = store.selectSignal(PerformanceReservationSelectors.isFetching);
  const paymentFetching = store.selectSignal(PaymentSelectors.isFetching);

  const planFetching = store.selectSignal(SeatplanSelectors.isFetching);
  /** The store has room for one plan. Ionic keeps the page alive below another one, which may show its own. */
  const plannedId = store.selectSignal(SeatplanSelectors.selectPerformanceId);
  /** Set when the last plan could not be had. The store then still has the plan of the quota before. */
  const planFailure = toSignal(
    inject(Actions).pipe(
      ofType(SeatplanActions.fetch, SeatplanActions.fetchError),
      filter((action) => ('queryData' in action ? action.queryData : action).performanceId === performanceId),
      map((action): ContentState | undefined => {
        // A new fetch for this performance clears the old failure, so a retry isn't shown as
        // failed while it runs. Before the first of these actions the signal is undefined as well,
        // which counts as no failure.
        if (action.type === SeatplanActions.fetch.type) return undefined;
        return isSoldOut(action.error) ? 'empty' : 'failed';
      }),
    ),
  );

  return {
    eventItem: store.selectSignal(EventItemsSelectors.selectEventItem(eventId)),
    performance,
    quotas,
    selectedQuota: store.selectSignal(QuotaSelectors.selectSelectedQuota(performanceId)),
    promotions,
    priceGroups,
    preferences,
    reservationState,
    isBusy: computed(() => reservationFetching() || paymentFetching()),

    /** Names what the plan highlights. Where there are quotas, their switch takes this place. */
    highlights: computed(() => {
      if (quotas().length) return [];
      const { highlightSeatsWithPromotionId, highlightSeatsWithPriceGroupId } = preferences();
      // Holds two labels at most, the promotion first. With promotion 12 chosen and no price
      // group, the list has just the label of promotion 12; an id that matches nothing gives
      // undefined and is filtered out.
      return [
        promotions().find(({ id }) => id === highlightSeatsWithPromotionId)?.promotionLabel,
        priceGroups().find(({ id }) => id === highlightSeatsWithPriceGroupId)?.groupName,
      ].filter((label) => label !== undefined);
    }),

    isPlanOfAnother: computed(() => plannedId() !== undefined && plannedId() !== performanceId),
    hasOtherSeats: computed(() => hasOtherSeats(quotas(), performance(), selectedQuotaId())),
    /** Why there is no plan to show, or undefined when there is one. `empty` stands for seats that are sold out. */
    missingPlan: computed((): ContentState | undefined => {
      // Comes first because the checks below make sense only for the plan of this performance.
      // With no plan in the store yet, plannedId is undefined, which also counts as loading.
      if (plannedId() !== performanceId || planFetching() || quotasFetching()) return 'loading';
      // Needs both a plan that didn't fail and a reservation. As this comes before the sold-out
      // check, a user with a reservation still sees the plan of a quota that has sold out.
      if (!planFailure() && reservationState()) return undefined;
      if (planFailure() === 'empty' || isQuotaSoldOut()) return 'empty';
      // Reached when the plan failed for another reason, or when there is no reservation. In both
      // cases a reservation still being fetched keeps the page loading; once that ends without a
      // change, it shows the failure.
      return reservationFetching() ? 'loading' : 'failed';
    }),
  };
}
