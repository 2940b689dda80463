import { expect, it } from 'vitest';
import type { PaymentProcessingType } from '@app/core/records';
import { shownMethods } from './shown-methods';

it.each<{ offered?: PaymentProcessingType[]; shown: PaymentProcessingType[] }>([
  {
    offered: [
      'SOFORT',
      'STRIPE_SOFORT',
      'PAYPALEXPRESS',
      'PAYONE_BLUECODE',
      'CREDITCARD',
      'STRIPE_CREDITCARD',
      'STRIPE_GOOGLE_PAY',
      'STRIPE_APPLE_PAY',
    ],
    shown: [
      'STRIPE_APPLE_PAY',
      'STRIPE_GOOGLE_PAY',
      'STRIPE_CREDITCARD',
      'CREDITCARD',
      'PAYONE_BLUECODE',
      'PAYPALEXPRESS',
      'STRIPE_SOFORT',
      'SOFORT',
    ],
  },
  {
    offered: ['PAYPALEXPRESS', 'PAYPAL_IMMEDIATE_CAPTURE', 'STRIPE_CREDITCARD'],
    shown: ['STRIPE_CREDITCARD', 'PAYPAL_IMMEDIATE_CAPTURE'],
  },
  { offered: ['NONE'], shown: [] },
  { offered: undefined, shown: [] },
])('shows $shown of $offered', ({ offered, shown }) => {
  expect(shownMethods(offered?.map((type) => ({ type })))).toEqual(shown);
});
