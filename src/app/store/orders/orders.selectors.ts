/*
 * Reads the orders slice, whose current and archived lists have the same shape. Most selectors
 * therefore take a flag, true for the archive, and pick one field from the list it stands for.
 * Looking up a single order searches both lists.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { OrderItemId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { OrdersState } from './orders.reducer';

const selectOrdersState = createFeatureSelector<OrdersState>('orders');
const selectCurrent = createSelector(selectOrdersState, ({ current }) => current);
const selectArchive = createSelector(selectOrdersState, ({ archive }) => archive);
/**
 * Picks one of two existing selectors instead of creating one, so all that build on it share its
 * memoized result.
 */
const selectListState = (archive: boolean) => (archive ? selectArchive : selectCurrent);

/**
 * In selectOrderItem the current list comes first and wins when an id is in both, as can happen
 * once pre-orders have added a past order to the archive. An id in neither gives undefined.
 */
export const OrdersSelectors = {
  selectCurrent,
  selectArchive,
  isFetching: memoizeByArgs((archive: boolean) =>
    createSelector(selectListState(archive), ({ fetching }) => fetching),
  ),
  hasOrders: memoizeByArgs((archive: boolean) =>
    createSelector(selectListState(archive), ({ hasOrders }) => hasOrders),
  ),
  selectOrders: memoizeByArgs((archive: boolean) =>
    createSelector(selectListState(archive), ({ orderList }) => orderList),
  ),
  fetchedAll: memoizeByArgs((archive: boolean) =>
    createSelector(selectListState(archive), ({ fetchedAll }) => fetchedAll),
  ),
  /** Counts the list's entries; one of them may hold several tickets. */
  selectNumberOfTickets: memoizeByArgs((archive: boolean) =>
    createSelector(selectListState(archive), ({ orderList }) => orderList.length),
  ),
  selectOrderItem: memoizeByArgs((orderItemId: OrderItemId) =>
    createSelector(selectCurrent, selectArchive, (current, archive) =>
      [...current.orderList, ...archive.orderList].find(({ id }) => id === orderItemId),
    ),
  ),
};
