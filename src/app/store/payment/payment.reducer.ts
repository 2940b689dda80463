/*
 * Holds the cart that is being paid, the chosen payment method and the selected card.
 * `isBookableSuccess` lays out a cart, and `clearPaymentInfo` drops everything again. Changes to
 * parts of the cart go through `withPaymentInfo`, and those to its card list through `withCards`,
 * which builds on it, so neither can create a cart where there is none.
 */
import { createReducer, on } from '@ngrx/store';
import type { CreditCard, PaymentInfo, PaymentProcessingType } from '@app/core/records';
import { PerformanceReservationActions } from '../performance-reservation/performance-reservation.actions';
import { isSameCard } from './card-to-pay-with';
import { defaultCreditCard } from './default-credit-card';
import { PaymentActions } from './payment.actions';

export interface PaymentState {
  fetching: boolean;
  /**
   * Absent until a cart is laid out and again after `clearPaymentInfo`. `selectOnPaymentPage`
   * takes its presence as the sign that the payment is open.
   */
  paymentInfo?: PaymentInfo;
  paymentMethod?: PaymentProcessingType;
  /**
   * Kept apart from the card list: updating or removing a card there leaves this one as it was, so
   * it need not be in the list.
   */
  selectedCreditCard?: CreditCard;
}

export const initialPaymentState: PaymentState = { fetching: false };

/**
 * A new cart replaces the selected card but keeps `paymentMethod`, since the rest of the state is
 * spread. The handlers may use `withWaysToPay`, a const declared further down, because they run
 * only on dispatch, when the module has been evaluated.
 */
export const paymentReducer = createReducer(
  initialPaymentState,
  on(PaymentActions.isBookable, PerformanceReservationActions.startSimplePurchaseFlow, (state) => ({
    ...state,
    fetching: true,
  })),
  on(PaymentActions.isBookableSuccess, (state, { paymentInfo }) => ({
    ...state,
    fetching: false,
    paymentInfo: withWaysToPay(paymentInfo),
    selectedCreditCard: defaultCreditCard(paymentInfo),
  })),
  on(PaymentActions.isBookableError, (state) => ({ ...state, fetching: false })),
  on(PaymentActions.clearPaymentInfo, () => initialPaymentState),
  on(PaymentActions.updatePaymentMethod, (state, { paymentMethod }) => ({ ...state, paymentMethod })),
  on(PaymentActions.updateReservation, (state, { reservation }) => withPaymentInfo(state, { reservation })),
  on(PaymentActions.updateSofortBankingCountry, (state, { country }) =>
    withPaymentInfo(state, { selectedSofortBankingCountry: country }),
  ),
  on(PaymentActions.toggleNewsletter, (state, { sendNewsletter }) =>
    withPaymentInfo(state, { newsletterSend: sendNewsletter }),
  ),
  on(PaymentActions.selectCreditCard, (state, { creditCardInfo }) => ({
    ...state,
    selectedCreditCard: creditCardInfo,
  })),
  on(PaymentActions.addCreditCardInfo, (state, { creditCardInfo }) => ({
    ...withCards(state, (cards) => [...cards, creditCardInfo]),
    selectedCreditCard: creditCardInfo,
  })),
  on(PaymentActions.updateCreditCardInfo, (state, { creditCardInfo }) =>
    withCards(state, (cards) =>
      cards.map((card) => (isSameCard(card, creditCardInfo) ? { ...creditCardInfo } : card)),
    ),
  ),
  on(PaymentActions.removeCreditCardInfo, (state, refused) =>
    withCards(state, (cards) => cards.filter((card) => !isSameCard(card, refused))),
  ),
);

/** A cart that is free may come without ways to pay. */
const withWaysToPay = (paymentInfo?: PaymentInfo): PaymentInfo | undefined =>
  !paymentInfo || paymentInfo.paymentProcessingTypes
    ? paymentInfo
    : { ...paymentInfo, paymentProcessingTypes: [] };

/** Answers may come after the payment page has been left. They don't bring a part of its cart back. */
function withPaymentInfo(state: PaymentState, changes: Partial<PaymentInfo>): PaymentState {
  // The merge is shallow: a new `reservation` replaces the old one as a whole. Without a cart the
  // same object is returned, so selectors don't recompute.
  return state.paymentInfo ? { ...state, paymentInfo: { ...state.paymentInfo, ...changes } } : state;
}

/**
 * `change` has to return a new array. A cart without a list counts as having an empty one, so
 * adding card c gives [c]. Without a cart `change` still runs, on an empty list, but its result is
 * dropped.
 */
function withCards(state: PaymentState, change: (cards: CreditCard[]) => CreditCard[]): PaymentState {
  return withPaymentInfo(state, {
    existingCreditCardInfos: change(state.paymentInfo?.existingCreditCardInfos ?? []),
  });
}
