import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { CartPreferences, PerformanceId } from '@app/core/records';
import { maxTicketsInCart, memoizeByArgs } from '@app/core/records';
import type { CartState } from './cart.reducer';

const selectCartState = createFeatureSelector<CartState>('cart');
const selectStoredPreferences = memoizeByArgs((performanceId: PerformanceId) =>
  createSelector(selectCartState, ({ cartPreferences }) => cartPreferences.get(performanceId)),
);

const defaultPreferences: CartPreferences = { numberOfTickets: 1, maxTicketsInCart, seedSeatId: undefined };

export const CartSelectors = {
  isCartCollapsed: createSelector(selectCartState, ({ collapsed }) => collapsed),
  /** The defaults stand in for a missing entry only, never for a single missing field. */
  selectCartPreferences: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(
      selectStoredPreferences(performanceId),
      (preferences) => preferences ?? defaultPreferences,
    ),
  ),
  selectNumberOfTickets: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectStoredPreferences(performanceId), (preferences) => preferences?.numberOfTickets),
  ),
  selectMaxTicketsInCartForPerformanceId: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(selectStoredPreferences(performanceId), (preferences) => preferences?.maxTicketsInCart),
  ),
  selectHighlightSeatsWithPromotionId: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(
      selectStoredPreferences(performanceId),
      (preferences) => preferences?.highlightSeatsWithPromotionId,
    ),
  ),
  selectHighlightSeatsWithPriceGroupId: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(
      selectStoredPreferences(performanceId),
      (preferences) => preferences?.highlightSeatsWithPriceGroupId,
    ),
  ),
};
