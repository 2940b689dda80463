/*
 * Feeds answers of the back end to stepsAfterStart and checks the order status and the types of
 * the resulting actions. The first matching rule wins, so several answers also carry fields that a
 * later rule would react to. Such a case fails if the rules change places.
 */
import { expect, it } from 'vitest';
import type {
  CreditCard,
  OrderRequest,
  OrderStatus,
  PaymentInfo,
  PaymentProcessingType,
  StartOrderResponse,
} from '@app/core/records';
import { stepsAfterStart } from './steps-after-start';

const card = { pseudocardpan: 'token' } as CreditCard;
const page = { redirectUrl: 'https://bank.example' };
const bank = { stripeStatus: 'requires_action' };

// Cases that leave them out get the method SOFORT, an amount of 12, no card and the status
// 'started'. A redirectUrl beats stripeStatus, so the provider's page stays 'started' while the
// bank's question alone becomes 'asked'. With an amount of 0, wallet, redirect and bank are all
// skipped, and the progress modal opens.
it.each<{
  case: string;
  answer: StartOrderResponse;
  method?: PaymentProcessingType;
  amount?: number;
  creditCardInfo?: CreditCard;
  status?: OrderStatus;
  steps: string[];
}>([
  { case: 'a plain order', answer: {}, steps: ['Open Order Progress Modal'] },
  { case: 'a refused one', answer: { errorCode: 'x', ...page }, status: 'refused', steps: ['Order Error'] },
  {
    case: 'a refused one with a bad card',
    answer: { errorCode: 'x', clearPaymentMethod: true },
    creditCardInfo: card,
    status: 'refused',
    steps: ['Order Error'],
  },
  {
    case: 'a bad card',
    answer: { clearPaymentMethod: true, ...bank },
    creditCardInfo: card,
    status: 'refused',
    steps: ['Remove Credit Card Info', 'Show'],
  },
  {
    case: 'a bad method without a card',
    answer: { clearPaymentMethod: true, ...page },
    steps: ['Handle External Redirect'],
  },
  {
    case: 'Apple Pay',
    answer: { ...page, externalTransactionId: 'tx' },
    method: 'STRIPE_APPLE_PAY',
    status: 'asked',
    steps: ['Handle Apple Pay'],
  },
  { case: 'Google Pay', answer: page, method: 'STRIPE_GOOGLE_PAY', steps: ['Handle Google Pay'] },
  {
    case: "PayPal's window",
    answer: { externalTransactionId: 'tx' },
    method: 'PAYPAL_IMMEDIATE_CAPTURE',
    status: 'asked',
    steps: ['Open Order Progress Modal'],
  },
  { case: "a provider's page", answer: { ...page, ...bank }, steps: ['Handle External Redirect'] },
  { case: "the bank's question", answer: bank, status: 'asked', steps: ['Handle Stripe 3D'] },
  { case: 'credits alone', answer: { ...page, ...bank }, amount: 0, steps: ['Open Order Progress Modal'] },
  {
    case: 'credits alone, with a wallet',
    answer: {},
    method: 'STRIPE_APPLE_PAY',
    amount: 0,
    steps: ['Open Order Progress Modal'],
  },
])(
  'leads on from $case',
  ({ answer, method = 'SOFORT', amount = 12, creditCardInfo, status = 'started', steps }) => {
    // The payment info can stay empty because the function just passes it on inside the actions.
    const start = stepsAfterStart({
      orderRequest: { totalAmount: amount, creditCardInfo } as OrderRequest,
      response: answer,
      paymentInfo: {} as PaymentInfo,
      paymentProcessingType: { type: method },
    });

    expect(start.status).toBe(status);
    // Cuts the leading "[...] " source off each action type. The order counts as well: a bad card
    // is removed before the alert shows.
    expect(start.steps.map(({ type }) => type.replace(/^\[\w+\] /, ''))).toEqual(steps);
  },
);
