/*
 * Checks which logo buttons come out of a list of offered methods, and in which order. Apple Pay
 * is expected first though Google Pay is offered first, and of the two PayPal types only the
 * immediate capture is left.
 */
import { expect, it } from 'vitest';
import type { PaymentProcessingType } from '@app/core/records';
import { logoButtons } from './logo-buttons';

const wallets = ['STRIPE_GOOGLE_PAY', 'STRIPE_APPLE_PAY'] as const;

it.each<{ offered: PaymentProcessingType[]; applePay?: boolean; googlePay?: boolean; shown: string[] }>([
  {
    offered: [...wallets],
    applePay: true,
    googlePay: true,
    shown: ['STRIPE_APPLE_PAY', 'STRIPE_GOOGLE_PAY'],
  },
  { offered: [...wallets], googlePay: true, shown: ['STRIPE_GOOGLE_PAY'] },
  { offered: [...wallets], shown: [] },
  { offered: ['PAYPALEXPRESS', 'STRIPE_CREDITCARD', 'SOFORT'], shown: ['PAYPALEXPRESS'] },
  { offered: ['PAYPALEXPRESS', 'PAYPAL_IMMEDIATE_CAPTURE'], shown: ['PAYPAL_IMMEDIATE_CAPTURE'] },
])('shows $shown of $offered', ({ offered, shown, ...wallets }) => {
  // Here `wallets` is the rest of the table row and hides the constant above. A flag that the row
  // leaves out is undefined and counts as no.
  const options = offered.map((type) => ({ type }));
  expect(logoButtons(options, wallets).map(({ type }) => type)).toEqual(shown);
});
