/*
 * Reads the lottery slice of the store: entries as sorted lists or by id, their types, the carts
 * and the state of the last call. The lists build on one another: the active entries are filtered
 * from the known ones, then split without overlap into successful and upcoming. Selectors that
 * need an argument are factories, called with it before they take the state.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { isEntryOver, LoadingState, memoizeByArgs, PreOrderStatus } from '@app/core/records';
import type { PerformanceId, PreOrder, PreOrderId } from '@app/core/records';
import type { PreOrdersState } from './pre-orders.reducer';

/** Absent until the lottery has been opened for the first time. */
const getPreOrdersState = createFeatureSelector<PreOrdersState>('preOrders');

/**
 * Destructures the slice, as the three selectors below do, so the slice must be registered before
 * they run.
 */
const getCallState = createSelector(getPreOrdersState, ({ callState }) => callState);
const getAllPreOrders = createSelector(getPreOrdersState, ({ preOrders }) => preOrders);
const getPreOrderTypes = createSelector(getPreOrdersState, ({ preOrderTypes }) => preOrderTypes);
const getCarts = createSelector(getPreOrdersState, ({ cart }) => cart);

/**
 * Earliest performance first; the two lists split from it inherit that order.
 */
const getActivePreOrders = createSelector(getAllPreOrders, (preOrders) =>
  preOrders.filter((preOrder) => !isEntryOver(preOrder)).sortBy(performanceTime),
);

/**
 * An undefined id, or 0, gives undefined without a lookup.
 */
const getById = memoizeByArgs((id: PreOrderId | undefined) =>
  createSelector(getAllPreOrders, (preOrders) => (id ? preOrders.get(id) : undefined)),
);

/**
 * getPreOrdersLoading hands out the call state itself, not a boolean. An error is told from the
 * other states by its being an object.
 */
export const PreOrdersSelectors = {
  getPreOrdersState,
  getPreOrdersLoaded: createSelector(getCallState, (callState) => callState === LoadingState.LOADED),
  getPreOrdersLoading: getCallState,
  getPreOrdersError: createSelector(getCallState, (callState) =>
    typeof callState === 'object' ? callState.errorMsg : undefined,
  ),

  getAllPreOrders,
  getActivePreOrders,
  getActiveSuccessfulPreOrders: createSelector(getActivePreOrders, (preOrders) =>
    preOrders.filter(isSuccessful),
  ),
  getActiveUpcomingPreOrders: createSelector(getActivePreOrders, (preOrders) =>
    preOrders.filterNot(isSuccessful),
  ),
  getExpiredPreOrders: createSelector(getAllPreOrders, (preOrders) =>
    preOrders.filter(isEntryOver).sortBy((preOrder) => -performanceTime(preOrder)),
  ),
  getById,
  canLotteryBeEdited: memoizeByArgs((id: PreOrderId | undefined) =>
    createSelector(getById(id), (preOrder) => preOrder?.status === PreOrderStatus.New),
  ),
  /** Made afresh for each page: a shared selector would keep the answer it gave before the draw. */
  isLotteryInFuture: (id: PreOrderId | undefined) =>
    createSelector(getById(id), (preOrder) => Date.parse(preOrder?.processingDate ?? '') > Date.now()),

  getPreOrderTypes,
  getFirstPreOrderType: createSelector(getPreOrderTypes, (preOrderTypes) => preOrderTypes.at(0)),
  getPreOrderTypeById: memoizeByArgs((id: number | undefined) =>
    createSelector(getPreOrderTypes, (preOrderTypes) =>
      preOrderTypes.find((preOrderType) => preOrderType.id === id),
    ),
  ),

  getPreOrderReservationFetching: createSelector(
    getPreOrdersState,
    ({ preOrderReservationFetching }) => preOrderReservationFetching,
  ),
  getLotteryCart: memoizeByArgs((performanceId: PerformanceId) =>
    createSelector(getCarts, (carts) => carts.get(performanceId)),
  ),
};

/**
 * A date that can't be parsed gives NaN, which would upset the sorting; as 0 it puts the entry
 * first among the active and last among the expired. The event itself has to be present.
 */
function performanceTime({ event }: PreOrder): number {
  return Date.parse(event.selectedPerformance?.date ?? '') || 0;
}

/**
 * An active entry with a status outside these two, even an unknown one, lands among the upcoming.
 */
function isSuccessful({ status }: PreOrder): boolean {
  return status === PreOrderStatus.WaitingForUser || status === PreOrderStatus.Completed;
}
