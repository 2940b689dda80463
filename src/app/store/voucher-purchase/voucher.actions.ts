import { createAction, props } from '@ngrx/store';
import type { VoucherType } from '@app/core/records';

export const VoucherActions = {
  fetchTypes: createAction('[Voucher] Fetch Types'),
  fetchTypesSuccess: createAction('[Voucher] Fetch Types Success', props<{ voucherTypes: VoucherType[] }>()),
};
