import { createReducer, on } from '@ngrx/store';
import type { VoucherType } from '@app/core/records';
import { VoucherActions } from './voucher.actions';

export interface VoucherPurchaseState {
  vouchersForUserPurchase: VoucherType[];
  fetching: boolean;
}

const initialVoucherPurchaseState: VoucherPurchaseState = {
  vouchersForUserPurchase: [],
  fetching: false,
};

export const voucherPurchaseReducer = createReducer(
  initialVoucherPurchaseState,
  on(VoucherActions.fetchTypes, (state) => ({ ...state, fetching: true })),
  on(VoucherActions.fetchTypesSuccess, (state, { voucherTypes }) => ({
    ...state,
    vouchersForUserPurchase: voucherTypes,
    fetching: false,
  })),
);
