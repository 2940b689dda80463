import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { VoucherPurchaseState } from './voucher-purchase.reducer';

const selectVoucherPurchaseState = createFeatureSelector<VoucherPurchaseState>('voucherPurchase');

export const VoucherPurchaseSelectors = {
  isFetching: createSelector(selectVoucherPurchaseState, ({ fetching }) => fetching),
  selectVoucherTypes: createSelector(
    selectVoucherPurchaseState,
    ({ vouchersForUserPurchase }) => vouchersForUserPurchase,
  ),
};
