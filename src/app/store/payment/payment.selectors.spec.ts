/*
 * Calls the payment selectors on hand-made states that hold just the payment and credits slices.
 * One group checks which payment methods are offered on each platform, the other when the selected
 * credits cover a cart. `stateWith` builds both slices, so a case names only the cart and the
 * selected ids.
 */
import { Map, Set } from 'immutable';
import { describe, expect, it } from 'vitest';
import type { Credit, PaymentInfo, PaymentPlatform } from '@app/core/records';
import { initialCreditsState } from '../credits/credits.reducer';
import { initialPaymentState } from './payment.reducer';
import { PaymentSelectors } from './payment.selectors';

/**
 * The first credit has 10 left and the second 40, so together they cover exactly 50.
 */
const credits = Map<number, Credit>([
  [1, { id: 1, credits: 30, spentCredits: 20 } as Credit],
  [2, { id: 2, credits: 40, spentCredits: 0 } as Credit],
]);

function stateWith(paymentInfo?: Partial<PaymentInfo>, selectedCredits: number[] = []) {
  return {
    payment: { ...initialPaymentState, paymentInfo: paymentInfo as PaymentInfo | undefined },
    credits: { ...initialCreditsState, credits, selectedCredits: Set(selectedCredits) },
  };
}

describe('payment methods', () => {
  // An option whose platform is 'ALL', null or absent is offered everywhere. The one for 'OTHER'
  // matches neither IOS nor ANDROID, so it shows up only when no platform is given.
  const state = stateWith({
    paymentProcessingTypes: [
      { type: 'STRIPE_CREDITCARD', platform: 'ALL' },
      { type: 'STRIPE_APPLE_PAY', platform: 'IOS' },
      { type: 'STRIPE_GOOGLE_PAY', platform: 'ANDROID' },
      { type: 'SOFORT', platform: null },
      { type: 'PAYPALEXPRESS', platform: 'OTHER' },
      { type: 'CREDITCARD' },
    ],
  });

  it.each<{ platform?: PaymentPlatform; methods: string[] }>([
    { platform: 'IOS', methods: ['STRIPE_CREDITCARD', 'STRIPE_APPLE_PAY', 'SOFORT', 'CREDITCARD'] },
    { platform: 'ANDROID', methods: ['STRIPE_CREDITCARD', 'STRIPE_GOOGLE_PAY', 'SOFORT', 'CREDITCARD'] },
    {
      platform: undefined,
      methods: [
        'STRIPE_CREDITCARD',
        'STRIPE_APPLE_PAY',
        'STRIPE_GOOGLE_PAY',
        'SOFORT',
        'PAYPALEXPRESS',
        'CREDITCARD',
      ],
    },
  ])('on $platform are $methods', ({ platform, methods }) => {
    const options = PaymentSelectors.selectPaymentProcessingTypes(platform)(state);

    expect(options?.map(({ type }) => type)).toEqual(methods);
  });
});

// With tickets of 50, both credits leave 0 open, while the second alone leaves 10. In the third
// row they could pay 50, but only the tickets count: 40 of 45 are covered and 5 stay open. The
// last two rows have nothing to pay, yet no credit is in use, as id 3 belongs to none.
it.each([
  { tickets: 50, cart: 50, selected: [1, 2], payable: true },
  { tickets: 50, cart: 50, selected: [2], payable: false },
  { tickets: 40, cart: 45, selected: [1, 2], payable: false },
  { tickets: 0, cart: 0, selected: [], payable: false },
  { tickets: 0, cart: 0, selected: [3], payable: false },
])('tickets of $tickets in a cart of $cart, credits $selected: covered $payable', (row) => {
  const reservation = {
    executedTicketPriceAmount: row.tickets,
    executedShoppingCartAmount: row.cart,
  } as PaymentInfo['reservation'];

  expect(PaymentSelectors.payableWithCredits(stateWith({ reservation }, row.selected))).toBe(row.payable);
  // Without a cart there is no amount, and that must not pass for an amount of 0, even in the row
  // whose credits would suffice.
  expect(PaymentSelectors.payableWithCredits(stateWith(undefined, row.selected))).toBe(false);
});
