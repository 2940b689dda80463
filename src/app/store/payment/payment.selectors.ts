/*
 * Reads the payment slice, and joins it with the selected credits to tell what is left to pay.
 * Most selectors start from the slice or its cart and yield undefined while there is no cart.
 * `selectPaymentProcessingTypes` is different in use: it takes a platform first and returns the
 * selector for it.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { amountToPayWithCredits, memoizeByArgs, PaymentPlatform } from '@app/core/records';
import { CreditsSelectors } from '../credits/credits.selectors';
import { cardToPayWith } from './card-to-pay-with';
import type { PaymentState } from './payment.reducer';

const selectPaymentState = createFeatureSelector<PaymentState>('payment');
const selectPaymentInfo = createSelector(selectPaymentState, ({ paymentInfo }) => paymentInfo);

/**
 * Recomputes when the cart or the selected credits change. An amount of 0 or less means covered;
 * undefined means that there is no reservation to pay.
 */
const selectAmountToPay = createSelector(
  selectPaymentInfo,
  CreditsSelectors.selectSelectedCredits,
  (paymentInfo, selectedCredits) =>
    paymentInfo?.reservation && amountToPayWithCredits(paymentInfo.reservation, selectedCredits.values()),
);

/**
 * In `payableWithCredits` the default of Infinity replaces only undefined, so a missing cart is
 * never covered while an amount of 0 still is. The check for selected credits keeps a free cart
 * from counting as paid with credits.
 */
export const PaymentSelectors = {
  selectPaymentState,
  isFetching: createSelector(selectPaymentState, ({ fetching }) => fetching),
  selectPaymentInfo,
  selectOnPaymentPage: createSelector(selectPaymentInfo, (paymentInfo) => Boolean(paymentInfo)),
  selectPaymentMethod: createSelector(selectPaymentState, ({ paymentMethod }) => paymentMethod),
  selectSelectedCreditCard: createSelector(
    selectPaymentState,
    ({ selectedCreditCard }) => selectedCreditCard,
  ),
  /** The card that is sent with a card method, and marked in its list. */
  selectCardToPayWith: createSelector(selectPaymentState, cardToPayWith),
  /** What the credits leave open. Undefined without a cart. */
  selectAmountToPay,
  payableWithCredits: createSelector(
    selectAmountToPay,
    CreditsSelectors.selectSelectedCredits,
    (amount = Infinity, selectedCredits) => !selectedCredits.isEmpty() && amount <= 0,
  ),
  /** In a browser, where no platform is given, every method is shown. */
  selectPaymentProcessingTypes: memoizeByArgs((platform?: PaymentPlatform) =>
    createSelector(selectPaymentInfo, (paymentInfo) =>
      paymentInfo?.paymentProcessingTypes?.filter(
        (option) =>
          !platform ||
          !option.platform ||
          option.platform === PaymentPlatform.All ||
          option.platform === platform,
      ),
    ),
  ),
};
