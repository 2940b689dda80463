import { Map } from 'immutable';
import { expect, it } from 'vitest';
import { initialCartState } from './cart.reducer';
import { CartSelectors } from './cart.selectors';

it('puts defaults in place of missing preferences, not of missing fields', () => {
  const state = { cart: { ...initialCartState, cartPreferences: Map({ '5': { maxTicketsInCart: 4 } }) } };

  expect(CartSelectors.selectCartPreferences('6')(state)).toEqual({
    numberOfTickets: 1,
    maxTicketsInCart: 6,
  });
  expect(CartSelectors.selectNumberOfTickets('6')(state)).toBeUndefined();
  expect(CartSelectors.selectMaxTicketsInCartForPerformanceId('6')(state)).toBeUndefined();

  expect(CartSelectors.selectCartPreferences('5')(state)).toEqual({ maxTicketsInCart: 4 });
  expect(CartSelectors.selectMaxTicketsInCartForPerformanceId('5')(state)).toBe(4);
});

it('gives equal arguments the same selector', () => {
  expect(CartSelectors.selectCartPreferences('5')).toBe(CartSelectors.selectCartPreferences('5'));
  expect(CartSelectors.selectCartPreferences('5')).not.toBe(CartSelectors.selectCartPreferences('05'));
});
