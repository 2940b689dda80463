import { combineReducers } from '@ngrx/store';
import { List } from 'immutable';
import { describe, expect, it } from 'vitest';
import { initAction, noopAction } from './init.actions';
import { rootReducers } from './root.reducer';

const reduce = combineReducers(rootReducers);
const initialState = reduce(undefined, noopAction());

describe('the start from device storage', () => {
  const order = { id: 7 };
  const search = { id: 3, appRoute: 'performances/1' };

  it('brings back tickets and searches', () => {
    const { orders, search: searches } = reduce(
      initialState,
      initAction({
        currentOrderItemList: JSON.stringify([order]),
        searchResults: JSON.stringify([search]),
      }),
    );

    expect(orders.current).toMatchObject({ orderList: [order], hasOrders: true, fetching: false });
    expect(orders.archive).toBe(initialState.orders.archive);
    expect(searches.previousSearchTerms).toEqual(List([search]));
  });

  it.each([
    ['missing', undefined],
    ['no JSON', '[{"id":'],
    ['JSON, but no list', '{"id":7}'],
    ['null', 'null'],
  ])('does without a text that is %s', (_, text) => {
    const state = reduce(initialState, initAction({ currentOrderItemList: text, searchResults: text }));

    expect(state.orders.current).toMatchObject({ orderList: [], hasOrders: false, fetching: false });
    expect(state.search).toBe(initialState.search);
  });
});
