import { createAction, props } from '@ngrx/store';
import type { OrderItem } from '@app/core/records';

export const PassbookTrackingActions = {
  sendToPassbook: createAction('[TRACKING] Send to Passbook', props<{ orderItem: OrderItem }>()),
};
