/*
 * Keeps a customer's lottery entries and the carts from which new ones are made. Calls for entries
 * move callState from loading to loaded or to an error; a list is merged into the known entries,
 * while the answer for one entry takes its place. Carts are kept by performance, change without
 * touching callState, and vanish when their entry has been created. Changes copy the state instead
 * of altering it.
 */
import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap } from 'immutable';
import type {
  LotteryCart,
  PerformanceId,
  PreOrder,
  PreOrderId,
  PreOrderPrice,
  PreOrderType,
} from '@app/core/records';
import { isSamePrice, LoadingState } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { mergePreOrders } from './merge-pre-orders';
import { PreOrdersActions } from './pre-orders.actions';

export interface PreOrdersState {
  /** How the last call for entries went; `errorMsg` holds the whole failure. */
  callState: LoadingState | { errorMsg: unknown };
  /**
   * Replaced as a whole by a loaded list; a list without types leaves an empty array here, not
   * undefined.
   */
  preOrderTypes: PreOrderType[];
  preOrders: OrderedMap<PreOrderId, PreOrder>;
  /** The seats of a drawn entry are being reserved for payment. */
  preOrderReservationFetching: boolean;
  /**
   * A missing key means that no ticket has been picked yet or that the entry was sent; a cart that
   * has lost its last ticket stays, with no items.
   */
  cart: Map<PerformanceId, LotteryCart>;
}

export const initialPreOrdersState: PreOrdersState = {
  callState: LoadingState.INIT,
  preOrderTypes: [],
  preOrders: OrderedMap(),
  preOrderReservationFetching: false,
  cart: Map(),
};

const actions = PreOrdersActions;

/**
 * createPreOrderSuccess has two handlers, which NgRx runs in order on the same action: one stores
 * the entry, the next deletes the cart of its performance. When a single entry has an unknown id,
 * the update passes the new entry itself as known. The updater must return a new object there,
 * because Immutable.js stores nothing when it gets the default value back unchanged.
 */
export const preOrdersReducer = createReducer(
  initialPreOrdersState,
  // Entries, carts and the cards in them belong to one customer.
  on(AuthActions.resetAfterAuth, () => initialPreOrdersState),

  on(
    actions.initPreOrders,
    actions.fetchPreOrder,
    actions.createPreOrder,
    actions.deletePreOrder,
    (state) => ({ ...state, callState: LoadingState.LOADING }),
  ),
  on(
    actions.loadPreOrdersFailure,
    actions.fetchPreOrderFailure,
    actions.createPreOrderFailure,
    actions.deletePreOrderFailure,
    (state, { error }) => ({ ...state, callState: { errorMsg: error } }),
  ),
  on(actions.loadPreOrdersSuccess, (state, { preOrderListResponse: { preOrders, preOrderTypes = [] } }) => ({
    ...state,
    callState: LoadingState.LOADED,
    preOrderTypes,
    preOrders: mergePreOrders(state.preOrders, preOrders),
  })),
  on(
    actions.fetchPreOrderSuccess,
    actions.createPreOrderSuccess,
    actions.addAutoPaymentSuccess,
    actions.removeAutoPaymentSuccess,
    (state, { preOrder }) => ({
      ...state,
      callState: LoadingState.LOADED,
      preOrders: state.preOrders.update(preOrder.id, preOrder, (known) => ({
        ...preOrder,
        // The answer to a change may leave it out.
        event: preOrder.event ?? known.event,
      })),
    }),
  ),
  on(actions.createPreOrderSuccess, (state, { preOrder }) => ({
    ...state,
    cart: state.cart.delete(preOrder.performanceId),
  })),
  on(actions.deletePreOrderSuccess, (state, { preOrder }) => ({
    ...state,
    callState: LoadingState.LOADED,
    preOrders: state.preOrders.delete(preOrder.id),
  })),

  on(actions.reserve, actions.isBookable, (state) => ({ ...state, preOrderReservationFetching: true })),
  on(
    actions.reserveSuccess,
    actions.reserveFailure,
    actions.isBookableSuccess,
    actions.isBookableFailure,
    (state) => ({ ...state, preOrderReservationFetching: false }),
  ),

  on(actions.addTicketToCart, (state, { eventId, performanceId, price }) => ({
    ...state,
    cart: state.cart.update(performanceId, { eventId, performanceId, items: [] }, (cart) => ({
      ...cart,
      items: [...cart.items, { ...price, selectedPriceBrutto: price.price }],
    })),
  })),
  on(actions.removeTicketFromCart, (state, { performanceId, price }) =>
    changeCart(state, performanceId, ({ items }) => ({ items: withoutTicket(items, price) })),
  ),
  on(actions.addAccessibilityRequest, (state, { performanceId, accessibilityRequest }) =>
    changeCart(state, performanceId, () => ({ accessibilityRequest })),
  ),
  on(actions.setProvidedCreditCard, (state, { performanceId, creditCardInfo }) =>
    changeCart(state, performanceId, () => ({ providedCreditCard: creditCardInfo })),
  ),
  on(actions.clearProvidedCreditCard, (state, { performanceId }) =>
    changeCart(state, performanceId, () => ({ providedCreditCard: undefined })),
  ),
);

/** Changes a cart that has been begun. Only the first ticket begins one. */
function changeCart(
  state: PreOrdersState,
  performanceId: PerformanceId,
  change: (cart: LotteryCart) => Partial<LotteryCart>,
): PreOrdersState {
  const cart = state.cart.get(performanceId);
  // Without a cart the same state object is returned, so nothing is seen as changed. Keys that the
  // change names overwrite the cart's, even with undefined, and the others survive.
  return cart ? { ...state, cart: state.cart.set(performanceId, { ...cart, ...change(cart) }) } : state;
}

function withoutTicket(items: LotteryCart['items'], price: PreOrderPrice): LotteryCart['items'] {
  const index = items.findIndex((item) => isSamePrice(item, price));
  // With 20, 35, 20 and a price of 20 the index is 0, which leaves 35, 20. Without a match
  // findIndex gives -1, which equals no position, so the tickets stay.
  return items.filter((_, at) => at !== index);
}
