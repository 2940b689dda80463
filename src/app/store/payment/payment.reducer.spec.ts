/*
 * Runs the payment reducer by itself, without a store: a list of actions is folded over the
 * initial state, and the state that comes out is checked. The cases follow the card list of a cart
 * as cards are added, changed and refused, and then what late answers do once the cart is cleared.
 * No case depends on another.
 */
import type { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { CartReservation, CreditCard, PaymentInfo } from '@app/core/records';
import { PaymentActions } from './payment.actions';
import { initialPaymentState, paymentReducer } from './payment.reducer';

const card = (pseudocardpan: string, more: Partial<CreditCard> = {}) =>
  ({ pseudocardpan, paymentInfoState: 'ACTIVE', ...more }) as CreditCard;
const paymentInfo = { existingCreditCardInfos: [card('a'), card('b')], currency: 'EUR' } as PaymentInfo;
const cart = PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } });

/**
 * The actions apply from left to right, so their order here stands for the order of dispatch.
 */
const run = (...actions: Action[]) => actions.reduce(paymentReducer, initialPaymentState);
const cards = ({ paymentInfo: info }: typeof initialPaymentState) =>
  info?.existingCreditCardInfos?.map(({ pseudocardpan }) => pseudocardpan);

it('keeps the cards of a cart, and pays with the one that was entered last', () => {
  const added = run(cart, PaymentActions.addCreditCardInfo({ creditCardInfo: card('c') }));
  expect(cards(added)).toEqual(['a', 'b', 'c']);
  expect(added.selectedCreditCard?.pseudocardpan).toBe('c');

  const used = paymentReducer(
    added,
    PaymentActions.updateCreditCardInfo({ creditCardInfo: card('c', { newCreditcard: false }) }),
  );
  expect(used.paymentInfo?.existingCreditCardInfos?.[2].newCreditcard).toBe(false);
  expect(cards(paymentReducer(used, PaymentActions.removeCreditCardInfo({ pseudocardpan: 'a' })))).toEqual([
    'b',
    'c',
  ]);
});

it('takes only the refused card off the list when no card has a token', () => {
  const stored = [1, 2].map((id) => ({ id }) as CreditCard);
  const paymentInfo = { existingCreditCardInfos: stored } as PaymentInfo;
  // Neither card has a `pseudocardpan`, so comparing by that alone would match both and empty the
  // list. The whole card is passed, so that its id can tell 1 from 2.
  const state = run(
    PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } }),
    PaymentActions.removeCreditCardInfo(stored[0]),
  );
  expect(state.paymentInfo?.existingCreditCardInfos).toEqual([stored[1]]);
});

it('brings no part of a cart back after the page has been left', () => {
  // Each of these changes `paymentInfo`, which is absent after `clearPaymentInfo`, so the reducer
  // hands back the state as it is.
  const late = [
    PaymentActions.updateReservation({ reservation: {} as CartReservation }),
    PaymentActions.toggleNewsletter({ sendNewsletter: true }),
    PaymentActions.removeCreditCardInfo({ pseudocardpan: 'a' }),
  ];
  expect(run(cart, PaymentActions.clearPaymentInfo(), ...late)).toEqual(initialPaymentState);
});
