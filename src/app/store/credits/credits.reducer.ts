import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap, Set } from 'immutable';
import type { Credit, CreditId } from '@app/core/records';
import { isSpendable, purposeOf } from '@app/core/records';
import { PaymentActions } from '../payment/payment.actions';
import { PerformanceReservationActions } from '../performance-reservation/performance-reservation.actions';
import { ticketAmountOf } from '../performance-reservation/total-of';
import { CreditsActions } from './credits.actions';

export interface CreditsState {
  fetching: boolean;
  credits: Map<CreditId, Credit>;
  /** What the user wants to spend on this purchase; may name credits that are gone. */
  selectedCredits: Set<CreditId>;
  /** What the credits are selected for, as `purposeOf` names it. */
  purpose?: string;
}

export const initialCreditsState: CreditsState = {
  fetching: false,
  credits: Map(),
  selectedCredits: Set(),
};

export const creditsReducer = createReducer(
  initialCreditsState,
  on(CreditsActions.fetch, (state) => ({ ...state, fetching: true })),
  on(CreditsActions.fetchSuccess, (state, { credits }) => ({
    ...state,
    fetching: false,
    // In the order in which they are spent.
    credits: OrderedMap(credits.map((credit) => [credit.id, credit])),
  })),
  on(CreditsActions.fetchError, (state) => ({ ...state, fetching: false })),
  on(CreditsActions.selectFor, (state, { purpose, selected }) => selectFor(state, purpose, selected)),
  on(CreditsActions.select, (state, { id }) => ({
    ...state,
    selectedCredits: state.selectedCredits.add(id),
  })),
  on(CreditsActions.toggle, (state, { id }) => ({
    ...state,
    selectedCredits: state.selectedCredits.has(id)
      ? state.selectedCredits.remove(id)
      : state.selectedCredits.add(id),
  })),
  on(PaymentActions.clearPaymentInfo, (state) => ({
    ...state,
    credits: initialCreditsState.credits,
    selectedCredits: initialCreditsState.selectedCredits,
    purpose: undefined,
  })),
  // Fewer or cheaper tickets may be too few for a credit.
  on(PaymentActions.updateReservation, (state, { reservation }) =>
    keepSpendable(state, reservation.executedTicketPriceAmount),
  ),
  on(PaymentActions.isBookableSuccess, (state, { paymentInfo }) =>
    paymentInfo
      ? keepSpendable(
          selectFor(state, purposeOf(paymentInfo)),
          paymentInfo.reservation.executedTicketPriceAmount,
        )
      : state,
  ),
  // A code that makes tickets cheaper is answered with fetched ones. They may arrive before the list of credits.
  on(
    PerformanceReservationActions.reserveSuccess,
    PerformanceReservationActions.fetchSuccess,
    (state, { performanceId, performanceReservation }) => {
      const ticketAmount = ticketAmountOf(performanceReservation.selected);
      const isMeant = (state.purpose ?? performanceId) === performanceId;
      return isMeant && ticketAmount && state.credits.size ? keepSpendable(state, ticketAmount) : state;
    },
  ),
);

/** What was selected for one purchase is not spent on another. */
function selectFor(state: CreditsState, purpose: string, selected: Credit[] = []): CreditsState {
  if (state.purpose === purpose) return state;
  const kept = state.purpose ? initialCreditsState.selectedCredits : state.selectedCredits;
  return { ...state, purpose, selectedCredits: kept.union(selected.map(({ id }) => id)) };
}

function keepSpendable(state: CreditsState, ticketAmount: number): CreditsState {
  const selectedCredits = state.selectedCredits.filter((id) => {
    const credit = state.credits.get(id);
    return !!credit && isSpendable(credit, ticketAmount);
  });
  return { ...state, selectedCredits };
}
