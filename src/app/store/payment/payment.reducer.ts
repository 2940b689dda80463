import { createReducer, on } from '@ngrx/store';
import type { CreditCard, PaymentInfo, PaymentProcessingType } from '@app/core/records';
import { PerformanceReservationActions } from '../performance-reservation/performance-reservation.actions';
import { defaultCreditCard } from './default-credit-card';
import { PaymentActions } from './payment.actions';

export interface PaymentState {
  fetching: boolean;
  paymentInfo?: PaymentInfo;
  paymentMethod?: PaymentProcessingType;
  selectedCreditCard?: CreditCard;
}

export const initialPaymentState: PaymentState = { fetching: false };

export const paymentReducer = createReducer(
  initialPaymentState,
  on(PaymentActions.isBookable, PerformanceReservationActions.startSimplePurchaseFlow, (state) => ({
    ...state,
    fetching: true,
  })),
  on(PaymentActions.isBookableSuccess, (state, { paymentInfo }) => ({
    ...state,
    fetching: false,
    paymentInfo,
    selectedCreditCard: defaultCreditCard(paymentInfo),
  })),
  on(PaymentActions.isBookableError, (state) => ({ ...state, fetching: false })),
  on(PaymentActions.clearPaymentInfo, () => initialPaymentState),
  on(PaymentActions.updatePaymentMethod, (state, { paymentMethod }) => ({ ...state, paymentMethod })),
);
