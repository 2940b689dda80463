/*
 * Combines the root reducers without a running store and checks the state that comes out. One
 * initial state is built at the top and shared by the tests, which works because a reducer returns
 * a new object instead of altering the one it is given. The first group covers the start values
 * and an action that concerns no slice, the second the action that brings in texts from device
 * storage.
 */
import { combineReducers } from '@ngrx/store';
import { List } from 'immutable';
import { describe, expect, it } from 'vitest';
import { initAction, noopAction } from './init.actions';
import { rootReducers } from './root.reducer';

const reduce = combineReducers(rootReducers);
/**
 * Reducing `undefined` makes each reducer fall back to its own start value.
 */
const initialState = reduce(undefined, noopAction());

describe('root reducers', () => {
  it('start with what the first screen relies on', () => {
    // `toMatchObject` looks at the listed fields alone, so a slice may gain others without
    // breaking this test.
    expect(initialState).toMatchObject({
      cart: { collapsed: true },
      search: { searchSuccessful: true, userHasSearched: false, searchTerm: '' },
      orders: { current: { offset: 0, limit: 10 }, archive: { offset: 0, limit: 10 } },
      messages: { polling: false, pageIndex: 0, pageSize: 20 },
      recommendations: { polling: false, pageIndex: 0, pageSize: 20 },
      payone: { payoneResponse: { checking: false } },
      app: { introFinished: false, config: { showAppInbox: false, availableImageDimensionTypes: [] } },
    });
  });

  it('keep every slice identical when an action is none of their business', () => {
    const next = reduce(initialState, noopAction());

    // Compared by reference on purpose: a reducer that answers an unknown action with a copy would
    // make its selectors run again for nothing.
    const changed = Object.entries(next).filter(
      ([slice, state]) => state !== initialState[slice as keyof typeof initialState],
    );
    // Comparing with an empty list makes a failure name the slices at fault.
    expect(changed).toEqual([]);
  });
});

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
    // The stored text concerns the current orders alone, so the archive has to remain the very
    // same object.
    expect(orders.archive).toBe(initialState.orders.archive);
    expect(searches.previousSearchTerms).toEqual(List([search]));
  });

  it.each([
    ['missing', undefined],
    ['no JSON', '[{"id":'],
    ['JSON, but no list', '{"id":7}'],
    ['null', 'null'],
  ])('does without a text that is %s', (_, text) => {
    // One text serves both slices. The cut-off one fails to parse, while `{"id":7}` and `null`
    // parse well and still give no list.
    const state = reduce(initialState, initAction({ currentOrderItemList: text, searchResults: text }));

    expect(state.orders.current).toMatchObject({ orderList: [], hasOrders: false, fetching: false });
    expect(state.search).toBe(initialState.search);
  });
});
