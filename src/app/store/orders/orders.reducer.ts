import { createReducer, on } from '@ngrx/store';
import type { OrderItem, OrderListState, QueryResult } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { initAction } from '../init.actions';
import { parseStoredList } from '../stored-json';
import { mergeOrderLists } from './merge-order-lists';
import { OrdersActions } from './orders.actions';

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
  on(AuthActions.resetAfterAuth, () => initialOrdersState),
  on(OrdersActions.fetchCurrent, (state, { offset, limit }) => ({
    ...state,
    current: {
      ...state.current,
      fetching: true,
      offset: offset ?? state.current.offset,
      limit: limit ?? state.current.limit,
    },
  })),
  on(OrdersActions.fetchCurrentSuccess, (state, { result }) => ({
    ...state,
    current: withNextPage(state.current, result),
  })),
  on(OrdersActions.fetchCurrentError, (state) => ({
    ...state,
    current: { ...state.current, fetching: false },
  })),
);

/** Tickets must be at hand without a network, so the current ones outlive the app. */
function withStoredOrders(current: OrderListState, stored: unknown): OrderListState {
  const orderList = parseStoredList<OrderItem>(stored) ?? [];
  return { ...current, fetching: false, orderList, hasOrders: orderList.length > 0 };
}

function withNextPage(
  current: OrderListState,
  { items, resultsCount }: QueryResult<OrderItem>,
): OrderListState {
  const orderList = mergeOrderLists(current.orderList, items, false);
  return {
    ...current,
    fetching: false,
    orderList,
    hasOrders: orderList.length > 0,
    offset: current.offset + resultsCount,
    fetchedAll: resultsCount < current.limit,
  };
}
