import { createReducer } from '@ngrx/store';
import { Map, OrderedMap } from 'immutable';
import { LoadingState } from '@app/core/records';
import type { LotteryCart, PerformanceId, PreOrder, PreOrderId, PreOrderType } from '@app/core/records';

export interface PreOrdersState {
  /** How the last call for entries went; `errorMsg` holds the whole failure. */
  callState: LoadingState | { errorMsg: unknown };
  preOrderTypes: PreOrderType[];
  preOrders: OrderedMap<PreOrderId, PreOrder>;
  /** The seats of a drawn entry are being reserved for payment. */
  preOrderReservationFetching: boolean;
  cart: Map<PerformanceId, LotteryCart>;
}

export const initialPreOrdersState: PreOrdersState = {
  callState: LoadingState.INIT,
  preOrderTypes: [],
  preOrders: OrderedMap(),
  preOrderReservationFetching: false,
  cart: Map(),
};

export const preOrdersReducer = createReducer(initialPreOrdersState);
