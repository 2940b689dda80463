/*
 * Replays short histories of actions through the reducer, from its initial state, and compares the
 * ids that the selector then reports as selected. The order within a history matters: a credit is
 * judged against the list and the purpose known at that moment, and a choice can precede the list
 * it refers to. The ticket fixtures share one amount, so that changes from payment and from
 * reservation can share one expectation.
 */
import type { Action } from '@ngrx/store';
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { CartReservation, Credit, PaymentInfo, PerformanceReservation } from '@app/core/records';
import { PaymentActions } from '../payment/payment.actions';
import { PerformanceReservationActions } from '../performance-reservation/performance-reservation.actions';
import { CreditsActions } from './credits.actions';
import { creditsReducer, initialCreditsState } from './credits.reducer';
import { CreditsSelectors } from './credits.selectors';

const credit = (id: number, minimumPayment?: number) => ({ id, minimumPayment }) as Credit;
const list = (...credits: Credit[]) => CreditsActions.fetchSuccess({ credits });
const select = (id: number) => CreditsActions.select({ id });
/**
 * With no further credits `selected` is an empty array, so a new purpose brings nothing back.
 */
const selectFor = (purpose: string, ...selected: Credit[]) => CreditsActions.selectFor({ purpose, selected });
const toggle = (id: number) => CreditsActions.toggle({ id });
const reservation = { executedTicketPriceAmount: 49.99 } as CartReservation;
const paymentInfo = { reservation } as PaymentInfo;
/**
 * 51.49 less the inclusive fee of 1.5 is 49.99, the amount in `reservation`. A credit with a
 * minimum of 50 is therefore given up and one with 49.99 stays.
 */
const selected = {
  seatReservations: List(),
  executedPriceBrutto: 51.49,
  lineItems: [{ fees: [{ value: 1.5, inclusive: true }] }],
} as unknown as PerformanceReservation;
/**
 * Performance '1' counts as meant while no purpose is set. Once the purpose is '7', the reducer
 * leaves the selection alone, even a credit with a minimum of 50.
 */
const answer = {
  performanceId: '1',
  performanceReservation: { selected, alternatives: List<PerformanceReservation>() },
  checkForAlternatives: false,
};
const reserved = PerformanceReservationActions.reserveSuccess({ ...answer, isBookable: false });
const fetched = PerformanceReservationActions.fetchSuccess(answer);

// In the shared row for the four changes, credit 1 goes because of its minimum and credit 4
// because the first list lacks it. The last list has all four without a minimum, which proves that
// the ids are really gone and not just hidden by the selector.
it.each<{ case: string; actions: Action[]; selected: number[] }>([
  {
    case: 'spends credits in the order of their list',
    actions: [list(credit(9), credit(1), credit(5)), toggle(5), toggle(9)],
    selected: [9, 5],
  },
  {
    case: 'deselects with a second tap, but not by the word of the back end',
    actions: [list(credit(1), credit(2)), toggle(1), select(2), toggle(1), select(2)],
    selected: [2],
  },
  {
    case: 'remembers the choice while a credit is missing from the list',
    actions: [select(1), list(credit(2)), list(credit(1))],
    selected: [1],
  },
  ...[
    PaymentActions.updateReservation({ reservation }),
    PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } }),
    reserved,
    fetched,
  ].map((change) => ({
    case: `gives up what the cart is too small for, and what is spent, after ${change.type}`,
    actions: [
      list(credit(1, 50), credit(2, 49.99), credit(3)),
      ...[1, 2, 3, 4].map(select),
      change,
      list(credit(1), credit(2), credit(3), credit(4)),
    ],
    selected: [2, 3],
  })),
  {
    case: 'keeps the choice when the tickets are there before the list of credits',
    actions: [select(1), fetched, list(credit(1))],
    selected: [1],
  },
  {
    case: 'keeps what was selected for a payment while cheaper tickets are reserved above it',
    actions: [selectFor('7'), list(credit(1, 50)), select(1), reserved],
    selected: [1],
  },
  {
    case: 'spends nothing on a donation that was selected for tickets',
    actions: [
      selectFor('7'),
      list(credit(1)),
      select(1),
      PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } }),
    ],
    selected: [],
  },
  {
    case: 'brings back what was selected on a page before another purchase',
    actions: [
      selectFor('7'),
      list(credit(1), credit(2)),
      select(1),
      selectFor('8'),
      select(2),
      selectFor('7', credit(1)),
    ],
    selected: [1],
  },
  {
    case: 'keeps what was changed at the payment of the same tickets',
    actions: [selectFor('7'), list(credit(1), credit(2)), select(2), selectFor('7', credit(1))],
    selected: [2],
  },
  {
    case: 'starts anew after the payment',
    actions: [list(credit(1)), select(1), PaymentActions.clearPaymentInfo(), list(credit(1))],
    selected: [],
  },
])('$case', ({ actions, selected }) => {
  const credits = actions.reduce(creditsReducer, initialCreditsState);

  // The keys follow the list and not the order of the taps: 5 and then 9 were toggled, yet 9 comes
  // first. A selected id without a listed credit does not appear.
  expect([...CreditsSelectors.selectSelectedCredits({ credits }).keys()]).toEqual(selected);
});
