/*
 * Compares carts built from one base cart of two tickets, varying a single aspect at a time, so
 * that each expected result rests on that aspect. The first tests cover isSameCart, with and
 * without a package. Those about a purchase cover isSamePurchase, which skips the lines as soon as
 * both carts name seats. Most checks run in both orders, since neither function may depend on
 * which cart comes first.
 */
import { expect, it } from 'vitest';
import type { CartLineItem, CartReservation, PaymentInfo } from '@app/core/records';
import { isSameCart, isSamePurchase } from './same-cart';

const line = (text3: string, executedSalesPriceBruttoTotal: number, more: object = {}) =>
  ({ text1: '1 × Parkett', text3, executedSalesPriceBruttoTotal, ...more }) as CartLineItem;
/**
 * Puts every seat into a single reservation item. Only the external ids are set, so comparisons by
 * row, number or price group find nothing to say here.
 */
const seats = (...ids: string[]) =>
  [{ seatReservations: ids.map((externalId) => ({ externalId })) }] as CartReservation['reservationItems'];

const first = line('Reihe 5, Platz 9', 58);
const second = line('Reihe 5, Platz 10', 40);
/**
 * The changes are spread last, so an explicit undefined removes a default: `reservationItems:
 * undefined` gives a cart that names no seats. The amounts are not worked out from the lines and
 * stay at 98 and 92 unless a case changes them.
 */
const cart = (changes: Partial<CartReservation> = {}, performanceId = '51') =>
  ({
    currency: 'EUR',
    reservation: {
      executedShoppingCartAmount: 98,
      executedTicketPriceAmount: 92,
      lineItems: [first, second],
      reservationItems: seats('5-9', '5-10'),
      ...changes,
    },
    eventInfo: { selectedPerformance: { id: performanceId } },
  }) as PaymentInfo;

// Seats and lines are sorted before they are compared, so their order doesn't count. A null, an
// undefined and an empty text all join to the same empty string. Where one side names no seats or
// no currency, that check passes, and without seats on both sides the lines decide instead.
it.each([
  { what: 'new ids and unknown fields', other: cart({ lineItems: [{ ...first, id: 7 } as never, second] }) },
  {
    what: 'another order',
    other: cart({ lineItems: [second, first], reservationItems: seats('5-10', '5-9') }),
  },
  {
    what: 'fields that are null or empty',
    other: cart({ lineItems: [line('Reihe 5, Platz 9', 58, { text0: null, text4: '' }), second] }),
  },
  { what: 'seats that only one answer names', other: cart({ reservationItems: undefined }) },
  { what: 'items without seats', other: cart({ reservationItems: [{}] as never }) },
  { what: 'a missing currency', other: { ...cart(), currency: undefined } as never },
  {
    what: 'amounts that differ by less than a cent',
    other: cart({
      executedShoppingCartAmount: 98.0000001,
      lineItems: [line('Reihe 5, Platz 9', 57.9999999), second],
    }),
  },
])('knows a cart again despite $what', ({ other }) => {
  // Only the first cart's packageId picks the branch in isSameCart, and one-sided gaps must be
  // forgiven on either side, hence both orders.
  expect([isSameCart(cart(), other), isSameCart(other, cart())]).toEqual([true, true]);
});

// Each case breaks one check. Seats 5-9 and 5-11 differ from 5-9 and 5-10 although the lines are
// equal. With one ticket less, the total stays at 98 and the seats are left out, so just the lines
// can tell. Another evening shows up in nothing but the performance id.
it.each([
  { what: 'another seat that no line names', other: cart({ reservationItems: seats('5-9', '5-11') }) },
  { what: 'another total', other: cart({ executedShoppingCartAmount: 99 }) },
  { what: 'one ticket less', other: cart({ lineItems: [first], reservationItems: undefined }) },
  { what: 'another evening', other: cart({}, '52') },
])('tells a cart from one with $what', ({ other }) => {
  expect([isSameCart(cart(), other), isSameCart(other, cart())]).toEqual([false, false]);
});

const words = [first, line('Reihe 5, Platz 10, reserviert bis 20:41', 40)];
// Without a package, both carts name the same seats, so changed words don't matter. With packageId
// 3 the words must match too. Prices that change places still add up to 98, but each line is
// compared together with its own price, so 40 beside Platz 9 is not 58 beside it.
it.each([
  { what: 'words alone', lineItems: words, isSame: true },
  { what: 'words alone in a package', packageId: 3, lineItems: words, isSame: false },
  {
    what: 'another seat in a line of a package',
    packageId: 3,
    lineItems: [first, line('Reihe 5, Platz 11', 40)],
    isSame: false,
  },
  {
    what: 'prices that have changed places in a package',
    packageId: 3,
    lineItems: [line('Reihe 5, Platz 9', 40), line('Reihe 5, Platz 10', 58)],
    isSame: false,
  },
])('takes carts that differ in $what for the same: $isSame', ({ packageId, lineItems, isSame }) => {
  expect(isSameCart(cart({ packageId }), cart({ packageId, lineItems }))).toBe(isSame);
});

// Totals, lines and seat ids are equal here, so only the price groups can differ. Reducing 5-9
// gives "5-10,1,5-9,2", and reducing 5-10 gives "5-10,2,5-9,1".
it('tells a cart from one where a price has gone to another seat', () => {
  const withPriceOf = (reduced: string) =>
    cart({
      reservationItems: [
        {
          seatReservations: ['5-9', '5-10'].map((externalId) => ({
            externalId,
            priceRuleGroupId: externalId === reduced ? 2 : 1,
          })),
        },
      ] as CartReservation['reservationItems'],
    });
  expect(isSameCart(withPriceOf('5-9'), withPriceOf('5-9'))).toBe(true);
  expect(isSameCart(withPriceOf('5-9'), withPriceOf('5-10'))).toBe(false);
});

const inEnglish = { lineItems: [line('Row 5, seat 9', 58), line('Row 5, seat 10', 40)] };
/**
 * The amounts stay those of the base cart, so two donations differ in nothing but their option id.
 */
const donation = (contributionOptionId: number) =>
  cart({ contributionItems: [{ contributionOptionId, executedSalesPriceBrutto: 98 }] });

// English lines pass while both carts name the same seats, and fail once one cart names none,
// because then the lines are compared. An empty list of lines says nothing and therefore agrees
// with the base cart.
it.each([
  { what: 'the same seats in another language', other: cart(inEnglish), isSame: true },
  { what: 'other lines alone', other: cart({ ...inEnglish, reservationItems: undefined }), isSame: false },
  {
    what: 'neither seats nor lines',
    other: cart({ lineItems: [], reservationItems: undefined }),
    isSame: true,
  },
  { what: 'another donation', one: donation(81), other: donation(82), isSame: false },
])('tells whether an order has bought a cart with $what: $isSame', ({ one = cart(), other, isSame }) => {
  expect([isSamePurchase(one, other), isSamePurchase(other, one)]).toEqual([isSame, isSame]);
});

// The inner helper hides the outer one of the same name and adds the same details to both seats. A
// seat without a field is dropped from that field's comparison, so the second cart yields an empty
// string, which agrees with whatever the first one names.
it('takes a cart whose seats name less for the same', () => {
  const seats = (rest: object) =>
    cart({
      reservationItems: [
        { seatReservations: ['5-9', '5-10'].map((externalId) => ({ externalId, ...rest })) },
      ] as CartReservation['reservationItems'],
    });
  expect(isSameCart(seats({ priceRuleGroupId: 1, row: '5' }), seats({}))).toBe(true);
});
