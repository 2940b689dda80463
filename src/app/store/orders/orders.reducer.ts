import { createReducer, on } from '@ngrx/store';
import type { OrderItem, OrderListState } from '@app/core/records';
import { initAction } from '../init.actions';
import { parseStoredList } from '../stored-json';

export interface OrdersState {
  archive: OrderListState;
  current: OrderListState;
}

const emptyList: OrderListState = {
  fetching: false,
  hasOrders: false,
  orderList: [],
  offset: 0,
  limit: 10,
  fetchedAll: false,
};

export const initialOrdersState: OrdersState = { archive: emptyList, current: emptyList };

export const ordersReducer = createReducer(
  initialOrdersState,
  on(initAction, (state, { currentOrderItemList }) => ({
    ...state,
    current: withStoredOrders(state.current, currentOrderItemList),
  })),
);

/** Tickets must be at hand without a network, so the current ones outlive the app. */
function withStoredOrders(current: OrderListState, stored: unknown): OrderListState {
  const orderList = parseStoredList<OrderItem>(stored) ?? [];
  return { ...current, fetching: false, orderList, hasOrders: orderList.length > 0 };
}
