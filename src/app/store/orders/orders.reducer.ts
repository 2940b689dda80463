import { createReducer, on } from '@ngrx/store';
import type { OrderItem, OrderListState, PreOrder, QueryResult } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { initAction } from '../init.actions';
import { PreOrdersActions } from '../pre-orders/pre-orders.actions';
import { parseStoredList } from '../stored-json';
import { mergeOrderLists } from './merge-order-lists';
import { isRunning, startOf } from './order-times';
import type { Paging } from './orders.actions';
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
  // Tickets must be at hand without a network, so the current ones outlive the app.
  on(initAction, (state, { currentOrderItemList }) => ({
    ...state,
    current: withOrders(state.current, parseStoredList<OrderItem>(currentOrderItemList) ?? []),
  })),
  on(AuthActions.resetAfterAuth, () => initialOrdersState),

  on(OrdersActions.fetchCurrent, (state, paging) => ({
    ...state,
    current: whileFetching(state.current, paging),
  })),
  on(OrdersActions.fetchArchive, (state, paging) => ({
    ...state,
    archive: whileFetching(state.archive, paging),
  })),
  // An order lies where it was listed last: it moves when its evening is over, or has been put off.
  on(OrdersActions.fetchCurrentSuccess, ({ current, archive }, { result }) => ({
    current: withNextPage(current, result, false),
    archive: withoutOrders(archive, result.items),
  })),
  on(OrdersActions.fetchArchiveSuccess, ({ current, archive }, { result }) => {
    // Some back ends count an evening as past from its beginning, but whoever comes late still needs the ticket.
    const items = without(result.items, current.orderList.filter(isRunning));
    return {
      current: withoutOrders(current, items),
      archive: withNextPage(archive, { ...result, items }, true),
    };
  }),
  on(OrdersActions.fetchCurrentError, (state) => ({
    ...state,
    current: { ...state.current, fetching: false },
  })),
  on(OrdersActions.fetchArchiveError, (state) => ({
    ...state,
    archive: { ...state.archive, fetching: false },
  })),

  on(PreOrdersActions.loadPreOrdersSuccess, (state, { preOrderListResponse: { preOrders } }) => ({
    ...state,
    archive: withOrders(
      state.archive,
      mergeOrderLists(
        without(pastOrdersOf(preOrders), state.current.orderList.filter(isRunning)),
        // An entry may tell less of its order than the archive does.
        state.archive.orderList,
        true,
      ),
    ),
  })),
);

function withOrders(list: OrderListState, orderList: OrderItem[]): OrderListState {
  return { ...list, fetching: false, orderList, hasOrders: orderList.length > 0 };
}

function withoutOrders(list: OrderListState, listedElsewhere: readonly OrderItem[]): OrderListState {
  const orderList = without(list.orderList, listedElsewhere);
  return { ...list, orderList, hasOrders: orderList.length > 0 };
}

function without(orders: readonly OrderItem[], others: readonly OrderItem[]): OrderItem[] {
  const ids = new Set(others.map(({ id }) => id));
  return orders.filter(({ id }) => !ids.has(id));
}

function whileFetching(list: OrderListState, { offset, limit }: Paging): OrderListState {
  return { ...list, fetching: true, offset: offset ?? list.offset, limit: limit ?? list.limit };
}

function withNextPage(
  list: OrderListState,
  { items, resultsCount }: QueryResult<OrderItem>,
  isArchive: boolean,
): OrderListState {
  return {
    ...withOrders(list, mergeOrderLists(list.orderList, items, isArchive)),
    offset: list.offset + resultsCount,
    // Single orders may follow a full page, without counting for it.
    fetchedAll: resultsCount < list.limit && items.length <= resultsCount,
  };
}

/** What was won in a lottery belongs to the archive as well. */
function pastOrdersOf(preOrders: PreOrder[] = []): OrderItem[] {
  return preOrders
    .flatMap(({ order }) => order?.orderItems ?? [])
    .filter((orderItem) => startOf(orderItem) < Date.now());
}
