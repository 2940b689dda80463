/*
 * Runs the pre-orders reducer over short lists of actions and compares the state that comes out,
 * first for the carts and then for the entries. Small factories build the actions, so a case in a
 * table is a sequence of them beside the expected result. No store is set up: the reducer is a
 * plain function, and its state passes from one action to the next.
 */
import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { CreditCard, PreOrder, PreOrderPrice } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { PreOrdersActions } from './pre-orders.actions';
import { initialPreOrdersState, preOrdersReducer } from './pre-orders.reducer';

/**
 * Folds the actions in the order given, beginning from the initial state, so a case inherits
 * nothing from the one before it.
 */
const after = (...actions: Action[]) => actions.reduce(preOrdersReducer, initialPreOrdersState);

describe('a lottery cart', () => {
  const price = (amount: number, label = 'Stalls') =>
    ({ label, price: amount, currency: 'EUR' }) as PreOrderPrice;
  const add = (amount: number, performanceId = '70', label?: string) =>
    PreOrdersActions.addTicketToCart({ eventId: 7, performanceId, price: price(amount, label) });
  // Aims at a Stalls price in cart 70, so a ticket added under another label isn't meant even when
  // the amounts agree.
  const remove = (amount: number) =>
    PreOrdersActions.removeTicketFromCart({ performanceId: '70', price: price(amount) });
  const request = { comment: 'Aisle', numberOfWheelchairSeats: 1, numberOfADANonWheelchairSeats: 0 };
  const ask = (performanceId = '70') =>
    PreOrdersActions.addAccessibilityRequest({ performanceId, accessibilityRequest: request });
  const creditCardInfo = { id: 5 } as CreditCard;
  const card = PreOrdersActions.setProvidedCreditCard({ performanceId: '70', creditCardInfo });
  const created = PreOrdersActions.createPreOrderSuccess({
    preOrder: { id: 1, performanceId: '70' } as PreOrder,
  });

  // Without amounts the case expects no cart 70 at all, since the optional chain below then yields
  // undefined; an empty list means a cart that exists but holds nothing.
  it.each<{ what: string; actions: Action[]; amounts?: number[] }>([
    { what: 'holds an item for each ticket', actions: [add(20), add(20), add(35)], amounts: [20, 20, 35] },
    {
      what: 'loses one ticket at a time',
      actions: [add(20), add(35), add(20), remove(20)],
      amounts: [35, 20],
    },
    {
      what: 'keeps the ticket of another price of the same amount',
      actions: [add(20, '70', 'Circle'), remove(20)],
      amounts: [20],
    },
    { what: 'ignores a ticket that it lacks', actions: [add(20), remove(35)], amounts: [20] },
    { what: 'stays when it is empty', actions: [add(20), remove(20)], amounts: [] },
    { what: 'begins with a ticket, not with a wish or a card', actions: [ask(), card, remove(20)] },
    { what: 'is gone once it is sent', actions: [add(20), created] },
    { what: 'belongs to one customer', actions: [add(20), card, AuthActions.resetAfterAuth()] },
  ])('$what', ({ actions, amounts }) => {
    // The ticket for 71 comes after the actions of the case, so it shows that another cart can
    // still begin once cart 70 was sent or the state was reset.
    const { cart } = after(...actions, add(50, '71'));
    // Order counts: 20, 35, 20 minus one 20 leaves 35, 20, because the first match goes.
    expect(cart.get('70')?.items.map(({ selectedPriceBrutto }) => selectedPriceBrutto)).toEqual(amounts);
    expect(cart.has('71')).toBe(true);
  });

  it('keeps a wish and a card until they are taken back', () => {
    const state = after(add(20), ask(), card);
    expect(state.cart.get('70')).toMatchObject({
      accessibilityRequest: request,
      providedCreditCard: creditCardInfo,
    });
    const without = [
      PreOrdersActions.addAccessibilityRequest({ performanceId: '70' }),
      PreOrdersActions.clearProvidedCreditCard({ performanceId: '70' }),
    ].reduce(preOrdersReducer, state);
    // Taking back writes undefined under the key instead of deleting it; the round trip through
    // JSON drops such keys, which leaves the cart as it was after the ticket alone.
    expect(JSON.parse(JSON.stringify(without.cart.get('70')))).toEqual({
      eventId: 7,
      performanceId: '70',
      items: [{ ...price(20), selectedPriceBrutto: 20 }],
    });
  });
});

describe('entries', () => {
  const entry = (fields: object) => ({ id: 1, status: 'NEW', ...fields }) as unknown as PreOrder;
  const list = (...preOrders: PreOrder[]) =>
    PreOrdersActions.loadPreOrdersSuccess({ preOrderListResponse: { preOrders, preOrderTypes: [] } });
  const fetched = (fields: object) => PreOrdersActions.fetchPreOrderSuccess({ preOrder: entry(fields) });
  const known = fetched({
    processingDate: '2025-06-01T12:00:00Z',
    providedCreditCard: { id: 5 },
    order: { orderItems: [{ id: 8 }] },
    performanceReservation: { id: 3, seatReservations: [{ row: '4' }] },
  });

  // Lists are merged into known entries, down to nested objects: reservation 3 becomes 4 and keeps
  // its seats. A key given as undefined removes the known value, whereas a missing key leaves it.
  // An answer for a single entry isn't merged like that, so the old processingDate is gone in the
  // last case.
  it.each([
    {
      what: 'a list keeps what it doesn’t tell',
      actions: [known, list(entry({ status: 'COMPLETED', performanceReservation: { id: 4 } }))],
      expected: {
        id: 1,
        status: 'COMPLETED',
        processingDate: '2025-06-01T12:00:00Z',
        providedCreditCard: { id: 5 },
        order: { orderItems: [{ id: 8 }] },
        performanceReservation: { id: 4, seatReservations: [{ row: '4' }] },
      },
    },
    {
      what: 'a list takes back what has been removed elsewhere',
      actions: [fetched({ providedCreditCard: { id: 5 } }), list(entry({ providedCreditCard: undefined }))],
      expected: { id: 1, status: 'NEW', order: {} },
    },
    {
      what: 'a list keeps the entries that it lacks',
      actions: [fetched({}), list()],
      expected: { id: 1, status: 'NEW' },
    },
    {
      what: 'an answer for one entry replaces it',
      actions: [known, fetched({ status: 'FAILED' })],
      expected: { id: 1, status: 'FAILED' },
    },
  ])('$what', ({ actions, expected }) => {
    // toEqual ignores keys that hold undefined, such as the event that the reducer writes for
    // entries without one.
    expect(after(...actions).preOrders.get(1)).toEqual(expected);
  });

  it('leave with their deletion, not with an attempt', () => {
    const preOrder = entry({});
    const failed = PreOrdersActions.deletePreOrderFailure({ id: 1, error: 'offline' });
    const state = after(fetched({}), PreOrdersActions.deletePreOrder({ preOrder }), failed);
    expect([state.preOrders.size, state.callState]).toEqual([1, { errorMsg: 'offline' }]);
    // Goes on from the failed state, so the success is seen to clear the error as well.
    const deleted = preOrdersReducer(state, PreOrdersActions.deletePreOrderSuccess({ preOrder }));
    expect([deleted.preOrders.size, deleted.callState]).toEqual([0, 'LOADED']);
  });
});
