import { createReducer } from '@ngrx/store';
import type { CreditCard, PaymentInfo, PaymentProcessingType } from '@app/core/records';

export interface PaymentState {
  fetching: boolean;
  paymentInfo?: PaymentInfo;
  paymentMethod?: PaymentProcessingType;
  selectedCreditCard?: CreditCard;
}

export const initialPaymentState: PaymentState = { fetching: false };

export const paymentReducer = createReducer(initialPaymentState);
